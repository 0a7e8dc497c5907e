import { createAppEvents } from '../common/events';
import type { Hub } from '../common/hub';
import type { AppEventValues } from '../index';

export interface WebEvents {
  readonly events: Hub<AppEventValues>;
  /** For when a frame has left entries of its own above the spare ones. */
  renewBackEntries(): void;
  /** While one is set, a back press goes to it and not to the app. */
  setBackTarget(target: (() => void) | null): void;
}

/** So many back presses stay in the app without a tap between them. */
const SPARE = 10;

/** How many of the spare entries lie below the present one and with it; 0 is the page as it was opened. */
const readPlace = () => Number((history.state as { phone?: number } | null)?.phone) || 0;

export function createWebEvents(later: (run: () => void) => void): WebEvents {
  const events = createAppEvents(later);
  let backTarget: (() => void) | null = null;
  let place = readPlace();
  let ground = place; // what lies below was not laid in a tap of this run

  document.addEventListener('visibilitychange', () =>
    events.raise(document.visibilityState === 'hidden' ? 'pause' : 'resume', undefined),
  );

  function lay(count: number) {
    for (let laid = 0; laid < count; laid += 1) history.pushState({ phone: (place += 1) }, '');
  }
  const isBackWanted = () => backTarget !== null || events.has('backButton');
  function ensureBackEntry() {
    if (place) return;
    lay(1);
    ground = place;
  }
  // browsers pass over entries that were laid without a tap
  const topUp = () => isBackWanted() && lay(SPARE - (place - ground));
  for (const tap of ['click', 'keydown']) window.addEventListener(tap, topUp, true);

  window.addEventListener('popstate', () => {
    const before = place;
    place = readPlace();
    ground = Math.min(ground, place);
    if (place > before) return; // forwards again
    if (!isBackWanted()) {
      history.back(); // leave the page
      return;
    }
    ensureBackEntry();
    if (backTarget) backTarget();
    else events.raise('backButton', undefined);
  });

  return {
    events: {
      ...events,
      on(event, handler) {
        if (event === 'backButton') ensureBackEntry();
        return events.on(event, handler);
      },
    },
    renewBackEntries() {
      lay(SPARE);
      ground = place;
    },
    setBackTarget(target) {
      if (target) ensureBackEntry();
      backTarget = target;
    },
  };
}

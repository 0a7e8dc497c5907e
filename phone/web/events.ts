import { createAppEvents } from '../common/events';
import type { Hub } from '../common/hub';
import type { AppEventValues } from '../index';

export interface WebEvents {
  readonly events: Hub<AppEventValues>;
  /** Puts back the extra entry of the page's history; a closed frame leaves its own entries above it. */
  renewBackEntry(): void;
  /** While one is set, a back press goes to it and not to the app. */
  setBackTarget(target: (() => void) | null): void;
}

export function createWebEvents(later: (run: () => void) => void): WebEvents {
  const events = createAppEvents(later);
  let backTarget: (() => void) | null = null;

  document.addEventListener('visibilitychange', () =>
    events.raise(document.visibilityState === 'hidden' ? 'pause' : 'resume', undefined),
  );

  const renewBackEntry = () => history.pushState({ phone: 'back' }, '');
  const ensureBackEntry = () => {
    if (!(history.state as { phone?: string } | null)?.phone) renewBackEntry();
  };
  window.addEventListener('popstate', () => {
    if (!backTarget && !events.has('backButton')) {
      history.back(); // nobody wants it: leave the page
      return;
    }
    renewBackEntry();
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
    renewBackEntry,
    setBackTarget(target) {
      if (target) ensureBackEntry();
      backTarget = target;
    },
  };
}

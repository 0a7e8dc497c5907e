import { createHub } from '../common/hub';
import { createPresses } from '../common/presses';
import type { Badge, Push, PushEvents, QuickActions } from '../index';

const REGISTRATION = 'push-registration';

/** The push service's name for this phone, the same at every start. */
function registrationId(): string {
  const known = localStorage.getItem(REGISTRATION);
  if (known) return known;
  const made = crypto.randomUUID();
  localStorage.setItem(REGISTRATION, made);
  return made;
}

export function createWebPush(later: (run: () => void) => void, stream: string | null): Push {
  const hub = createHub<PushEvents>();
  let source: EventSource | null = null;

  function listen(id: string) {
    if (source && source.readyState !== EventSource.CLOSED) return;
    source = new EventSource(`${stream}?registrationId=${encodeURIComponent(id)}`);
    source.addEventListener('message', () =>
      hub.raise('notification', { foreground: document.visibilityState === 'visible' }),
    );
    source.addEventListener('error', ({ target }) => {
      // A lost connection is taken up again by the browser; only a refusal closes the stream.
      if ((target as EventSource).readyState === EventSource.CLOSED)
        hub.raise('error', { message: 'The push service refused the connection.' });
    });
  }

  return {
    init() {
      if (stream !== null)
        later(() => {
          const id = registrationId();
          listen(id);
          hub.raise('registration', { registrationId: id });
        });
      return { on: hub.on, finish: (success) => later(success) };
    },
  };
}

export const badge: Badge = {
  async set(count) {
    const title = document.title.replace(/^\(\d+\) /, '');
    document.title = count > 0 ? `(${count}) ${title}` : title;
    if (!('setAppBadge' in navigator)) return;
    // Only an installed app has an icon to write on.
    await (count > 0 ? navigator.setAppBadge(count) : navigator.clearAppBadge()).catch(() => {});
  },
};

interface Launch {
  readonly targetURL?: string;
}

export interface WebQuickActions {
  readonly quickActions: QuickActions;
  press(type: string): void;
  /** Takes the action off the address. From now on a launch is a new one; those before were this page's own opening. */
  started(): void;
}

export function createWebQuickActions(later: (run: () => void) => void): WebQuickActions {
  const presses = createPresses(later);
  let running = false;

  const opened = (address: string) => {
    const type = new URL(address).searchParams.get('action');
    if (type) presses.press(type);
  };

  opened(location.href);
  const queue = (globalThis as { launchQueue?: { setConsumer(consumer: (launch: Launch) => void): void } })
    .launchQueue;
  queue?.setConsumer(({ targetURL }) => {
    if (running && targetURL) opened(targetURL);
  });

  return {
    quickActions: {
      whenAvailable: (callback) => later(callback),
      set() {}, // the manifest names them
      onPress: presses.onPress,
    },
    press: presses.press,
    started() {
      running = true;
      const own = new URL(location.href);
      if (!own.searchParams.has('action')) return;
      own.searchParams.delete('action');
      history.replaceState(history.state, '', own);
    },
  };
}

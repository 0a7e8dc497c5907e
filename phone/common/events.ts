import { callSafely, createHub, type Hub } from './hub';
import type { AppEventValues } from '../index';

/** The app's events; `deviceReady` comes once in a run and reaches those who ask later, too. */
export function createAppEvents(later: (run: () => void) => void): Hub<AppEventValues> {
  const hub = createHub<AppEventValues>();
  let ready = false;
  return {
    ...hub,
    on(event, handler) {
      if (event !== 'deviceReady' || !ready) return hub.on(event, handler);
      let wanted = true;
      later(() => wanted && callSafely(() => (handler as () => void)()));
      return () => {
        wanted = false;
      };
    },
    raise(event, value) {
      if (event === 'deviceReady') {
        if (ready) return;
        ready = true;
      }
      hub.raise(event, value);
    },
  };
}

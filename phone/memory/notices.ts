import type { TestControls } from '../controls';
import { createHub } from '../common/hub';
import type { Phone, PushEvents } from '../index';
import { createPresses } from '../common/presses';
import type { MemoryTime } from './time';
import type { World } from './world';

/** Push messages and the app's icon on the home screen: its number and its quick actions. */
export function createNotices(time: MemoryTime, world: World) {
  const hub = createHub<PushEvents>();
  const presses = createPresses(time.later);
  const seen = { finished: 0 };

  const services: Pick<Phone, 'push' | 'badge' | 'quickActions'> = {
    push: {
      init: () => ({
        on: hub.on,
        finish(success) {
          seen.finished += 1;
          time.later(success);
        },
      }),
    },
    badge: {
      set: (count) => {
        world.badge = Math.max(0, count);
        return new Promise((resolve) => time.later(resolve));
      },
    },
    quickActions: {
      whenAvailable: (callback) => time.later(() => world.set.quickActions && callback()),
      set: (actions) => {
        world.quickActions = actions;
      },
      onPress: presses.onPress,
    },
  };
  const push: TestControls['push'] = {
    register: (registrationId) => hub.raise('registration', { registrationId }),
    message: (foreground) => hub.raise('notification', { foreground }),
    error: (message) => hub.raise('error', { message }),
  };
  return { services, seen, push, pressQuickAction: presses.press };
}

import type { PushHandle } from '../../phone';
import { ANDROID, type EditionConfig } from '../core/edition';
import { commandHandler } from '../core/commands';
import type { Handler } from '../core/tools';
import { fetchMessages } from '../messages/actions';
import { getUnreadCount } from '../messages/queries';
import { settingsSetValue } from '../settings/actions';
import { registerServerPush, updatePushBadge } from './actions';

const HOUR = 3_600_000;
/** So long after its arrival a push message counts as dealt with, in ms. */
const FINISH_AFTER = 2000;
const VIBRATION = 350;

const pushOptions = ({ operatingSystem, senderId }: EditionConfig): Record<string, string> =>
  operatingSystem === ANDROID
    ? { senderId, icon: 'ic_stat_notify_headphones_book', iconColor: '#029fcf', forceShow: 'true' }
    : { alert: 'true', badge: 'true', sound: 'true' };

export const notificationMiddleware: Handler = (store, tools) => {
  const { dispatch, getState } = store;
  const { phone, config } = tools;
  let push: PushHandle | undefined;
  let reportedId = ''; // what the push service calls this phone, in this run

  function register(always: boolean) {
    const { registrationId, enablePush } = getState().settings.user;
    if (reportedId !== registrationId) dispatch(settingsSetValue('registrationId', reportedId));
    if (always || reportedId !== registrationId) dispatch(registerServerPush(reportedId, enablePush));
  }

  function receive(handle: PushHandle, foreground: boolean) {
    const silent = getState().kidsMode.isActive;
    if (!silent) {
      dispatch(updatePushBadge());
      dispatch(fetchMessages());
    }
    phone.clock.after(FINISH_AFTER, () => {
      if (foreground && !silent) phone.vibration.vibrate(VIBRATION);
      handle.finish(
        () => console.log('Push message finished'),
        (error) => console.log('Push message not finished', error),
      );
    });
  }

  return commandHandler('notification', {
    INITIALIZE_PUSH_NOTIFICATIONS: () => {
      phone.clock.every(HOUR, () => dispatch(fetchMessages()));
      const handle = phone.push.init(pushOptions(config));
      push = handle;
      handle.on('registration', ({ registrationId }) => {
        reportedId = registrationId;
        register(false);
      });
      handle.on('notification', ({ foreground }) => receive(handle, foreground));
      handle.on('error', ({ message }) => console.log('Push error', message));
    },

    REREGISTER_PUSH_NOTIFICATIONS: () => {
      if (reportedId) register(true);
    },

    UPDATE_PUSH_BADGE: () => {
      const { kidsMode, message } = getState();
      if (!push || kidsMode.isActive) return;
      phone.badge.set(getUnreadCount(message.messages)).catch(() => {});
    },
  })(store, tools);
};

import { command, request } from '../core/actions';

declare module '../core/actions' {
  interface Actions {
    REGISTER_SERVER_PUSH_START: undefined;
    REGISTER_SERVER_PUSH_SUCCESS: unknown;
    REGISTER_SERVER_PUSH_FAILURE: Failure;
  }
  interface Commands {
    INITIALIZE_PUSH_NOTIFICATIONS: undefined;
    REREGISTER_PUSH_NOTIFICATIONS: undefined;
    UPDATE_PUSH_BADGE: undefined;
  }
}

export const initializePushNotifications = () => command('notification', 'INITIALIZE_PUSH_NOTIFICATIONS');
/** Tells the store again to whom, and in which language, this phone's messages go. */
export const reregisterPushNotifications = () => command('notification', 'REREGISTER_PUSH_NOTIFICATIONS');
/** The app's icon shows how many messages are unread. */
export const updatePushBadge = () => command('notification', 'UPDATE_PUSH_BADGE');

export const registerServerPush = (registrationId: string, enabled: boolean) =>
  request('REGISTER_SERVER_PUSH', {
    url: '/Message',
    method: 'post',
    body: { registrationId, enabled },
    loginNeeded: false,
    key: 'REGISTER_SERVER_PUSH',
  });

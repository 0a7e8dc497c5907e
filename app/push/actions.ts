import { command } from '../core/actions';

declare module '../core/actions' {
  interface Commands {
    INITIALIZE_PUSH_NOTIFICATIONS: undefined;
    REREGISTER_PUSH_NOTIFICATIONS: undefined;
    UPDATE_PUSH_BADGE: undefined;
  }
}

export const initializePushNotifications = () => command('notification', 'INITIALIZE_PUSH_NOTIFICATIONS');
/** Tells the store again to whom, and in which language, this phone's messages go. */
export const reregisterPushNotifications = () => command('notification', 'REREGISTER_PUSH_NOTIFICATIONS');
export const updatePushBadge = () => command('notification', 'UPDATE_PUSH_BADGE');

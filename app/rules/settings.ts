import type { FollowUps } from '../core/rules';
import { reregisterPushNotifications } from '../push/actions';

export const settingsRules: FollowUps = {
  LANGUAGE_CHANGE: [reregisterPushNotifications],
};

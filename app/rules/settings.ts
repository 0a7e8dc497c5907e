import type { FollowUps } from '../core/rules';
import { reregisterPushNotifications } from '../push/actions';
import { settingsCommandSetTheme } from '../settings/actions';

export const settingsRules: FollowUps = {
  SETTINGS_SET_PREFERRED_THEME: [settingsCommandSetTheme],
  LANGUAGE_CHANGE: [reregisterPushNotifications],
};

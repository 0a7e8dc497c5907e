import type { FollowUps } from '../core/rules';
import { reregisterPushNotifications } from '../push/actions';
import { settingsCommandSetTheme } from '../settings/actions';

export const settingsRules: FollowUps = {
  LANGUAGE_CHANGE: [reregisterPushNotifications],
  SETTINGS_SET_PREFERRED_THEME: [settingsCommandSetTheme],
};

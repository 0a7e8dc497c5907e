import type { FollowUps } from '../core/rules';
import { settingsSetValue } from '../settings/actions';

export const pushRules: FollowUps = {
  // an id that the store does not know yet is sent again at the next start
  REGISTER_SERVER_PUSH_FAILURE: [() => settingsSetValue('registrationId', '')],
};

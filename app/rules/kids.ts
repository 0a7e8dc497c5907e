import type { FollowUps } from '../core/rules';
import { cancelKidsModePinReset, sendMailForKidsModePinReset } from '../kids/actions';

export const kidsRules: FollowUps = {
  GENERATE_KIDS_MODE_PIN: [
    ({ kidsMode: { pin, isPinSetup } }) =>
      pin && isPinSetup ? sendMailForKidsModePinReset(pin) : cancelKidsModePinReset(),
  ],
};

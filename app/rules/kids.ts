import type { FollowUp, FollowUps } from '../core/rules';
import { openWaitingModal } from '../dialogs/actions';
import { cancelKidsModePinReset, sendMailForKidsModePinReset } from '../kids/actions';

/** Otherwise it waits until kids mode ends, which may need the very PIN that the store refuses to mail. */
const askForPassword: FollowUp = ({ modal: { currentModal, waiting } }) => {
  const question = waiting.find((modal) => modal.currentModal === 'MODAL_AUTHENTICATION_FAILED');
  return currentModal === 'MODAL_KIDS_MODE_FORGOT_PIN' && question && openWaitingModal(waiting, question);
};

export const kidsRules: FollowUps = {
  GENERATE_KIDS_MODE_PIN: [
    ({ kidsMode: { pin, isPinSetup } }) =>
      pin && isPinSetup ? sendMailForKidsModePinReset(pin) : cancelKidsModePinReset(),
  ],
  SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_FAILURE: [askForPassword],
};

/*
 * Two dialogs on the way into kids mode: one only informs and closes, the other asks whether a PIN
 * is wanted. The answer is put in the store before the next step starts, because the PIN setup
 * dialog reads it there to know whether it should end by entering kids mode.
 */
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { enterKidsMode } from '../../kids/switching';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { initiateKidsModePinSetup, kidsModePinSetupAsked, kidsModeSetPinRequired } from '../../kids/creators';

/** Says what a child needs before kids mode can begin. */
export function KidsModeNoChildSuitableBookModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  return (
    <Dialog
      title={texts.kidsModeNoChildSuitableBookHeadline}
      closeTitle={texts.kidsModeNoChildSuitableBookClose}
    >
      <Label padding="NONE">{texts.kidsModeNoChildSuitableBookText}</Label>
      <Button
        type="FULL"
        style="GREEN"
        fullWidth
        icon="fas fa-check"
        title={texts.kidsModeNoChildSuitableBookButton}
        onClick={() => dispatch(hideModal())}
      />
    </Dialog>
  );
}

/** Whether leaving kids mode shall need a PIN. Closed without an answer, it is asked again. */
export function KidsModePinPromptModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();

  // A yes leads to PIN setup, and kids mode is entered only after a PIN has been saved there. A no
  // enters kids mode directly.
  function answer(isPinWanted: boolean) {
    dispatch(kidsModePinSetupAsked());
    dispatch(kidsModeSetPinRequired(isPinWanted));
    // Hiding comes before the last dispatch, so it closes this dialog and not one that the next
    // step may open.
    dispatch(hideModal());
    dispatch(isPinWanted ? initiateKidsModePinSetup() : enterKidsMode());
  }
  // No onClose is passed, so closing runs nothing of answer and leaves both flags as they were.
  return (
    <Dialog title={texts.kidsModePinPromptHeadline} closeTitle={texts.kidsModePinPromptClose}>
      <Label padding="NONE">{texts.kidsModePinPromptText}</Label>
      <div className="dialog-buttons">
        <Button
          type="FULL"
          icon="fas fa-check"
          title={texts.kidsModePinPromptYes}
          onClick={() => answer(true)}
        />
        <Button icon="fas fa-times" title={texts.kidsModePinPromptNo} onClick={() => answer(false)} />
      </div>
    </Dialog>
  );
}

/*
 * Four dialogs set, ask for, change and replace the kids mode PIN. Typed digits, the current step
 * and the errors live in workflow objects in the store, so the dialogs keep no state and redraw
 * after a dispatch. Typing clears the error, a failed check sets it, and closing cancels the
 * workflow before the dialog is hidden. The entry dialog leads to the one for a forgotten PIN,
 * which can lead back.
 */
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { cancelKidsModePinReset } from '../../kids/actions';
import {
  attemptExitKidsMode,
  cancelKidsModePinChange,
  cancelKidsModePinEntry,
  cancelKidsModePinSetup,
  generateKidsModePin,
  handleKidsModeForgotPin,
  kidsModeSetPinRequired,
  setupKidsModePin,
  updateKidsModePinChange,
  updateKidsModePinEntry,
  updateKidsModePinSetup,
} from '../../kids/creators';
import { isRightPin, PIN_LENGTH } from '../../kids/pin';
import { enterKidsMode, exitKidsMode } from '../../kids/switching';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { PinEntryModal } from './PinEntryModal';

/** A new PIN, typed twice. Who was on the way into kids mode enters it right after. */
export function KidsModePinSetupModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // The first two flags come from the answer in KidsModePinPromptModal; save uses them to tell a
  // setup on the way into kids mode from one started in the settings.
  const { pinSetupAsked, pinRequired, pinSetupWorkflow } = useAppSelector(({ kidsMode }) => kidsMode);
  const { step, pinInput, confirmPinInput, error } = pinSetupWorkflow;
  const pin = pinInput ?? '';

  function close() {
    dispatch(cancelKidsModePinSetup());
    dispatch(hideModal());
  }
  // The modal already disables its button for a short PIN; this check keeps step 2 closed
  // whichever way the call comes. The confirmation starts empty, so nothing typed there earlier
  // can count.
  function goOn() {
    dispatch(
      updateKidsModePinSetup(
        pin.length === PIN_LENGTH
          ? { step: 2, error: null, confirmPinInput: '' }
          : { error: texts.kidsModePinSetupInvalid },
      ),
    );
  }
  function save() {
    // With 1234 first and 1243 as confirmation, the error appears and step 2 stays. The first PIN
    // is not touched, so only the second has to be typed again.
    if (confirmPinInput !== pin) {
      dispatch(updateKidsModePinSetup({ error: texts.kidsModePinSetupNoMatch }));
      return;
    }
    // The PIN is stored before kids mode is entered, so the way out has something to check
    // against. Cancelling the workflow next does no harm, as pin was read when this render began.
    dispatch(setupKidsModePin(pin));
    dispatch(cancelKidsModePinSetup());
    // After a yes in the prompt both flags are true, and kids mode begins. After an earlier no,
    // pinRequired is false: it is switched on now that a PIN exists, and kids mode is not entered.
    // With pinRequired true but pinSetupAsked false, neither happens.
    if (pinSetupAsked && pinRequired) dispatch(enterKidsMode());
    else if (!pinRequired) dispatch(kidsModeSetPinRequired(true));
    dispatch(hideModal());
  }

  // Shared by both steps. PinEntryModal uses step as the key of its boxes, so going from 1 to 2
  // mounts new boxes with the focus on the first.
  const frame = {
    step,
    error,
    headline: texts.kidsModePinSetupHeadline,
    closeButtonLabel: texts.kidsModePinSetupCancel,
    onClose: close,
  };
  return step === 2 ? (
    <PinEntryModal
      {...frame}
      description={texts.kidsModePinSetupConfirmDesc}
      pin={confirmPinInput ?? ''}
      onPinChange={(typed) => dispatch(updateKidsModePinSetup({ confirmPinInput: typed, error: null }))}
      buttonLabel={texts.kidsModePinSetupSave}
      onButtonClick={save}
    />
  ) : (
    <PinEntryModal
      {...frame}
      description={texts.kidsModePinSetupDescription}
      pin={pin}
      onPinChange={(typed) => dispatch(updateKidsModePinSetup({ pinInput: typed, error: null }))}
      buttonLabel={texts.kidsModePinSetupNext}
      buttonIcon="fas fa-arrow-right"
      onButtonClick={goOn}
    />
  );
}

/** The way out of kids mode. */
export function KidsModePinEntryModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const kidsMode = useAppSelector((state) => state.kidsMode);
  const { pin: typed, error } = kidsMode.pinEntryWorkflow;

  function close() {
    dispatch(cancelKidsModePinEntry());
    dispatch(hideModal());
  }
  // After a wrong PIN the typed digits are sent back along with the error, so they stay in the
  // boxes. The next change sends null and the message goes.
  function leave() {
    if (!isRightPin(kidsMode, typed)) {
      dispatch(updateKidsModePinEntry(typed, texts.kidsModePinEntryError));
      return;
    }
    dispatch(exitKidsMode());
    dispatch(hideModal());
  }
  // Unlike close, this does not hide the dialog: what is shown next is left to
  // handleKidsModeForgotPin. The entry is cancelled first, so the digits typed so far are given
  // up.
  function forget() {
    dispatch(cancelKidsModePinEntry());
    dispatch(handleKidsModeForgotPin());
  }
  // No step is passed, so the same boxes stay mounted through wrong attempts.
  return (
    <PinEntryModal
      headline={texts.kidsModePinEntryHeadline}
      description={texts.kidsModePinEntryDescription}
      pin={typed ?? ''}
      onPinChange={(digits) => dispatch(updateKidsModePinEntry(digits, null))}
      error={error}
      buttonLabel={texts.kidsModePinEntryButton}
      onButtonClick={leave}
      closeButtonLabel={texts.kidsModePinEntryCancel}
      onClose={close}
      forgotPinLabel={texts.kidsModePinEntryForgot}
      forgotPinOnClick={forget}
    />
  );
}

/** The present PIN, then a new one, typed twice. */
export function KidsModeChangePinModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const kidsMode = useAppSelector((state) => state.kidsMode);
  const { step, currentPinInput, newPinInput, confirmPinInput, error } = kidsMode.pinChangeWorkflow;
  // Sends the error alone, without a step or digits, so the user stays where they are. Returning
  // its result lets the handlers below refuse and stop in one statement.
  const refuse = (reason: string) => dispatch(updateKidsModePinChange({ error: reason }));

  function close() {
    dispatch(cancelKidsModePinChange());
    dispatch(hideModal());
  }
  // Of these handlers only this one moves to step 2, so the new PIN cannot be reached without the
  // present one. Both later inputs are emptied on the way.
  function checkCurrent() {
    if (!isRightPin(kidsMode, currentPinInput)) return refuse(texts.kidsModeChangePinWrongCurrent);
    dispatch(updateKidsModePinChange({ step: 2, error: null, newPinInput: '', confirmPinInput: '' }));
  }
  // The optional chaining turns a missing input into undefined, which differs from PIN_LENGTH and
  // is refused like a short one.
  function takeNew() {
    if (newPinInput?.length !== PIN_LENGTH) return refuse(texts.kidsModeChangePinInvalid);
    dispatch(updateKidsModePinChange({ step: 3, error: null, confirmPinInput: '' }));
  }
  function save() {
    // The first test matters when both inputs are missing: they would be equal and pass the
    // comparison. It also narrows the type for setupKidsModePin.
    if (!newPinInput || confirmPinInput !== newPinInput) return refuse(texts.kidsModeChangePinNoMatch);
    dispatch(setupKidsModePin(newPinInput));
    // Finishing ends the same way as giving up, only with the new PIN already stored.
    close();
  }

  // As in the setup dialog, step also keys the boxes, so each of the three steps starts with fresh
  // ones.
  const frame = {
    step,
    error,
    headline: texts.kidsModeChangePinHeadline,
    closeButtonLabel: texts.kidsModeChangePinCancel,
    onClose: close,
  };
  if (step === 3)
    return (
      <PinEntryModal
        {...frame}
        description={texts.kidsModeChangePinConfirmNewDesc}
        pin={confirmPinInput ?? ''}
        onPinChange={(typed) => dispatch(updateKidsModePinChange({ confirmPinInput: typed, error: null }))}
        buttonLabel={texts.kidsModeChangePinSave}
        onButtonClick={save}
      />
    );
  return step === 2 ? (
    <PinEntryModal
      {...frame}
      description={texts.kidsModeChangePinEnterNewDesc}
      pin={newPinInput ?? ''}
      onPinChange={(typed) => dispatch(updateKidsModePinChange({ newPinInput: typed, error: null }))}
      buttonLabel={texts.kidsModeChangePinNext}
      buttonIcon="fas fa-arrow-right"
      onButtonClick={takeNew}
    />
  ) : (
    <PinEntryModal
      {...frame}
      description={texts.kidsModeChangePinEnterCurrentDesc}
      pin={currentPinInput ?? ''}
      onPinChange={(typed) => dispatch(updateKidsModePinChange({ currentPinInput: typed, error: null }))}
      buttonLabel={texts.kidsModeChangePinNext}
      buttonIcon="fas fa-arrow-right"
      onButtonClick={checkCurrent}
    />
  );
}

/** Has the store mail a new PIN, which then takes the place of the forgotten one. */
export function KidsModeForgotPinModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // isSent and error can both be set, for example when a second mail fails after a first one went
  // out. That is why success is tested as isSent without error.
  const { isSending, isSent, error } = useAppSelector(({ kidsMode }) => kidsMode.sendMailForPinResetWorkflow);

  function close() {
    dispatch(cancelKidsModePinReset());
    dispatch(hideModal());
  }
  // Cancels the reset, then tries to leave kids mode again, which is the way back to the PIN. As
  // in forget, there is no hideModal here.
  function goBack() {
    dispatch(cancelKidsModePinReset());
    dispatch(attemptExitKidsMode());
  }
  // Sent without an error, the button offers to send again; after a failure it offers a plain
  // send. While sending, neither is shown and the button is disabled, so a second tap does not ask
  // for another mail.
  const offer = isSent && !error ? texts.kidsModePinEntryResend : texts.kidsModePinEntrySend;
  return (
    <Dialog
      title={texts.kidsModeForgotPinHeadline}
      closeTitle={texts.kidsModeForgotPinCancel}
      onClose={close}
    >
      <div>
        <div className="pin-mail" role="status">
          {error && (
            <Label style="RED" padding="NONE">
              {texts.kidsModePinEntrySendFailed}
            </Label>
          )}
          {isSent && !error && (
            <Label style="GREEN" padding="NONE">
              {texts.kidsModePinEntrySent}
            </Label>
          )}
        </div>
        <Label markup padding="NONE">
          {texts.kidsModeForgotPinDescription}
        </Label>
      </div>
      <Button
        type="FULL"
        style="GREEN"
        fullWidth
        icon="fas fa-envelope"
        busy={isSending}
        disabled={isSending}
        title={isSending ? texts.kidsModePinEntrySending : offer}
        onClick={() => dispatch(generateKidsModePin())}
      />
      <Button
        type="LINK"
        size="SMALL"
        extraClass="pin-link"
        icon="fas fa-arrow-left"
        title={texts.kidsModeForgotPinReturnToEntry}
        onClick={goBack}
      />
    </Dialog>
  );
}

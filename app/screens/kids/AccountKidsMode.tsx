/*
 * A settings section whose buttons follow the kids mode state in the store: one to enter or leave,
 * and at most one about the PIN. Clicks only dispatch an action, and the section redraws when the
 * state changes.
 */
import { askToEnterKidsMode, askToExitKidsMode } from '../../kids/asking';
import { initiateKidsModePinChange, initiateKidsModePinSetup } from '../../kids/creators';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Gives the app to a child, takes it back, and guards the way back with a PIN. */
export function AccountKidsMode() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // While kids mode is active there is no PIN button. Outside it, an existing PIN can be changed.
  // Without one, the button to set it needs pinSetupAsked true and pinRequired false, which is
  // what a "no" in KidsModePinPromptModal asks for. Whoever has not answered that prompt yet sees
  // only the button to enter.
  const { isActive, isPinSetup, pinSetupAsked, pinRequired } = useAppSelector(({ kidsMode }) => kidsMode);
  return (
    <SettingsSection icon="fas fa-child" title={texts.accountKidsModeTitle}>
      <Label padding="NONE">{texts.accountKidsModeLabel}</Label>
      <div>
        {isActive ? (
          <Button
            type="FULL"
            icon="fas fa-times"
            title={texts.accountKidsModeDisable}
            onClick={() => dispatch(askToExitKidsMode())}
          />
        ) : (
          <Button
            type="FULL"
            icon="fas fa-check"
            title={texts.accountKidsModeEnable}
            onClick={() => dispatch(askToEnterKidsMode())}
          />
        )}
        {!isActive && isPinSetup && (
          <Button
            icon="fas fa-key"
            title={texts.accountKidsModeChangePin}
            onClick={() => dispatch(initiateKidsModePinChange())}
          />
        )}
        {!isActive && !isPinSetup && pinSetupAsked && !pinRequired && (
          <Button
            type="FULL"
            icon="fas fa-key"
            title={texts.accountKidsModeSetPin}
            onClick={() => dispatch(initiateKidsModePinSetup())}
          />
        )}
      </div>
    </SettingsSection>
  );
}

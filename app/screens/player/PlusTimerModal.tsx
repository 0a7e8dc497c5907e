/*
 * Shows the question with the minutes from the user's settings and offers two ways on. Going on
 * sets the timer up again and plays; the other button leads to the timer's place in the account
 * settings. Both end by hiding the dialog.
 */
import { accountSetScrollToElement, accountSetTab } from '../../account/actions';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { navigateToSection } from '../../navigation/actions';
import { playerCommandPlay } from '../../playback/actions';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { lookUpId } from '../../ui/names';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { playerCommandSetupPlusTimer } from '../../playback/creators';

/** Asks whether somebody still listens to a book of the subscription. */
export function PlusTimerModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const minutes = useAppSelector(({ settings }) => settings.user.plusTimerMinutes);

  function goOn() {
    // The timer is set up before the sound starts, so that playing begins with a fresh one.
    dispatch(playerCommandSetupPlusTimer());
    dispatch(playerCommandPlay());
    dispatch(hideModal());
  }
  // Leaves the player without a command to play or to set up the timer.
  function openSettings() {
    // The element to scroll to is named before the section and the tab change, so that it is known
    // by the time they are drawn.
    dispatch(accountSetScrollToElement(lookUpId.plusTimer));
    dispatch(navigateToSection('ACCOUNT'));
    dispatch(accountSetTab('SETTINGS'));
    dispatch(hideModal());
  }
  return (
    <Dialog title={texts.plusTimerHeadline} closeTitle={texts.plusTimerCancel}>
      <Label padding="NONE">{`${texts.plusTimerDetailStart} ${minutes} ${texts.plusTimerDetailEnd}`}</Label>
      <div className="dialog-buttons">
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-play-circle"
          title={texts.plusTimerButton}
          onClick={goOn}
        />
        <Button icon="fas fa-user-cog" title={texts.plusTimerSettings} onClick={openSettings} />
      </div>
    </Dialog>
  );
}

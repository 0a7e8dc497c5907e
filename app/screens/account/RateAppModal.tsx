/*
 * Asks for a rating and records the answer in the settings. Agreeing sets a flag and opens the
 * rating page; the other answers store the date from which the question may come again. Each
 * answer also closes the dialog, and closing it by other means counts as "later".
 */
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { settingsSetState } from '../../settings/actions';
import { appSettings } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { openUrlInWebBrowser } from '../../web/actions';
import { addDaysToDate } from '../../words/dates';

/**
 * Counted from the phone's clock: asked on 3 March, the next date is 24 March.
 */
const DAYS_TO_ASK_AGAIN = 21;
/**
 * Months count from zero, so this is 1 February 2040. A far date lets "never" use the same field
 * as "later".
 */
const NEVER = new Date(2040, 1, 1);

/** Asks for a rating of the app. Left by the back key, it asks again. */
export function RateAppModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const { clock } = useTools().phone;
  const { ratingUrl } = useAppSelector(appSettings);

  function rate() {
    // Set at the click; whether a rating is really given does not come back here.
    dispatch(settingsSetState({ rated: true }));
    dispatch(openUrlInWebBrowser(ratingUrl));
    dispatch(hideModal());
  }
  function askAgain(canAskForRatingOn: Date) {
    dispatch(settingsSetState({ canAskForRatingOn }));
    dispatch(hideModal());
  }
  const later = () => askAgain(addDaysToDate(DAYS_TO_ASK_AGAIN, null, new Date(clock.now())));
  return (
    <Dialog title={texts.appRateHeadline} closeTitle={texts.appRateLater} onClose={later}>
      <Label markup padding="NONE">
        {texts.appRateDetail}
      </Label>
      <div className="dialog-buttons">
        <Button type="FULL" style="BLUE" icon="fal fa-star" title={texts.appRateYes} onClick={rate} />
        <Button icon="fal fa-calendar-clock" title={texts.appRateLater} onClick={later} />
        <Button icon="fal fa-calendar-xmark" title={texts.appRateNever} onClick={() => askAgain(NEVER)} />
      </div>
    </Dialog>
  );
}

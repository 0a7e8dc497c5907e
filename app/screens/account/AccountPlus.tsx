/*
 * Shows the minutes heard in the running subscription period, the day it ends or ended, and the
 * settings of the listening timer. The moment from useMomentOf decides which period is running and
 * whether a new one has just begun; in the latter case an effect dispatches the reset of the
 * listened seconds. The component redraws itself at the bounds of the periods, so the display
 * changes without a tap.
 */
import './AccountPlus.css';
import { useEffect, useReducer } from 'react';
import { findBook } from '../../library/queries';
import { playerCommandCancelPlusTimer, playerCommandSetupPlusTimer } from '../../playback/creators';
import { settingsSetValue } from '../../settings/actions';
import { resetListenedSeconds } from '../../subscription/creators';
import { beginningPeriod, getRunningPeriod } from '../../subscription/queries';
import type { PlusState } from '../../subscription/types';
import { CheckBox } from '../../ui/CheckBox';
import { lookUpId } from '../../ui/names';
import { Choice, SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { formatDateToLocal } from '../../words/dates';

/**
 * One day, 24 × 3600 × 1000. When it runs out before any bound is reached, the hook just looks
 * again and waits anew.
 */
const LONGEST_WAIT = 86_400_000; // ms; longer ones are more than a timer can hold

/** The present moment; draws again when a period begins or ends. */
function useMomentOf({ currentPeriod, nextPeriod }: PlusState): number {
  const { clock } = useTools().phone;
  // The count itself is never read. It only has to differ each time, so that React draws again.
  const [, lookAgain] = useReducer((looks: number) => looks + 1, 0);
  const now = clock.now();
  // A missing bound becomes NaN or 0; neither is later than now, so the filter below drops it.
  const bounds = [currentPeriod, nextPeriod].flatMap(({ validFrom, validTo }) => [
    Number(validFrom),
    Number(validTo),
  ]);
  // The nearest bound still ahead, or one day from now. At now = 1000 with bounds 500 and 4000 it
  // is 4000, a wait of 3000 ms. The effect has no dependency list and so runs after every drawing;
  // what clock.after returns is handed to React as its clean-up.
  const next = Math.min(now + LONGEST_WAIT, ...bounds.filter((bound) => bound > now));
  // set anew by each look: a long timer may end a moment too early
  useEffect(() => clock.after(next - clock.now(), lookAgain));
  return now;
}

/** What has been heard of the subscription, and when it asks whether somebody still listens. */
export function AccountPlus() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const plus = useAppSelector(({ plus }) => plus);
  const { plusTimerOptions, user } = useAppSelector(({ settings }) => settings);
  const isPlusBookLoaded = useAppSelector(({ library, player }) =>
    Boolean(findBook(library, player.bookId)?.IsPlus),
  );
  const now = useMomentOf(plus);
  const running = getRunningPeriod(plus, now);
  const begun = beginningPeriod(plus, now);
  // The dependencies keep a mere redraw from dispatching the reset again while begun and plus are
  // unchanged.
  useEffect(() => {
    if (begun) dispatch(resetListenedSeconds(begun, plus.listenedSecondsId, plus.listenedSeconds));
  }, [dispatch, begun, plus]);

  // The setting is stored in any case, but the player is told only while a Plus book is loaded.
  function askLater(isUsed: boolean) {
    dispatch(settingsSetValue('usePlusTimer', isUsed));
    if (isPlusBookLoaded) dispatch(isUsed ? playerCommandSetupPlusTimer() : playerCommandCancelPlusTimer());
  }
  // Without a running period the current one supplies the date, and the text beside it changes
  // from "ends on" to "ended on". Minutes are rounded down: 150 seconds show as 2.
  const { date } = formatDateToLocal((running ?? plus.currentPeriod).validTo, user.language);
  return (
    <SettingsSection icon="fas fa-circle-plus" title={texts.accountPlusTitle}>
      <div>
        {running && (
          <>
            <p>{texts.accountPlusInfo}</p>
            <p className="plus-count">
              <strong>{Math.floor(plus.listenedSeconds / 60)}</strong> {texts.accountPlusInfoListened}
            </p>
          </>
        )}
        <p className="plus-end">
          {running ? texts.accountPlusInfoEndsOn : texts.accountPlusInfoEndedOn} <b>{date}</b>.
        </p>
      </div>
      <div className="plus-timer" id={lookUpId.plusTimer}>
        <Choice
          question={texts.accountPlusTimer}
          options={plusTimerOptions}
          value={user.plusTimerMinutes}
          onChange={(minutes) => dispatch(settingsSetValue('plusTimerMinutes', minutes))}
        />
        <CheckBox title={texts.accountPlusTimerEnable} isChecked={user.usePlusTimer} onChange={askLater} />
        <CheckBox
          title={texts.accountPlusTimerVibrate}
          isChecked={user.vibrateOnPlusTimerEnd}
          onChange={(isOn) => dispatch(settingsSetValue('vibrateOnPlusTimerEnd', isOn))}
        />
      </div>
    </SettingsSection>
  );
}

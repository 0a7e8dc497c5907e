/*
 * Lets the listener end the sound after some minutes, with the current track or with the next one.
 * What is chosen stays local until the start button stores it and sets the timer up. The times
 * beside the choices come from the player's state and go on changing while the dialog is open, so
 * a choice may vanish meanwhile. A running timer adds its status and a button to cancel it.
 */
import './TimerModal.css';
import { useState } from 'react';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import {
  playerCancelSleepTimer,
  playerSetSleepTimer,
  playerCommandCancelSleepTimer,
  playerCommandSetupSleepTimer,
} from '../../playback/creators';
import { timerMinutesToMarks } from '../../playback/queries';
import {
  STEP,
  TIMER_CURRENT_FILE,
  TIMER_MINUTES,
  TIMER_NEXT_FILE,
  TIMER_TIME,
  type SleepTimerType,
} from '../../playback/types';
import { settingsSetState } from '../../settings/actions';
import { Button } from '../../ui/Button';
import { CheckBox, Radio } from '../../ui/CheckBox';
import { Label } from '../../ui/Label';
import { walkWithArrows } from '../../ui/fields';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import type { TranslationTable } from '../../words/types';
import { getTimeToTrackEnd } from './playing';
import { SteppedValue } from './SteppedValue';

const marks = timerMinutesToMarks(TIMER_MINUTES);
/**
 * The first and the last entry serve as limits of the slider, so TIMER_MINUTES must be in rising
 * order and not empty.
 */
const [shortest] = TIMER_MINUTES;
const longest = TIMER_MINUTES[TIMER_MINUTES.length - 1]!;

/** What the running timer is going to do. */
function statusText({ player }: RootState, texts: TranslationTable): string {
  const { timer } = player;
  if (timer?.type === TIMER_TIME)
    return `${texts.playerTimerEndsIn} ${secondsToTime(timer.secondsLeft, true)}`;
  if (timer?.type === TIMER_CURRENT_FILE) return texts.playerTimerFile;
  // A timer that gets here is neither by time nor for the current track, so it ends after further
  // tracks.
  return timer ? texts.playerTimerFiles : '';
}

/** When the sound is to end by itself. */
export function TimerModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isRunning = useAppSelector(({ player }) => player.timer !== null);
  const isEpisode = useAppSelector(({ player }) => Boolean(player.episodeId));
  const status = useAppSelector((state) => statusText(state, texts));
  // Both are ready texts, so the dialog is redrawn when a shown time changes and not at each small
  // move of the position.
  const file = useAppSelector((state) => getTimeToTrackEnd(state, 1));
  // Counts the current track and the one after it: with 300 and 600 seconds to go at speed 1.5,
  // file stands for 200 seconds and files for 600.
  const files = useAppSelector((state) => getTimeToTrackEnd(state, 2));
  const setting = useAppSelector(({ settings }) => settings.user.resetTimerOnMove);
  // A copy for the check box; closing the dialog without starting leaves the setting as it was.
  const [resetTimerOnMove, setResetTimerOnMove] = useState(setting);
  // The dialog opens on the shortest time even when a timer of another kind is running.
  const [type, setType] = useState<SleepTimerType>(TIMER_TIME);
  const [minutes, setMinutes] = useState<number>(shortest);

  // The space that doesn't break keeps the time on the line of the word before it.
  const endingIn = (time: string) => `(${texts.playerTimerFileEndsIn}\u00a0${time})`;
  // For a book a time of zero is left out and the title stands alone; an episode shows its time
  // even then.
  const withTime = (title: string, time: string) =>
    time === secondsToTime(0, true) && !isEpisode ? title : `${title} ${endingIn(time)}`;
  // The time that each choice would give, also used for the chosen one on the button that changes
  // a running timer.
  const times = {
    [TIMER_CURRENT_FILE]: file,
    [TIMER_NEXT_FILE]: files,
    [TIMER_TIME]: secondsToTime(minutes * 60, true),
  };
  // Equal texts mean that a second track adds nothing, so the choice is dropped. For an episode
  // they are the same in any case, because getTimeToTrackEnd doesn't count tracks there.
  const choices: readonly (readonly [SleepTimerType, string])[] = [
    [TIMER_CURRENT_FILE, withTime(texts.playerTimerCurrentFile, file)],
    ...(file === files ? [] : [[TIMER_NEXT_FILE, withTime(texts.playerTimerNextFile, files)] as const]),
    [TIMER_TIME, texts.playerTimeTime],
  ];

  // with the last track the next one is no choice any more: then this is the one that was meant
  const chosen = choices.some(([choice]) => choice === type) ? type : TIMER_CURRENT_FILE;

  function start() {
    // the set-up reads there whether to wait for a shake
    dispatch(settingsSetState({ resetTimerOnMove }));
    // The choice is stored before the command that sets the timer up. It is chosen and not type,
    // which may still name a choice that is gone; the minutes go along for each kind.
    dispatch(playerSetSleepTimer(chosen, minutes));
    dispatch(playerCommandSetupSleepTimer());
    dispatch(hideModal());
  }
  // Clears the timer in the state and then sends the command to the player. The check box isn't
  // saved on this way.
  function cancel() {
    dispatch(playerCancelSleepTimer());
    dispatch(playerCommandCancelSleepTimer());
    dispatch(hideModal());
  }
  return (
    <Dialog title={texts.playerTimerHeadline} closeTitle={texts.playerTimerClose}>
      <div>
        {status && (
          <Label type="BOLD" padding="NONE">
            {status}
          </Label>
        )}
        <CheckBox
          title={texts.playerTimerReset}
          isChecked={resetTimerOnMove}
          onChange={setResetTimerOnMove}
        />
        <div
          className="timer-choices"
          role="radiogroup"
          aria-label={texts.playerTimerHeadline}
          onKeyDown={walkWithArrows}
        >
          {choices.map(([choice, title]) => (
            <Radio
              key={choice}
              title={title}
              isChecked={choice === chosen}
              extraClass={choice === chosen ? 'bold' : undefined}
              onChange={() => setType(choice)}
            />
          ))}
        </div>
        <SteppedValue
          min={shortest}
          max={longest}
          step={STEP}
          value={minutes}
          shown={times[TIMER_TIME]}
          marks={marks}
          lessLabel={texts.playerTimerDecreaseLabel}
          moreLabel={texts.playerTimerIncreaseLabel}
          sliderLabel={texts.accountTimerLabel}
          onChange={(value) => {
            setMinutes(value);
            // Moving the minutes also selects the choice by time, otherwise the new value would
            // have no effect on a track timer.
            setType(TIMER_TIME);
          }}
        />
      </div>
      <div className="dialog-buttons">
        {isRunning && (
          <Button
            type="FULL"
            style="RED"
            icon="fal fa-times"
            title={texts.playerTimerCancel}
            onClick={cancel}
          />
        )}
        <Button
          type="FULL"
          style="GREEN"
          icon="fal fa-check"
          title={isRunning ? `${texts.playerTimerChange} ${endingIn(times[chosen])}` : texts.playerTimerStart}
          onClick={start}
        />
      </div>
    </Dialog>
  );
}

/*
 * Lets the listener choose a speed and applies it when the button is pressed; until then the
 * choice is only local. The dialog counts in tenths, so that the steps are whole numbers, and
 * divides by 10 to show and to store. With private speeds the choice belongs to the title that was
 * in the player when the dialog opened.
 */
import { playerCommandSetRate } from '../../playback/actions';
import { useState } from 'react';
import { useStore } from 'react-redux';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { MAX_SPEED, MIN_SPEED } from '../../playback/types';
import { settingsSetBookSpeed, settingsSetPodcastSpeed, settingsSetState } from '../../settings/actions';
import { Button } from '../../ui/Button';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { numberWithDecimalPlaces } from '../../words/dates';
import { SteppedValue } from './SteppedValue';

const asSpeed = (tenths: number) => numberWithDecimalPlaces(tenths / 10, 1);

/**
 * The keys are slider values in tenths, the texts are speeds: 15 is marked as 1.5.
 */
const marks = Object.fromEntries([5, 10, 15, 20, 25, 30].map((tenths) => [tenths, asSpeed(tenths)]));

/** How fast titles are read. */
export function SpeedModal() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const current = useAppSelector(({ settings }) => settings.user.speed);
  const [{ bookId, podcastId }] = useState(() => getState().player); // a row may go on to another podcast
  // Rounding brings a speed onto the slider's steps: 1.25 gives 12.5 and so 13, which would be set
  // as 1.3.
  const [tenths, setTenths] = useState(() => Math.round(current * 10));

  function set() {
    // Read when the button is pressed, to compare the player's title with the one kept at opening.
    const { player, settings } = getState();
    const speed = tenths / 10;
    const isPrivate = settings.user.speedType === 'SPEED_TYPE_PRIVATE';
    // The podcast goes first; the book's speed is set only when there was no podcast id.
    if (isPrivate && podcastId) dispatch(settingsSetPodcastSpeed(podcastId, speed));
    else if (isPrivate && bookId) dispatch(settingsSetBookSpeed(bookId, speed));
    // If the dialog opened on podcast 7 and the player has gone on to 8, a private speed is saved
    // for 7 and what sounds now keeps its own. A shared speed applies to whatever plays.
    if (!isPrivate || (player.podcastId === podcastId && player.bookId === bookId)) {
      // before the sound changes: the stretch that begins then takes its speed from here
      dispatch(settingsSetState({ speed }));
      dispatch(playerCommandSetRate(speed));
    }
    dispatch(hideModal());
  }
  return (
    <Dialog title={texts.playerSpeedHeadline} closeTitle={texts.playerSpeedClose}>
      <SteppedValue
        min={MIN_SPEED}
        max={MAX_SPEED}
        step={1}
        value={tenths}
        shown={asSpeed(tenths)}
        marks={marks}
        lessLabel={texts.playerSpeedDecreaseLabel}
        moreLabel={texts.playerSpeedIncreaseLabel}
        sliderLabel={texts.playerSpeedSliderLabel}
        onChange={setTenths}
      />
      <Button type="FULL" style="GREEN" icon="fa fa-check" title={texts.playerSpeedSet} onClick={set} />
    </Dialog>
  );
}

/*
 * Plays a book's sample and lets the listener move within it. SamplePlayer reads from the player's
 * state whether this book's sample is loaded and paused, and picks the command for its button from
 * that. SamplePlace is drawn only for a loaded sample and joins the slider to createSampleSliding,
 * which reports the chosen place back through setTarget.
 */
import './SamplePlayer.css';
import { useEffect, useMemo, useState } from 'react';
import { useStore } from 'react-redux';
import type { StoreAccess } from '../../core/tools';
import {
  playerCommandPlaySample,
  playerCommandStartSample,
  playerCommandStopSample,
} from '../../playback/creators';
import { Button } from '../../ui/Button';
import { RangeSlider } from '../../ui/RangeSlider';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import { createSampleSliding } from './sampleSliding';

/**
 * The slider counts in whole hundredths of a second, so 12.5 s becomes 1250, and its keyStep of
 * 500 is 5 s.
 */
const toSlider = (seconds: number) => Math.round(seconds * 100);

/** Where the sample is, which can be moved. */
function SamplePlace() {
  const store = useStore() as unknown as StoreAccess;
  const { clock } = useTools().phone;
  const { catalogSamplePlay } = useTranslations();
  const position = useAppSelector(({ player }) => player.samplePosition);
  const duration = useAppSelector(({ player }) => player.sampleDuration);
  const isSliding = useAppSelector(({ player }) => player.sliding);
  // Null means that the slider follows the sound. A number holds it at the chosen place, also for
  // a while after release, until the sound has got there.
  const [target, setTarget] = useState<number | null>(null);
  // The object owns the running poll, so it has to stay the same between renders; a new one could
  // not stop the poll of the old.
  const sliding = useMemo(() => createSampleSliding(store, clock, setTarget), [store, clock]);
  // `leave` is handed over as the cleanup, which ends the poll and a slide still under way.
  useEffect(() => sliding.leave, [sliding]);
  // The place 0 is a valid choice, so this has to be `??`; with `||` the slider would jump back to
  // the sound.
  const value = target ?? toSlider(position);
  return (
    <>
      <RangeSlider
        min={0}
        max={toSlider(Math.max(0, duration))}
        keyStep={500}
        value={value}
        label={catalogSamplePlay}
        valueText={secondsToTime(value / 100, true)}
        onPress={sliding.press}
        onChange={sliding.move}
        onRelease={sliding.release}
      />
      <div className="slider-times">
        <span>{secondsToTime(position, true)}</span>
        <b>{isSliding && secondsToTime((target ?? 0) / 100, true)}</b>
        <span>{duration > 0 ? secondsToTime(duration, true) : '-:--'}</span>
      </div>
    </>
  );
}

export interface SamplePlayerProps {
  readonly bookId: number;
  readonly sampleUrl: string;
}

/** Lets the beginning of a book be heard before it is bought, as long as its page is there. */
export function SamplePlayer({ bookId, sampleUrl }: SamplePlayerProps) {
  const dispatch = useAppDispatch();
  const { catalogSamplePlay, catalogSampleStop } = useTranslations();
  // The player holds one sampleId, so another book's sample does not count as loaded here.
  const isLoaded = useAppSelector(({ player }) => player.sampleId === bookId && player.samplePlaying);
  const isPaused = useAppSelector(({ player }) => Boolean(player.samplePaused));
  // Only a cleanup: the sample stops when the player leaves the page.
  useEffect(() => () => void dispatch(playerCommandStopSample()), [dispatch]);

  // A loaded sample is continued by its book's Id, any other is started from its URL. The command
  // is only built here and goes out on a tap.
  const start = isLoaded ? playerCommandPlaySample(bookId) : playerCommandStartSample(sampleUrl, bookId);
  const isPlaying = isLoaded && !isPaused;
  return (
    <div className="sample">
      <Button
        type="LINK"
        icon={isPlaying ? 'fas fa-pause-circle' : 'fas fa-play-circle'}
        title={isPlaying ? catalogSampleStop : catalogSamplePlay}
        onClick={() => dispatch(isPlaying ? playerCommandStopSample() : start)}
      />
      {isLoaded && <SamplePlace />}
    </div>
  );
}

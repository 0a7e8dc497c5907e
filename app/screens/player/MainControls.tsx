/*
 * Draws the row of play and seek buttons and turns presses into playback commands. The outer two
 * either step through tracks or skip seconds, depending on a setting and on the state of the
 * player. What the buttons show comes from selectors, while a skip reads the player afresh when it
 * is pressed. The play button sends no command itself but leaves that to its parent, which lets
 * the mini player use it with another action.
 */
import { useStore } from 'react-redux';
import { playerCommandPause } from '../../playback/actions';
import { leadsToBeginning } from '../../playback/queries';
import type { RootState } from '../../core/state';
import {
  playerCommandBackward,
  playerCommandForward,
  playerCommandNext,
  playerCommandPrev,
} from '../../playback/creators';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { PlayerButton } from './PlayerButton';
import { canToggleSeekButtons, getPlayingBook } from './playing';
import type { Sliding } from './sliding';

export interface MainControlsProps {
  readonly sliding: Sliding;
  readonly isToPlay?: boolean; // once the sound has followed the slider
}

export function MainControls({ sliding, isToPlay }: MainControlsProps) {
  // Both must hold: the listener has chosen tracks, and the current state allows the choice.
  // Otherwise the seconds are skipped, whatever the setting says.
  const byTracks = useAppSelector(
    (state) => state.settings.user.seekType === 'PREV_NEXT' && canToggleSeekButtons(state),
  );
  return (
    <div className="player-main">
      {byTracks ? <PrevButton onClick={sliding.follow} /> : <SkipButton isBack />}
      <PlayButton isToPlay={isToPlay} onClick={sliding.toggle} />
      {byTracks ? <NextButton onClick={sliding.follow} /> : <SkipButton />}
    </div>
  );
}

export interface MiniProps {
  readonly isMini?: boolean; // in the bar above the sections, which opens the player wherever else it is tapped
}

export interface PlayButtonProps extends MiniProps {
  readonly isToPlay?: boolean;
  readonly onClick: () => void;
}

export function PlayButton({ isMini, isToPlay = false, onClick }: PlayButtonProps) {
  const texts = useTranslations();
  // While isToPlay is set the button already shows pause, though the player is not playing yet.
  const playing = useAppSelector(({ player }) => player.playing) || isToPlay;
  return (
    <PlayerButton
      type="MAIN"
      icon={playing ? 'fas fa-pause' : 'fas fa-play'}
      label={playing ? texts.playerPauseTitle : texts.playerPlayTitle}
      extraClass={isMini ? 'mini' : undefined}
      onClick={(event) => {
        // In the mini player a click that bubbled up would also open the full player: the bar only
        // spares targets within an explicit role attribute, which a plain button element lacks.
        event.stopPropagation();
        onClick();
      }}
    />
  );
}

/** Skips so many seconds as the listener has chosen. */
export function SkipButton({ isBack, isMini }: MiniProps & { readonly isBack?: boolean }) {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const seconds = useAppSelector(({ settings }) => settings.user.undoSeconds);

  function skip() {
    // Read at the press, so the check uses the current position. With 15 seconds to skip in an
    // episode of 60, a press at 40 pauses first, as 55 still lies inside; at 50 it would reach 65,
    // so forward goes on without the pause. Going back needs no such check, and the mini player
    // does not pause here.
    const { episodeId, playing, position = 0, duration } = getState().player;
    // an episode waits while the skip asks the store's sound for another place; at its end there is none
    if (!isMini && episodeId && playing && (isBack || position + seconds <= duration))
      dispatch(playerCommandPause(true));
    dispatch(isBack ? playerCommandBackward() : playerCommandForward());
  }
  // The label is put together around the number, so a translation can have words on both sides of
  // it.
  const [start, end] = isBack
    ? [texts.playerUndoTitleStart, texts.playerUndoTitleEnd]
    : [texts.playerRedoTitleStart, texts.playerRedoTitleEnd];
  return (
    <PlayerButton
      type="SECONDARY"
      icon={isBack ? 'fat fa-arrow-rotate-left' : 'fat fa-arrow-rotate-right'}
      title={seconds}
      label={`${start} ${seconds} ${end}`}
      extraClass={isMini ? 'mini' : undefined}
      onClick={(event) => {
        event.stopPropagation();
        skip();
      }}
    />
  );
}

function PrevButton({ onClick }: { readonly onClick: () => void }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // The same button can lead to the start of the track or to the track before, so its label
  // follows the state.
  const toStart = useAppSelector((state) => leadsToBeginning(state.player, getPlayingBook(state)));
  return (
    <PlayerButton
      type="SECONDARY"
      icon="fat fa-backward"
      label={toStart ? texts.playerPrevTitleTrackStart : texts.playerPrevTitlePrevTrack}
      onClick={() => {
        // The command goes first, and then the parent's callback, which in this row is the
        // slider's follow.
        dispatch(playerCommandPrev());
        onClick();
      }}
    />
  );
}

function NextButton({ onClick }: { readonly onClick: () => void }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  return (
    <PlayerButton
      type="SECONDARY"
      icon="fat fa-forward"
      label={texts.playerNextTitle}
      onClick={() => {
        // Same order as in PrevButton: the command, then the callback.
        dispatch(playerCommandNext(false));
        onClick();
      }}
    />
  );
}

import type { Dispatchable, FunctionAction, StoreAccess, Tools } from '../core/tools';
import {
  playerResetEpisodeData,
  playerSetState,
  playerCommandPlaySample,
  playerCommandRelease,
  playerCommandSeek,
  playerCommandUpdateTimer,
} from './creators';
import { playerCommandPlay } from './actions';
import type { PlayerState } from './types';

/** The slider may be touched again for so long after it was let go, in ms. */
const SLIDING_PAUSE = 500;

interface Slide {
  readonly isChosen: boolean; // the finger has left the slider
  rests: boolean; // it has been silenced from outside since
}

/** The last one: only at its place the sound goes on. */
const slides = new WeakMap<Tools, Slide>();

/** A finger is on the slider: what was chosen before does not play any more. */
export const playerStartSliding = (): FunctionAction => (dispatch, _getState, tools) => {
  slides.set(tools, { isChosen: false, rests: false });
  dispatch(playerSetState({ sliding: true, pausingWhileSliding: true }));
};

/** Whether a slide is under way, which ends in sound; from now on it does so or not. */
export function silenceSlide({ getState, tools }: StoreAccess & { readonly tools: Tools }, rests: boolean) {
  const slide = slides.get(tools);
  if (!slide || !(slide.isChosen || getState().player.sliding)) return false;
  slide.rests = rests;
  return true;
}

/** Runs when the slider stays untouched and what it moved is still there. */
const afterSliding =
  (
    sourceOf: (player: PlayerState) => readonly unknown[],
    resume: (player: PlayerState, rests: boolean) => readonly Dispatchable[],
  ): FunctionAction =>
  (dispatch, getState, tools) => {
    const moved = sourceOf(getState().player);
    const slide = { isChosen: true, rests: Boolean(slides.get(tools)?.rests) };
    slides.set(tools, slide);
    tools.phone.clock.after(SLIDING_PAUSE, () => {
      const { player } = getState();
      if (slides.get(tools) !== slide) return;
      slides.delete(tools);
      if (sourceOf(player).some((id, index) => id !== moved[index])) return;
      for (const next of resume(player, slide.rests)) dispatch(next);
    });
  };

export const playerPlayAfterSliding = (position: number) =>
  afterSliding(
    ({ bookId, fileId, podcastId, episodeId }) => [bookId, fileId, podcastId, episodeId],
    ({ episodeData, playing }, rests) => {
      if (playing) return [];
      // a sound that rests cannot be moved: the next play begins there
      if (rests) return [playerCommandRelease(), playerSetState({ position })];
      return [
        ...(episodeData.inPlaylist ? [playerResetEpisodeData()] : []), // not yet the next episode
        playerSetState({ seeking: true, position }),
        playerCommandPlay(),
        playerCommandSeek(position),
        playerCommandUpdateTimer(),
      ];
    },
  );

export const playerPlaySampleAfterSliding = (position: number) =>
  afterSliding(
    ({ sampleId }) => [sampleId],
    (_player, rests) => [
      ...(rests ? [] : [playerCommandPlaySample()]),
      playerCommandSeek(position),
      playerCommandUpdateTimer(),
    ],
  );

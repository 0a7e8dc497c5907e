import type { Dispatchable, FunctionAction } from '../core/actions';
import type { Tools } from '../core/tools';
import { playerSetState } from './creators';
import { playerCommandPlay } from './actions';
import { playerCommandPlaySample, playerCommandSeek, playerCommandUpdateTimer } from './commands';
import type { PlayerState } from './types';

/** The slider may be touched again for so long after it was let go, in ms. */
const SLIDING_PAUSE = 500;

/** The place chosen last: only there the sound goes on. */
const latestSlide = new WeakMap<Tools, object>();

/** A finger is on the slider: what was chosen before does not play any more. */
export const playerStartSliding = (): FunctionAction => (dispatch, _getState, tools) => {
  latestSlide.delete(tools);
  dispatch(playerSetState({ sliding: true, pausingWhileSliding: true }));
};

/** Runs when the slider stays untouched and what it moved is still there. */
const afterSliding =
  (
    sourceOf: (player: PlayerState) => readonly unknown[],
    resume: (player: PlayerState) => readonly Dispatchable[],
  ): FunctionAction =>
  (dispatch, getState, tools) => {
    const moved = sourceOf(getState().player);
    latestSlide.set(tools, moved);
    tools.phone.clock.after(SLIDING_PAUSE, () => {
      const { player } = getState();
      if (latestSlide.get(tools) !== moved) return;
      if (sourceOf(player).some((id, at) => id !== moved[at])) return;
      for (const next of resume(player)) dispatch(next);
    });
  };

export const playerPlayAfterSliding = (position: number) =>
  afterSliding(
    ({ bookId, fileId, podcastId, episodeId }) => [bookId, fileId, podcastId, episodeId],
    ({ playing }) =>
      playing
        ? []
        : [
            playerSetState({ seeking: true }),
            playerCommandPlay(),
            playerCommandSeek(position),
            playerCommandUpdateTimer(),
          ],
  );

export const playerPlaySampleAfterSliding = (position: number) =>
  afterSliding(
    ({ sampleId }) => [sampleId],
    () => [playerCommandPlaySample(), playerCommandSeek(position), playerCommandUpdateTimer()],
  );

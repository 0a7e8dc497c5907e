import type { Clock, Stop } from '../../../phone';
import type { StoreAccess } from '../../core/tools';
import { playerCommandPause } from '../../playback/actions';
import { playerPlaySampleAfterSliding, playerStartSliding } from '../../playback/afterSliding';
import { playerSetState, playerCommandStopSample } from '../../playback/creators';

const POLL = 300; // ms
const MAX_POLLS = 11;
const NEAR = 2; // seconds between the chosen place and the sound that has arrived there
const END = 3; // seconds before the end that are not worth playing

/** Moves a sample with its slider. `show` is told the chosen place, in 1/100 s; null: the slider follows the sound. */
export function createSampleSliding(
  { dispatch, getState }: StoreAccess,
  clock: Clock,
  show: (target: number | null) => void,
) {
  let stopPoll: Stop = () => {};

  function settle(target: number) {
    let polls = 0;
    stopPoll = clock.every(POLL, () => {
      polls += 1;
      const isThere = Math.abs(getState().player.samplePosition - target / 100) <= NEAR;
      if (!isThere && polls < MAX_POLLS) return;
      stopPoll();
      show(null);
    });
  }

  return {
    press(target: number) {
      stopPoll();
      show(target);
      dispatch(playerStartSliding());
      dispatch(playerCommandPause());
    },
    move: show,
    release(target: number) {
      dispatch(playerSetState({ sliding: false }));
      stopPoll();
      const { sampleDuration } = getState().player;
      if (sampleDuration > 0 && target / 100 > sampleDuration - END) {
        dispatch(playerCommandStopSample());
        return;
      }
      settle(target);
      dispatch(playerPlaySampleAfterSliding(target / 100));
    },
    /** The slider is gone, perhaps from under the finger. */
    leave() {
      stopPoll();
      if (getState().player.sliding) dispatch(playerSetState({ sliding: false }));
    },
  };
}

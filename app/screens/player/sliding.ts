import type { Clock, Stop } from '../../../phone';
import type { StoreAccess } from '../../core/tools';
import {
  playerCommandNext,
  playerCommandPause,
  playerCommandStop,
  playerPlayAfterSliding,
  playerSetState,
} from '../../playback/actions';

const POLL = 300; // ms
const MAX_POLLS = 10;
const NEAR = 2; // seconds

/** The slider counts in hundredths of a second. */
export const toSlider = (seconds: number | undefined): number => Math.round((seconds || 0) * 100);

/**
 * Moves the sound with the slider. `show` is told what the handle is to show: the place under the finger and,
 * until the sound has arrived there, the one that was chosen; null when it follows the sound.
 */
export function createSliding({ dispatch, getState }: StoreAccess, clock: Clock, show: Show) {
  let poll: Stop | null = null;
  let title = '';

  function follow() {
    poll?.();
    poll = null;
    show(null);
  }

  function settle(target: number) {
    let polls = 0;
    poll = clock.every(POLL, () => {
      polls += 1;
      const { player } = getState();
      const isThere = player.playing && Math.abs(target / 100 - (player.position ?? 0)) <= NEAR;
      if ((isThere || polls > MAX_POLLS) && !player.sliding) follow();
    });
  }

  return {
    follow,

    /** With another track or episode in the player the chosen place is of no use. */
    setTitle(next: string) {
      if (title !== next) follow();
      title = next;
    },

    press(target: number) {
      show(target);
      dispatch(playerSetState({ sliding: true, pausingWhileSliding: true }));
      if (getState().player.playing) dispatch(playerCommandPause(true));
    },

    move: (target: number) => show(target),

    release(target: number) {
      dispatch(playerSetState({ sliding: false }));
      poll?.();
      const { duration, episodeId } = getState().player;
      if (!(duration >= 0)) return;
      if (target < toSlider(duration)) {
        settle(target);
        dispatch(playerPlayAfterSliding(target / 100));
        return;
      }
      // the end of the last track leads nowhere: then the handle goes back
      poll = clock.after(POLL, follow);
      dispatch(episodeId ? playerCommandStop() : playerCommandNext(false));
    },

    /** The slider is gone, perhaps from under the finger. */
    leave() {
      poll?.();
      if (getState().player.sliding) dispatch(playerSetState({ sliding: false }));
    },
  };
}

type Show = (target: number | null) => void;
export type Sliding = ReturnType<typeof createSliding>;

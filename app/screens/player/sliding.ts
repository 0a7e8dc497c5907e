import type { Clock, Stop } from '../../../phone';
import type { RootState } from '../../core/state';
import type { StoreAccess } from '../../core/tools';
import { playerCommandGoOn, playerCommandPause, playerCommandStop } from '../../playback/actions';
import { playerSetState, playerCommandNext } from '../../playback/creators';
import { playerPlayAfterSliding, playerStartSliding } from '../../playback/afterSliding';

const POLL = 300; // ms
const MAX_POLLS = 10;
const NEAR = 2; // seconds

/** The slider counts in hundredths of a second. */
export const toSlider = (seconds: number | undefined): number => Math.round((seconds || 0) * 100);

/** Names the track or episode in the player. */
export const getTitle = ({ player }: RootState) => `${player.bookId} ${player.fileId} ${player.episodeId}`;

/** The place under the finger and, until the sound has arrived there, the one that was chosen. */
export interface Slide {
  readonly target: number;
  readonly isPlaying: boolean; // it rests only for the slider
}

/** Moves the sound with the slider. `show` is told what the player is to show; null: it follows the sound. */
export function createSliding(
  { dispatch, getState }: StoreAccess,
  clock: Clock,
  show: (slide: Slide | null) => void,
) {
  let slide: Slide | null = null;
  let poll: Stop | null = null;
  let title = '';

  function set(next: Slide | null) {
    slide = next;
    show(next);
  }
  function follow() {
    poll?.();
    poll = null;
    set(null);
  }

  function settle(target: number) {
    let polls = 0;
    let hasPlayed = false;
    const moved = getTitle(getState());
    poll = clock.every(POLL, () => {
      if (getTitle(getState()) !== moved) return follow();
      polls += 1;
      const { playing, position = 0, sliding } = getState().player;
      const isThere = playing ? Math.abs(target / 100 - position) <= NEAR : hasPlayed;
      hasPlayed ||= playing;
      if ((!isThere && polls <= MAX_POLLS) || sliding) return;
      const isToRest = playing && !slide?.isPlaying;
      follow();
      if (isToRest) dispatch(playerCommandPause());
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
      const { playing } = getState().player;
      set({ target, isPlaying: playing || Boolean(slide?.isPlaying) });
      dispatch(playerStartSliding());
      if (playing) dispatch(playerCommandPause(true));
    },

    move(target: number) {
      if (slide) set({ ...slide, target });
    },

    release(target: number) {
      dispatch(playerSetState({ sliding: false }));
      poll?.();
      const { duration, episodeId } = getState().player;
      if (!(duration >= 0)) return;
      if (target < toSlider(duration)) {
        set({ target, isPlaying: true }); // a slide ends in sound
        settle(target);
        dispatch(playerPlayAfterSliding(target / 100));
        return;
      }
      // the end of the last track leads nowhere: then the handle goes back
      poll = clock.after(POLL, follow);
      dispatch(episodeId ? playerCommandStop() : playerCommandNext(false));
    },

    /** A press on the play button; until the sound has moved it counts for the chosen place. */
    toggle() {
      const { playing } = getState().player;
      if (slide && !playing) return set({ ...slide, isPlaying: !slide.isPlaying });
      follow();
      dispatch(playing ? playerCommandPause() : playerCommandGoOn());
    },

    /** The slider is gone, perhaps from under the finger. */
    leave() {
      if (slide?.isPlaying !== false) poll?.(); // a pause before the sound has moved still counts
      if (getState().player.sliding) dispatch(playerSetState({ sliding: false }));
    },
  };
}

export type Sliding = ReturnType<typeof createSliding>;

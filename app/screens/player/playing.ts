import type { RootState } from '../../core/state';
import { findBook } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import { getDurationByTimeType, getSecondsLeft, getSecondsLeftToFiles } from '../../playback/queries';
import { TIMER_TIME } from '../../playback/types';
import { secondsToTime } from '../../words/dates';

/** The book in the player; none while an episode is. */
export const getPlayingBook = ({ library, player }: RootState): BookRecord | undefined =>
  findBook(library, player.bookId);

const hasPlaylist = ({ player }: RootState): boolean =>
  Boolean(player.episodeId) && player.podcastPlaylist.episodes.length > 0;

/** What a tap on the name of the track opens. */
export const getTrackList = (state: RootState): 'FILES' | 'EPISODES' | undefined => {
  const { bookId, fileName } = state.player;
  if (bookId && fileName) return 'FILES';
  return hasPlaylist(state) ? 'EPISODES' : undefined;
};

/** Whether the player's buttons may skip by tracks instead of seconds. */
export const canToggleSeekButtons = (state: RootState): boolean =>
  (Boolean(state.player.bookId) || hasPlaylist(state)) && !state.kidsMode.isActive;

/** Whether the player shows the way through the whole book in place of the track's slider. */
export const isBookByTracks = ({ player, settings }: RootState): boolean =>
  settings.user.seekType === 'PREV_NEXT' && !player.episodeId;

/** The time at the left of the player, as a text: it is drawn again only when that changes. */
export const getTimeHeard = (state: RootState, place = state.player.position): string =>
  secondsToTime(isBookByTracks(state) ? getPlayingBook(state)?.ListenedLength : place, true);

/** The time at the right, by what the listener wants to see there. */
export function getTimeAhead(state: RootState, place = state.player.position ?? 0): string {
  const { duration, episodeId } = state.player;
  const { seekType, timeType, speed } = state.settings.user;
  const book = getPlayingBook(state);
  const seconds = getDurationByTimeType(
    !episodeId,
    duration,
    place,
    speed,
    book?.TotalLength,
    book?.RemainingLength,
  )[seekType][timeType];
  return `${timeType === 'TOTAL' ? '' : '-\u00a0'}${secondsToTime(seconds, true)}`;
}

/** The time until so many tracks have ended, at the speed that is set; an episode is one track. */
export function getTimeToTrackEnd(state: RootState, tracks: number): string {
  const { duration, position = 0, fileId, episodeId } = state.player;
  const seconds = episodeId
    ? getSecondsLeft(duration, position)
    : getSecondsLeftToFiles(getPlayingBook(state), fileId ?? 0, position, tracks);
  return secondsToTime((seconds ?? 0) / state.settings.user.speed, true);
}

/** Until the sleep timer ends; nothing without one. */
export function getSleepTimeLeft(state: RootState): string | undefined {
  const { timer } = state.player;
  if (!timer) return undefined;
  return timer.type === TIMER_TIME
    ? secondsToTime(timer.secondsLeft, true)
    : getTimeToTrackEnd(state, timer.filesLeft || 1);
}

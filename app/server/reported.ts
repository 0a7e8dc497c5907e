import type { LogEntry } from '../core/actions';
import type { RootState } from '../core/state';
import { formatDateWithMilliseconds } from '../words/dates';

// What reports of errors tell of the app; the diagnostics that a listener sends tell more.

/** For `JSON.stringify`: of an error only its name and message, since it may carry a request with its headers. */
export const plainErrors = (_key: string, value: unknown): unknown =>
  value instanceof Error ? { name: value.name, message: value.message } : value;

/** Plain data of its own, as it will stand in the JSON; what cannot be written becomes the empty text. */
function plain(payload: unknown): unknown {
  try {
    return JSON.parse(JSON.stringify(payload, plainErrors) ?? 'null');
  } catch {
    return '';
  }
}

export const plainEntry = (entry: LogEntry): LogEntry =>
  'payload' in entry ? { ...entry, payload: plain(entry.payload) } : entry;

export function getPlayerSubselection({ player }: RootState) {
  const { loaded, canPlay, canPause, playing, seekTo, position, duration } = player;
  const { bookId, bookName, bookAuthor, bookImagePath, fileId, fileName, timer, waitingFor } = player;
  return {
    loaded,
    canPlay,
    canPause,
    playing,
    seekTo,
    position,
    duration,
    bookId,
    bookName,
    bookAuthor,
    bookImagePath,
    fileId,
    fileName,
    timer,
    waitingFor,
    podcastId: player.podcastId ?? null,
    episodeId: player.episodeId ?? null,
    listensData: player.listensData?.length ?? 0,
  };
}

export const getSettingsSubselection = ({ settings: { user } }: RootState) => ({
  ...user,
  canAskForRatingOn: formatDateWithMilliseconds(user.canAskForRatingOn),
});

export const getStateSubselectionForError = (state: RootState) => ({
  downloader: state.downloader,
  player: getPlayerSubselection(state),
  settings: getSettingsSubselection(state),
});

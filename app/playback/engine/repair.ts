import { getLocalPath } from '../../core/paths';
import { downloadFileAndPlay } from '../../dialogs/creators';
import type { HistoryLastPosition } from '../../history/types';
import {
  libraryUpdateBookDownloadedForListen,
  libraryCommandLoadBookFiles,
  librarySetBookState,
} from '../../library/creators';
import { findBook, getFile } from '../../library/queries';
import { addListenedSeconds } from '../../subscription/actions';
import { playerCommandSetRate, playerToggleShouldSyncListensData } from '../actions';
import { playerDropListenData, playerSaveListenDataWithStop, warningFileNotDownloaded } from '../creators';
import { isValidListenData } from '../stretches';
import { getPlaybackSpeed } from '../queries';
import type { ListenRecord } from '../types';
import { canStream } from './betweenEpisodes';
import type { Engine, WorkTable } from './engine';
import { load } from './media';
import { takeSpeed } from './starting';
import { setProgress } from './tick';

/** The stretch up to the last place that was kept; nothing when that place tells of another one. */
function closeWithPlace(
  open: ListenRecord,
  { fileId, position, time }: HistoryLastPosition,
  length = position, // while the tracks are not in memory: the place lies in the track
): ListenRecord | undefined {
  const { FileId, Rate, Start, StartPosition } = open;
  return fileId === FileId && isValidListenData(Start, time, StartPosition, position, Rate, length)
    ? { ...open, Stop: time, StopPosition: position, Corrected: true }
    : undefined;
}

/** The list of books may be older than the place in the history. */
function takeOverPlace(engine: Engine, bookId: number): void {
  const { history, library, player } = engine.getState();
  const last = history.books[bookId]?.last;
  const book = findBook(library, bookId);
  if (!last || !book || player.bookId === bookId) return;
  if (!book.Files) {
    const again = () => () => takeOverPlace(engine, bookId);
    return engine.dispatch(libraryCommandLoadBookFiles(bookId, again));
  }
  const file = getFile(book, last.fileId);
  if (!file) return;
  setProgress(engine, bookId, file, last.position);
  if (book.LastListenedFile === file.Id) return;
  engine.dispatch(librarySetBookState(bookId, { LastListenedFile: file.Id }));
  engine.dispatch(libraryUpdateBookDownloadedForListen(bookId));
}

/** What the app has lost: the sound behind the loaded title, and the end of what was heard before a kill. */
export const repairCommands: WorkTable = {
  PLAYER_COMMAND_RESET_MEDIA(_payload, state, engine) {
    const { dispatch } = engine;
    const { library, player, settings } = state;
    const { bookId, fileId, playUrl, podcastId, position = 0 } = player;
    if (podcastId && !bookId) {
      if (!playUrl || !canStream(engine)) return;
      load(engine, 'PLAYER_COMMAND_RESET_MEDIA', playUrl);
      return dispatch(playerCommandSetRate(takeSpeed(engine, `P${podcastId}`)));
    }
    const file = getFile(findBook(library, bookId), fileId);
    if (!bookId || !file) return;
    if (!file.Downloaded) {
      dispatch(warningFileNotDownloaded(bookId, file.Id));
      return dispatch(downloadFileAndPlay(bookId, file.Id, position));
    }
    load(engine, 'PLAYER_COMMAND_RESET_MEDIA', getLocalPath(settings, file.LocalPath ?? ''));
    dispatch(playerCommandSetRate(getPlaybackSpeed(state), true));
  },

  PLAYER_COMMAND_END_LISTEN_DATA_WITH_HISTORY(_payload, { history, library, player }, engine) {
    const { dispatch } = engine;
    const { currentListenData, listensData } = player;
    const open = listensData.filter(({ Stop, Uid }) => !Stop && Uid !== currentListenData?.Uid);
    const cutOff = open.at(-1);
    if (!cutOff) return;
    const last = history.books[cutOff.BookId]?.last;
    const length = getFile(findBook(library, cutOff.BookId), cutOff.FileId)?.Length;
    const closed = last && closeWithPlace(cutOff, last, length);
    // a later start would close what is left open with the place of a later listening
    const unheard = open.filter((record) => !closed || record !== cutOff).map(({ Uid }) => Uid);
    if (unheard.length) dispatch(playerDropListenData(unheard));
    if (closed) {
      dispatch(playerToggleShouldSyncListensData(false)); // the synchronization that follows takes it along
      dispatch(playerSaveListenDataWithStop(closed));
      if (closed.Plus) dispatch(addListenedSeconds(closed.StartPosition, last.position));
    }
    takeOverPlace(engine, cutOff.BookId);
  },
};

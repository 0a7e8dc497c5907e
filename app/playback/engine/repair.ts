import { getLocalPath } from '../../core/paths';
import { downloadFileAndPlay } from '../../dialogs/actions';
import { libraryCommandLoadBookFiles } from '../../library/commands';
import { findBook, getFile } from '../../library/queries';
import { warningFileNotDownloaded } from '../../startup/actions';
import { addListenedSeconds } from '../../subscription/actions';
import { playerCommandEndListenDataWithHistory } from '../actions';
import { playerCommandSetRate } from '../commands';
import { playerSaveListenDataWithStop } from '../creators';
import { isValidListenData } from '../listening';
import { getPlaybackSpeed } from '../queries';
import type { WorkTable } from './engine';
import { load } from './media';
import { canStream } from './podcasts';
import { takeSpeed } from './starting';
import { setProgress } from './tick';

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
    // the tracks may arrive when something plays already: that stretch is still open
    const open = listensData.findLast(({ Stop, Uid }) => !Stop && Uid !== currentListenData?.Uid);
    const last = open && history.books[open.BookId]?.last;
    const book = findBook(library, open?.BookId);
    if (!open || !last || !book) return;
    if (!book.Files)
      return dispatch(libraryCommandLoadBookFiles(book.Id, playerCommandEndListenDataWithHistory));
    // the list of books may be older than the place in the history
    const lastFile = getFile(book, last.fileId);
    if (lastFile && player.bookId !== book.Id) setProgress(engine, book.Id, lastFile, last.position);

    const { FileId, Plus, Rate, Start, StartPosition } = open;
    const length = getFile(book, FileId)?.Length;
    const { fileId, position, time } = last;
    if (fileId !== FileId || !isValidListenData(Start, time, StartPosition, position, Rate, length)) return;
    dispatch(playerSaveListenDataWithStop({ ...open, Stop: time, StopPosition: position, Corrected: true }));
    if (Plus) dispatch(addListenedSeconds(StartPosition, position));
  },
};

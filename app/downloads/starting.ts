/*
 * Turns the request for a book into a queue entry and sets the engine going. `startBook` first
 * goes through the reasons to refuse, then makes sure that the tracks are loaded, and only then
 * writes the request into the library and the queue. `startDownload` begins the round of next-file
 * commands unless one is already running.
 */
import type { Commands } from '../core/actions';
import { confirmUser } from '../dialogs/creators';
import { libraryCommandRescanBook } from '../library/actions';
import { libraryCommandLoadBookFiles, librarySetBookState } from '../library/creators';
import { findBook } from '../library/queries';
import { errorNotice } from '../notices/actions';
import { warningNetworkNotAllowed, warningNetworkNotAvailable } from '../server/actions';
import { getConnectionType, GPRS, NONE } from '../server/connection';
import { downloaderCommandStartBook } from './actions';
import type { Engine } from './engine';
import {
  downloaderCommandDownloadNextFile,
  downloaderCommandStartDownload,
  downloaderQueueAddBook,
  downloaderSetState,
} from './creators';

/** Queues a book, unless the listener or the network does not allow it. The network is asked only here. */
export function startBook(
  { bookId, fileId, addToFront = false }: Commands['DOWNLOADER_COMMAND_START_BOOK'],
  { dispatch, getState, tools: { phone } }: Engine,
): void {
  const state = getState();
  const { settings, user } = state;
  const connection = getConnectionType(phone.network);
  if (user.leaving) return; // the phone is being cleared
  if (user.Confirmed !== true) return dispatch(confirmUser());
  if (!settings.user.useGprs && connection === GPRS) {
    dispatch(warningNetworkNotAllowed());
    return dispatch(errorNotice('mobileNotAllowed', 3000));
  }
  if (connection === NONE) {
    dispatch(warningNetworkNotAvailable());
    return dispatch(errorNotice('mobileNoNetwork', 3000));
  }

  const book = findBook(state.library, bookId);
  if (!book) return;
  const { Files } = book;
  if (!Files) {
    // Repeats the request with the same arguments, so user and network are checked once more when
    // it comes.
    const again = () => downloaderCommandStartBook(bookId, fileId, addToFront);
    return dispatch(libraryCommandLoadBookFiles(bookId, again));
  }
  const start = fileId ?? Files.find(({ Downloaded }) => !Downloaded)?.Id;
  // An empty list gives no `start` either, so it has to leave before the rescan, which is meant
  // for a book with all its tracks there.
  if (!Files.length) return;
  // whoever was offered the download has been told otherwise
  if (start === undefined) return dispatch(libraryCommandRescanBook(bookId, true));

  // Of tracks 1 to 5 with 2 and 4 there, a start at 3 counts two: 3 and 5. A `start` that names no
  // track gives -1, and the count then covers the whole list.
  const from = Files.findIndex(({ Id }) => Id === start);
  const now = new Date(phone.clock.now());
  dispatch(
    librarySetBookState(bookId, {
      LastDownloaded: now,
      DownloadRequested: now,
      DownloadFromFile: start,
      FilesToDownload: Files.slice(Math.max(from, 0)).filter(({ Downloaded }) => !Downloaded).length,
      LastDownloadedFiles: 0,
      DownloadProgress: 0,
    }),
  );
  // Queued after the counters are reset, because each arriving track of the request adds to
  // `LastDownloadedFiles`.
  dispatch(downloaderQueueAddBook(bookId, start, addToFront));
  dispatch(downloaderCommandStartDownload());
}

export function startDownload({ dispatch, getState }: Engine): void {
  // A running engine needs no push: it looks at the queue again after its present track.
  if (getState().downloader.downloading) return;
  dispatch(downloaderSetState({ downloading: true }));
  dispatch(downloaderCommandDownloadNextFile());
}

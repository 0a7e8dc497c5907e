/*
 * Works through the download queue one track at a time: the first waiting book is looked up, its
 * next missing track transferred and marked in the library, and then the next-file command is
 * dispatched, so the loop runs through commands and not through direct calls. `engine.track` is
 * the lock that the steps share. It is set before the first wait and emptied on each way out of a
 * transfer, before the command that follows; a step that forgot this would leave the queue
 * standing still. The store may change during each wait, so the state is read anew afterwards.
 */
import { TransferErrorCode, type TransferError } from '../../phone';
import { getRelativePath } from '../core/paths';
import type { RootState } from '../core/state';
import {
  libraryDeleteBookFiles,
  librarySetFileState,
  libraryUpdateBookDownloadedInfo,
  libraryUpdateBookDownloadRanges,
  libraryUpdateBookRemainingDownloadedLength,
  librarySetBookState,
} from '../library/creators';
import { isBookDownloadedForListen } from '../library/books/lengths';
import { findBook, getFirstPerson } from '../library/queries';
import { isWholeSound } from '../library/files/tracks';
import type { BookRecord } from '../library/types';
import { errorNotice, notificationDisplay, SUCCESS } from '../notices/actions';
import { playerCancelWaitingFor, playerCommandStartBook } from '../playback/creators';
import { credentialsMissing, warningNetworkNotAvailable } from '../server/actions';
import { downloadFile } from '../server/fileDownloads';
import type { FileRecord } from '../server/types';
import type { UserSettings } from '../settings/types';
import { downloaderCommandStopBook, downloaderCommandStopDownload } from './actions';
import { findFile, noRequest, unmark, type ArrivingTrack, type Engine } from './engine';
import { noCurrent } from './slice';
import {
  downloaderCommandDownloadNextFile,
  downloaderCommandEnsureBackground,
  downloaderCommandEnsureNoBackground,
  downloaderQueueRemoveBook,
  downloaderSetState,
} from './creators';

/** The next missing track of the first book that waits; a book without one is downloaded. */
export async function downloadNextFile(engine: Engine): Promise<void> {
  const { dispatch, getState, tools } = engine;
  // Asked for in each round, even when the queue turns out to be empty; the branch below then
  // gives it back.
  dispatch(downloaderCommandEnsureBackground());
  const state = getState();
  const [first] = state.downloader.bookQueue;
  if (!first) {
    dispatch(downloaderSetState({ downloading: false, ...noCurrent }));
    dispatch(downloaderCommandEnsureNoBackground());
    return;
  }
  // This also holds for a stopped track: `engine.track` stays set until its aborted transfer has
  // ended, so no second transfer runs beside it.
  if (engine.track) return; // its end brings the engine here again

  const { bookId } = first;
  const book = findBook(state.library, bookId);
  // Unknown book, tracks not loaded, or none at all. Stopping the book takes it out of the queue;
  // without that the next command would find the same entry again.
  if (!book?.Files?.length) {
    dispatch(downloaderCommandStopBook(bookId));
    dispatch(downloaderCommandDownloadNextFile());
    return;
  }
  // With `fileId` 5, track 4 missing, 5 there and 6 missing, this finds 6. Track 4 lies before the
  // request and is passed over, so a book can end here with earlier tracks still missing.
  const missing = book.Files.find(({ Downloaded, Id }) => !Downloaded && (Id || 0) >= first.fileId);
  if (!missing) return completeDownload(book, engine);

  const transfer = tools.phone.downloads.create();
  // Set before anything is awaited, so that a next-file command arriving meanwhile meets the lock
  // above.
  engine.track = { bookId, fileId: missing.Id, transfer, stopped: false };
  dispatch(downloaderSetState({ isFileDownloading: true }));
  await fetchTrack(engine.track, engine);
}

function completeDownload(book: BookRecord, { dispatch, getState }: Engine): void {
  const { Id, Name } = book;
  dispatch(librarySetBookState(Id, { ...noRequest, DownloadedForListen: isBookDownloadedForListen(book) }));
  const title = `${getState().language.translations.downloadEnded} ${Name}`;
  dispatch(
    notificationDisplay(SUCCESS, 'fas fa-check-circle', null, title, 'downloadEnded', 3000, false, true),
  );
  // Must come before the next-file command, which would otherwise find the same book first and
  // complete it again.
  dispatch(downloaderQueueRemoveBook(Id));
  dispatch(downloaderSetState(noCurrent)); // the tracks of a current book stay in memory
  dispatch(libraryDeleteBookFiles(Id));
  dispatch(downloaderCommandDownloadNextFile());
}

/** The listener's choice while it is there; empty: the app's own storage. */
const getSelectedStoragePath = ({ selectedStoragePath, storages }: UserSettings): string =>
  storages.find(({ path }) => path === selectedStoragePath)?.path ?? '';

/**
 * The queue alone is not enough: a book stopped and requested again waits there once more while
 * its old transfer is still ending. `stopped` tells that old track from a wanted one.
 */
const isWanted = (track: ArrivingTrack, state: RootState): boolean =>
  !track.stopped &&
  state.downloader.bookQueue.some(({ bookId }) => bookId === track.bookId) &&
  findFile(state, track) !== undefined;

/**
 * Waits twice, for the folder and for the transfer, and asks after a wait whether the track is
 * still wanted before it treats a failure as one. A track that was stopped therefore ends quietly
 * in `release`.
 */
async function fetchTrack(track: ArrivingTrack, engine: Engine): Promise<void> {
  const { dispatch, getState, tools } = engine;
  const { disk, phone } = tools;
  const { bookId, fileId, transfer } = track;
  // Read once, so that the folder used and the `IsOnSdCard` mark at the end speak of the same
  // storage even if the setting changes during the transfer.
  const storagePath = getSelectedStoragePath(getState().settings.user);
  const root = await (
    storagePath ? disk.getStorageRootDirectory(storagePath) : disk.getLocalRootDirectory()
  ).catch(() => null);
  // Comes before the look at `root`: in the other order, a track that was stopped while its folder
  // could not be had would stop the whole queue.
  if (!isWanted(track, getState())) return release(track, engine);
  if (!root) {
    // Emptied first, or `stopDownload` would take the track for one in transfer and abort what has
    // not begun.
    engine.track = null;
    return dispatch(downloaderCommandStopDownload());
  }

  showCurrent(track, engine);
  let LocalPath: string;
  try {
    // Looks at the state at the time of the call, not of the start. The `!` holds because
    // `isWanted` has just found the file.
    const isKept = (bytes: number) =>
      isWanted(track, getState()) && isWholeSound(findFile(getState(), track)!, bytes);
    LocalPath = await downloadFile(root, bookId, fileId, getState(), transfer, isKept, phone);
  } catch (error) {
    // Errors without `code` and `httpStatus` come here too; for a wanted track they end in the
    // network warning of `failed`.
    const failure = error as Partial<TransferError>;
    // An abort is an end even if the track is still wanted, and an unwanted track ends without a
    // notice whatever the error was.
    const ended = failure.code === TransferErrorCode.ABORTED || !isWanted(track, getState());
    return ended ? release(track, engine) : failed(track, failure, engine);
  }
  arrived(track, { LocalPath, IsOnSdCard: storagePath ? true : undefined }, engine);
}

function showCurrent({ bookId, fileId }: ArrivingTrack, { dispatch, getState }: Engine): void {
  const state = getState();
  const book = findBook(state.library, bookId);
  dispatch(
    downloaderSetState({
      bookId,
      bookName: book?.Name ?? null,
      bookAuthor: getFirstPerson(book?.Authors),
      bookImagePath: getRelativePath(state.settings, book?.ImagePath) ?? null,
      fileId,
      fileName: findFile(state, { bookId, fileId })?.Name ?? null,
    }),
  );
  dispatch(librarySetFileState(bookId, fileId, { Downloading: true }));
  dispatch(libraryUpdateBookDownloadRanges(bookId));
}

/** The track is no longer wanted, or its file was taken away: the engine turns to what is missing now. */
function release(track: ArrivingTrack, engine: Engine): void {
  const { dispatch } = engine;
  engine.track = null;
  // `stopTrack` has already unmarked a stopped one.
  if (!track.stopped) unmark(engine, track);
  dispatch(downloaderSetState({ isFileDownloading: false, ...noCurrent }));
  dispatch(libraryDeleteBookFiles(track.bookId));
  dispatch(downloaderCommandDownloadNextFile());
}

/** One track that cannot be had stops all books; they are offered again as unfinished. */
function failed(track: ArrivingTrack, { code, httpStatus }: Partial<TransferError>, engine: Engine): void {
  const { dispatch } = engine;
  engine.track = null;
  // With neither a track nor a shown book left, `stopDownload` finds no current one. The failed
  // book is then handled like the waiting ones: its request is withdrawn, without the time of a
  // stop.
  dispatch(downloaderSetState(noCurrent));
  unmark(engine, track);
  if (code === TransferErrorCode.NO_SPACE) dispatch(errorNotice('downloaderNoSpace', 5000));
  else dispatch(httpStatus === 401 ? credentialsMissing() : warningNetworkNotAvailable());
  dispatch(downloaderCommandStopDownload());
}

function arrived(
  { bookId, fileId }: ArrivingTrack,
  file: Pick<FileRecord, 'LocalPath' | 'IsOnSdCard'>,
  engine: Engine,
): void {
  const { dispatch, getState } = engine;
  engine.track = null;
  dispatch(librarySetFileState(bookId, fileId, { ...file, Downloaded: true, Downloading: undefined }));
  const state = getState();
  // a new request may have begun behind this track
  const request = state.downloader.bookQueue.find((entry) => entry.bookId === bookId);
  // If the request was moved to track 10 while track 4 was in transfer, 4 is marked as downloaded
  // but not counted, since `FilesToDownload` was counted from 10 on.
  if (request && fileId >= request.fileId) {
    const { LastDownloadedFiles = 0 } = findBook(state.library, bookId) ?? {};
    dispatch(librarySetBookState(bookId, { LastDownloadedFiles: LastDownloadedFiles + 1 }));
  }
  // the progress is computed from the counter
  dispatch(libraryUpdateBookDownloadedInfo(bookId));
  dispatch(libraryUpdateBookDownloadRanges(bookId));
  dispatch(libraryUpdateBookRemainingDownloadedLength(bookId));

  // The player may be waiting for just this track; it then starts at the position kept with the
  // wait.
  const { waitingFor } = getState().player;
  if (waitingFor?.bookId === bookId && waitingFor.fileId === fileId) {
    dispatch(playerCommandStartBook(bookId, fileId, waitingFor.position));
    dispatch(playerCancelWaitingFor());
  }
  // The shown book and track stay as they are here, unlike in `release`; the next round overwrites
  // or empties them.
  dispatch(downloaderSetState({ isFileDownloading: false }));
  dispatch(downloaderCommandDownloadNextFile());
}

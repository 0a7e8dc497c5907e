import { action, command } from '../core/actions';
import type { FunctionAction, Dispatchable } from '../core/tools';
import type { FileRecord } from '../server/types';
import { canDeleteBookFiles } from './queries';
import type {
  BookPositionRecord,
  DownloadedFileRef,
  PodcastRecord,
  RemovedBookRecord,
  BookRecord,
} from './types';
import type { Continuation } from './actions';

export const librarySetFileState = (bookId: number, fileId: number, state: Partial<FileRecord>) =>
  action('LIBRARY_SET_FILE_STATE', { bookId, fileId, state });
export const librarySetFilesListened = (bookId: number, fileIds: readonly number[], listened: boolean) =>
  action('LIBRARY_SET_FILES_LISTENED', { bookId, fileIds, listened });
export const librarySetPodcastState = (podcastId: number, state: Partial<PodcastRecord>) =>
  action('LIBRARY_SET_PODCAST_STATE', { podcastId, state });
/** What this phone has heard is the newest place of a book, also for the store as soon as it is told. */
export const librarySetBookPosition = (position: BookPositionRecord) =>
  action('LIBRARY_SET_BOOK_POSITION', position);
export const libraryUpdateBookListenedLength = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_LISTENED_LENGTH', { bookId });
export const libraryUpdateBookRemainingDownloadedLength = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_REMAINING_DOWNLOADED_LENGTH', { bookId });
export const libraryUpdateBookDownloadedInfo = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO', { bookId });
export const libraryUpdateBookDownloadRanges = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_DOWNLOAD_RANGES', { bookId });
export const libraryUpdateBookDownloadedForListen = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_DOWNLOADED_FOR_LISTEN', { bookId });
export const libraryUpdateBookProgress = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOK_PROGRESS', { bookId });
export const librarySetBookArchived = (bookId: number, archived: boolean) =>
  action('LIBRARY_SET_BOOK_ARCHIVED', { bookId, archived });
export const librarySetBookListened = (bookId: number, listened: boolean) =>
  action('LIBRARY_SET_BOOK_LISTENED', { bookId, listened });
export const librarySaveFilesToBook = (bookId: number, files: readonly FileRecord[] | undefined) =>
  action('LIBRARY_SAVE_FILES_TO_BOOK', { bookId, files }, { logPayload: false });
export const librarySaveFilesToBooks = (
  bookIdsWithFiles: Readonly<Record<string, readonly FileRecord[] | undefined>>,
) => action('LIBRARY_SAVE_FILES_TO_BOOKS', { bookIdsWithFiles }, { logPayload: false });

/** Every cover has been asked for once more. */
export const imagesReloaded = () => action('IMAGES_RELOADED');
/** Nothing of what the store has told is taken over. */
export const mergeLibraryFailed = () => action('MERGE_LIBRARY_FAILED');
/** The book's tracks were written once, and their list is no longer on the phone. */
export const libraryBookFilesLost = (bookId: number) => action('LIBRARY_BOOK_FILES_LOST', { bookId });

// Podcast episodes
export const librarySetPodcastEpisodeListened = (podcastId: number, episodeId: number, listened: boolean) =>
  action('LIBRARY_SET_PODCAST_EPISODE_LISTENED', { podcastId, episodeId, listened });
export const libraryResetPodcastEpisodes = (podcastId: number) =>
  action('LIBRARY_RESET_PODCAST_EPISODES', { podcastId });

// Queues and pending lists
export const libraryDeleteQueueAddBook = (bookId: number, fromFileId: number, toFileId: number) =>
  action('LIBRARY_DELETE_QUEUE_ADD_BOOK', { bookId, fromFileId, toFileId });
export const libraryDeleteQueueRemoveBook = (bookId: number) =>
  action('LIBRARY_DELETE_QUEUE_REMOVE_BOOK', { bookId });
export const libraryRescanQueueAddBook = (bookId: number, fromFileId: number) =>
  action('LIBRARY_RESCAN_QUEUE_ADD_BOOK', { bookId, fromFileId });
export const libraryRescanQueueRemoveBook = (bookId: number) =>
  action('LIBRARY_RESCAN_QUEUE_REMOVE_BOOK', { bookId });
export const libraryRescanLibraryStart = () => action('LIBRARY_RESCAN_LIBRARY_START');
export const libraryRescanLibrarySuccess = () => action('LIBRARY_RESCAN_LIBRARY_SUCCESS');
export const libraryRescanLibraryFailure = () => action('LIBRARY_RESCAN_LIBRARY_FAILURE');
export const libraryUpdateBooksLengthsAddBook = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOKS_LENGTHS_ADD_BOOK', { bookId });
/** What was counted anew, by the book's id; no other lengths are awaited any more. */
export const librarySetBooksLengths = (lengths: ReadonlyMap<number, Partial<BookRecord>>) =>
  action('LIBRARY_SET_BOOKS_LENGTHS', { lengths }, { logPayload: false });
export const libraryRemovedBooksUpdateBook = (bookId: number, update: Partial<RemovedBookRecord>) =>
  action('LIBRARY_REMOVED_BOOKS_UPDATE_BOOK', { bookId, update });
export const libraryRemovedBooksDeleteBook = (bookId: number) =>
  action('LIBRARY_REMOVED_BOOKS_DELETE_BOOK', { bookId });
export const libraryRemovedFilesUpdateBook = (bookId: number, remainingFiles: readonly DownloadedFileRef[]) =>
  action('LIBRARY_REMOVED_FILES_UPDATE_BOOK', { bookId, remainingFiles });
export const libraryRemovedFilesDeleteBook = (bookId: number) =>
  action('LIBRARY_REMOVED_FILES_DELETE_BOOK', { bookId });
export const libraryClearDisplayedBookId = () => action('LIBRARY_CLEAR_DISPLAYED_BOOK_ID');
export const libraryRemoveFromHistory = () => action('LIBRARY_REMOVE_FROM_HISTORY');

/** Frees the memory that a book's tracks take, unless something still needs them. */
export const libraryDeleteBookFiles =
  (bookId: number): FunctionAction =>
  (dispatch, getState) => {
    const state = getState();
    if (state.library.books.some(({ Id }) => Id === bookId) && canDeleteBookFiles(bookId, state))
      dispatch(action('LIBRARY_DELETE_BOOK_FILES', { bookId }));
  };

/** One step back within the library. */
export const removeFromHistory = (): FunctionAction => (dispatch, getState) => {
  dispatch(libraryRemoveFromHistory());
  const { currentItem } = getState().library;
  if (currentItem?.subsection === 'FOLDER_DETAIL')
    dispatch(action('SET_DISPLAYED_FOLDER_UID', { uid: String(currentItem.id) }));
};

export const libraryCommandDeleteBooks = (bookIds: readonly number[]) =>
  command('library', 'LIBRARY_COMMAND_DELETE_BOOKS', { bookIds });
export const libraryCommandDeleteNextFile = () => command('library', 'LIBRARY_COMMAND_DELETE_NEXT_FILE');
export const libraryCommandDeleteFile = (bookId: number, fileId: number) =>
  command('library', 'LIBRARY_COMMAND_DELETE_FILE', { bookId, fileId });
export const libraryCommandDeleteFileUpTo = (bookId: number, toFileId: number) =>
  command('library', 'LIBRARY_COMMAND_DELETE_FILE_UP_TO', { bookId, toFileId });
export const libraryCommandRescanLibrary = () => command('library', 'LIBRARY_COMMAND_RESCAN_LIBRARY');
export const libraryCommandScanNextFile = () => command('library', 'LIBRARY_COMMAND_SCAN_NEXT_FILE');
/** Asks whether a downloaded track is the store's. One that is not counts as missing from then on. */
export const libraryCommandCheckFile = (
  bookId: number,
  fileId: number,
  actionCreator: (isWhole: boolean) => Dispatchable,
) => command('library', 'LIBRARY_COMMAND_CHECK_FILE', { bookId, fileId, actionCreator });
export const libraryCommandDownloadNextImage = (migrating: boolean) =>
  command('library', 'LIBRARY_COMMAND_DOWNLOAD_NEXT_IMAGE', { migrating });
export const libraryCommandUpdateFilesListened = (bookId: number, listened: boolean) =>
  command('library', 'LIBRARY_COMMAND_UPDATE_FILES_LISTENED', { bookId, listened });
export const libraryCommandLoadBookFiles = (bookId: number, actionCreator?: Continuation) =>
  command('library', 'LIBRARY_COMMAND_LOAD_BOOK_FILES', { bookId, actionCreator });

export const librarySetBookState = (bookId: number, state: Partial<BookRecord>) =>
  action('LIBRARY_SET_BOOK_STATE', { bookId, state });
export const appFailedToLoadRemoveBook = (bookId: number) =>
  action('APP_FAILED_TO_LOAD_REMOVE_BOOK', { bookId });

/** Without bounds all tracks of the book are deleted. */
export const libraryCommandDeleteBook = (bookId: number, fromFileId?: number, toFileId?: number) =>
  command('library', 'LIBRARY_COMMAND_DELETE_BOOK', { bookId, fromFileId, toFileId });

// Nobody calls these at present.
export const libraryClearDisplayedEpisodeId = () => action('LIBRARY_CLEAR_DISPLAYED_EPISODE_ID');
export const libraryUpdateBooksLengthsRemoveBook = (bookId: number) =>
  action('LIBRARY_UPDATE_BOOKS_LENGTHS_REMOVE_BOOK', { bookId });

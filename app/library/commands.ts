import { command, type Dispatchable } from '../core/actions';
import type { Continuation } from './actions';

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

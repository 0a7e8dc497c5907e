/*
 * Builds the downloader's other commands and the actions that change its queue and state. The
 * functions only pack their arguments, so nothing happens until the result is dispatched. Commands
 * carry the name 'downloader', while actions go without it.
 */
import { action, command } from '../core/actions';
import type { DownloaderState } from './types';

export const downloaderCommandStartDownload = () =>
  command('downloader', 'DOWNLOADER_COMMAND_START_DOWNLOAD');
export const downloaderCommandDownloadNextFile = () =>
  command('downloader', 'DOWNLOADER_COMMAND_DOWNLOAD_NEXT_FILE');
export const downloaderCommandEnsureBackground = () =>
  command('downloader', 'DOWNLOADER_COMMAND_ENSURE_BACKGROUND');
export const downloaderCommandEnsureNoBackground = () =>
  command('downloader', 'DOWNLOADER_COMMAND_ENSURE_NO_BACKGROUND');

/**
 * Fills in no first track, unlike the start command, which may leave it out; the caller must know
 * it.
 */
export const downloaderQueueAddBook = (bookId: number, fileId: number, addToFront?: boolean) =>
  action('DOWNLOADER_QUEUE_ADD_BOOK', { bookId, fileId, addToFront });
export const downloaderQueueRemoveBook = (bookId: number) =>
  action('DOWNLOADER_QUEUE_REMOVE_BOOK', { bookId });
export const downloaderQueueEmpty = () => action('DOWNLOADER_QUEUE_EMPTY');
export const downloaderQueueMoveToTop = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_TO_TOP', { bookId });
/**
 * Takes any part of the state, so a caller names only the fields it means to set.
 */
export const downloaderSetState = (state: Partial<DownloaderState>) => action('DOWNLOADER_SET_STATE', state);

// Nobody calls these at present.
export const downloaderQueueMoveUpward = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_UPWARD', { bookId });
export const downloaderQueueMoveDownward = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_DOWNWARD', { bookId });

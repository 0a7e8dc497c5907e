import { action, command } from '../core/actions';
import type { DownloaderState } from './types';

declare module '../core/actions' {
  interface Commands {
    DOWNLOADER_COMMAND_START_BOOK: {
      readonly bookId: number;
      readonly fileId?: number;
      readonly addToFront?: boolean;
    };
    DOWNLOADER_COMMAND_STOP_BOOK: { readonly bookId: number };
    DOWNLOADER_COMMAND_START_DOWNLOAD: undefined;
    DOWNLOADER_COMMAND_STOP_DOWNLOAD: undefined;
    DOWNLOADER_COMMAND_DOWNLOAD_NEXT_FILE: undefined;
    DOWNLOADER_COMMAND_ENSURE_BACKGROUND: undefined;
    DOWNLOADER_COMMAND_ENSURE_NO_BACKGROUND: undefined;
  }
  interface Actions {
    DOWNLOADER_QUEUE_ADD_BOOK: {
      readonly bookId: number;
      readonly fileId: number;
      readonly addToFront?: boolean;
    };
    DOWNLOADER_QUEUE_REMOVE_BOOK: { readonly bookId: number };
    DOWNLOADER_QUEUE_EMPTY: undefined;
    DOWNLOADER_QUEUE_MOVE_UPWARD: { readonly bookId: number };
    DOWNLOADER_QUEUE_MOVE_DOWNWARD: { readonly bookId: number };
    DOWNLOADER_QUEUE_MOVE_TO_TOP: { readonly bookId: number };
    DOWNLOADER_SET_STATE: Partial<DownloaderState>;
  }
}

/** Queues a book; without a track it is fetched from the first missing one on. */
export const downloaderCommandStartBook = (bookId: number, fileId?: number, addToFront?: boolean) =>
  command('downloader', 'DOWNLOADER_COMMAND_START_BOOK', { bookId, fileId, addToFront });
export const downloaderCommandStopBook = (bookId: number) =>
  command('downloader', 'DOWNLOADER_COMMAND_STOP_BOOK', { bookId });
export const downloaderCommandStartDownload = () =>
  command('downloader', 'DOWNLOADER_COMMAND_START_DOWNLOAD');
export const downloaderCommandStopDownload = () => command('downloader', 'DOWNLOADER_COMMAND_STOP_DOWNLOAD');
export const downloaderCommandDownloadNextFile = () =>
  command('downloader', 'DOWNLOADER_COMMAND_DOWNLOAD_NEXT_FILE');
export const downloaderCommandEnsureBackground = () =>
  command('downloader', 'DOWNLOADER_COMMAND_ENSURE_BACKGROUND');
export const downloaderCommandEnsureNoBackground = () =>
  command('downloader', 'DOWNLOADER_COMMAND_ENSURE_NO_BACKGROUND');

export const downloaderQueueAddBook = (bookId: number, fileId: number, addToFront?: boolean) =>
  action('DOWNLOADER_QUEUE_ADD_BOOK', { bookId, fileId, addToFront });
export const downloaderQueueRemoveBook = (bookId: number) =>
  action('DOWNLOADER_QUEUE_REMOVE_BOOK', { bookId });
export const downloaderQueueEmpty = () => action('DOWNLOADER_QUEUE_EMPTY');
export const downloaderQueueMoveUpward = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_UPWARD', { bookId });
export const downloaderQueueMoveDownward = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_DOWNWARD', { bookId });
export const downloaderQueueMoveToTop = (bookId: number) =>
  action('DOWNLOADER_QUEUE_MOVE_TO_TOP', { bookId });
export const downloaderSetState = (state: Partial<DownloaderState>) => action('DOWNLOADER_SET_STATE', state);

/*
 * Adds the downloader's commands and actions with their payloads to the shared interfaces, and
 * builds the commands that start and stop downloads. The creators here and in creators.ts use the
 * names declared below.
 */
import { command } from '../core/actions';
import type { DownloaderState } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

declare module '../core/actions' {
  interface Commands {
    DOWNLOADER_COMMAND_START_BOOK: {
      readonly bookId: number;
      /**
       * Optional here but required in DOWNLOADER_QUEUE_ADD_BOOK, so the first track has to be
       * settled before the book is queued.
       */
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
    /**
     * A move leaves the arriving track alone: with books 1, 2 and 9 queued, moving 1 down during
     * track 1/1 gives 1/1, all of book 2, then 1/2.
     */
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
export const downloaderCommandStopDownload = () => command('downloader', 'DOWNLOADER_COMMAND_STOP_DOWNLOAD');

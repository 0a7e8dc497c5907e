/*
 * Holds the order of the waiting books, the two flags and the fields of the shown track. The cases
 * return new objects and leave the old state untouched; where a book goes in the queue is decided
 * by the functions of `queue.ts`. A logout brings back the initial state.
 */
import { slice } from '../core/slice';
import { addToQueue, moveDownward, moveUpward } from './queue';
import type { CurrentDownload, DownloaderState } from './types';

export const noCurrent: CurrentDownload = {
  bookId: null,
  bookName: null,
  bookAuthor: null,
  bookImagePath: null,
  fileId: null,
  fileName: null,
};

const initial: DownloaderState = {
  downloading: false,
  isFileDownloading: false,
  bookQueue: [],
  ...noCurrent,
};

/**
 * Gives -1 for a book that does not wait; both move functions then return the queue unchanged.
 */
const indexOf = ({ bookQueue }: DownloaderState, bookId: number) =>
  bookQueue.findIndex((entry) => entry.bookId === bookId);

export const downloader = slice<DownloaderState>(initial, {
  DOWNLOADER_QUEUE_ADD_BOOK: (downloader, { payload: { bookId, fileId, addToFront = false } }) => ({
    ...downloader,
    bookQueue: addToQueue(downloader.bookQueue, { bookId, fileId, addToFront }),
  }),
  DOWNLOADER_QUEUE_REMOVE_BOOK: (downloader, { payload: { bookId } }) => ({
    ...downloader,
    bookQueue: downloader.bookQueue.filter((entry) => entry.bookId !== bookId),
  }),
  DOWNLOADER_QUEUE_EMPTY: (downloader) => ({ ...downloader, bookQueue: [] }),
  DOWNLOADER_QUEUE_MOVE_UPWARD: (downloader, { payload: { bookId } }) => ({
    ...downloader,
    bookQueue: moveUpward(downloader.bookQueue, indexOf(downloader, bookId)),
  }),
  DOWNLOADER_QUEUE_MOVE_DOWNWARD: (downloader, { payload: { bookId } }) => ({
    ...downloader,
    bookQueue: moveDownward(downloader.bookQueue, indexOf(downloader, bookId)),
  }),
  // Both filters keep the order: 9 moved up in 4, 7, 9 gives 9, 4, 7. An unknown id changes
  // nothing in the order.
  DOWNLOADER_QUEUE_MOVE_TO_TOP: (downloader, { payload: { bookId } }) => {
    const first = downloader.bookQueue.filter((entry) => entry.bookId === bookId);
    const others = downloader.bookQueue.filter((entry) => entry.bookId !== bookId);
    return { ...downloader, bookQueue: [...first, ...others] };
  },
  // Fields that the payload does not name keep their value.
  DOWNLOADER_SET_STATE: (downloader, { payload }) => ({ ...downloader, ...payload }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,
});

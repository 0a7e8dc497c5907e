import type { DownloadQueueEntry } from './types';

type Queue = readonly DownloadQueueEntry[];

/** A book that waits already stays where it is, whatever is asked. */
export function addToQueue(bookQueue: Queue, entry: DownloadQueueEntry): Queue {
  if (bookQueue.some(({ bookId }) => bookId === entry.bookId))
    return bookQueue.map((waiting) => (waiting.bookId === entry.bookId ? entry : waiting));
  return entry.addToFront ? [entry, ...bookQueue] : [...bookQueue, entry];
}

/** The entry at `index` goes behind the next one. */
const swap = (queue: Queue, index: number): Queue => [
  ...queue.slice(0, index),
  ...queue.slice(index, index + 2).reverse(),
  ...queue.slice(index + 2),
];

export const moveUpward = (bookQueue: Queue, index: number): Queue =>
  index <= 0 || index >= bookQueue.length ? bookQueue : swap(bookQueue, index - 1);

export const moveDownward = (bookQueue: Queue, index: number): Queue =>
  index < 0 || index >= bookQueue.length - 1 ? bookQueue : swap(bookQueue, index);

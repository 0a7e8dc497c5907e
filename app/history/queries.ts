import type { HistoryBookEntry, HistoryRecord } from './types';

/** What history.json holds: a heard track is a 1 there. */
export const getHistorySaveData = (history: Partial<HistoryRecord> | undefined): Partial<HistoryRecord> =>
  history?.books
    ? {
        ...history,
        books: mapEntries(history.books, (entry) => ({
          ...entry,
          files: Object.fromEntries(Object.keys(entry.files ?? {}).map((fileId) => [fileId, 1])),
        })),
      }
    : { version: 3 };

export const mapEntries = (
  books: HistoryRecord['books'],
  change: (entry: HistoryBookEntry) => HistoryBookEntry,
): HistoryRecord['books'] =>
  Object.fromEntries(Object.entries(books).map(([bookId, entry]) => [bookId, entry && change(entry)]));

/** How many tracks have been heard; counting ends after the book with which the limit is reached. */
export function getListenedFilesCount(history: Partial<HistoryRecord> | undefined, limit: number): number {
  let count = 0;
  for (const entry of Object.values(history?.books ?? {})) {
    count += Object.keys(entry?.files ?? {}).length;
    if (count >= limit) break;
  }
  return count;
}

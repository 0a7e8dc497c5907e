/*
 * Picks the begun, unfinished books from the library by their lengths and the time in the history.
 */
import type { HistoryRecord } from '../../history/types';
import { HEARD_TO_THE_END } from '../../library/books/lengths';
import { filterBooksForKidsMode } from '../../library/queries';
import { booksLimit, type BookRecord } from '../../library/types';

/** The books that have been begun and can be gone on with, the one heard last first. */
export function getPreviouslyPlayed(
  books: readonly BookRecord[],
  heard: HistoryRecord['books'],
  isKidsMode: boolean,
): readonly number[] {
  // A book without a time in the history gives 0, which also drops it in the filter below.
  const timeOf = (bookId: number) => heard[bookId]?.last?.time?.getTime() ?? 0;
  // Equal lengths mean not begun: 3600 of 3600 is left out. A missing RemainingLength counts as 0.
  const begun = (isKidsMode ? filterBooksForKidsMode(books) : books).filter(
    ({ Id, Listened, Archived, DownloadedLength, TotalLength, RemainingLength = 0 }) =>
      !Listened &&
      !Archived &&
      DownloadedLength &&
      TotalLength &&
      RemainingLength !== TotalLength &&
      RemainingLength >= HEARD_TO_THE_END &&
      timeOf(Id),
  );
  const ids = begun.map(({ Id }) => Id);
  // Kids mode keeps the library's order and has no limit.
  if (isKidsMode) return ids;
  // Times 100, 300 and 200 come out as 300, 200, 100; the cut follows the sorting, so the oldest
  // drop out.
  return ids.toSorted((a, b) => timeOf(b) - timeOf(a)).slice(0, booksLimit.PREVIOUSLY_PLAYED_BOOKS_LIMIT);
}

import type { HistoryRecord } from '../history/types';
import type { BookRecord } from '../library/types';

/** Makes all marks pending again, so that the store hears of them. */
export const setListenedAndArchivedDate = (books: readonly BookRecord[] = [], now: Date): BookRecord[] =>
  books.map((book) =>
    book.Archived || book.Listened
      ? {
          ...book,
          ...(book.Archived && { ArchivedDate: now }),
          ...(book.Listened && { ListenedDate: now }),
        }
      : book,
  );

/** Fields of former book lists; `d` is today's `DownloadedForListen`. */
interface OldBookRecord extends BookRecord {
  readonly d?: boolean;
  readonly dmf?: unknown;
  readonly df?: unknown;
}

export const setLastListenedAndRemoveDownloadProps = (
  books: readonly OldBookRecord[] = [],
  history: Partial<HistoryRecord> = {},
): BookRecord[] =>
  books.map(({ d, dmf: _dmf, df: _df, ...book }) => {
    const last = history.books?.[book.Id]?.last?.fileId;
    return {
      ...book,
      ...(d !== undefined && { DownloadedForListen: d }),
      ...(last && { LastListenedFile: last }),
    };
  });

/** The tracks live in files of their own; those that have none yet stay until one is written. */
export const removeFilesFromBooks = (books: readonly BookRecord[] = []): BookRecord[] =>
  books.map(({ Files, ...book }) => (book.ResaveFiles ? { ...book, Files } : book));

import type { BookRecord } from '../library/types';

/** A book for kids mode: no sample, made for children, and wholly on the phone. */
export const isChildSuitableBook = (book: BookRecord): boolean =>
  Boolean(book.ChildSuitable && !book.IsSample && book.TotalLength) &&
  book.DownloadedLength === book.TotalLength;

export const filterBooksForKidsMode = (books: readonly BookRecord[] = []): BookRecord[] =>
  books.filter(isChildSuitableBook);

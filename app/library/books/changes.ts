import { isSame } from '../../core/records';
import { follow } from '../../core/remembered';
import type { BookRecord, LibraryState, PodcastRecord } from '../types';

/** The book with these fields; the very same record when they say nothing new. */
export function withFields(book: BookRecord, fields: Partial<BookRecord>): BookRecord {
  const changed = (Object.keys(fields) as (keyof BookRecord)[]).filter(
    (name) => !isSame(book[name], fields[name]),
  );
  if (!changed.length) return book;
  const next = { ...book, ...Object.fromEntries(changed.map((name) => [name, fields[name]])) };
  return follow(book, next, changed);
}

/** The list with one record changed; the very same list when nothing is. */
export function change<T>(
  list: readonly T[],
  isIt: (entry: T) => boolean,
  changed: (entry: T) => T,
): readonly T[] {
  const index = list.findIndex(isIt);
  if (index < 0) return list;
  const entry = changed(list[index]!);
  return entry === list[index] ? list : list.with(index, entry);
}

/** The list of books after a change; the very same list when nothing has changed. */
export function followBooks(
  before: readonly BookRecord[],
  books: readonly BookRecord[],
): readonly BookRecord[] {
  if (books.length !== before.length) return books;
  const changed: number[] = [];
  for (let index = 0; index < books.length; index += 1)
    if (books[index] !== before[index]) changed.push(index);
  return changed.length ? follow(before, books, changed) : before;
}

export const changeBook = (
  library: LibraryState,
  bookId: number | undefined,
  changed: (book: BookRecord) => Partial<BookRecord>,
): LibraryState => ({
  ...library,
  books: followBooks(
    library.books,
    change(
      library.books,
      ({ Id }) => Id === bookId,
      (book) => withFields(book, changed(book)),
    ),
  ),
});

export const changeBooks = (
  { books }: LibraryState,
  changed: (book: BookRecord) => BookRecord,
): Pick<LibraryState, 'books'> => ({ books: followBooks(books, books.map(changed)) });

export const changePodcast = (
  library: LibraryState,
  podcastId: number,
  changed: (podcast: PodcastRecord) => Partial<PodcastRecord>,
): LibraryState => ({
  ...library,
  podcasts: change(
    library.podcasts,
    ({ Id }) => Id === podcastId,
    (podcast) => ({ ...podcast, ...changed(podcast) }),
  ),
});

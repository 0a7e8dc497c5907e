import { carryJson } from '../../core/json';
import { isSame } from '../../core/records';
import { excludedBookProps } from './fieldNames';
import { keepSearches } from '../lists/searching';
import { keepAllOrders, keepOrders } from '../lists/sorting';
import type { BookRecord, LibraryState, PodcastRecord } from '../types';

const notSaved: ReadonlySet<string> = new Set(excludedBookProps);

/** The book with these fields; the very same record when they say nothing new. */
export function withFields(book: BookRecord, fields: Partial<BookRecord>): BookRecord {
  const changed = (Object.keys(fields) as (keyof BookRecord)[]).filter(
    (name) => !isSame(book[name], fields[name]),
  );
  if (!changed.length) return book;
  const next = { ...book, ...Object.fromEntries(changed.map((name) => [name, fields[name]])) };
  return changed.every((name) => notSaved.has(name)) ? carryJson(book, next) : next;
}

/** The list with one record changed; the very same list when nothing is. */
export function change<T>(
  list: readonly T[],
  isIt: (entry: T) => boolean,
  changed: (entry: T) => T,
): readonly T[] {
  const place = list.findIndex(isIt);
  if (place < 0) return list;
  const entry = changed(list[place]!);
  return entry === list[place] ? list : list.with(place, entry);
}

export const changeBook = (
  library: LibraryState,
  bookId: number | undefined,
  changed: (book: BookRecord) => Partial<BookRecord>,
): LibraryState => {
  const place = library.books.findIndex(({ Id }) => Id === bookId);
  const book = library.books[place];
  const now = book && withFields(book, changed(book));
  if (!now || now === book) return { ...library };
  const books = library.books.with(place, now);
  keepOrders(library.books, books, place);
  keepSearches(library.books, books, [place]);
  return { ...library, books };
};

/** The books that follow on others; the very same list when nothing has changed. Orders and searches stand where they can. */
export function followBooks(
  before: readonly BookRecord[],
  books: readonly BookRecord[],
): readonly BookRecord[] {
  if (books.length !== before.length) return books;
  const places = [...books.keys()].filter((place) => books[place] !== before[place]);
  if (!places.length) return before;
  if (places.every((place) => books[place]!.Id === before[place]!.Id)) {
    keepAllOrders(before, books);
    keepSearches(before, books, places);
  }
  return books;
}

/** All books anew. */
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

import type { Cases } from '../../core/slice';
import { changeBooks, withFields } from '../books/changes';
import { updateFilterSortGroups } from '../lists/listing';
import type { LibraryState } from '../types';
import { getStillExpected } from './expected';
import { mergeBooksAndPodcasts } from './merging';
import { mergeBooksPosition } from './positions';
import { mergeRemovals } from './removals';
import { getChecksum } from './toldTracks';

/** No answer of the store waits to be merged, and nobody for it. */
export const nothingWaits = {
  isRefreshing: false,
  savedServerBooksAfterSync: false,
  serverBooks: [],
  serverPodcasts: null,
  archivedBooks: [],
  listenedBooks: [],
} satisfies Partial<LibraryState>;

/** What the store tells of the library, and how it is taken over. */
export const mergeCases: Cases<LibraryState> = {
  LIBRARY_EXPECT: (library, { payload }) =>
    payload ? { ...library, expected: [...library.expected, payload] } : library,
  // an answer that still waits is older than all marks set since it was asked for
  SYNCHRONIZATION_START: (library) => ({
    ...library,
    isStoreAsked: true,
    ...(!library.savedServerBooksAfterSync && { archivedSinceSync: [], listenedSinceSync: [] }),
  }),
  SYNCHRONIZATION_SUCCESS: (library, { payload: { Fetch, Sync } }, now) => {
    const booksPosition = mergeBooksPosition(library.booksPosition, Fetch?.LastPositions ?? [], now);
    // without its list of books the answer says nothing about the library
    if (!Fetch?.Books) return { ...library, isRefreshing: false, booksPosition };
    return {
      ...library,
      booksPosition,
      merging: true,
      savedServerBooksAfterSync: true,
      serverBooks: Fetch.Books,
      serverPodcasts: Fetch.Podcasts ?? null,
      archivedBooks: Sync?.ArchivedBooks ?? [],
      listenedBooks: Sync?.ListenedBooks ?? [],
    };
  },
  SYNCHRONIZATION_FAILURE: (library) => ({ ...library, isRefreshing: false }),
  MERGE_LIBRARY: (library, { payload: { mergeArchived } }, now) => {
    if (!library.savedServerBooksAfterSync) return library;
    const merged = mergeBooksAndPodcasts({ ...library, mergeArchived });
    const { books, podcasts, purchasedBookIds } = merged;
    const hasFoundFiles = Object.keys(library.delayedFiles).length > 0;
    const changed = hasFoundFiles ? books.map(({ Id }) => Id) : merged.updateBooksLengths;
    const next: LibraryState = {
      ...library,
      ...nothingWaits,
      ...mergeRemovals(library, merged),
      books,
      podcasts,
      purchasedBookIds,
      delayedFiles: {},
      expected: getStillExpected(library),
      updateBooksLengths: [...new Set([...library.updateBooksLengths, ...changed])],
      canFetchEmptyLibrary: true,
    };
    return updateFilterSortGroups(next, now);
  },

  // the next merge need not read them: they lie on the phone as the store has told them
  MERGED_LIBRARY_WRITTEN: (library, { payload: { bookIds } }) => {
    const written = new Set(bookIds);
    return {
      ...library,
      ...changeBooks(library, (book) =>
        written.has(book.Id) && book.Files ? withFields(book, { ToldTracks: getChecksum(book.Files) }) : book,
      ),
    };
  },
  MERGE_LIBRARY_FAILED: (library) => ({ ...library, ...nothingWaits, merging: false }),
  // what was told to the listener who leaves is nobody's any more
  USER_PRE_LOGOUT_COMPLETED: (library) => ({ ...library, ...nothingWaits, merging: false }),

  LIBRARY_SET_BOOK_POSITION: (library, { payload }, now) => ({
    ...library,
    booksPosition: mergeBooksPosition(library.booksPosition, [payload], now),
  }),
  GET_BOOKS_POSITION_START: (library) => ({ ...library, fetching: true }),
  GET_BOOKS_POSITION_SUCCESS: (library, { payload }, now) => ({
    ...library,
    fetching: false,
    booksPosition: mergeBooksPosition(library.booksPosition, payload, now),
  }),
  GET_BOOKS_POSITION_FAILURE: (library) => ({ ...library, fetching: false }),
};

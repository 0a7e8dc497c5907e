/*
 * Pure state transitions for the library's work lists and the flags that go with them. Each case
 * spreads the former library into a new object and replaces a single field, so whoever holds the
 * old state sees no change. The delete and rescan queues share one rule for adding and one for
 * removing, both keyed by bookId. The commands that work through the rescan queue read its front
 * entry and dispatch these cases to move on.
 */
import type { Cases } from '../../core/slice';
import { change } from '../books/changes';
import type { LibraryState } from '../types';

/** A book stands in a queue once; asked for again it keeps its turn. */
const queued = <T extends { readonly bookId: number }>(queue: readonly T[], item: T): readonly T[] =>
  queue.some(({ bookId }) => bookId === item.bookId)
    ? queue.map((entry) => (entry.bookId === item.bookId ? item : entry))
    : [...queue, item];

const withoutBook = <T extends { readonly bookId: number }>(queue: readonly T[], bookId: number) =>
  queue.filter((entry) => entry.bookId !== bookId);

/** The lists of what is still to be done. */
export const fileCases: Cases<LibraryState> = {
  LIBRARY_DELETE_QUEUE_ADD_BOOK: (library, { payload }) => ({
    ...library,
    deleteQueue: queued(library.deleteQueue, payload),
  }),
  LIBRARY_DELETE_QUEUE_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    deleteQueue: withoutBook(library.deleteQueue, bookId),
  }),
  // The new payload replaces the book's entry where it stands. With [{7, from 1}, {9, from 4}],
  // adding 7 from 2 gives [{7, from 2}, {9, from 4}], so a scan that re-adds its book after a
  // track finishes that book before 9.
  LIBRARY_RESCAN_QUEUE_ADD_BOOK: (library, { payload }) => ({
    ...library,
    rescanQueue: queued(library.rescanQueue, payload),
  }),
  LIBRARY_RESCAN_QUEUE_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    rescanQueue: withoutBook(library.rescanQueue, bookId),
  }),
  LIBRARY_RESCAN_LIBRARY_START: (library) => ({ ...library, rescanning: true }),
  LIBRARY_RESCAN_LIBRARY_SUCCESS: (library) => ({ ...library, rescanning: false }),
  LIBRARY_RESCAN_LIBRARY_FAILURE: (library) => ({ ...library, rescanning: false }),
  // The update is merged shallowly: fields it doesn't name keep their value.
  LIBRARY_REMOVED_BOOKS_UPDATE_BOOK: (library, { payload: { bookId, update } }) => ({
    ...library,
    removedBooks: change(
      library.removedBooks,
      ({ id }) => id === bookId,
      (book) => ({ ...book, ...update }),
    ),
  }),
  LIBRARY_REMOVED_BOOKS_DELETE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    removedBooks: library.removedBooks.filter(({ id }) => id !== bookId),
  }),
  LIBRARY_REMOVED_FILES_UPDATE_BOOK: (library, { payload: { bookId, remainingFiles } }) => ({
    ...library,
    removedFilesFromBooks: change(
      library.removedFilesFromBooks,
      (entry) => entry.bookId === bookId,
      (entry) => ({ ...entry, downloadedFiles: remainingFiles }),
    ),
  }),
  LIBRARY_REMOVED_FILES_DELETE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    removedFilesFromBooks: withoutBook(library.removedFilesFromBooks, bookId),
  }),
  // Bare ids, appended without a look at what is there: 7 added twice stands twice, and one
  // removal takes out both.
  LIBRARY_UPDATE_BOOKS_LENGTHS_ADD_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    updateBooksLengths: [...library.updateBooksLengths, bookId],
  }),
  LIBRARY_UPDATE_BOOKS_LENGTHS_REMOVE_BOOK: (library, { payload: { bookId } }) => ({
    ...library,
    updateBooksLengths: library.updateBooksLengths.filter((id) => id !== bookId),
  }),
  LIBRARY_RESET_PURCHASED_BOOK_IDS: (library) => ({ ...library, purchasedBookIds: [] }),

  DELETE_SAMPLE_START: (library) => ({ ...library, deleteSampleSuccess: false }),
  // A missing Success counts as false.
  DELETE_SAMPLE_SUCCESS: (library, { payload: { Success } }) => ({
    ...library,
    deleteSampleSuccess: Boolean(Success),
  }),
  DELETE_SAMPLE_FAILURE: (library) => ({ ...library, deleteSampleSuccess: false }),
};

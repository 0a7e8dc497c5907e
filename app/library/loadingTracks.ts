import type { CommandTable } from '../core/commands';
import type { StoreAccess, Tools } from '../core/tools';
import { errorNotice } from '../notices/actions';
import { appFailedToLoadAddBook } from '../startup/actions';
import { resetSynchronizedLater } from '../synchronization/actions';
import { libraryDeleteBooksFiles, librarySetState } from './actions';
import { librarySaveFilesToBook, librarySaveFilesToBooks } from './creators';
import { loadBooksFiles } from './savedBooks';
import { findBook } from './queries';
import type { BookRecord, FileRecord } from './types';
import { nothingWaits } from './waiting';

type Lists = ReadonlyMap<number, readonly FileRecord[] | undefined>;

/** The lists that are on disk only. One whose book changes while they are read is read again. */
async function readLists(
  wanted: (book: BookRecord) => boolean,
  { dispatch, getState }: StoreAccess,
  tools: Tools,
): Promise<Lists> {
  const read = new Map<number, BookRecord>();
  const lists = new Map<number, readonly FileRecord[] | undefined>();
  const missing = () =>
    getState().library.books.filter((book) => wanted(book) && !book.Files && read.get(book.Id) !== book);
  for (let books = missing(); books.length; books = missing()) {
    const loaded = await loadBooksFiles(books, tools);
    for (const book of books) {
      read.set(book.Id, book);
      lists.set(book.Id, loaded[book.Id]);
    }
  }
  const { failedToLoadBookIds } = getState().app;
  for (const { Id, DownloadedLength } of read.values())
    // its downloads are looked for once the store has told the tracks again
    if (!lists.get(Id) && DownloadedLength && !failedToLoadBookIds.includes(Id))
      dispatch(appFailedToLoadAddBook(Id));
  return lists;
}

/** Nothing is taken over, and the next synchronization begins anew. */
function endFailedMerge({ dispatch, getState }: StoreAccess): void {
  if (!getState().library.merging) return;
  dispatch(librarySetState({ ...nothingWaits, merging: false }));
  dispatch(libraryDeleteBooksFiles());
  dispatch(errorNotice('messageSynchronizationFailure', 3000));
  dispatch(resetSynchronizedLater(500));
}

/** Brings the tracks of books into memory and then goes on. What is in memory already is newer than its file. */
export const trackListCommands: CommandTable = {
  LIBRARY_COMMAND_LOAD_BOOK_FILES: async ({ bookId, actionCreator }, store, tools) => {
    const { dispatch, getState } = store;
    const lists = await readLists(({ Id }) => Id === bookId, store, tools);
    const book = findBook(getState().library, bookId);
    const files = book?.Files ?? lists.get(bookId);
    if (!book || !files) return;
    if (!book.Files) dispatch(librarySaveFilesToBook(bookId, files));
    if (actionCreator) dispatch(actionCreator());
  },

  LIBRARY_COMMAND_LOAD_BOOKS_FILES: async ({ actionCreator }, store, tools) => {
    const { dispatch, getState } = store;
    try {
      if (getState().library.books.length) {
        const lists = await readLists(() => true, store, tools);
        const { books } = getState().library;
        dispatch(
          librarySaveFilesToBooks(
            Object.fromEntries(books.map(({ Id, Files }) => [Id, Files ?? lists.get(Id)])),
          ),
        );
      }
      if (actionCreator) dispatch(actionCreator());
    } catch (error) {
      console.log('Failed to load files for all books');
      tools.fail(error);
      endFailedMerge(store);
    }
  },
};

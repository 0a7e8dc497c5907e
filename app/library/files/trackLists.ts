/*
 * Handles the two commands that bring track lists from disk into the store and then send a
 * follow-up action. Both go through `readLists`, which keeps reading until no wanted book is
 * without a list and then hands the result to a callback. The callbacks look at the store again,
 * because it may have changed during the reading, and prefer lists already in memory. For a merge,
 * checksums, lists and the merge preparation come in that order before the last load.
 */
import type { CommandTable } from '../../core/commands';
import type { StoreAccess, Tools } from '../../core/tools';
import type { FileRecord } from '../../server/types';
import { type Continuation, appFailedToLoadAddBook } from '../actions';
import {
  libraryBookFilesLost,
  librarySaveFilesToBook,
  librarySaveFilesToBooks,
  mergeLibraryFailed,
} from '../creators';
import { needTracks, prepareChecksums, prepareMerge } from '../merging/preparing';
import { findBook } from '../queries';
import type { BookRecord, LibraryState } from '../types';
import { loadBooksFiles } from './savedBooks';

type Lists = ReadonlyMap<number, readonly FileRecord[] | undefined>;

/**
 * Reads the lists that are on disk only. One whose book changes while they are read is read again, so that
 * `take` gets all that are wanted at its time.
 */
async function readLists(
  select: (library: LibraryState) => (book: BookRecord) => boolean,
  { dispatch, getState }: StoreAccess,
  tools: Tools,
  take: (lists: Lists) => void,
): Promise<void> {
  // Holds the very record that was read, not just its id. A replaced record no longer matches and
  // is read again, while an unchanged one is skipped even if its list came back undefined; without
  // that the loop would not end.
  const read = new Map<number, BookRecord>();
  const lists = new Map<number, readonly FileRecord[] | undefined>();
  const missing = () => {
    const { library } = getState();
    const isWanted = select(library);
    return library.books.filter((book) => !book.Files && read.get(book.Id) !== book && isWanted(book));
  };
  for (let books = missing(); books.length; books = missing()) {
    const loaded = await loadBooksFiles(books, tools);
    for (const book of books) {
      read.set(book.Id, book);
      lists.set(book.Id, loaded[book.Id]);
    }
  }
  // A book with downloads but no list is reported, once at most, since ids already in the store
  // are left out.
  const { failedToLoadBookIds } = getState().app;
  for (const { Id, DownloadedLength } of read.values())
    // its downloads are looked for once the store has told the tracks again
    if (!lists.get(Id) && DownloadedLength && !failedToLoadBookIds.includes(Id))
      dispatch(appFailedToLoadAddBook(Id));
  // No await lies between the last `missing()` and this call, so the store cannot gain another
  // wanted book in between.
  take(lists);
}

const all = () => () => true;

/** Brings the tracks of books into memory and then goes on. What is in memory already is newer than its file. */
export const trackListCommands: CommandTable = {
  LIBRARY_COMMAND_LOAD_BOOK_FILES: async ({ bookId, actionCreator }, store, tools) => {
    const { dispatch, getState } = store;
    const isIt = ({ Id }: BookRecord) => Id === bookId;
    await readLists(
      () => isIt,
      store,
      tools,
      (lists) => {
        // The book may have gone during the reading; then nothing is sent, not even the follow-up.
        const book = findBook(getState().library, bookId);
        const files = book?.Files ?? lists.get(bookId);
        if (!book) return;
        if (!files && book.ToldTracks) dispatch(libraryBookFilesLost(bookId));
        if (!files) return;
        if (!book.Files) dispatch(librarySaveFilesToBook(bookId, files));
        if (actionCreator) dispatch(actionCreator());
      },
    );
  },

  LIBRARY_COMMAND_LOAD_BOOKS_FILES: async ({ actionCreator, isMerge }, store, tools) => {
    const { dispatch, getState } = store;
    const load = (next?: Continuation) =>
      readLists(isMerge ? needTracks : all, store, tools, (lists) => {
        const { books } = getState().library;
        const files = books.map(({ Id, Files }) => [Id, Files ?? lists.get(Id)]);
        // The map is empty when nothing had to be read, and the store is then left alone.
        if (lists.size) dispatch(librarySaveFilesToBooks(Object.fromEntries(files)));
        if (next) dispatch(next());
      });
    try {
      if (isMerge) {
        await prepareChecksums(store, tools);
        await load();
        await prepareMerge(store, tools);
      }
      // Selects again, so a merge also gets lists that are wanted only after its preparation.
      await load(actionCreator);
    } catch (error) {
      console.log('Failed to load files for all books');
      tools.fail(error);
      if (getState().library.merging) dispatch(mergeLibraryFailed());
    }
  },
};

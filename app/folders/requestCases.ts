/*
 * Holds the reducer cases for folder requests, both when one starts and when its answer arrives. A
 * start resets the outcome of the previous request of that kind; a success action changes the
 * folders only if `Synced` is true, and otherwise just records that it failed. Changes to a
 * folder's books also add its uid to `updateLengths`, from which the lengths are later counted.
 * The answer cases pass through a wrapper that discards folders told by the store before the
 * change.
 */
import type { Cases } from '../core/slice';
import { changeFolder, without, withNew, type List } from './lists';
import { getFoldersSortingFunction } from './queries';
import type { FolderRecord, FoldersState } from './types';

/**
 * `FilteredBookIds` is touched only where it exists, since its absence means that no filter
 * applies; an added empty list would read as no book passing.
 */
const withoutBooks = (folder: FolderRecord, bookIds: List<number>): FolderRecord => ({
  ...folder,
  BookIds: without(folder.BookIds, bookIds),
  ...(folder.FilteredBookIds ? { FilteredBookIds: without(folder.FilteredBookIds, bookIds) } : {}),
});

/** What becomes of the folders when the store has answered. */
const answers: Cases<FoldersState> = {
  // `Synced` is split off so that it does not enter the record. The folder is marked for counting
  // even if it replaces one already there, because the answer carries no length worked out on the
  // phone.
  ADD_FOLDER_SUCCESS: (folders, { payload: { Synced, ...folder } }) =>
    Synced === true
      ? {
          ...folders,
          // a synchronization may have brought it already
          folders: [...folders.folders.filter(({ Uid }) => Uid !== folder.Uid), folder].sort(
            getFoldersSortingFunction,
          ),
          addFolderSuccess: true,
          addFolderUid: folder.Uid,
          updateLengths: [...folders.updateLengths, folder.Uid],
        }
      : { ...folders, addFolderSuccess: false },
  UPDATE_FOLDER_SUCCESS: (folders, { payload: { Uid, Name, Synced } }) => ({
    ...folders,
    folders:
      Synced === true
        ? changeFolder(folders.folders, Uid, (folder) => ({ ...folder, Name }))
        : folders.folders,
    updateFolderSuccess: Synced === true,
  }),
  DELETE_FOLDER_SUCCESS: (folders, { payload: { Uid, Synced } }) => ({
    ...folders,
    folders: Synced === true ? folders.folders.filter((folder) => folder.Uid !== Uid) : folders.folders,
    deleteFolderSuccess: Synced === true,
  }),
  ADD_BOOKS_TO_FOLDER_SUCCESS: (folders, { payload: { Uid, BookIds, Synced } }) => {
    // The outcome is recorded for a refusal too, with the number of books the answer names, or 0
    // if it names none.
    const outcome = { addBooksToFolderSuccess: Synced === true, addBooksToFolderCount: BookIds?.length ?? 0 };
    if (!outcome.addBooksToFolderSuccess) return { ...folders, ...outcome };
    // Books the folder already holds are not added twice: 1, 2 with 2, 3 added gives 1, 2, 3.
    return {
      ...folders,
      ...outcome,
      addBooksToFolderUid: Uid,
      folders: changeFolder(folders.folders, Uid, (folder) => ({
        ...folder,
        BookIds: withNew(folder.BookIds, BookIds),
      })),
      updateLengths: [...folders.updateLengths, Uid],
    };
  },
  DELETE_BOOKS_FROM_FOLDER_SUCCESS: (folders, { payload: { Uid, BookIds, Synced } }) => {
    const outcome = {
      deleteBooksFromFolderSuccess: Synced === true,
      deleteBooksFromFolderCount: BookIds?.length ?? 0,
    };
    // On a refusal the folders stay the very same array, by which the wrapper below sees that
    // nothing was taken.
    if (!outcome.deleteBooksFromFolderSuccess) return { ...folders, ...outcome };
    return {
      ...folders,
      ...outcome,
      deleteBooksFromFolderUid: Uid,
      folders: changeFolder(folders.folders, Uid, (folder) => withoutBooks(folder, BookIds)),
      updateLengths: [...folders.updateLengths, Uid],
    };
  },
  SET_BOOK_FOLDERS_SUCCESS: (folders, { payload: { BookId, FolderUids, Synced } }) => {
    // An answer without `FolderUids` means that the book is in no folder, so a confirmed one
    // removes it everywhere.
    const uids = FolderUids ?? [];
    const outcome = { setBookFoldersSuccess: Synced === true, setBookFoldersCount: uids.length };
    if (!outcome.setBookFoldersSuccess) return { ...folders, ...outcome };
    // Picks the folders where wish and present state differ. With the book in A and B, and B and C
    // chosen, these are A, which loses it, and C, which gains it; B is left alone and needs no new
    // length.
    const changed = folders.folders.filter(
      ({ Uid, BookIds }) => uids.includes(Uid) !== Boolean(BookIds?.includes(BookId)),
    );
    return {
      ...folders,
      ...outcome,
      setBookFoldersUids: uids,
      folders: folders.folders.map((folder) => {
        // Compares by identity, which works because `changed` was filtered from this same array.
        if (!changed.includes(folder)) return folder;
        return uids.includes(folder.Uid)
          ? { ...folder, BookIds: [...(folder.BookIds ?? []), BookId] }
          : withoutBooks(folder, [BookId]);
      }),
      updateLengths: [...folders.updateLengths, ...changed.map(({ Uid }) => Uid)],
    };
  },
};

/**
 * The action is typed `never` so that handlers with different payloads all fit this one type.
 */
type Take = (folders: FoldersState, action: never, now: Date) => FoldersState;

/** Once the store has taken a change, what it has told of the folders before is out of date. */
const renewing = Object.fromEntries(
  Object.entries(answers).map(([type, take]: [string, Take]) => [
    type,
    (before: FoldersState, action: never, now: Date): FoldersState => {
      const folders = take(before, action, now);
      // Compares the arrays themselves, not their contents, so a case that changes nothing must
      // hand back the old array. After a real change `serverFolders` is dropped, as merging it
      // would undo the change, and `isAheadOfStore` is set.
      return folders.folders === before.folders
        ? folders
        : { ...folders, serverFolders: undefined, isAheadOfStore: true };
    },
  ]),
) as Cases<FoldersState>;

export const requestCases: Cases<FoldersState> = {
  ...renewing,
  // The uid is cleared along with the success, so the folder made by an earlier request cannot be
  // taken for the new one.
  ADD_FOLDER_START: (folders) => ({ ...folders, addFolderSuccess: false, addFolderUid: null }),
  UPDATE_FOLDER_START: (folders) => ({ ...folders, updateFolderSuccess: false }),
  DELETE_FOLDER_START: (folders) => ({ ...folders, deleteFolderSuccess: false }),
  // No answer exists yet, so the count comes from the body of the request; a request without books
  // counts as 0.
  ADD_BOOKS_TO_FOLDER_START: (folders, { meta }) => ({
    ...folders,
    addBooksToFolderSuccess: false,
    addBooksToFolderCount: meta?.body?.BookIds?.length ?? 0,
    addBooksToFolderUid: null,
  }),
  DELETE_BOOKS_FROM_FOLDER_START: (folders, { meta }) => ({
    ...folders,
    deleteBooksFromFolderSuccess: false,
    deleteBooksFromFolderCount: meta?.body?.BookIds?.length ?? 0,
    deleteBooksFromFolderUid: null,
  }),
  // Here the count is of folders and not of books, as one book is being placed in several.
  SET_BOOK_FOLDERS_START: (folders, { meta }) => ({
    ...folders,
    setBookFoldersSuccess: false,
    setBookFoldersCount: meta?.body?.FolderUids?.length ?? 0,
    setBookFoldersUids: null,
  }),
};

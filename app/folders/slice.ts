import { slice } from '../core/slice';
import { entriesOf } from '../core/reading';
import { libraryFilterType, librarySortType } from '../library/constants';
import { libraryFilterOptions, librarySortOptions, updateFilter, updateSort } from '../library/options';
import { sortFolders } from './books';
import { getFoldersSortingFunction } from './queries';
import { aFolder } from './reading';
import type { FolderRecord, FoldersState } from './types';

const initial: FoldersState = {
  folders: [],
  displayedFolderUid: null,
  folderName: '',
  folderNameInNotification: '',
  selectedBookIds: [],
  selectedFolderUids: [],
  updateLengths: [],
  ...updateFilter({}, libraryFilterType.FULL, libraryFilterOptions),
  ...updateSort({}, librarySortType.NAME, librarySortOptions),
};

type Folders = readonly FolderRecord[];

const changeFolder = (folders: Folders, uid: string, change: (folder: FolderRecord) => FolderRecord) =>
  folders.map((folder) => (folder.Uid === uid ? change(folder) : folder));

type List<T> = readonly T[] | null | undefined; // the store may leave an empty one out

/** Adds what the list does not hold yet. */
const withNew = <T>(list: List<T>, added: List<T>): readonly T[] => [
  ...new Set([...(list ?? []), ...(added ?? [])]),
];
const without = <T>(list: List<T>, removed: List<T>): readonly T[] => {
  const gone = new Set(removed);
  return (list ?? []).filter((entry) => !gone.has(entry));
};

const withoutBooks = (folder: FolderRecord, bookIds: List<number>): FolderRecord => ({
  ...folder,
  BookIds: without(folder.BookIds, bookIds),
  ...(folder.FilteredBookIds ? { FilteredBookIds: without(folder.FilteredBookIds, bookIds) } : {}),
});

export const folders = slice<FoldersState>(initial, {
  APP_STARTED: (_folders, { payload: { folders, books, settings } }) => ({
    ...initial,
    folders: settings.folderSorting
      ? entriesOf(aFolder, folders)
      : sortFolders(entriesOf(aFolder, folders), books ?? [], librarySortType.NAME),
    ...updateFilter({}, settings.folderFilter || libraryFilterType.FULL, libraryFilterOptions),
    ...updateSort({}, settings.folderSorting || librarySortType.NAME, librarySortOptions),
  }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  ADD_FOLDER_START: (folders) => ({ ...folders, addFolderSuccess: false, addFolderUid: null }),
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
  UPDATE_FOLDER_START: (folders) => ({ ...folders, updateFolderSuccess: false }),
  UPDATE_FOLDER_SUCCESS: (folders, { payload: { Uid, Name, Synced } }) => ({
    ...folders,
    folders:
      Synced === true
        ? changeFolder(folders.folders, Uid, (folder) => ({ ...folder, Name }))
        : folders.folders,
    updateFolderSuccess: Synced === true,
  }),
  DELETE_FOLDER_START: (folders) => ({ ...folders, deleteFolderSuccess: false }),
  DELETE_FOLDER_SUCCESS: (folders, { payload: { Uid, Synced } }) => ({
    ...folders,
    folders: Synced === true ? folders.folders.filter((folder) => folder.Uid !== Uid) : folders.folders,
    deleteFolderSuccess: Synced === true,
  }),

  ADD_BOOKS_TO_FOLDER_START: (folders, { meta }) => ({
    ...folders,
    addBooksToFolderSuccess: false,
    addBooksToFolderCount: meta?.body?.BookIds?.length ?? 0,
    addBooksToFolderUid: null,
  }),
  ADD_BOOKS_TO_FOLDER_SUCCESS: (folders, { payload: { Uid, BookIds, Synced } }) => {
    const outcome = { addBooksToFolderSuccess: Synced === true, addBooksToFolderCount: BookIds?.length ?? 0 };
    if (!outcome.addBooksToFolderSuccess) return { ...folders, ...outcome };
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
  DELETE_BOOKS_FROM_FOLDER_START: (folders, { meta }) => ({
    ...folders,
    deleteBooksFromFolderSuccess: false,
    deleteBooksFromFolderCount: meta?.body?.BookIds?.length ?? 0,
    deleteBooksFromFolderUid: null,
  }),
  DELETE_BOOKS_FROM_FOLDER_SUCCESS: (folders, { payload: { Uid, BookIds, Synced } }) => {
    const outcome = {
      deleteBooksFromFolderSuccess: Synced === true,
      deleteBooksFromFolderCount: BookIds?.length ?? 0,
    };
    if (!outcome.deleteBooksFromFolderSuccess) return { ...folders, ...outcome };
    return {
      ...folders,
      ...outcome,
      deleteBooksFromFolderUid: Uid,
      folders: changeFolder(folders.folders, Uid, (folder) => withoutBooks(folder, BookIds)),
      updateLengths: [...folders.updateLengths, Uid],
    };
  },

  SET_BOOK_FOLDERS_START: (folders, { meta }) => ({
    ...folders,
    setBookFoldersSuccess: false,
    setBookFoldersCount: meta?.body?.FolderUids?.length ?? 0,
    setBookFoldersUids: null,
  }),
  SET_BOOK_FOLDERS_SUCCESS: (folders, { payload: { BookId, FolderUids, Synced } }) => {
    const uids = FolderUids ?? [];
    const outcome = { setBookFoldersSuccess: Synced === true, setBookFoldersCount: uids.length };
    if (!outcome.setBookFoldersSuccess) return { ...folders, ...outcome };
    const changed = folders.folders.filter(
      ({ Uid, BookIds }) => uids.includes(Uid) !== Boolean(BookIds?.includes(BookId)),
    );
    return {
      ...folders,
      ...outcome,
      setBookFoldersUids: uids,
      folders: folders.folders.map((folder) => {
        if (!changed.includes(folder)) return folder;
        return uids.includes(folder.Uid)
          ? { ...folder, BookIds: [...(folder.BookIds ?? []), BookId] }
          : withoutBooks(folder, [BookId]);
      }),
      updateLengths: [...folders.updateLengths, ...changed.map(({ Uid }) => Uid)],
    };
  },

  SYNCHRONIZATION_SUCCESS: (folders, { payload }) => ({
    ...folders,
    serverFolders: payload.Fetch?.Folders ?? folders.serverFolders,
  }),
  MERGE_AND_UPDATE_FOLDERS: (folders, { payload: { mergedFolders, updateLengths } }) => ({
    ...folders,
    folders: mergedFolders,
    updateLengths,
    serverFolders: undefined,
  }),

  SET_DISPLAYED_FOLDER_UID: (folders, { payload: { uid } }) => ({ ...folders, displayedFolderUid: uid }),
  CLEAR_DISPLAYED_FOLDER_UID: (folders, { payload: { uid } }) =>
    folders.displayedFolderUid === uid ? { ...folders, displayedFolderUid: null } : folders,
  SET_FOLDER_NAME: (folders, { payload: { name } }) => ({ ...folders, folderName: name }),
  CLEAR_FOLDER_NAME: (folders) => ({ ...folders, folderName: '' }),
  SET_FOLDER_NAME_IN_NOTIFICATION: (folders, { payload: { name } }) => ({
    ...folders,
    folderNameInNotification: name,
  }),
  CLEAR_FOLDER_NAME_IN_NOTIFICATION: (folders) => ({ ...folders, folderNameInNotification: '' }),

  FOLDER_ADD_BOOK_TO_SELECTED: (folders, { payload: { bookId } }) => ({
    ...folders,
    selectedBookIds: withNew(folders.selectedBookIds, [bookId]),
  }),
  FOLDER_REMOVE_BOOK_FROM_SELECTED: (folders, { payload: { bookId } }) => ({
    ...folders,
    selectedBookIds: without(folders.selectedBookIds, [bookId]),
  }),
  FOLDER_ADD_BOOKS_TO_SELECTED: (folders, { payload: { bookIds } }) => ({
    ...folders,
    selectedBookIds: bookIds,
  }),
  FOLDER_RESET_SELECTED_BOOKS: (folders) => ({ ...folders, selectedBookIds: [] }),
  FOLDERS_ADD_FOLDER_TO_SELECTED: (folders, { payload: { uid } }) => ({
    ...folders,
    selectedFolderUids: withNew(folders.selectedFolderUids, [uid]),
  }),
  FOLDERS_REMOVE_FOLDER_FROM_SELECTED: (folders, { payload: { uid } }) => ({
    ...folders,
    selectedFolderUids: without(folders.selectedFolderUids, [uid]),
  }),
  FOLDERS_ADD_FOLDERS_TO_SELECTED: (folders, { payload: { uids } }) => ({
    ...folders,
    selectedFolderUids: uids,
  }),
  FOLDERS_RESET_SELECTED_FOLDERS: (folders) => ({ ...folders, selectedFolderUids: [] }),

  FOLDERS_UPDATE_FOLDER_LENGTH: (folders, { payload: { uid, length } }) => ({
    ...folders,
    folders: changeFolder(folders.folders, uid, (folder) => ({ ...folder, Length: length })),
  }),
  FOLDERS_UPDATE_LENGTHS_ADD_FOLDERS: (folders, { payload: { uids } }) => ({
    ...folders,
    updateLengths: [...folders.updateLengths, ...uids],
  }),
  FOLDERS_UPDATE_LENGTHS_REMOVE_FOLDER: (folders, { payload: { uid } }) => ({
    ...folders,
    updateLengths: without(folders.updateLengths, [uid]),
  }),

  FOLDERS_FILTER_CHANGE: (folders, { payload: { type, filteredFolders } }) => ({
    ...folders,
    folders: filteredFolders,
    ...updateFilter(folders.filter, type, libraryFilterOptions),
  }),
  FOLDERS_SORT_CHANGE: (folders, { payload: { type, sortedFolders } }) => ({
    ...folders,
    folders: sortedFolders,
    ...updateSort(folders.sort, type, librarySortOptions),
  }),
  FOLDERS_FILTER_AND_SORT_BOOKS: (folders, { payload: { filteredAndSortedFolders } }) => ({
    ...folders,
    folders: folders.folders.map(
      (folder) => filteredAndSortedFolders.find(({ Uid }) => Uid === folder.Uid) ?? folder,
    ),
  }),
  FOLDERS_UPDATE_FILTER_OPTIONS_COUNT: (folders, { payload: { updatedFilterOptions } }) => ({
    ...folders,
    ...updateFilter(
      folders.filter,
      folders.filter.current?.type ?? libraryFilterType.FULL,
      updatedFilterOptions,
    ),
  }),
});

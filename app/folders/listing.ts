import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type { RootState } from '../core/state';
import { libraryCommandUpdateFoldersLength, libraryResetPurchasedBookIds } from '../library/actions';
import { libraryFilterType, librarySortType } from '../library/constants';
import { passesFilter } from '../library/lists/filtering';
import { libraryFilterOptions, type LibraryFilterType, type LibrarySortType } from '../library/lists/options';
import { filterAndSortFolders, filterFolders, getFolderUidsToUpdateLength, sortFolders } from './books';
import { mergeFolders } from './merging';

const silent = { logPayload: false } as const;

const chosen = ({ folders: { filter, sort } }: RootState) =>
  [filter.current?.type ?? libraryFilterType.FULL, sort.current?.type ?? librarySortType.NAME] as const;

/** Shows in the folders only the books that pass. */
export const foldersFilterChange =
  (type: LibraryFilterType): FunctionAction =>
  (dispatch, getState) => {
    const { folders, library } = getState();
    const filteredFolders = filterFolders(folders.folders, library.books, type);
    dispatch(action('FOLDERS_FILTER_CHANGE', { type, filteredFolders }, silent));
  };

/** Changes the order of the books within the folders, not that of the folders. */
export const foldersSortChange =
  (type: LibrarySortType): FunctionAction =>
  (dispatch, getState) => {
    const { folders, library } = getState();
    const sortedFolders = sortFolders(folders.folders, library.books, type);
    dispatch(action('FOLDERS_SORT_CHANGE', { type, sortedFolders }, silent));
  };

/** Brings folders whose books have just changed back into the present filter and sort. */
export const foldersFilterAndSortBooks =
  (uids: readonly string[]): FunctionAction =>
  (dispatch, getState) => {
    const state = getState();
    const changed = state.folders.folders.filter(({ Uid }) => uids.includes(Uid));
    const filteredAndSortedFolders = filterAndSortFolders(changed, state.library.books, ...chosen(state));
    dispatch(action('FOLDERS_FILTER_AND_SORT_BOOKS', { filteredAndSortedFolders }, silent));
  };

/** What has become of a book may decide which folders show it, and where. */
export const foldersFilterAgain = (): FunctionAction => (dispatch, getState) =>
  dispatch(foldersFilterAndSortBooks(getState().folders.folders.map(({ Uid }) => Uid)));

/** Takes over the folders that the store has told, and counts anew what has become longer by a purchase. */
export const mergeAndUpdateFolders = (): FunctionAction => (dispatch, getState) => {
  const state = getState();
  const { books, purchasedBookIds } = state.library;
  const { folders, serverFolders, updateLengths } = state.folders;
  const merged = serverFolders ? mergeFolders(folders, serverFolders) : { folders, updateLengths };
  const bought = getFolderUidsToUpdateLength(merged.folders, purchasedBookIds);
  if (purchasedBookIds.length) dispatch(libraryResetPurchasedBookIds());
  if (!serverFolders && !bought.length) return;
  const mergedFolders = filterAndSortFolders(merged.folders, books, ...chosen(state));
  // what the library no longer holds has just left them
  const left = mergedFolders.filter(
    ({ BookIds }, index) => BookIds?.length !== merged.folders[index]!.BookIds?.length,
  );
  const changed = [...new Set([...merged.updateLengths, ...bought, ...left.map(({ Uid }) => Uid)])];
  dispatch(action('MERGE_AND_UPDATE_FOLDERS', { mergedFolders, updateLengths: changed }, silent));
  if (changed.length) dispatch(libraryCommandUpdateFoldersLength());
};

/** Counts for each filter how many books of the folder it would show. */
export const foldersUpdateFilterOptionsCount =
  (folderUid: string | null): FunctionAction =>
  (dispatch, getState) => {
    const state = getState();
    const folder = state.folders.folders.find(({ Uid }) => Uid === folderUid);
    if (!folder || !state.library.books.length) return;
    const ids = new Set(folder.BookIds);
    const books = state.library.books.filter(({ Id }) => ids.has(Id));
    const updatedFilterOptions = libraryFilterOptions.map((option) => ({
      ...option,
      count: books.filter((book) => passesFilter(book, option.type)).length,
    }));
    dispatch(action('FOLDERS_UPDATE_FILTER_OPTIONS_COUNT', { updatedFilterOptions }, silent));
  };

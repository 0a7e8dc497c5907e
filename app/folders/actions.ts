import { action, request, type Dispatch, type FunctionAction, type Method } from '../core/actions';
import { uniqueId } from '../core/identifiers';
import { openAddFolder, openSetBookFolders } from '../dialogs/actions';
import type { FilterSortOption, LibraryFilterType, LibrarySortType } from '../library/lists/options';
import { formatDate } from '../words/dates';
import { aBookFoldersAnswer, aFolderAnswer } from './reading';
import type { FolderRecord } from './types';

interface Reply {
  readonly Synced?: boolean; // the store has taken the change
}
interface FolderBooks {
  readonly Uid: string;
  readonly BookIds?: readonly number[];
}
interface BookFolders {
  readonly BookId: number;
  readonly FolderUids?: readonly string[];
}

declare module '../core/actions' {
  interface Actions {
    ADD_FOLDER_START: undefined;
    ADD_FOLDER_SUCCESS: Reply & FolderRecord;
    ADD_FOLDER_FAILURE: Failure;
    UPDATE_FOLDER_START: undefined;
    UPDATE_FOLDER_SUCCESS: Reply & { readonly Uid: string; readonly Name: string };
    UPDATE_FOLDER_FAILURE: Failure;
    DELETE_FOLDER_START: undefined;
    DELETE_FOLDER_SUCCESS: Reply & { readonly Uid: string };
    DELETE_FOLDER_FAILURE: Failure;
    ADD_BOOKS_TO_FOLDER_START: undefined;
    ADD_BOOKS_TO_FOLDER_SUCCESS: Reply & FolderBooks;
    ADD_BOOKS_TO_FOLDER_FAILURE: Failure;
    SET_BOOK_FOLDERS_START: undefined;
    SET_BOOK_FOLDERS_SUCCESS: Reply & BookFolders;
    SET_BOOK_FOLDERS_FAILURE: Failure;
    DELETE_BOOKS_FROM_FOLDER_START: undefined;
    DELETE_BOOKS_FROM_FOLDER_SUCCESS: Reply & FolderBooks;
    DELETE_BOOKS_FROM_FOLDER_FAILURE: Failure;

    SET_DISPLAYED_FOLDER_UID: { readonly uid: string };
    CLEAR_DISPLAYED_FOLDER_UID: { readonly uid: string };
    SET_FOLDER_NAME: { readonly name: string };
    CLEAR_FOLDER_NAME: undefined;
    SET_FOLDER_NAME_IN_NOTIFICATION: { readonly name: string };
    CLEAR_FOLDER_NAME_IN_NOTIFICATION: undefined;

    FOLDER_ADD_BOOK_TO_SELECTED: { readonly bookId: number };
    FOLDER_ADD_BOOKS_TO_SELECTED: { readonly bookIds: readonly number[] };
    FOLDER_REMOVE_BOOK_FROM_SELECTED: { readonly bookId: number };
    FOLDER_RESET_SELECTED_BOOKS: undefined;
    FOLDERS_ADD_FOLDER_TO_SELECTED: { readonly uid: string };
    FOLDERS_ADD_FOLDERS_TO_SELECTED: { readonly uids: readonly string[] };
    FOLDERS_REMOVE_FOLDER_FROM_SELECTED: { readonly uid: string };
    FOLDERS_RESET_SELECTED_FOLDERS: undefined;

    FOLDERS_UPDATE_FOLDER_LENGTH: { readonly uid: string; readonly length: number };
    FOLDERS_UPDATE_LENGTHS_ADD_FOLDERS: { readonly uids: readonly string[] };
    FOLDERS_UPDATE_LENGTHS_REMOVE_FOLDER: { readonly uid: string };

    FOLDERS_FILTER_CHANGE: {
      readonly type: LibraryFilterType;
      readonly filteredFolders: readonly FolderRecord[];
    };
    FOLDERS_SORT_CHANGE: { readonly type: LibrarySortType; readonly sortedFolders: readonly FolderRecord[] };
    FOLDERS_FILTER_AND_SORT_BOOKS: { readonly filteredAndSortedFolders: readonly FolderRecord[] };
    FOLDERS_UPDATE_FILTER_OPTIONS_COUNT: {
      readonly updatedFilterOptions: readonly FilterSortOption<LibraryFilterType>[];
    };
    MERGE_AND_UPDATE_FOLDERS: {
      readonly mergedFolders: readonly FolderRecord[];
      readonly updateLengths: readonly string[];
    };
  }

  interface RequestBodies {
    ADD_BOOKS_TO_FOLDER_START: FolderBooks;
    DELETE_BOOKS_FROM_FOLDER_START: FolderBooks;
    SET_BOOK_FOLDERS_START: BookFolders;
  }
}

type FolderRequest =
  | 'ADD_FOLDER'
  | 'UPDATE_FOLDER'
  | 'DELETE_FOLDER'
  | 'ADD_BOOKS_TO_FOLDER'
  | 'SET_BOOK_FOLDERS'
  | 'DELETE_BOOKS_FROM_FOLDER';

const folderRequest = (type: FolderRequest, method: Method, url: '/Folders' | '/FolderBooks', body: object) =>
  request(type, {
    url,
    method,
    body,
    read: type === 'SET_BOOK_FOLDERS' ? aBookFoldersAnswer : aFolderAnswer,
    actions: { start: `${type}_START`, success: `${type}_SUCCESS`, failure: `${type}_FAILURE` },
  });

/** The same with the phone's date, which is not known before it is sent. */
const datedRequest =
  (type: FolderRequest, method: Method, url: '/Folders' | '/FolderBooks', body: object): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(folderRequest(type, method, url, { ...body, Date: formatDate(new Date(phone.clock.now())) }));

export const addFolder =
  (name: string, bookIds?: readonly number[]): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(
      datedRequest('ADD_FOLDER', 'post', '/Folders', {
        Uid: uniqueId(phone.chance),
        Name: name,
        ...(bookIds?.length ? { BookIds: bookIds } : {}),
      }),
    );
export const updateFolder = (uid: string, name: string) =>
  folderRequest('UPDATE_FOLDER', 'put', '/Folders', { Uid: uid, Name: name });
export const deleteFolder = (uid: string) =>
  datedRequest('DELETE_FOLDER', 'delete', '/Folders', { Uid: uid });
export const addBooksToFolder = (uid: string, bookIds: readonly number[]) =>
  datedRequest('ADD_BOOKS_TO_FOLDER', 'post', '/FolderBooks', { Uid: uid, BookIds: bookIds });
/** `uids` are all folders that are to hold the book; it leaves the others. */
export const setBookFolders = (bookId: number, uids: readonly string[]) =>
  datedRequest('SET_BOOK_FOLDERS', 'put', '/FolderBooks', { BookId: bookId, FolderUids: uids });
export const deleteBooksFromFolder = (uid: string, bookIds: readonly number[]) =>
  datedRequest('DELETE_BOOKS_FROM_FOLDER', 'delete', '/FolderBooks', { Uid: uid, BookIds: bookIds });

export const setDisplayedFolderUid = (uid: string) => action('SET_DISPLAYED_FOLDER_UID', { uid });
/** Its page goes; another folder's may have come already. */
export const clearDisplayedFolderUid = (uid: string) => action('CLEAR_DISPLAYED_FOLDER_UID', { uid });
export const setFolderName = (name: string) => action('SET_FOLDER_NAME', { name });
export const clearFolderName = () => action('CLEAR_FOLDER_NAME');
/** The notices about the next change of a folder's books speak of it by this name. */
export const setFolderNameInNotification = (name: string) =>
  action('SET_FOLDER_NAME_IN_NOTIFICATION', { name });
export const clearFolderNameInNotification = () => action('CLEAR_FOLDER_NAME_IN_NOTIFICATION');

export const folderAddBookToSelected = (bookId: number) => action('FOLDER_ADD_BOOK_TO_SELECTED', { bookId });
export const folderAddBooksToSelected = (bookIds: readonly number[]) =>
  action('FOLDER_ADD_BOOKS_TO_SELECTED', { bookIds });
export const folderRemoveBookFromSelected = (bookId: number) =>
  action('FOLDER_REMOVE_BOOK_FROM_SELECTED', { bookId });
export const folderResetSelectedBooks = () => action('FOLDER_RESET_SELECTED_BOOKS');
export const foldersAddFolderToSelected = (uid: string) => action('FOLDERS_ADD_FOLDER_TO_SELECTED', { uid });
export const foldersAddFoldersToSelected = (uids: readonly string[]) =>
  action('FOLDERS_ADD_FOLDERS_TO_SELECTED', { uids });
export const foldersRemoveFolderFromSelected = (uid: string) =>
  action('FOLDERS_REMOVE_FOLDER_FROM_SELECTED', { uid });
export const foldersResetSelectedFolders = () => action('FOLDERS_RESET_SELECTED_FOLDERS');

export const foldersUpdateFolderLength = (uid: string, length: number) =>
  action('FOLDERS_UPDATE_FOLDER_LENGTH', { uid, length });
export const foldersUpdateLengthsAddFolders = (uids: readonly string[]) =>
  action('FOLDERS_UPDATE_LENGTHS_ADD_FOLDERS', { uids });
export const foldersUpdateLengthsRemoveFolder = (uid: string) =>
  action('FOLDERS_UPDATE_LENGTHS_REMOVE_FOLDER', { uid });

/** What "add to folder" does for a book. */
export function getAddToFolderActions(
  bookId: number | undefined,
  folders: readonly FolderRecord[],
  dispatch: Dispatch,
): (() => void) | undefined {
  if (!bookId) return undefined;
  const open = folders.length ? openSetBookFolders : openAddFolder;
  return () => {
    dispatch(folderAddBooksToSelected([bookId]));
    dispatch(open());
  };
}

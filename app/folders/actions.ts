/*
 * Declares the folder actions and what they carry, by adding to the `Actions` interface that the
 * whole app shares. Almost all of this is types; at run time there are just the two creators at
 * the end. A request has three actions: its start without a payload, its success with the changed
 * data, and its failure. The bodies sent with some starts are typed apart, in `RequestBodies`,
 * under the name of the start action.
 */
import { action } from '../core/actions';
import type { FilterSortOption, LibraryFilterType, LibrarySortType } from '../library/lists/options';
import type { FolderRecord } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

interface Reply {
  readonly Synced?: boolean; // the store has taken the change
}
export interface FolderBooks {
  readonly Uid: string;
  readonly BookIds?: readonly number[];
}
/**
 * The other direction of `FolderBooks`: one book with its folders, not one folder with its books.
 */
interface BookFolders {
  readonly BookId: number;
  readonly FolderUids?: readonly string[];
}

/**
 * Interfaces of the same name are merged, so these entries stand beside those that other modules
 * add, and a key declared twice must have the same type.
 */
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
    /**
     * The reducer takes this list as the whole new choice, whereas the single form above adds to
     * the present one. The same goes for the two folder actions below.
     */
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

    /**
     * Carries the folders already filtered, so the work is done before the dispatch; the sort
     * action below does likewise.
     */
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

  // Adding, renaming and deleting a folder have no entry here.
  interface RequestBodies {
    ADD_BOOKS_TO_FOLDER_START: FolderBooks;
    DELETE_BOOKS_FROM_FOLDER_START: FolderBooks;
    SET_BOOK_FOLDERS_START: BookFolders;
  }
}

/**
 * Followed by `_START`, `_SUCCESS` or `_FAILURE`, each name gives an action declared above; a new
 * request needs all three there.
 */
export type FolderRequest =
  | 'ADD_FOLDER'
  | 'UPDATE_FOLDER'
  | 'DELETE_FOLDER'
  | 'ADD_BOOKS_TO_FOLDER'
  | 'SET_BOOK_FOLDERS'
  | 'DELETE_BOOKS_FROM_FOLDER';

export const setDisplayedFolderUid = (uid: string) => action('SET_DISPLAYED_FOLDER_UID', { uid });
export const clearFolderNameInNotification = () => action('CLEAR_FOLDER_NAME_IN_NOTIFICATION');

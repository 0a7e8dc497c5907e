/*
 * Builds plain actions about the displayed folder, its name, the selection of books and folders,
 * and the folder lengths. A creator only packs its arguments under a type and changes nothing
 * itself. `getAddToFolderActions` joins two steps into one handler, which selects a book and then
 * opens a dialog.
 */
import { action } from '../core/actions';
import type { Dispatch } from '../core/tools';
import { openAddFolder } from '../dialogs/actions';
import { openSetBookFolders } from '../dialogs/creators';
import type { FolderRecord } from './types';

/** Its page goes; another folder's may have come already. */
export const clearDisplayedFolderUid = (uid: string) => action('CLEAR_DISPLAYED_FOLDER_UID', { uid });
export const setFolderName = (name: string) => action('SET_FOLDER_NAME', { name });
export const clearFolderName = () => action('CLEAR_FOLDER_NAME');
/** The notices about the next change of a folder's books speak of it by this name. */
export const setFolderNameInNotification = (name: string) =>
  action('SET_FOLDER_NAME_IN_NOTIFICATION', { name });

export const folderAddBookToSelected = (bookId: number) => action('FOLDER_ADD_BOOK_TO_SELECTED', { bookId });
export const folderAddBooksToSelected = (bookIds: readonly number[]) =>
  action('FOLDER_ADD_BOOKS_TO_SELECTED', { bookIds });
export const folderRemoveBookFromSelected = (bookId: number) =>
  action('FOLDER_REMOVE_BOOK_FROM_SELECTED', { bookId });
export const foldersAddFolderToSelected = (uid: string) => action('FOLDERS_ADD_FOLDER_TO_SELECTED', { uid });
export const foldersAddFoldersToSelected = (uids: readonly string[]) =>
  action('FOLDERS_ADD_FOLDERS_TO_SELECTED', { uids });
export const foldersRemoveFolderFromSelected = (uid: string) =>
  action('FOLDERS_REMOVE_FOLDER_FROM_SELECTED', { uid });

/**
 * `length` is in minutes. `folderLengthCommands` dispatches this first and then takes the folder's
 * mark away with the action below.
 */
export const foldersUpdateFolderLength = (uid: string, length: number) =>
  action('FOLDERS_UPDATE_FOLDER_LENGTH', { uid, length });
export const foldersUpdateLengthsRemoveFolder = (uid: string) =>
  action('FOLDERS_UPDATE_LENGTHS_REMOVE_FOLDER', { uid });

/** What "add to folder" does for a book. */
export function getAddToFolderActions(
  bookId: number | undefined,
  folders: readonly FolderRecord[],
  dispatch: Dispatch,
): (() => void) | undefined {
  // Without a book there is no handler at all, which a caller can test for; an id of 0 counts as
  // no book.
  if (!bookId) return undefined;
  // This is settled when the handler is made, not when it runs: with no folders there is nothing
  // to choose from, so the dialog for a new one opens.
  const open = folders.length ? openSetBookFolders : openAddFolder;
  return () => {
    // The selection goes out before the dialog is opened, so the book is already announced by
    // then.
    dispatch(folderAddBooksToSelected([bookId]));
    dispatch(open());
  };
}

// Nobody calls these at present.
export const folderResetSelectedBooks = () => action('FOLDER_RESET_SELECTED_BOOKS');
export const foldersResetSelectedFolders = () => action('FOLDERS_RESET_SELECTED_FOLDERS');
export const foldersUpdateLengthsAddFolders = (uids: readonly string[]) =>
  action('FOLDERS_UPDATE_LENGTHS_ADD_FOLDERS', { uids });

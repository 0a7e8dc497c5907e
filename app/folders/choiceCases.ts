/*
 * Keeps the name typed and the books and folders picked while the folder dialogs are open. The
 * choice survives the step from one folder dialog to another and is emptied when the dialog is
 * hidden or a different one takes its place. The resets for other dialogs are built from the table
 * `actionToModalType`, so a dialog added there ends the choice without a change here. The cases
 * written out come after these and win where a name occurs in both.
 */
import type { Cases } from '../core/slice';
import { actionToModalType, selfOpeningModals, type ModalType } from '../dialogs/types';
import { without, withNew } from './lists';
import { getDisplayedFolder } from './queries';
import type { FoldersState } from './types';

const nothingChosen = { folderName: '', selectedBookIds: [], selectedFolderUids: [] } as const;

/** These hand what was chosen over to one another. */
const folderDialogs: ReadonlySet<ModalType> = new Set([
  'MODAL_ADD_FOLDER',
  'MODAL_UPDATE_FOLDER',
  'MODAL_ADD_OR_REMOVE_FOLDER_BOOKS',
  'MODAL_SET_BOOK_FOLDERS',
  'MODAL_ADD_BOOKS_TO_FOLDER',
]);

/** Whatever else takes the place of such a dialog ends its choice; what opens by itself waits for it. */
const otherDialogs = Object.fromEntries(
  Object.entries(actionToModalType)
    .filter(([, type]) => !folderDialogs.has(type) && !selfOpeningModals.has(type))
    .map(([opening]) => [opening, (folders: FoldersState) => ({ ...folders, ...nothingChosen })]),
) as Cases<FoldersState>;

/** What is named and picked in the folder dialogs. */
export const choiceCases: Cases<FoldersState> = {
  ...otherDialogs,
  HIDE_MODAL: (folders) => ({ ...folders, ...nothingChosen }),
  // The picked books stay, so they are still at hand in the dialog for a new folder; name and
  // folders start empty.
  OPEN_ADD_FOLDER: (folders) => ({ ...folders, folderName: '', selectedFolderUids: [] }),
  // Starts with the present name of the displayed folder, or empty if there is none.
  OPEN_UPDATE_FOLDER: (folders) => ({
    ...folders,
    folderName: getDisplayedFolder({ folders })?.Name ?? '',
  }),
  // Ticks the folders that hold the first picked book; further picked books are not looked at.
  // With no book picked the lookup is for undefined, which no list of ids holds, so no folder is
  // ticked.
  OPEN_SET_BOOK_FOLDERS: (folders) => ({
    ...folders,
    selectedFolderUids: folders.folders
      .filter(({ BookIds }) => BookIds?.includes(folders.selectedBookIds[0]!))
      .map(({ Uid }) => Uid),
  }),

  SET_FOLDER_NAME: (folders, { payload: { name } }) => ({ ...folders, folderName: name }),
  CLEAR_FOLDER_NAME: (folders) => ({ ...folders, folderName: '' }),

  FOLDER_ADD_BOOK_TO_SELECTED: (folders, { payload: { bookId } }) => ({
    ...folders,
    selectedBookIds: withNew(folders.selectedBookIds, [bookId]),
  }),
  FOLDER_REMOVE_BOOK_FROM_SELECTED: (folders, { payload: { bookId } }) => ({
    ...folders,
    selectedBookIds: without(folders.selectedBookIds, [bookId]),
  }),
  // Replaces the choice, so books picked before and not in the list are dropped.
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
};

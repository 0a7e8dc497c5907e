import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { clearFolderNameInNotification } from '../folders/actions';
import { navigateToSubsection, scrollToTop } from '../navigation/actions';
import {
  ERROR,
  errorNotice,
  ICON_SPIN,
  INFO,
  notificationDisplay,
  spinnerNotice,
  successNotice,
} from '../notices/actions';
import type { TextKey } from '../words/types';

type Change = 'Add' | 'Delete';

/** "Adding to Holidays": what happens, and the folder by the name that the screen has given. */
function folderText({ folders, language }: RootState, key: TextKey): string {
  const { translations: texts } = language;
  return `${texts[key]} ${folders.folderNameInNotification || texts.folderBookAction}`;
}

export const getBooksToFolderStartDependencies =
  (change: Change) =>
  (state: RootState): readonly FollowUp[] => {
    const text = folderText(state, `folder${change}BookProgress`);
    return [() => notificationDisplay(INFO, 'fas fa-circle-notch', ICON_SPIN, text, null)];
  };

export const getBooksToFolderFailureDependencies =
  (change: Change) =>
  (state: RootState): readonly FollowUp[] => {
    const text = folderText(state, `folder${change}BookFailure`);
    return [
      () => notificationDisplay(ERROR, 'fas fa-exclamation-circle', null, text, null, 5000),
      clearFolderNameInNotification,
    ];
  };

export const foldersRules: FollowUps = {
  SET_DISPLAYED_FOLDER_UID: [() => navigateToSubsection('LIBRARY', 'FOLDER_DETAIL')],
  ADD_FOLDER_START: [() => spinnerNotice('folderAddProgress')],
  ADD_FOLDER_FAILURE: [() => errorNotice('folderAddFailure', 5000)],
  UPDATE_FOLDER_START: [() => spinnerNotice('folderUpdateProgress')],
  UPDATE_FOLDER_SUCCESS: [
    ({ folders }) =>
      folders.updateFolderSuccess
        ? successNotice('folderUpdateSuccess')
        : errorNotice('folderUpdateFailure', 5000),
  ],
  UPDATE_FOLDER_FAILURE: [() => errorNotice('folderUpdateFailure', 5000)],
  DELETE_FOLDER_START: [() => spinnerNotice('folderDeleteProgress')],
  DELETE_FOLDER_SUCCESS: [
    ({ folders }) =>
      folders.deleteFolderSuccess
        ? successNotice('folderDeleteSuccess')
        : errorNotice('folderDeleteFailure', 5000),
  ],
  DELETE_FOLDER_FAILURE: [() => errorNotice('folderDeleteFailure', 5000)],
  ADD_BOOKS_TO_FOLDER_START: getBooksToFolderStartDependencies('Add'),
  ADD_BOOKS_TO_FOLDER_FAILURE: getBooksToFolderFailureDependencies('Add'),
  DELETE_BOOKS_FROM_FOLDER_START: getBooksToFolderStartDependencies('Delete'),
  DELETE_BOOKS_FROM_FOLDER_FAILURE: getBooksToFolderFailureDependencies('Delete'),
  FOLDERS_SORT_CHANGE: [() => scrollToTop('LIBRARY')],
};

import type { Failure } from '../core/actions';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { clearFolderNameInNotification, setDisplayedFolderUid } from '../folders/actions';
import { foldersFilterAndSortBooks } from '../folders/listing';
import { libraryCommandUpdateFoldersLength } from '../library/actions';
import { navigateToSubsection, scrollToTop } from '../navigation/actions';
import {
  ERROR,
  errorNotice,
  ICON_SPIN,
  INFO,
  notificationDisplay,
  spinnerNotice,
  SUCCESS,
  successNotice,
} from '../notices/actions';
import { synchronizeAgain } from '../synchronization/actions';
import type { TextKey } from '../words/types';
import { lookUnlessRefused } from './expecting';

type Change = 'Add' | 'Delete';

/** "Adding to Holidays": what happens, and the folder by the name that the screen has given. */
function folderText({ folders, language }: RootState, key: TextKey): string {
  const { translations: texts } = language;
  return `${texts[key]} ${folders.folderNameInNotification || texts.folderBookAction}`;
}

const titledSuccess = (text: string) => () =>
  notificationDisplay(SUCCESS, 'fas fa-check-circle', null, text, null, 3000);
const titledError = (text: string) => () =>
  notificationDisplay(ERROR, 'fas fa-exclamation-circle', null, text, null, 5000);

export const getBooksToFolderStartDependencies =
  (change: Change) =>
  (state: RootState): readonly FollowUp[] => {
    const text = folderText(state, `folder${change}BookProgress`);
    return [() => notificationDisplay(INFO, 'fas fa-circle-notch', ICON_SPIN, text, null)];
  };

/** The store has answered; whether it has taken the change stands in the folders' own state. */
export const getBooksToFolderSuccessDependencies =
  (change: Change) =>
  (state: RootState): readonly FollowUp[] => {
    const { folders } = state;
    const field = change === 'Add' ? 'addBooksToFolder' : 'deleteBooksFromFolder';
    const { [`${field}Success` as const]: success, [`${field}Count` as const]: count = 0 } = folders;
    const uid = folders[`${field}Uid`];
    const books = count > 1 ? 'Books' : 'Book';
    return [
      success
        ? titledSuccess(folderText(state, `folder${change}${books}Success`))
        : titledError(folderText(state, `folder${change}BookFailure`)),
      clearFolderNameInNotification,
      () => folders.updateLengths.length > 0 && libraryCommandUpdateFoldersLength(),
      () => Boolean(success && uid) && foldersFilterAndSortBooks([uid!]),
      synchronizeAgain,
    ];
  };

export const getBooksToFolderFailureDependencies =
  (change: Change) =>
  (state: RootState): readonly FollowUp[] => [
    titledError(folderText(state, `folder${change}BookFailure`)),
    clearFolderNameInNotification,
  ];

export function getAddFolderSuccessDependencies({ folders }: RootState): readonly FollowUp[] {
  const { addFolderSuccess, addFolderUid } = folders;
  if (!addFolderSuccess || !addFolderUid) return [() => errorNotice('folderAddFailure', 5000)];
  return [
    () => successNotice('folderAddSuccess'),
    libraryCommandUpdateFoldersLength,
    () => foldersFilterAndSortBooks([addFolderUid]),
    // whoever is elsewhere by now stays there, and a child has no folders
    ({ kidsMode, navigation }) =>
      navigation.section === 'LIBRARY' && !kidsMode.isActive && setDisplayedFolderUid(addFolderUid),
    synchronizeAgain,
  ];
}

/** Speaks of adding, also when the book only leaves folders. */
export function getSetBookFoldersDependencies({ folders, language }: RootState): readonly FollowUp[] {
  const { translations: texts } = language;
  const { setBookFoldersCount = 0, setBookFoldersUids: uids, folderNameInNotification } = folders;
  const name = (setBookFoldersCount <= 1 && folderNameInNotification) || texts.foldersBookAction;
  return [
    folders.setBookFoldersSuccess
      ? titledSuccess(`${texts.folderAddBookSuccess} ${name}`)
      : titledError(`${texts.folderAddBookFailure} ${name}`),
    () => Boolean(folderNameInNotification) && clearFolderNameInNotification(),
    () => folders.updateLengths.length > 0 && libraryCommandUpdateFoldersLength(),
    () => Boolean(folders.setBookFoldersSuccess && uids?.length) && foldersFilterAndSortBooks(uids!),
    synchronizeAgain,
  ];
}

const failed =
  (tell: (state: RootState) => readonly FollowUp[]) =>
  (state: RootState, { payload }: { readonly payload: Failure }): readonly FollowUp[] => [
    ...tell(state),
    lookUnlessRefused(payload),
  ];

export const foldersRules: FollowUps = {
  SET_DISPLAYED_FOLDER_UID: [() => navigateToSubsection('LIBRARY', 'FOLDER_DETAIL')],
  ADD_FOLDER_START: [() => spinnerNotice('folderAddProgress')],
  ADD_FOLDER_SUCCESS: getAddFolderSuccessDependencies,
  ADD_FOLDER_FAILURE: failed(() => [() => errorNotice('folderAddFailure', 5000)]),
  UPDATE_FOLDER_START: [() => spinnerNotice('folderUpdateProgress')],
  UPDATE_FOLDER_SUCCESS: [
    ({ folders }) =>
      folders.updateFolderSuccess
        ? successNotice('folderUpdateSuccess')
        : errorNotice('folderUpdateFailure', 5000),
    synchronizeAgain,
  ],
  UPDATE_FOLDER_FAILURE: failed(() => [() => errorNotice('folderUpdateFailure', 5000)]),
  DELETE_FOLDER_START: [() => spinnerNotice('folderDeleteProgress')],
  DELETE_FOLDER_SUCCESS: [
    ({ folders }) =>
      folders.deleteFolderSuccess
        ? successNotice('folderDeleteSuccess')
        : errorNotice('folderDeleteFailure', 5000),
    synchronizeAgain,
  ],
  DELETE_FOLDER_FAILURE: failed(() => [() => errorNotice('folderDeleteFailure', 5000)]),
  ADD_BOOKS_TO_FOLDER_START: getBooksToFolderStartDependencies('Add'),
  ADD_BOOKS_TO_FOLDER_SUCCESS: getBooksToFolderSuccessDependencies('Add'),
  ADD_BOOKS_TO_FOLDER_FAILURE: failed(getBooksToFolderFailureDependencies('Add')),
  DELETE_BOOKS_FROM_FOLDER_START: getBooksToFolderStartDependencies('Delete'),
  DELETE_BOOKS_FROM_FOLDER_SUCCESS: getBooksToFolderSuccessDependencies('Delete'),
  DELETE_BOOKS_FROM_FOLDER_FAILURE: failed(getBooksToFolderFailureDependencies('Delete')),
  SET_BOOK_FOLDERS_SUCCESS: getSetBookFoldersDependencies,
  SET_BOOK_FOLDERS_FAILURE: failed(getSetBookFoldersDependencies),
  FOLDERS_SORT_CHANGE: [() => scrollToTop('LIBRARY')],
};

/*
 * Keeps the folder list together with the folder on display, the folders whose length is due, and
 * the present filter and sort. Once the app has started, filtered and sorted lists arrive ready
 * made in the payloads. The store's own list takes a detour: it waits in serverFolders until a
 * merge puts its result into folders and empties that place.
 */
import { slice } from '../core/slice';
import { entriesOf } from '../core/reading';
import { libraryFilterType, librarySortType } from '../library/constants';
import { libraryFilterOptions, librarySortOptions, updateFilter, updateSort } from '../library/lists/options';
import { sortFolders } from './books';
import { choiceCases } from './choiceCases';
import { changeFolder, without } from './lists';
import { aFolder } from './reading';
import { requestCases } from './requestCases';
import type { FoldersState } from './types';

/**
 * The two spreads at the end supply filter and sort, which FoldersState requires and no other line
 * here sets.
 */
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

export const folders = slice<FoldersState>(initial, requestCases, choiceCases, {
  // Begins from initial, so nothing of the state before it stays. With a saved sorting the folders
  // keep the order they come in; with none they are sorted by name, to agree with the NAME set
  // below.
  APP_STARTED: (_folders, { payload: { folders, books, settings } }) => ({
    ...initial,
    folders: settings.folderSorting
      ? entriesOf(aFolder, folders)
      : sortFolders(entriesOf(aFolder, folders), books ?? [], librarySortType.NAME),
    ...updateFilter({}, settings.folderFilter || libraryFilterType.FULL, libraryFilterOptions),
    ...updateSort({}, settings.folderSorting || librarySortType.NAME, librarySortOptions),
  }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  SYNCHRONIZATION_START: (folders) => ({ ...folders, isAheadOfStore: false }),
  // A list asked for before a newer change is dropped whole, as it may lack that change. An answer
  // without Folders keeps a list still waiting; an empty list replaces it, since ?? passes over
  // only null and undefined.
  SYNCHRONIZATION_SUCCESS: (folders, { payload }) =>
    folders.isAheadOfStore
      ? folders
      : { ...folders, serverFolders: payload.Fetch?.Folders ?? folders.serverFolders },
  MERGE_AND_UPDATE_FOLDERS: (folders, { payload: { mergedFolders, updateLengths } }) => ({
    ...folders,
    folders: mergedFolders,
    updateLengths,
    serverFolders: undefined,
  }),

  SET_DISPLAYED_FOLDER_UID: (folders, { payload: { uid } }) => ({ ...folders, displayedFolderUid: uid }),
  // A late clearing must not close another folder: with B on display, clearing A changes nothing.
  CLEAR_DISPLAYED_FOLDER_UID: (folders, { payload: { uid } }) =>
    folders.displayedFolderUid === uid ? { ...folders, displayedFolderUid: null } : folders,
  SET_FOLDER_NAME_IN_NOTIFICATION: (folders, { payload: { name } }) => ({
    ...folders,
    folderNameInNotification: name,
  }),
  CLEAR_FOLDER_NAME_IN_NOTIFICATION: (folders) => ({ ...folders, folderNameInNotification: '' }),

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
  // Order and membership stay those of the present list. With A and B here and B and C in the
  // payload, A stays, B is replaced and C is left out.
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

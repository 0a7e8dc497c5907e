import type { Action } from '../core/actions';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { downloaderCommandStopBook } from '../downloads/actions';
import { foldersFilterAgain, mergeAndUpdateFolders } from '../folders/listing';
import {
  libraryClearFoundBooks,
  libraryCommandDownloadMissingImages,
  libraryCommandUpdateBooksLengths,
  libraryDeleteBooksFiles,
  libraryFilterChange,
  librarySetFoundBooks,
  librarySetState,
  librarySortChange,
  librarySyncBookArchived,
  librarySyncBookListened,
  libraryUpdateFilterSortGroups,
} from '../library/actions';
import { LIBRARY_TYPE_BOOK, libraryFilterType } from '../library/constants';
import { passesFilter } from '../library/lists/filtering';
import { prepareSearch } from '../library/lists/searching';
import { findBook } from '../library/queries';
import { migrationSucceeded } from '../migrations/actions';
import { navigateToSection, navigateToSubsection, scrollBackTo, scrollToTop } from '../navigation/actions';
import { errorNotice, ICON_SPIN, INFO, notificationDisplay, successNotice } from '../notices/actions';
import { playerCommandStop } from '../playback/actions';
import { appSetBooksJsonEmpty } from '../startup/actions';
import { deleteRemovedBooksFiles } from '../storage/actions';
import { resetSynchronizedLater, synchronize, synchronizeAgain } from '../synchronization/actions';
import { isMergeTold } from '../synchronization/queries';
import { getPurchaseEnds } from './catalog';
import { lookUnlessRefused } from './expecting';

const filterAgain: FollowUp = ({ settings }) => libraryFilterChange(settings.user.bookFilter);
const sortAgain: FollowUp = ({ settings }) => librarySortChange(settings.user.bookSorting);

/** Whether the store has taken away what is in the player. */
function isPlayedRemoved({ library, player }: RootState): boolean {
  const { bookId, fileId } = player;
  if (!bookId) return false;
  const files = library.removedFilesFromBooks.find((entry) => entry.bookId === bookId)?.downloadedFiles;
  return (
    library.removedBooks.some(({ id }) => id === bookId) || Boolean(files?.some(({ id }) => id === fileId))
  );
}

/** The store's library has been taken over: show it, and clear away what is no longer part of it. */
export function getMergeLibraryDependencies(state: RootState): readonly FollowUp[] {
  const { app, downloader, library } = state;
  const { removedBooks, removedFilesFromBooks, search, updateBooksLengths } = library;
  const followUps: FollowUp[] = [
    () => libraryCommandDownloadMissingImages(false),
    // the next one, if it runs already, says so at its own end
    (state) => {
      const { syncing, isSilent } = state.synchronization;
      return (!syncing || isSilent) && isMergeTold(state) && successNotice('messageSynchronizationSuccess');
    },
    filterAgain,
    sortAgain,
    mergeAndUpdateFolders,
    () => resetSynchronizedLater(500),
    prepareSearch,
  ];
  if (library.foundQuery || library.foundBooks.length || library.foundPodcasts.length) {
    if (search.query) followUps.push(() => librarySetFoundBooks(search.query));
    else followUps.push(libraryClearFoundBooks, libraryUpdateFilterSortGroups);
  }
  // what is being listened to follows from the lengths
  if (updateBooksLengths.length)
    followUps.push(libraryCommandUpdateBooksLengths, libraryUpdateFilterSortGroups, foldersFilterAgain);
  if (removedBooks.length || removedFilesFromBooks.length) {
    const removed = [
      ...removedBooks.map(({ id }) => id),
      ...removedFilesFromBooks.map(({ bookId }) => bookId),
    ];
    const queued = new Set(downloader.bookQueue.map(({ bookId }) => bookId));
    followUps.push(
      (state) => isPlayedRemoved(state) && playerCommandStop(false),
      ...removed
        .filter((bookId) => downloader.downloading && queued.has(bookId))
        .map((bookId) => () => downloaderCommandStopBook(bookId)),
      () => deleteRemovedBooksFiles(removedBooks, removedFilesFromBooks),
    );
  }
  if (app.booksJsonIsEmpty) followUps.push(() => appSetBooksJsonEmpty(false));
  return [...followUps, ...getPurchaseEnds(state)];
}

/** A book that leaves the archive can join the list; one that enters it stays until the list is filtered again. */
export function getSetBookArchivedDependencies({ library }: RootState): readonly FollowUp[] {
  const { bookId, archived, archivedDate } = library.syncingArchived;
  if (bookId === undefined || archived === undefined || !archivedDate) return [];
  const tell = () => librarySyncBookArchived(bookId, archived, archivedDate);
  return archived ? [tell] : [tell, libraryUpdateFilterSortGroups, foldersFilterAgain];
}

/** What is on the phone of a book decides whether some filters show it. */
function followDownload(
  { library, folders }: RootState,
  { payload: { bookId } }: Action<'LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO'>,
): readonly FollowUp[] {
  const { DOWNLOADED, KIDS } = libraryFilterType;
  const book = findBook(library, bookId);
  const isOutdated = (type: string | undefined, isListed: boolean) =>
    book && (type === DOWNLOADED || type === KIDS) && passesFilter(book, type) !== isListed;

  const hasFound = library.foundBooks.length || library.foundPodcasts.length;
  const isListed = library[hasFound ? 'foundGroups' : 'groups'].some(({ items }) =>
    items.some(({ id, type }) => id === bookId && type === LIBRARY_TYPE_BOOK),
  );
  const isFolderOutdated = folders.folders.some(
    ({ BookIds, FilteredBookIds = [] }) =>
      BookIds?.includes(bookId) && isOutdated(folders.filter.current?.type, FilteredBookIds.includes(bookId)),
  );
  return [
    () => isOutdated(library.filter.current?.type, isListed) && libraryUpdateFilterSortGroups(),
    () => isFolderOutdated && foldersFilterAgain(),
  ];
}

const showNoticesAgain = () => librarySetState({ hideNotification: false });

export const libraryRules: FollowUps = {
  MERGE_LIBRARY: (state) => [
    ...getMergeLibraryDependencies(state),
    () => librarySetState({ merging: false }), // last: until then all tracks stay in memory
  ],
  MERGE_LIBRARY_FAILED: [
    libraryDeleteBooksFiles,
    (state) => isMergeTold(state) && errorNotice('messageSynchronizationFailure', 3000),
    () => resetSynchronizedLater(500),
  ],
  MERGED_LIBRARY_WRITTEN: [libraryDeleteBooksFiles],
  LIBRARY_BOOK_FILES_LOST: [() => synchronize()],
  LIBRARY_RESCAN_LIBRARY_START: [
    ({ library }) =>
      notificationDisplay(
        INFO,
        'fas fa-circle-notch',
        ICON_SPIN,
        null,
        'messageRecanningProgress',
        undefined,
        !library.rescanning,
      ),
  ],
  LIBRARY_RESCAN_LIBRARY_SUCCESS: ({ library }) =>
    library.hideNotification
      ? [showNoticesAgain, libraryCommandUpdateBooksLengths]
      : [libraryCommandUpdateBooksLengths, () => successNotice('messageRecanningSuccess')],
  LIBRARY_RESCAN_LIBRARY_FAILURE: [
    ({ library }) =>
      library.hideNotification ? showNoticesAgain() : errorNotice('messageRecanningFailure', 3000),
  ],
  DELETE_SAMPLE_SUCCESS: [({ library }) => library.deleteSampleSuccess && synchronize()],
  PODCAST_UNSUBSCRIPTION_SUCCESS: [libraryUpdateFilterSortGroups, synchronizeAgain],
  PODCAST_UNSUBSCRIPTION_FAILURE: (_state, { payload }) => [lookUnlessRefused(payload)],
  LIBRARY_FILTER_CHANGE: [() => scrollToTop('LIBRARY')],
  LIBRARY_SORT_CHANGE: [() => scrollToTop('LIBRARY')],
  LIBRARY_SET_DISPLAYED_BOOK_ID: [() => navigateToSubsection('LIBRARY', 'BOOK_DETAIL')],
  LIBRARY_SET_DISPLAYED_PODCAST_ID: [() => navigateToSubsection('LIBRARY', 'PODCAST_DETAIL')],
  LIBRARY_SET_DISPLAYED_EPISODE_ID: [() => navigateToSubsection('LIBRARY', 'EPISODE_DETAIL')],
  TRIGGER_IMAGE_RELOAD: [() => libraryCommandDownloadMissingImages(true)],
  IMAGES_RELOADED: [() => migrationSucceeded('reloadImages')],
  LIBRARY_REMOVE_FROM_HISTORY: ({ library }) => {
    const subsection = library.currentItem?.subsection;
    if (!subsection) return [() => navigateToSection('LIBRARY')];
    if (subsection === 'FOLDER_DETAIL') return []; // the way back opens the folder itself
    return [() => navigateToSubsection('LIBRARY', subsection), () => scrollBackTo('LIBRARY', subsection)];
  },
  LIBRARY_SET_BOOK_ARCHIVED: getSetBookArchivedDependencies,
  LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO: followDownload,
  LIBRARY_SET_BOOK_LISTENED: [
    ({ library: { syncingListened } }) => {
      const { bookId, listened, listenedDate } = syncingListened;
      return (
        bookId !== undefined &&
        listened !== undefined &&
        listenedDate &&
        librarySyncBookListened(bookId, listened, listenedDate)
      );
    },
    libraryUpdateFilterSortGroups,
    foldersFilterAgain,
  ],
};

import { aNumber, entriesOf } from '../core/reading';
import { slice, type Cases } from '../core/slice';
import { bookCases } from './books/cases';
import { parseBooksDate } from './books/dates';
import { rehydratePodcasts } from './books/lengths';
import { fileCases } from './files/cases';
import { listCases } from './lists/cases';
import { updateFilterSortGroups } from './lists/listing';
import { libraryFilterOptions, librarySortOptions, updateFilter, updateSort } from './lists/options';
import { aBookOfRemovedFiles, aRemovedBook, aSavedPodcast } from './reading';
import { mergeCases, nothingWaits } from './merging/cases';
import { podcastCases } from './podcastCases';
import { libraryFilterType, librarySortType, libraryTabType, viewTypes, type LibraryState } from './types';

const initial: LibraryState = {
  books: [],
  podcasts: [],
  delayedFiles: {},
  expected: [],
  ...nothingWaits,
  archivedSinceSync: [],
  listenedSinceSync: [],
  removedBooks: [],
  removedFilesFromBooks: [],
  updateBooksLengths: [],
  deleteQueue: [],
  deleting: false,
  rescanQueue: [],
  rescanning: false,
  hideNotification: false,
  downloadingMissingImages: false,
  downloadMissingImagesQueue: [],
  downloadMissingPodcastImagesQueue: [],
  purchasedBookIds: [],
  syncingArchived: {},
  syncingListened: {},
  unsubscribing: new Set(),
  merging: false,
  fetching: false,
  fetchingEpisodes: new Set(),
  deleteSampleSuccess: false,
  booksPosition: [],
  resetHistory: false,

  displayedBookId: null,
  displayedPodcastId: null,
  displayedEpisodeId: null,
  ...updateFilter({}, libraryFilterType.FULL, libraryFilterOptions),
  ...updateSort({}, librarySortType.NAME, librarySortOptions),
  groups: [],
  view: viewTypes.LIST_VIEW,
  search: { query: '' },
  foundQuery: '',
  foundBooks: [],
  foundPodcasts: [],
  foundGroups: [],
  history: [],
  currentItem: null,
  isRefreshing: false,
  activeTab: libraryTabType.ALL,
  emptyLibrary: {},
  isStoreAsked: false,
  canFetchEmptyLibrary: false,
  fetchingEmptyLibrary: false,
};

const wholeCases: Cases<LibraryState> = {
  APP_STARTED: (library, { payload: { books, podcasts, delayedFiles, library: saved, settings } }, now) =>
    updateFilterSortGroups(
      {
        ...library,
        books: parseBooksDate(books),
        podcasts: rehydratePodcasts(entriesOf(aSavedPodcast, podcasts)),
        delayedFiles,
        removedBooks: entriesOf(aRemovedBook, saved.removedBooks),
        removedFilesFromBooks: entriesOf(aBookOfRemovedFiles, saved.removedFilesFromBooks),
        updateBooksLengths: entriesOf(aNumber, saved.updateBooksLengths),
        view: settings.viewType || viewTypes.LIST_VIEW,
      },
      now,
      settings.bookFilter,
      settings.bookSorting,
    ),
  USER_LOGOUT_SUCCESS: () => initial,
  LIBRARY_SET_STATE: (library, { payload }) => ({ ...library, ...payload }),
};

export const library = slice(initial, wholeCases, mergeCases, bookCases, podcastCases, fileCases, listCases);

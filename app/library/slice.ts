import { toldList } from '../core/lists';
import { slice } from '../core/slice';
import { bookCases } from './bookCases';
import { parseBooksDate } from './dates';
import { rehydratePodcasts } from './lengths';
import { listCases } from './listCases';
import { libraryTabType, viewTypes, type LibraryState } from './types';
import { viewCases } from './viewCases';

const initial: LibraryState = {
  books: [],
  podcasts: [],
  delayedFiles: {},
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
  deleteSampleSuccess: false,
  booksPosition: [],
  resetHistory: false,

  displayedBookId: null,
  displayedPodcastId: null,
  displayedEpisodeId: null,
  view: viewTypes.LIST_VIEW,
  search: { query: '' },
  foundGroups: [],
  history: [],
  currentItem: null,
  isRefreshing: false,
  activeTab: libraryTabType.ALL,
  loadingMore: false,
  emptyLibrary: {},
  fetchingEmptyLibrary: false,
};

export const library = slice<LibraryState>(initial, {
  APP_STARTED: (library, { payload: { books, podcasts, delayedFiles, library: saved, settings } }) => ({
    ...library,
    books: parseBooksDate(books),
    podcasts: rehydratePodcasts(toldList(podcasts) ?? []),
    delayedFiles,
    removedBooks: toldList(saved.removedBooks) ?? [],
    removedFilesFromBooks: toldList(saved.removedFilesFromBooks) ?? [],
    updateBooksLengths: saved.updateBooksLengths ?? [],
    view: settings.viewType || viewTypes.LIST_VIEW,
  }),
  USER_LOGOUT_SUCCESS: () => initial,
  LIBRARY_SET_STATE: (library, { payload }) => ({ ...library, ...payload }),
  SYNCHRONIZATION_SUCCESS: (library) => ({ ...library, isRefreshing: false }),
  SYNCHRONIZATION_FAILURE: (library) => ({ ...library, isRefreshing: false }),
  ...bookCases,
  ...listCases,
  ...viewCases,
});

import { action, command, request } from '../core/actions';
import type { Dispatchable, FunctionAction } from '../core/tools';
import { aList, aRecord, aText } from '../core/reading';
import { aBlock } from '../server/blocks';
import type { FileRecord } from '../server/types';
import type { ViewType } from '../settings/types';
import { canDeleteBookFiles, episodesKey } from './queries';
import type {
  BookFlagAnswer,
  BookFlagChange,
  BookPositionRecord,
  BookRecord,
  DeleteQueueItem,
  DownloadedFileRef,
  EmptyLibraryData,
  ExpectedBook,
  LibraryNavItem,
  LibraryState,
  LibraryTab,
  PodcastEpisodesPage,
  PodcastRecord,
  RemovedBookRecord,
  RescanQueueItem,
} from './types';
import { aFlagAnswer, anEpisodesPage } from './reading';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

interface OfBook {
  readonly bookId: number;
}

interface OfPodcast {
  readonly podcastId: number;
}

/** Makes what is dispatched once the tracks are in memory. */
export type Continuation = () => Dispatchable;

declare module '../core/actions' {
  interface Actions {
    LIBRARY_SET_STATE: Partial<LibraryState>;
    LIBRARY_SET_BOOK_STATE: OfBook & { readonly state: Partial<BookRecord> };
    LIBRARY_SET_FILE_STATE: OfBook & { readonly fileId: number; readonly state: Partial<FileRecord> };
    LIBRARY_SET_FILES_LISTENED: OfBook & { readonly fileIds: readonly number[]; readonly listened: boolean };
    LIBRARY_SET_PODCAST_STATE: OfPodcast & { readonly state: Partial<PodcastRecord> };
    LIBRARY_UPDATE_BOOK_LISTENED_LENGTH: OfBook;
    LIBRARY_UPDATE_BOOK_REMAINING_DOWNLOADED_LENGTH: OfBook;
    LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO: OfBook;
    LIBRARY_UPDATE_BOOK_DOWNLOAD_RANGES: OfBook;
    LIBRARY_UPDATE_BOOK_DOWNLOADED_FOR_LISTEN: OfBook;
    LIBRARY_UPDATE_BOOK_PROGRESS: OfBook;
    LIBRARY_SET_BOOK_ARCHIVED: OfBook & { readonly archived: boolean };
    LIBRARY_SET_BOOK_LISTENED: OfBook & { readonly listened: boolean };
    LIBRARY_RESET_BOOK_DOWNLOAD_STATE: undefined;
    LIBRARY_SAVE_FILES_TO_BOOK: OfBook & { readonly files: readonly FileRecord[] | undefined };
    LIBRARY_SAVE_FILES_TO_BOOKS: {
      readonly bookIdsWithFiles: Readonly<Record<string, readonly FileRecord[] | undefined>>;
    };
    LIBRARY_DELETE_BOOK_FILES: OfBook;
    LIBRARY_DELETE_BOOKS_FILES: { readonly bookIds: readonly number[] };
    MERGE_LIBRARY: { readonly mergeArchived: boolean };
    MERGE_LIBRARY_FAILED: undefined;
    LIBRARY_BOOK_FILES_LOST: OfBook;
    LIBRARY_EXPECT: ExpectedBook | undefined;
    MERGED_LIBRARY_WRITTEN: { readonly bookIds: readonly number[] };
    TRIGGER_IMAGE_RELOAD: undefined;
    IMAGES_RELOADED: undefined;
    APP_FAILED_TO_LOAD_ADD_BOOK: OfBook;
    APP_FAILED_TO_LOAD_REMOVE_BOOK: OfBook;

    LIBRARY_SET_PODCAST_EPISODE_LISTENED: OfPodcast & {
      readonly episodeId: number;
      readonly listened: boolean;
    };
    LIBRARY_UPDATE_PODCAST_NEW_EPISODE_COUNT: OfPodcast & { readonly newEpisodeCount?: number };
    LIBRARY_RESET_PODCAST_EPISODES: OfPodcast;

    LIBRARY_DELETE_QUEUE_ADD_BOOK: DeleteQueueItem;
    LIBRARY_DELETE_QUEUE_REMOVE_BOOK: OfBook;
    LIBRARY_RESCAN_QUEUE_ADD_BOOK: RescanQueueItem;
    LIBRARY_RESCAN_QUEUE_REMOVE_BOOK: OfBook;
    LIBRARY_RESCAN_LIBRARY_START: undefined;
    LIBRARY_RESCAN_LIBRARY_SUCCESS: undefined;
    LIBRARY_RESCAN_LIBRARY_FAILURE: undefined;
    LIBRARY_UPDATE_BOOKS_LENGTHS_ADD_BOOK: OfBook;
    LIBRARY_UPDATE_BOOKS_LENGTHS_REMOVE_BOOK: OfBook;
    LIBRARY_SET_BOOKS_LENGTHS: { readonly lengths: ReadonlyMap<number, Partial<BookRecord>> };
    LIBRARY_REMOVED_BOOKS_UPDATE_BOOK: OfBook & { readonly update: Partial<RemovedBookRecord> };
    LIBRARY_REMOVED_BOOKS_DELETE_BOOK: OfBook;
    LIBRARY_REMOVED_FILES_UPDATE_BOOK: OfBook & { readonly remainingFiles: readonly DownloadedFileRef[] };
    LIBRARY_REMOVED_FILES_DELETE_BOOK: OfBook;
    LIBRARY_RESET_PURCHASED_BOOK_IDS: undefined;

    LIBRARY_FILTER_CHANGE: { readonly type: string };
    LIBRARY_SORT_CHANGE: { readonly type: string };
    LIBRARY_SET_FOUND_BOOKS: { readonly query: string };
    LIBRARY_CLEAR_FOUND_BOOKS: undefined;
    LIBRARY_UPDATE_FILTER_SORT_GROUPS: undefined;
    LIBRARY_SET_VIEW: { readonly type: ViewType };
    LIBRARY_SET_SEARCH_QUERY: { readonly query: string };
    LIBRARY_CLEAR_SEARCH_QUERY: undefined;
    LIBRARY_SET_DISPLAYED_BOOK_ID: OfBook;
    LIBRARY_SET_DISPLAYED_PODCAST_ID: OfPodcast;
    LIBRARY_SET_DISPLAYED_EPISODE_ID: { readonly episodeId: number };
    LIBRARY_CLEAR_DISPLAYED_BOOK_ID: undefined;
    LIBRARY_CLEAR_DISPLAYED_EPISODE_ID: undefined;
    LIBRARY_ADD_TO_HISTORY: LibraryNavItem;
    LIBRARY_REMOVE_FROM_HISTORY: undefined;
    LIBRARY_CLEAR_HISTORY: undefined;
    LIBRARY_SET_SCROLL_POSITION: { readonly scrollTop: number };
    LIBRARY_SET_IS_REFRESHING: { readonly isRefreshing: boolean };
    LIBRARY_SET_ACTIVE_TAB: { readonly tabType: LibraryTab };

    LIBRARY_SET_BOOK_POSITION: BookPositionRecord;
    GET_BOOKS_POSITION_START: undefined;
    GET_BOOKS_POSITION_SUCCESS: readonly BookPositionRecord[];
    GET_BOOKS_POSITION_FAILURE: Failure;
    DELETE_SAMPLE_START: undefined;
    DELETE_SAMPLE_SUCCESS: { readonly Success: boolean };
    DELETE_SAMPLE_FAILURE: Failure;
    PODCAST_UNSUBSCRIPTION_START: undefined;
    PODCAST_UNSUBSCRIPTION_SUCCESS: { readonly Id?: number; readonly Subscribed?: boolean };
    PODCAST_UNSUBSCRIPTION_FAILURE: Failure;
    GET_PODCAST_EPISODES_START: undefined;
    GET_PODCAST_EPISODES_SUCCESS: PodcastEpisodesPage;
    GET_PODCAST_EPISODES_FAILURE: Failure;
    LIBRARY_SYNC_BOOK_ARCHIVED_START: undefined;
    LIBRARY_SYNC_BOOK_ARCHIVED_SUCCESS: BookFlagAnswer;
    LIBRARY_SYNC_BOOK_ARCHIVED_FAILURE: Failure;
    LIBRARY_SYNC_BOOK_LISTENED_START: undefined;
    LIBRARY_SYNC_BOOK_LISTENED_SUCCESS: BookFlagAnswer;
    LIBRARY_SYNC_BOOK_LISTENED_FAILURE: Failure;
    FETCH_EMPTY_LIBRARY_DATA_START: undefined;
    FETCH_EMPTY_LIBRARY_DATA_SUCCESS: EmptyLibraryData;
    FETCH_EMPTY_LIBRARY_DATA_FAILURE: Failure;
  }

  interface Commands {
    LIBRARY_COMMAND_DELETE_BOOK: OfBook & { readonly fromFileId?: number; readonly toFileId?: number };
    LIBRARY_COMMAND_DELETE_BOOKS: { readonly bookIds: readonly number[] };
    LIBRARY_COMMAND_DELETE_NEXT_FILE: undefined;
    LIBRARY_COMMAND_DELETE_FILE: OfBook & { readonly fileId: number };
    LIBRARY_COMMAND_DELETE_FILE_UP_TO: OfBook & { readonly toFileId: number };
    LIBRARY_COMMAND_RESCAN_BOOK: OfBook & { readonly hideNotification?: boolean };
    LIBRARY_COMMAND_RESCAN_LIBRARY: undefined;
    LIBRARY_COMMAND_SCAN_NEXT_FILE: undefined;
    LIBRARY_COMMAND_CHECK_FILE: OfBook & {
      readonly fileId: number;
      readonly actionCreator: (isWhole: boolean) => Dispatchable;
    };
    LIBRARY_COMMAND_DOWNLOAD_MISSING_IMAGES: { readonly migrating: boolean };
    LIBRARY_COMMAND_DOWNLOAD_NEXT_IMAGE: { readonly migrating: boolean };
    LIBRARY_COMMAND_UPDATE_FILES_LISTENED: OfBook & { readonly listened: boolean };
    LIBRARY_COMMAND_UPDATE_BOOKS_LENGTHS: undefined;
    LIBRARY_COMMAND_RESET_HISTORY_FROM_BOOKS_POSITIONS: undefined;
    LIBRARY_COMMAND_RESET_BOOKS_DOWNLOADED_FOR_LISTEN: undefined;
    LIBRARY_COMMAND_LOAD_BOOK_FILES: OfBook & { readonly actionCreator?: Continuation };
    LIBRARY_COMMAND_LOAD_BOOKS_FILES: { readonly actionCreator?: Continuation; readonly isMerge?: boolean };
    LIBRARY_COMMAND_UPDATE_FOLDERS_LENGTH: undefined;
  }

  interface RequestBodies {
    PODCAST_UNSUBSCRIPTION_START: OfPodcast;
    PODCAST_UNSUBSCRIPTION_SUCCESS: OfPodcast;
    PODCAST_UNSUBSCRIPTION_FAILURE: OfPodcast;
    GET_PODCAST_EPISODES_START: EpisodesAsked;
    GET_PODCAST_EPISODES_SUCCESS: EpisodesAsked;
    GET_PODCAST_EPISODES_FAILURE: EpisodesAsked;
    LIBRARY_SYNC_BOOK_ARCHIVED_SUCCESS: readonly BookFlagChange[];
    LIBRARY_SYNC_BOOK_LISTENED_SUCCESS: readonly BookFlagChange[];
  }
}

interface EpisodesAsked extends OfPodcast {
  readonly loadingMore?: boolean;
}

// Books, tracks and podcasts
export const librarySetState = (state: Partial<LibraryState>) => action('LIBRARY_SET_STATE', state);
export const libraryResetBookDownloadState = () => action('LIBRARY_RESET_BOOK_DOWNLOAD_STATE');
/** The listener has just got a book; without its id nobody here knows which, or whether it came to that. */
export const libraryExpect = (bookId?: number, as: ExpectedBook['as'] = 'OWN') =>
  action('LIBRARY_EXPECT', bookId ? { bookId, as } : undefined);
export const mergeLibrary = (mergeArchived: boolean) => action('MERGE_LIBRARY', { mergeArchived });
/** The files of a merge are on disk, these books' tracks among them. */
export const mergedLibraryWritten = (bookIds: readonly number[]) =>
  action('MERGED_LIBRARY_WRITTEN', { bookIds }, { logPayload: false });
export const triggerImageReload = () => action('TRIGGER_IMAGE_RELOAD');
/** Its list of tracks could not be read. */
export const appFailedToLoadAddBook = (bookId: number) => action('APP_FAILED_TO_LOAD_ADD_BOOK', { bookId });

export const libraryUpdatePodcastNewEpisodeCount = (podcastId: number, newEpisodeCount?: number) =>
  action('LIBRARY_UPDATE_PODCAST_NEW_EPISODE_COUNT', { podcastId, newEpisodeCount });

export const libraryResetPurchasedBookIds = () => action('LIBRARY_RESET_PURCHASED_BOOK_IDS');

// What the library shows, and its own way back
export const libraryFilterChange = (type: string) => action('LIBRARY_FILTER_CHANGE', { type });
export const librarySortChange = (type: string) => action('LIBRARY_SORT_CHANGE', { type });
export const librarySetFoundBooks = (query: string) => action('LIBRARY_SET_FOUND_BOOKS', { query });
export const libraryClearFoundBooks = () => action('LIBRARY_CLEAR_FOUND_BOOKS');
export const libraryUpdateFilterSortGroups = () => action('LIBRARY_UPDATE_FILTER_SORT_GROUPS');
export const librarySetView = (type: ViewType) => action('LIBRARY_SET_VIEW', { type });
export const librarySetSearchQuery = (query: string) => action('LIBRARY_SET_SEARCH_QUERY', { query });
export const libraryClearSearchQuery = () => action('LIBRARY_CLEAR_SEARCH_QUERY');
export const librarySetDisplayedBookId = (bookId: number) =>
  action('LIBRARY_SET_DISPLAYED_BOOK_ID', { bookId });
export const librarySetDisplayedPodcastId = (podcastId: number) =>
  action('LIBRARY_SET_DISPLAYED_PODCAST_ID', { podcastId });
export const librarySetDisplayedEpisodeId = (episodeId: number) =>
  action('LIBRARY_SET_DISPLAYED_EPISODE_ID', { episodeId });

/** `scrollTop` belongs to the screen that is being left. */
export const libraryAddToHistory = (scrollTop?: number, subsection?: string, id?: number | string) =>
  action('LIBRARY_ADD_TO_HISTORY', { scrollTop, subsection, id });
export const libraryClearHistory = () => action('LIBRARY_CLEAR_HISTORY');
export const librarySetScrollPosition = (scrollTop: number) =>
  action('LIBRARY_SET_SCROLL_POSITION', { scrollTop });
export const librarySetIsRefreshing = (isRefreshing: boolean) =>
  action('LIBRARY_SET_IS_REFRESHING', { isRefreshing });
export const librarySetActiveTab = (tabType: LibraryTab) => action('LIBRARY_SET_ACTIVE_TAB', { tabType });
export const libraryCommandRescanBook = (bookId: number, hideNotification?: boolean) =>
  command('library', 'LIBRARY_COMMAND_RESCAN_BOOK', { bookId, hideNotification });
export const libraryCommandDownloadMissingImages = (migrating: boolean) =>
  command('library', 'LIBRARY_COMMAND_DOWNLOAD_MISSING_IMAGES', { migrating });
export const libraryCommandUpdateBooksLengths = () =>
  command('library', 'LIBRARY_COMMAND_UPDATE_BOOKS_LENGTHS');
export const libraryCommandResetHistoryFromBooksPositions = () =>
  command('library', 'LIBRARY_COMMAND_RESET_HISTORY_FROM_BOOKS_POSITIONS');
export const libraryCommandResetBooksDownloadedForListen = () =>
  command('library', 'LIBRARY_COMMAND_RESET_BOOKS_DOWNLOADED_FOR_LISTEN');
/** For a merge only those of which the store tells something new, and those with downloads. */
export const libraryCommandLoadBooksFiles = (actionCreator?: Continuation, isMerge?: boolean) =>
  command('library', 'LIBRARY_COMMAND_LOAD_BOOKS_FILES', { actionCreator, isMerge });
export const libraryCommandUpdateFoldersLength = () =>
  command('library', 'LIBRARY_COMMAND_UPDATE_FOLDERS_LENGTH');

/** Takes the store's answer over, unless that has been done or the listener has left meanwhile. */
export const mergeToldLibrary =
  (mergeArchived: boolean): FunctionAction =>
  (dispatch, getState) => {
    const { savedServerBooksAfterSync } = getState().library;
    dispatch(savedServerBooksAfterSync ? mergeLibrary(mergeArchived) : libraryDeleteBooksFiles());
  };

export const libraryDeleteBooksFiles = (): FunctionAction => (dispatch, getState) => {
  const state = getState();
  const bookIds = state.library.books.map(({ Id }) => Id).filter((Id) => canDeleteBookFiles(Id, state));
  dispatch(action('LIBRARY_DELETE_BOOKS_FILES', { bookIds }));
};
export const getPodcastEpisodes = (podcastId: number, page?: number, loadingMore?: boolean) =>
  request('GET_PODCAST_EPISODES', {
    url: `/PodcastEpisodes/${podcastId}${page ? `?page=${page}` : ''}`,
    body: { podcastId, loadingMore },
    key: episodesKey(podcastId, page),
    abortable: true,
    read: anEpisodesPage,
  });
export const librarySyncBookArchived = (bookId: number, archived: boolean, archivedDate: Date) =>
  request('LIBRARY_SYNC_BOOK_ARCHIVED', {
    url: '/ArchivedBook',
    method: 'put',
    body: [{ Id: bookId, Set: archived, Date: archivedDate }] satisfies BookFlagChange[],
    key: `archived ${bookId}`, // the answer to an older change must not undo a newer one
    abortable: true,
    read: aFlagAnswer,
  });
export const librarySyncBookListened = (bookId: number, listened: boolean, listenedDate: Date) =>
  request('LIBRARY_SYNC_BOOK_LISTENED', {
    url: '/ListenedBook',
    method: 'put',
    body: [{ Id: bookId, Set: listened, Date: listenedDate }] satisfies BookFlagChange[],
    key: `listened ${bookId}`, // the answer to an older change must not undo a newer one
    abortable: true,
    read: aFlagAnswer,
  });
export const fetchEmptyLibraryData = () =>
  request('FETCH_EMPTY_LIBRARY_DATA', {
    url: '/EmptyLibrary',
    loginNeeded: false,
    read: aRecord<EmptyLibraryData>({}, { Detail: aText, Categories: aList(aBlock) }),
  });

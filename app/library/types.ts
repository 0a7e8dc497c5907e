import type { TextKey } from '../words/types';
import type { CatalogBlockRecord, EpisodeRecord, FileRecord } from '../server/types';
import type { ViewType } from '../settings/types';
import type { LIBRARY_TYPE_BOOK, LIBRARY_TYPE_PODCAST, LibraryTab } from './constants';
import type { FilterState, LibraryFilterType, LibrarySortType, SortState } from './lists/options';

export * from './constants';

/** An author or a narrator. */
export interface ContributorRecord {
  readonly First?: string;
  readonly Last?: string;
  readonly Name?: string; // as the store sends it; not saved
  readonly Type?: string;
}

/** A stretch of a book's timeline whose sound is on the phone, in seconds. */
export interface DownloadRange {
  readonly start: number;
  readonly end: number;
  readonly total: number;
  readonly current?: true; // being downloaded now
}

/**
 * One book of the library: the store's fields and what only the phone knows. Lengths are seconds unless
 * told otherwise, sizes bytes. Fields that are not named here are kept as the store sent them.
 */
export interface BookRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Info?: string;
  readonly Length?: number; // minutes
  readonly IsSample?: boolean;
  readonly IsPlus?: boolean;
  readonly ForSubscription?: boolean;
  readonly Authors?: readonly ContributorRecord[];
  readonly Narrators?: readonly ContributorRecord[];
  readonly InWishlist?: boolean;
  readonly ImageUrl?: string;
  readonly ImagePath?: string | null; // empty: the cover must be fetched
  readonly ImageLocalPath?: string;
  readonly PurchaseDate?: Date;
  readonly WebUrl?: string;
  readonly Attachments?: readonly string[];
  readonly ChildSuitable?: boolean;
  readonly Type?: typeof LIBRARY_TYPE_BOOK;

  readonly Listened?: boolean;
  readonly ListenedDate?: Date | null; // of a mark that the store has not confirmed
  readonly Archived?: boolean;
  readonly ArchivedDate?: Date | null;
  readonly RemovedFromLibrary?: boolean;

  readonly FileCount?: number;
  readonly TotalSize?: number;
  readonly TotalLength?: number;
  readonly DownloadedForListen?: boolean;
  readonly DownloadedSize?: number;
  readonly DownloadedLength?: number;
  readonly DownloadedRanges?: readonly DownloadRange[];
  readonly LastListenedFile?: number;
  readonly ListenedLength?: number;
  readonly RemainingSize?: number;
  readonly RemainingLength?: number; // from the listener's place to the end
  readonly RemainingDownloadedLength?: number; // ahead of the listener without a gap

  readonly DownloadRequested?: Date | false | null;
  readonly DownloadFromFile?: number | null;
  readonly DownloadCutOff?: true; // by the end of the app: what has come is still to be counted
  readonly LastDownloaded?: Date;

  /** The tracks while something needs them; none: they are on disk only. */
  readonly Files?: readonly FileRecord[];
  readonly ToldTracks?: string; // the checksum of the store's list, once the phone's was found to be the same
  readonly ResaveFiles?: boolean; // the next save writes the tracks too
  readonly Color?: string | null;
  readonly FilesToDownload?: number;
  readonly LastDownloadedFiles?: number;
  readonly DownloadProgress?: number;
  readonly Annotation?: readonly string[];
  readonly UserOverallRating?: number;
  readonly UserPerformanceRating?: number;
  readonly UserStoryRating?: number;
  readonly HasUserReview?: boolean;
  readonly Purchased?: boolean;
  readonly ForPlus?: boolean;
}

export interface PodcastRecord {
  readonly Id: number;
  readonly Name?: string;
  readonly Author?: string;
  readonly Info?: string;
  readonly ImageUrl?: string;
  readonly ImagePath?: string | null;
  readonly ImageLocalPath?: string;
  readonly PurchaseDate?: Date;
  readonly NewEpisodeCount?: number;
  readonly RemainingLength?: number;
  readonly Type?: typeof LIBRARY_TYPE_PODCAST;
  readonly Subscribed?: boolean;
  readonly Episodes?: readonly EpisodeRecord[]; // those loaded so far, newest first
  readonly EpisodeCount?: number; // at the store; none: no episodes have been loaded yet
  readonly StartIndex?: number;
  readonly PageSize?: number;
  readonly CurrentPage?: number;
}

/** What the library lists. */
export type LibraryItem = BookRecord | PodcastRecord;

export interface DownloadedFileRef {
  readonly id: number;
}

/** A book that the store no longer lists and what of it must still be deleted. */
export interface RemovedBookRecord {
  readonly id: number;
  readonly downloadedImage: boolean;
  readonly downloadedFiles: readonly DownloadedFileRef[];
  readonly removedFiles?: boolean;
  readonly removedImage?: boolean;
  readonly removedJson?: boolean;
}

/** Downloaded tracks of a kept book that the store no longer lists. */
export interface RemovedFilesRecord {
  readonly bookId: number;
  readonly downloadedFiles: readonly DownloadedFileRef[];
}

/** Where listening to a book last stopped on any device. */
export interface BookPositionRecord {
  readonly BookId: number;
  readonly FileIndex: number; // the track's id
  readonly FilePosition: number; // seconds
  readonly Date?: Date;
  readonly Device?: string;
}

/** An archived or listened mark on its way to the store. */
export interface BookFlagChange {
  readonly Id: number;
  readonly Set: boolean;
  readonly Date: Date | string;
}

/** What the store answers to such a mark. */
export interface BookFlagAnswer {
  readonly Id: number;
  readonly Set: boolean;
  readonly Synced: boolean;
}

export interface PodcastEpisodesPage {
  readonly Id: number;
  readonly Episodes: {
    readonly Items: readonly EpisodeRecord[];
    readonly TotalCount: number;
    readonly StartIndex: number;
    readonly PageSize: number;
  };
  readonly NewEpisodeCount: number;
}

/** What the store offers to somebody whose library is empty. */
export interface EmptyLibraryData {
  readonly Detail?: string; // HTML
  readonly Categories?: readonly CatalogBlockRecord[];
}

/** A book whose downloaded tracks are being deleted, in a range of track ids. */
export interface DeleteQueueItem {
  readonly bookId: number;
  readonly fromFileId: number;
  readonly toFileId: number; // with it
}

export interface RescanQueueItem {
  readonly bookId: number;
  readonly fromFileId: number; // the next one to look for
}

/** A part of the list under one heading. */
export interface LibraryGroup {
  readonly key: string;
  readonly title?: string; // shown as it is
  readonly translation?: TextKey; // otherwise the text of this key
  readonly items: readonly { readonly id: number; readonly type: string }[];
}

/** One step of the library's own way back. */
export interface LibraryNavItem {
  readonly subsection?: string; // none: the list itself
  readonly id?: number | string;
  readonly scrollTop?: number; // px
}

/** The content of library.json: work that a restart must not forget. */
export interface SavedLibrary {
  readonly removedBooks: readonly RemovedBookRecord[];
  readonly removedFilesFromBooks: readonly RemovedFilesRecord[];
  readonly updateBooksLengths: readonly number[];
}

/** Something that the listener has just got at the store. */
export interface ExpectedBook {
  readonly bookId: number;
  readonly as: 'OWN' | 'PLUS' | 'SAMPLE';
}

export interface LibraryState extends SavedLibrary {
  readonly books: readonly BookRecord[];
  readonly podcasts: readonly PodcastRecord[];
  readonly delayedFiles: Readonly<Record<string, readonly FileRecord[]>>; // tracks found while the book list was missing

  readonly expected: readonly ExpectedBook[]; // until the store tells it with the library

  // the store's last answer, until it has been merged
  readonly savedServerBooksAfterSync: boolean; // one is waiting
  readonly serverBooks: readonly BookRecord[];
  readonly serverPodcasts: readonly PodcastRecord[] | null; // null: not told
  readonly archivedBooks: readonly BookFlagAnswer[];
  readonly listenedBooks: readonly BookFlagAnswer[];
  // books whose marks the listener has set since the store was asked
  readonly archivedSinceSync: readonly number[];
  readonly listenedSinceSync: readonly number[];

  readonly deleteQueue: readonly DeleteQueueItem[];
  readonly deleting: boolean;
  readonly rescanQueue: readonly RescanQueueItem[];
  readonly rescanning: boolean;
  readonly hideNotification: boolean; // the running rescan shows no notices
  readonly downloadingMissingImages: boolean;
  readonly downloadMissingImagesQueue: readonly number[];
  readonly downloadMissingPodcastImagesQueue: readonly number[];
  readonly purchasedBookIds: readonly number[]; // samples that the last merge turned into bought books
  readonly syncingArchived: Partial<SyncingArchived>;
  readonly syncingListened: Partial<SyncingListened>;
  readonly unsubscribing: ReadonlySet<number>;
  readonly merging: boolean;
  readonly fetching: boolean;
  readonly fetchingEpisodes: ReadonlySet<string>; // the pages on their way, by the key of their request
  readonly deleteSampleSuccess: boolean;
  readonly booksPosition: readonly BookPositionRecord[]; // as the store knows them
  readonly resetHistory: boolean; // the store's first answer was asked for places that this phone has lost

  readonly displayedBookId: number | null;
  readonly displayedPodcastId: number | null;
  readonly displayedEpisodeId: number | null;
  readonly filter: FilterState<LibraryFilterType>;
  readonly sort: SortState<LibrarySortType>;
  readonly groups: readonly LibraryGroup[]; // what passes the filter
  readonly view: ViewType;
  readonly search: { readonly query: string };
  readonly foundQuery: string; // for which the found lists stand; it follows the typing
  readonly foundBooks: readonly number[]; // the ids of what the search has found
  readonly foundPodcasts: readonly number[];
  readonly foundGroups: readonly LibraryGroup[]; // of that, what passes the filter
  readonly history: readonly LibraryNavItem[];
  readonly currentItem: LibraryNavItem | null;
  readonly isRefreshing: boolean;
  readonly activeTab: LibraryTab;
  readonly emptyLibrary: EmptyLibraryData;
  readonly isStoreAsked: boolean; // in this run, whatever came of it
  readonly canFetchEmptyLibrary: boolean; // the store has told what the library holds
  readonly fetchingEmptyLibrary: boolean;
}

/** The mark set last, as it goes to the store. */
export interface SyncingArchived {
  readonly bookId: number;
  readonly archived: boolean;
  readonly archivedDate: Date;
}

export interface SyncingListened {
  readonly bookId: number;
  readonly listened: boolean;
  readonly listenedDate: Date;
}

declare module '../core/state' {
  interface RootState {
    readonly library: LibraryState;
  }
}

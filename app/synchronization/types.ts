import type { BookmarkAnswer, SentBookmark } from '../bookmarks/types';
import type { FolderRecord } from '../folders/types';
import type {
  BookFlagAnswer,
  BookFlagChange,
  BookPositionRecord,
  BookRecord,
  PodcastRecord,
} from '../library/types';
import type { MessageAnswer, SentMessage } from '../messages/types';
import type { SentListenRecord, SyncedListen } from '../playback/types';
import type { PlusInfo, PlusSecondsRecord } from '../subscription/types';

/** What the app tells the store, and what it already holds. */
export interface SyncRequestBody {
  readonly Fetch: {
    readonly Messages: readonly Pick<SentMessage, 'Id'>[];
    readonly Bookmarks: readonly Pick<SentBookmark, 'Uid' | 'Deleted'>[];
    readonly Books: readonly never[];
    readonly IncludeFilesForArchived: boolean;
  };
  readonly Sync: {
    readonly Listen: {
      readonly Sync: string; // the phone's time of sending
      readonly Listens: readonly SentListenRecord[];
      readonly PlusSeconds: readonly PlusSecondsRecord[];
    };
    readonly Messages: readonly SentMessage[];
    readonly Bookmarks: readonly SentBookmark[];
    readonly ListenedBooks: readonly BookFlagChange[];
    readonly ArchivedBooks: readonly BookFlagChange[];
  };
}

/** The store's view; dates are still texts. A list that is missing was not told, it is not empty. */
export interface SyncResponseBody {
  readonly Fetch?: {
    readonly Books?: readonly BookRecord[];
    readonly Podcasts?: readonly PodcastRecord[];
    readonly Folders?: readonly FolderRecord[];
    readonly LastPositions?: readonly BookPositionRecord[];
    readonly Bookmarks?: readonly BookmarkAnswer[];
    readonly Messages?: readonly MessageAnswer[];
  };
  readonly Sync?: {
    readonly Listen?: readonly SyncedListen[];
    readonly PlusSeconds?: readonly { readonly PeriodId: number; readonly Synced?: boolean }[];
    readonly Messages?: readonly { readonly Id: number; readonly Synced?: boolean }[];
    readonly Bookmarks?: readonly { readonly Uid: string; readonly Synced?: boolean }[];
    readonly ListenedBooks?: readonly BookFlagAnswer[];
    readonly ArchivedBooks?: readonly BookFlagAnswer[];
  };
  readonly PlusInfo?: PlusInfo;
  readonly UpdateInfo?: { readonly IsNewer?: boolean };
}

/** What waits for a running synchronization to end. */
export type SessionEnd = 'logout' | 'deletion';

/** How a synchronization was asked for. */
export interface Asking {
  readonly isSilent: boolean; // by the app itself: the listener sees nothing of it
}

export type SynchronizationEnd =
  | 'TOLD'
  | 'FAILED' // or its answer said nothing of the library
  | 'REFUSED'; // the store no longer takes the password

export interface SynchronizationState extends Partial<Asking> {
  readonly syncing?: boolean;
  readonly synchronized: boolean; // one has completed since the last reset
  readonly end?: SynchronizationEnd; // of the last one
  readonly abort?: AbortController; // of the running one
  readonly again?: Asking; // another one is to follow the running one
  readonly awaitedBy?: SessionEnd;
}

declare module '../core/state' {
  interface RootState {
    readonly synchronization: SynchronizationState;
  }
}

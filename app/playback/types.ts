import type { PlusSecondsAnswer, PlusSecondsRecord } from '../subscription/types';
import type { CatalogBookRecord } from '../server/types';

export const MIN_SPEED = 5; // tenths of the normal speed
export const MAX_SPEED = 30;

export const TIMER_CURRENT_FILE = 'TIMER_CURRENT_FILE';
export const TIMER_NEXT_FILE = 'TIMER_NEXT_FILE';
export const TIMER_TIME = 'TIMER_TIME';
/** What the sleep timer offers, and by how much its buttons change it, in minutes. */
export const TIMER_MINUTES = [5, 15, 30, 45, 60, 75, 90] as const;
export const STEP = 5;
export type SleepTimerType = typeof TIMER_CURRENT_FILE | typeof TIMER_NEXT_FILE | typeof TIMER_TIME;

/** One stretch of listening to one file of a book at one speed; positions in seconds. Open while it has no `Stop`. */
export interface ListenRecord {
  readonly Uid: string;
  readonly BookId: number;
  readonly FileId: number;
  readonly StartPosition: number;
  readonly Start: Date | null;
  readonly Rate: number;
  readonly Sample?: boolean;
  readonly Plus: boolean; // listened through the subscription
  readonly StopPosition?: number;
  readonly Stop?: Date;
  readonly TrackEnd?: boolean;
  readonly Corrected?: true; // closed at the next start, from the listening history
}

export interface SleepTimerRecord {
  readonly type: SleepTimerType;
  readonly minutes?: number | null;
  readonly seconds: number | null;
  readonly secondsLeft: number | null;
  readonly files: number | null;
  readonly filesLeft: number | null;
}

/** A file that plays from `position` (seconds) as soon as it is downloaded. */
export interface WaitingForRecord {
  readonly bookId: number;
  readonly fileId: number;
  readonly position: number;
}

/** Where an episode was left, as its file holds it. */
export interface SavedPlace {
  readonly Id: number;
  readonly position: number; // seconds
  /** Whole seconds that the store can name without another device having been heard, the newest last. */
  readonly ours: readonly number[];
}
export interface EpisodePlace extends SavedPlace {
  readonly olderLists?: PlayerState['askedLists']; // asked for before the store last took a place from here
  readonly status:
    | 'OPEN' // the episode is being heard
    | 'LEFT' // the store is to be told
    | 'SENT'
    | 'MISSED' // in vain, so it is tried again
    | 'TAKEN'
    | 'UNSURE'; // from another run or listener: first the store has to say that nobody else was further
}

/** The podcast episode chosen to play next. */
export interface EpisodeDataRecord {
  readonly podcastId: number;
  readonly podcastName: string;
  readonly author?: string;
  readonly episodeId: number;
  readonly episodeName: string;
  readonly imageUrl: string;
  readonly duration: number; // seconds
  readonly position?: number; // seconds
  readonly inPlaylist?: boolean;
  readonly newEpisodeCount?: number;
  readonly lastPosition?: number; // seconds, as the store knows it
  readonly playUrl?: string; // once the store has told it
  readonly isHeld?: boolean; // a pause has come first: it waits for play
}

export interface PlaylistEpisode {
  readonly Id: number;
  readonly Name: string;
  readonly PodcastId: number;
  readonly Podcast: string;
  readonly Author?: string;
  readonly ImageUrl: string;
  readonly Duration: number; // seconds
  readonly Listened?: boolean;
  readonly LastPosition?: number; // seconds
  readonly Published?: string;
}

export interface PodcastPlaylistRecord {
  readonly podcastId?: number | null; // none: over all subscribed podcasts
  readonly episodes: readonly PlaylistEpisode[];
  readonly isNew?: boolean; // the last answer has brought it, so it is to start
}

/** What the native audio control plays, or is to play; dates are texts in the file. */
export interface PlaybackContextCurrent {
  readonly uid?: string | null; // of the open listening record
  readonly jsMediaId?: string | null;
  readonly playing?: boolean;
  readonly bookId?: number | null;
  readonly fileId?: number | null;
  readonly podcastId?: number | null;
  readonly episodeId?: number | null;
  readonly episodeName?: string | null;
  readonly bookName?: string | null;
  readonly bookAuthor?: string | null;
  readonly bookImagePath?: string | null;
  readonly podcastPlayUrl?: string | null;
  readonly position?: number;
  readonly duration?: number;
  readonly rate?: number;
  readonly undoSeconds?: number;
  readonly files?: readonly {
    readonly Id: number;
    readonly Name: string;
    readonly Length: number;
    readonly LocalPath?: string;
  }[];
  readonly time?: Date | null;
  readonly isBookPlus?: boolean;
  readonly interrupted?: boolean;
  // these are written by the native side alone
  readonly nativeAudioControl?: boolean;
  readonly nativeMediaId?: string;
  readonly finished?: boolean;
  readonly lastNativeActionRequestId?: string;
}

/** One stretch that the native side played. */
export interface PlaybackHistoryEntry {
  readonly uid: string;
  readonly fileId: number;
  readonly startPosition: number;
  readonly start: Date | null;
  readonly stop?: Date | null;
  readonly stopPosition?: number;
  readonly trackEnd?: boolean;
}

/** What is exchanged with the native audio control; the empty record when there is nothing. */
export interface PlaybackContext {
  readonly current?: PlaybackContextCurrent;
  readonly history?: readonly PlaybackHistoryEntry[];
  readonly timer?: SleepTimerRecord | null;
  readonly volumeFadeOut?: {
    readonly useFadeOut: boolean;
    readonly fadeOutSeconds: number;
    readonly isFadeOutInProgress?: boolean;
    readonly isFadeOutPaused?: boolean;
  };
  readonly pendingModalType?: string;
}

/** What the engine takes over when playback comes back from the native side. */
export interface HandBackRecord {
  readonly currentPlaybackState: Omit<
    PlaybackContextCurrent,
    'files' | 'nativeMediaId' | 'playing' | 'finished'
  > & {
    readonly fileName?: string;
    readonly playing?: boolean;
  };
  readonly history: readonly PlaybackHistoryEntry[];
  readonly isPlus?: boolean;
  readonly isSample?: boolean;
}

/** Suggestions of the store after a finished book. */
export interface ListenedCategory {
  readonly Name: string;
  readonly Books: readonly CatalogBookRecord[];
}

export interface BookListenedReply {
  readonly Categories?: readonly ListenedCategory[];
  readonly Book?: {
    readonly Id: number;
    readonly HasUserReview?: boolean;
    readonly UserOverallRating?: number;
    readonly UserPerformanceRating?: number;
    readonly UserStoryRating?: number;
  };
}

/** A record as it travels to the store, dates as local texts. */
export type SentListenRecord = Omit<ListenRecord, 'Start' | 'Stop'> & {
  readonly Start: string;
  readonly Stop: string;
};

export interface ListensBody {
  readonly Sync: string;
  readonly Listens: readonly SentListenRecord[];
  readonly DeviceName: string;
  readonly PlusSeconds: readonly PlusSecondsRecord[];
}

export interface SyncedListen {
  readonly Uid: string;
  readonly Synced?: boolean;
}

export interface ListensReply {
  readonly Listens?: readonly SyncedListen[];
  readonly PlusSeconds?: readonly PlusSecondsAnswer[];
}

/** What the player shares with its screens. What is optional is absent until it is first set. */
export interface PlayerState {
  readonly loaded: boolean;
  readonly canPlay: boolean;
  readonly canPause: boolean;
  readonly playing: boolean;
  readonly seekTo: number; // seconds, as all positions and lengths here
  readonly duration: number;
  readonly position?: number;
  readonly seeking?: boolean;
  readonly interrupted?: boolean;
  readonly isCut?: boolean; // it goes on as soon as there is a network again

  readonly bookId: number | null;
  readonly bookName: string | null;
  readonly bookAuthor: string | null;
  readonly bookImagePath: string | null;
  readonly bookImageLocalPath?: string | null;
  readonly fileId: number | null;
  readonly fileName: string | null;
  readonly bookListenedData: readonly ListenedCategory[];
  readonly fetchingListened?: boolean;

  readonly timer: SleepTimerRecord | null;
  readonly isFadeOutInProgress: boolean;
  readonly isFadeOutPaused: boolean;
  readonly waitingFor: WaitingForRecord | null;

  readonly listensData: readonly ListenRecord[]; // saved in listen.json
  readonly currentListenData: ListenRecord | null;
  readonly listensSyncing?: boolean;
  readonly shouldSyncListensData: boolean;

  readonly sampleId: number | null;
  readonly samplePlaying: boolean; // it is loaded
  readonly samplePaused?: boolean; // from outside, as by a call
  readonly samplePosition: number;
  readonly sampleDuration: number;
  readonly sampleRemainingLength: number;

  readonly podcastId?: number | null;
  readonly episodeId?: number | null;
  readonly episodeName?: string | null;
  readonly podcastImageUrl?: string;
  readonly playUrl: string | null;
  readonly episodeData: Partial<EpisodeDataRecord>; // empty: none chosen
  readonly podcastPlaylist: PodcastPlaylistRecord;
  readonly episodePlaces: readonly EpisodePlace[]; // saved in episodes.json, the newest first
  readonly syncing?: boolean; // the store is being told one of them
  readonly askedLists: readonly unknown[]; // what was sent for the last lists of episodes
  readonly fetching: Readonly<Record<string, true>>;

  readonly sliding: boolean;
  readonly pausingWhileSliding: boolean;

  readonly playbackContext: PlaybackContext; // saved in playback.json
  readonly recentPlaybackContext: PlaybackContext;
  readonly recentPlaybackContextTimestamp?: number; // ms since 1970
  readonly isNativePlaybackActive: boolean;
}

declare module '../core/state' {
  interface RootState {
    readonly player: PlayerState;
  }
}

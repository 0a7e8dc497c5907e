import { action, request, command, REQUEST_LIMIT } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type { Continuation } from '../library/actions';
import { isSignedIn } from '../server/headers';
import { appSettings } from '../settings/queries';
import { getPlusSeconds } from '../subscription/queries';
import { formatDate } from '../words/dates';
import { getListensDataForSync } from './queries';
import { aListensReply, aPlaylist } from './reading';
import type {
  BookListenedReply,
  EpisodeDataRecord,
  HandBackRecord,
  ListenRecord,
  ListensBody,
  ListensReply,
  PlaybackContext,
  PlayerState,
  PlaylistEpisode,
  SleepTimerRecord,
  SleepTimerType,
  WaitingForRecord,
} from './types';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

interface EpisodePosition {
  readonly episodeId: number;
  readonly position: number; // seconds
}
export interface EpisodeBody {
  readonly episodeId: number;
  readonly podcastId: number;
}
export interface PlaylistBody {
  readonly podcastId?: number;
}

declare module '../core/actions' {
  interface Actions {
    PLAYER_SET_STATE: Partial<PlayerState>;
    PLAYER_SET_SLEEP_TIMER: { readonly type: SleepTimerType; readonly minutes?: number | null };
    PLAYER_UPDATE_SLEEP_TIMER: { readonly secondsLeft: number | null; readonly filesLeft: number | null };
    PLAYER_CANCEL_SLEEP_TIMER: undefined;
    PLAYER_HYDRATE_SLEEP_TIMER: { readonly updatedTimer: SleepTimerRecord };
    PLAYER_RESET_SLEEP_TIMER: undefined;
    PLAYER_SET_WAITING_FOR: WaitingForRecord;
    PLAYER_CANCEL_WAITING_FOR: undefined;
    PLAYER_TOGGLE_SEEK_TYPE: undefined;
    PLAYER_SET_EPISODE_DATA: EpisodeDataRecord;
    PLAYER_RESET_EPISODE_DATA: undefined;
    PLAYER_MOVE_EPISODE_PLACE: EpisodePosition;
    PLAYER_LEAVE_EPISODE: undefined;
    PLAYER_PODCAST_PLAYLIST_EMPTY: undefined;
    PLAYER_PODCAST_PLAYLIST_SET_EPISODE_LISTENED: { readonly episodeId: number };
    PLAYER_SET_SAMPLE_POSITION: { readonly position: number };
    PLAYER_SET_SAMPLE_REMAINING_LENGTH: { readonly remainingLength: number };
    PLAYER_SET_SAMPLE_DURATION: { readonly duration: number };
    PLAYER_RESET_SAMPLE_DATA: undefined;
    WARNING_FILE_NOT_DOWNLOADED: { readonly bookId: number; readonly fileId: number };
    APP_SET_IN_BACKGROUND: { readonly isInBackground: boolean };

    PLAYER_ADD_CURRENT_LISTEN_DATA_START: ListenStart;
    PLAYER_ADD_CURRENT_LISTEN_DATA_END: ListenEnd;
    PLAYER_RESET_CURRENT_LISTEN_DATA: undefined;
    PLAYER_DROP_LISTEN_DATA: { readonly uids: readonly string[] };
    PLAYER_SAVE_LISTEN_DATA_WITH_STOP: { readonly listenData: ListenRecord };
    PLAYER_TOGGLE_SHOULD_SYNC_LISTENS_DATA: { readonly shouldSync: boolean };

    PLAYER_SET_PLAYBACK_CONTEXT: { readonly playbackContext: PlaybackContext };
    PLAYER_SET_RECENT_PLAYBACK_CONTEXT: {
      readonly playbackContext: PlaybackContext;
      readonly timestamp: number;
    };
    PLAYER_RESET_PLAYBACK_CONTEXT: undefined;
    PLAYER_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: {
      readonly currentState: HandBackRecord['currentPlaybackState'];
    };
    PLAYER_UPDATE_LISTENS_FROM_PLAYBACK_CONTEXT: {
      readonly playbackContext: HandBackRecord;
      readonly addCurrentListenData: boolean;
    };

    PLAYER_BOOK_LISTENED_START: undefined;
    PLAYER_BOOK_LISTENED_SUCCESS: BookListenedReply;
    PLAYER_BOOK_LISTENED_FAILURE: Failure;
    GET_EPISODE_PLAY_URL_START: undefined;
    GET_EPISODE_PLAY_URL_SUCCESS: { readonly PlayUrl?: string };
    GET_EPISODE_PLAY_URL_FAILURE: Failure;
    GET_PODCAST_PLAYLIST_START: undefined;
    GET_PODCAST_PLAYLIST_SUCCESS: { readonly Episodes?: readonly PlaylistEpisode[] };
    GET_PODCAST_PLAYLIST_FAILURE: Failure;
    SYNC_LISTENS_DATA_START: undefined;
    SYNC_LISTENS_DATA_SUCCESS: ListensReply;
    SYNC_LISTENS_DATA_FAILURE: Failure;
    SYNC_EPISODE_POSITION_START: undefined;
    SYNC_EPISODE_POSITION_SUCCESS: unknown;
    SYNC_EPISODE_POSITION_FAILURE: Failure;
  }

  interface RequestBodies {
    GET_EPISODE_PLAY_URL_START: EpisodeBody;
    GET_EPISODE_PLAY_URL_SUCCESS: EpisodeBody;
    GET_EPISODE_PLAY_URL_FAILURE: EpisodeBody;
    GET_PODCAST_PLAYLIST_START: PlaylistBody;
    GET_PODCAST_PLAYLIST_SUCCESS: PlaylistBody;
    GET_PODCAST_PLAYLIST_FAILURE: PlaylistBody;
    SYNC_LISTENS_DATA_SUCCESS: ListensBody;
    SYNC_EPISODE_POSITION_START: EpisodePosition;
    SYNC_EPISODE_POSITION_SUCCESS: EpisodePosition;
    SYNC_EPISODE_POSITION_FAILURE: EpisodePosition;
  }
}

interface ListenStart {
  readonly uid: string;
  readonly bookId: number;
  readonly fileId: number;
  readonly position: number;
  readonly rate: number;
  readonly sample?: boolean;
  readonly plus?: boolean;
  readonly src: string; // what opened it, for the console
}
interface ListenEnd {
  readonly position: number;
  readonly trackEnd?: boolean;
  readonly src: string;
}

export const playerToggleShouldSyncListensData = (shouldSync: boolean) =>
  action('PLAYER_TOGGLE_SHOULD_SYNC_LISTENS_DATA', { shouldSync });

/** The new episodes of a podcast, or of all subscribed ones. */
export const getPodcastPlaylist = (podcastId?: number) =>
  request('GET_PODCAST_PLAYLIST', {
    url: podcastId ? `/PodcastPlaylist/${podcastId}` : '/PodcastPlaylist',
    body: { podcastId },
    read: aPlaylist,
  });

/** Reports what was heard; a record travels in one request at a time. */
export const syncListensData = (): FunctionAction => (dispatch, getState, tools) => {
  const state = getState();
  const { player, plus, synchronization } = state;
  if (player.listensSyncing || synchronization.syncing) return;
  const body: ListensBody = {
    Sync: formatDate(new Date(tools.phone.clock.now())),
    Listens: getListensDataForSync(player.listensData),
    DeviceName: appSettings(state).deviceName,
    PlusSeconds: getPlusSeconds(plus),
  };
  dispatch(
    request('SYNC_LISTENS_DATA', {
      url: '/Listen',
      method: 'post',
      body,
      limit: REQUEST_LIMIT,
      read: aListensReply,
    }),
  );
};

export const syncEpisodePosition = (episodeId: number, position: number) =>
  request('SYNC_EPISODE_POSITION', {
    url: '/PodcastPlayer',
    method: 'post',
    body: { episodeId, position: Math.floor(position) },
    limit: REQUEST_LIMIT,
  });

/** Tells the store where the next of the episodes was left: one at a time, so that none goes back. */
export const tellEpisodePlace =
  (isAgain = false): FunctionAction =>
  (dispatch, getState) => {
    const { player, user } = getState();
    if (player.syncing || !isSignedIn(user)) return;
    const place = player.episodePlaces.find(
      ({ status }) => status === 'LEFT' || (isAgain && status === 'MISSED'),
    );
    if (place) dispatch(syncEpisodePosition(place.Id, place.position));
  };

/** The listener leaves: the store hears of all places at once. */
export const tellLastEpisodePlaces = (): FunctionAction => (dispatch, getState) => {
  for (const { Id, position, status } of getState().player.episodePlaces)
    if (status === 'LEFT' || status === 'MISSED') dispatch(syncEpisodePosition(Id, position));
};

export const playerCommandResumeBook = (bookId: number) =>
  command('player', 'PLAYER_COMMAND_RESUME_BOOK', { bookId });
export const playerCommandPlay = (setInitialSeekOption?: boolean) =>
  command('player', 'PLAYER_COMMAND_PLAY', { setInitialSeekOption });
/** As play, for its buttons: they ask first when another device is further on with the book that rests. */
export const playerCommandGoOn = () => command('player', 'PLAYER_COMMAND_GO_ON');
export const playerCommandPause = (seeking?: boolean) =>
  command('player', 'PLAYER_COMMAND_PAUSE', { seeking });
export const playerCommandSetRate = (rate: number, atStart?: boolean) =>
  command('player', 'PLAYER_COMMAND_SET_RATE', { rate, atStart });
export const playerCommandStop = (trackEnd?: boolean, addListenDataEnd?: boolean) =>
  command('player', 'PLAYER_COMMAND_STOP', { trackEnd, addListenDataEnd });
export const playerCommandStartPodcastEpisode = () =>
  command('player', 'PLAYER_COMMAND_START_PODCAST_EPISODE');
export const playerCommandStartPodcastPlaylist = (fromEpisodeId?: number) =>
  command('player', 'PLAYER_COMMAND_START_PODCAST_PLAYLIST', { fromEpisodeId });

/** The store has not told an episode's address, or a playlist. */
export const playerCommandMissEpisode = (asked: EpisodeBody | undefined, error: unknown) =>
  command('player', 'PLAYER_COMMAND_MISS_EPISODE', { asked, error });
export const playerCommandMissPlaylist = (asked?: PlaylistBody) =>
  command('player', 'PLAYER_COMMAND_MISS_PLAYLIST', { asked });

/** Closes the listening record that the last run left open, where the listening history makes it plausible. */
export const playerCommandEndListenDataWithHistory = () =>
  command('player', 'PLAYER_COMMAND_END_LISTEN_DATA_WITH_HISTORY');
/**
 * A preview that has been bought goes on where it was left, though its tracks are shorter than those of the book.
 * They are merged by what is dispatched meanwhile.
 */
export const playerCommandKeepPlacesOfPreviews = (actionCreator: Continuation) =>
  command('player', 'PLAYER_COMMAND_KEEP_PLACES_OF_PREVIEWS', { actionCreator });
export const playerCommandCheckAudioControl = (isResuming: boolean) =>
  command('player', 'PLAYER_COMMAND_CHECK_AUDIO_CONTROL', { isResuming });

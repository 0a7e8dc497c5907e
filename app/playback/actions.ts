import { action, request, type Dispatchable, type FunctionAction } from '../core/actions';
import { uniqueId } from '../core/identifiers';
import { isRecord } from '../core/json';
import type { Tools } from '../core/tools';
import { appSettings } from '../settings/queries';
import { getPlusSeconds } from '../subscription/queries';
import { formatDate } from '../words/dates';
import {
  playerCommandPlay,
  playerCommandPlaySample,
  playerCommandSeek,
  playerCommandUpdateTimer,
} from './commands';
import { getListensDataForSync } from './queries';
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

export * from './commands';

interface EpisodeBody {
  readonly episodeId: number;
  readonly podcastId: number;
}
interface PlaylistBody {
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
    PLAYER_PODCAST_PLAYLIST_EMPTY: undefined;
    PLAYER_PODCAST_PLAYLIST_SET_EPISODE_LISTENED: { readonly episodeId: number };
    PLAYER_SET_SAMPLE_POSITION: { readonly position: number };
    PLAYER_SET_SAMPLE_REMAINING_LENGTH: { readonly remainingLength: number };
    PLAYER_SET_SAMPLE_DURATION: { readonly duration: number };
    PLAYER_RESET_SAMPLE_DATA: undefined;

    PLAYER_ADD_CURRENT_LISTEN_DATA_START: ListenStart;
    PLAYER_ADD_CURRENT_LISTEN_DATA_END: ListenEnd;
    PLAYER_RESET_CURRENT_LISTEN_DATA: undefined;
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

export const playerSetState = (state: Partial<PlayerState>) => action('PLAYER_SET_STATE', state);
export const playerSetSleepTimer = (type: SleepTimerType, minutes?: number | null) =>
  action('PLAYER_SET_SLEEP_TIMER', { type, minutes });
export const playerUpdateSleepTimer = (secondsLeft: number | null, filesLeft: number | null) =>
  action('PLAYER_UPDATE_SLEEP_TIMER', { secondsLeft, filesLeft });
export const playerCancelSleepTimer = () => action('PLAYER_CANCEL_SLEEP_TIMER');
export const playerHydrateSleepTimer = (updatedTimer: SleepTimerRecord) =>
  action('PLAYER_HYDRATE_SLEEP_TIMER', { updatedTimer });
export const playerSetWaitingFor = (bookId: number, fileId: number, position: number) =>
  action('PLAYER_SET_WAITING_FOR', { bookId, fileId, position });
export const playerCancelWaitingFor = () => action('PLAYER_CANCEL_WAITING_FOR');
export const playerToggleSeekType = () => action('PLAYER_TOGGLE_SEEK_TYPE');

export const playerSetEpisodeData = (
  podcastId: number,
  podcastName: string,
  author: string | undefined,
  episodeId: number,
  episodeName: string,
  imageUrl: string,
  duration: number,
  position?: number,
  inPlaylist?: boolean,
  newEpisodeCount?: number,
) =>
  action('PLAYER_SET_EPISODE_DATA', {
    podcastId,
    podcastName,
    author,
    episodeId,
    episodeName,
    imageUrl,
    duration,
    position,
    inPlaylist,
    newEpisodeCount,
  });
export const playerResetEpisodeData = () => action('PLAYER_RESET_EPISODE_DATA');
export const playerPodcastPlaylistEmpty = () => action('PLAYER_PODCAST_PLAYLIST_EMPTY');
export const playerPodcastPlaylistSetEpisodeListened = (episodeId: number) =>
  action('PLAYER_PODCAST_PLAYLIST_SET_EPISODE_LISTENED', { episodeId });

export const playerSetSamplePosition = (position: number) =>
  action('PLAYER_SET_SAMPLE_POSITION', { position });
export const playerSetSampleRemainingLength = (remainingLength: number) =>
  action('PLAYER_SET_SAMPLE_REMAINING_LENGTH', { remainingLength });
export const playerSetSampleDuration = (duration: number) =>
  action('PLAYER_SET_SAMPLE_DURATION', { duration });
export const playerResetSampleData = () => action('PLAYER_RESET_SAMPLE_DATA');

/** Openings less closings of listening records, only to mark a missed one in the console. */
const unclosed = new WeakMap<Tools, number>();

function trackListening(tools: Tools, event: 'START' | 'STOP', payload: ListenStart | ListenEnd): void {
  const count = (unclosed.get(tools) ?? 0) + (event === 'START' ? 1 : -1);
  unclosed.set(tools, count);
  const mark = count === (event === 'START' ? 1 : 0) ? '' : 'X';
  console.log(`LISTEN TRACKING ${event} ${mark}: ${count}  ${JSON.stringify(payload)}`);
}

export const playerAddCurrentListenDataStart =
  (
    bookId: number,
    fileId: number,
    position: number,
    rate: number,
    sample: boolean | undefined,
    plus: boolean | undefined,
    src: string,
  ): FunctionAction =>
  (dispatch, _getState, tools) => {
    const uid = uniqueId(tools.phone.chance);
    const payload = { uid, bookId, fileId, position, rate, sample, plus, src };
    trackListening(tools, 'START', payload);
    dispatch(action('PLAYER_ADD_CURRENT_LISTEN_DATA_START', payload));
  };
export const playerAddCurrentListenDataEnd =
  (position: number, trackEnd: boolean, src: string): FunctionAction =>
  (dispatch, _getState, tools) => {
    const payload = { position, trackEnd, src };
    trackListening(tools, 'STOP', payload);
    dispatch(action('PLAYER_ADD_CURRENT_LISTEN_DATA_END', payload));
  };
export const playerResetCurrentListenData = () => action('PLAYER_RESET_CURRENT_LISTEN_DATA');
export const playerSaveListenDataWithStop = (listenData: ListenRecord) =>
  action('PLAYER_SAVE_LISTEN_DATA_WITH_STOP', { listenData });
export const playerToggleShouldSyncListensData = (shouldSync: boolean) =>
  action('PLAYER_TOGGLE_SHOULD_SYNC_LISTENS_DATA', { shouldSync });

export const playerSetRecentPlaybackContext = (playbackContext: PlaybackContext, timestamp: number) =>
  action('PLAYER_SET_RECENT_PLAYBACK_CONTEXT', { playbackContext, timestamp }, { logPayload: false });
export const playerResetPlaybackContext = () => action('PLAYER_RESET_PLAYBACK_CONTEXT');
export const playerUpdateStateFromPlaybackContext = (currentState: HandBackRecord['currentPlaybackState']) =>
  action('PLAYER_UPDATE_STATE_FROM_PLAYBACK_CONTEXT', { currentState });
export const playerUpdateListensFromPlaybackContext = (
  playbackContext: HandBackRecord,
  addCurrentListenData: boolean,
) =>
  action(
    'PLAYER_UPDATE_LISTENS_FROM_PLAYBACK_CONTEXT',
    { playbackContext, addCurrentListenData },
    { logPayload: false },
  );

export const playerBookListened = (bookId: number, isSample?: boolean) =>
  request('PLAYER_BOOK_LISTENED', {
    url: `/Listened/${bookId}${isSample ? '?sample=true' : ''}`,
    accepts: isRecord,
    actions: {
      start: 'PLAYER_BOOK_LISTENED_START',
      success: 'PLAYER_BOOK_LISTENED_SUCCESS',
      failure: 'PLAYER_BOOK_LISTENED_FAILURE',
    },
  });

export const getEpisodePlayUrl = (episodeId: number, podcastId: number) =>
  request('GET_EPISODE_PLAY_URL', {
    url: `/PodcastPlay/${episodeId}`,
    body: { episodeId, podcastId },
    loginNeeded: false,
    accepts: (reply) => isRecord(reply) && Boolean(reply.PlayUrl),
    actions: {
      start: 'GET_EPISODE_PLAY_URL_START',
      success: 'GET_EPISODE_PLAY_URL_SUCCESS',
      failure: 'GET_EPISODE_PLAY_URL_FAILURE',
    },
  });

/** The new episodes of a podcast, or of all subscribed ones. */
export const getPodcastPlaylist = (podcastId?: number) =>
  request('GET_PODCAST_PLAYLIST', {
    url: podcastId ? `/PodcastPlaylist/${podcastId}` : '/PodcastPlaylist',
    body: { podcastId },
    accepts: isRecord,
    actions: {
      start: 'GET_PODCAST_PLAYLIST_START',
      success: 'GET_PODCAST_PLAYLIST_SUCCESS',
      failure: 'GET_PODCAST_PLAYLIST_FAILURE',
    },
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
      accepts: isRecord,
      actions: {
        start: 'SYNC_LISTENS_DATA_START',
        success: 'SYNC_LISTENS_DATA_SUCCESS',
        failure: 'SYNC_LISTENS_DATA_FAILURE',
      },
    }),
  );
};

export const syncEpisodePosition = (episodeId: number, position: number) =>
  request('SYNC_EPISODE_POSITION', {
    url: '/PodcastPlayer',
    method: 'post',
    body: { episodeId, position: Math.floor(position) },
    actions: {
      start: 'SYNC_EPISODE_POSITION_START',
      success: 'SYNC_EPISODE_POSITION_SUCCESS',
      failure: 'SYNC_EPISODE_POSITION_FAILURE',
    },
  });

/** The slider may be touched again for so long after it was let go, in ms. */
const SLIDING_PAUSE = 500;

/** The place chosen last: only there the sound goes on. */
const latestSlide = new WeakMap<Tools, object>();

/** A finger is on the slider: what was chosen before does not play any more. */
export const playerStartSliding = (): FunctionAction => (dispatch, _getState, tools) => {
  latestSlide.delete(tools);
  dispatch(playerSetState({ sliding: true, pausingWhileSliding: true }));
};

/** Runs when the slider stays untouched and what it moved is still there. */
const afterSliding =
  (
    sourceOf: (player: PlayerState) => readonly unknown[],
    resume: (player: PlayerState) => readonly Dispatchable[],
  ): FunctionAction =>
  (dispatch, getState, tools) => {
    const moved = sourceOf(getState().player);
    latestSlide.set(tools, moved);
    tools.phone.clock.after(SLIDING_PAUSE, () => {
      const { player } = getState();
      if (latestSlide.get(tools) !== moved) return;
      if (sourceOf(player).some((id, at) => id !== moved[at])) return;
      for (const next of resume(player)) dispatch(next);
    });
  };

export const playerPlayAfterSliding = (position: number) =>
  afterSliding(
    ({ bookId, fileId, podcastId, episodeId }) => [bookId, fileId, podcastId, episodeId],
    ({ playing }) =>
      playing
        ? []
        : [
            playerSetState({ seeking: true }),
            playerCommandPlay(),
            playerCommandSeek(position),
            playerCommandUpdateTimer(),
          ],
  );

export const playerPlaySampleAfterSliding = (position: number) =>
  afterSliding(
    ({ sampleId }) => [sampleId],
    () => [playerCommandPlaySample(), playerCommandSeek(position), playerCommandUpdateTimer()],
  );

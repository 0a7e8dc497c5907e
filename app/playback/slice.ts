import { slice } from '../core/slice';
import {
  closeListening,
  correctListening,
  dropListening,
  getListensDataFromPlaybackContext,
  mergeSyncedListensData,
  openListening,
} from './listening';
import { episodeKey, playlistKey, type Asked } from './queries';
import { beginPlace, placeCases, readPlaces } from './episodePlaces';
import { parseListensDate, parsePlaybackDate } from './saved';
import {
  TIMER_CURRENT_FILE,
  TIMER_NEXT_FILE,
  type PlayerState,
  type SleepTimerRecord,
  type SleepTimerType,
} from './types';

const initialPlayer: PlayerState = {
  loaded: false,
  canPlay: true,
  canPause: false,
  playing: false,
  seekTo: 0,
  duration: 0,
  bookId: null,
  bookName: null,
  bookAuthor: null,
  bookImagePath: null,
  fileId: null,
  fileName: null,
  timer: null,
  waitingFor: null,
  playUrl: null,
  bookListenedData: [],
  listensData: [],
  currentListenData: null,
  sampleId: null,
  samplePlaying: false,
  samplePosition: 0,
  sampleDuration: 0,
  sampleRemainingLength: 0,
  fetching: {},
  episodeData: {},
  sliding: false,
  pausingWhileSliding: false,
  podcastPlaylist: { podcastId: null, episodes: [] },
  episodePlaces: [],
  askedLists: [],
  playbackContext: {},
  recentPlaybackContext: {},
  isNativePlaybackActive: false,
  shouldSyncListensData: true,
  isFadeOutInProgress: false,
  isFadeOutPaused: false,
};

const fetchingStarts = (player: PlayerState, key: string): PlayerState => ({
  ...player,
  fetching: { ...player.fetching, [key]: true },
});
function fetchingEnds(player: PlayerState, key: string): PlayerState {
  const { [key]: _ended, ...fetching } = player.fetching;
  return { ...player, fetching };
}

const isChosen = ({ episodeData }: PlayerState, body: Asked) =>
  body?.episodeId !== undefined && episodeKey(body) === episodeKey(episodeData);

const filesOf = (type: SleepTimerType) =>
  type === TIMER_CURRENT_FILE ? 1 : type === TIMER_NEXT_FILE ? 2 : null;

function sleepTimer(type: SleepTimerType, minutes?: number | null): SleepTimerRecord {
  const seconds = minutes ? minutes * 60 : null;
  const files = filesOf(type);
  return { type, minutes, seconds, secondsLeft: seconds, files, filesLeft: files };
}

export const player = slice<PlayerState>(initialPlayer, placeCases, {
  APP_STARTED: (player, { payload: { episodes, listen, playback } }) => ({
    ...player,
    episodePlaces: readPlaces(episodes),
    listensData: parseListensDate(listen),
    playbackContext: parsePlaybackDate(playback),
  }),
  USER_PRE_LOGOUT_COMPLETED: () => initialPlayer,
  PLAYER_SET_STATE: (player, { payload }) => ({ ...player, ...payload }),

  PLAYER_SET_SLEEP_TIMER: (player, { payload: { type, minutes } }) => ({
    ...player,
    timer: sleepTimer(type, minutes),
  }),
  PLAYER_UPDATE_SLEEP_TIMER: (player, { payload: { secondsLeft, filesLeft } }) =>
    player.timer ? { ...player, timer: { ...player.timer, secondsLeft, filesLeft } } : player,
  PLAYER_CANCEL_SLEEP_TIMER: (player) => ({ ...player, timer: null }),
  PLAYER_HYDRATE_SLEEP_TIMER: (player, { payload: { updatedTimer } }) => ({ ...player, timer: updatedTimer }),
  PLAYER_SET_WAITING_FOR: (player, { payload: { bookId, fileId, position } }) => ({
    ...player,
    waitingFor: { bookId, fileId, position },
  }),
  PLAYER_CANCEL_WAITING_FOR: (player) => ({ ...player, waitingFor: null }),

  PLAYER_BOOK_LISTENED_START: (player) => ({ ...player, fetchingListened: true }),
  PLAYER_BOOK_LISTENED_SUCCESS: (player, { payload }) => ({
    ...player,
    fetchingListened: false,
    bookListenedData: payload.Categories ?? [],
  }),
  PLAYER_BOOK_LISTENED_FAILURE: (player) => ({ ...player, fetchingListened: false }),

  GET_EPISODE_PLAY_URL_START: (player, { meta }) => fetchingStarts(player, episodeKey(meta?.body)),
  GET_EPISODE_PLAY_URL_SUCCESS: (player, { payload: { PlayUrl }, meta }) => {
    const { body } = meta ?? {};
    return {
      ...fetchingEnds(player, episodeKey(body)),
      // the address of an episode that is no longer wanted is of no use
      episodeData: isChosen(player, body) ? { ...player.episodeData, playUrl: PlayUrl } : player.episodeData,
    };
  },
  GET_EPISODE_PLAY_URL_FAILURE: (player, { meta }) => fetchingEnds(player, episodeKey(meta?.body)),

  GET_PODCAST_PLAYLIST_START: (player, { meta }) => fetchingStarts(player, playlistKey(meta?.body)),
  GET_PODCAST_PLAYLIST_SUCCESS: (player, { payload, meta }) => {
    const podcastId = meta?.body?.podcastId;
    // that of all podcasts is only offered while nothing is loaded, that of one while it is still wanted
    const wanted = podcastId ? player.fetching[playlistKey(meta?.body)] : !player.loaded;
    const podcastPlaylist = wanted
      ? { podcastId, episodes: payload.Episodes ?? [], isNew: true }
      : { ...player.podcastPlaylist, isNew: false };
    return { ...fetchingEnds(player, playlistKey(meta?.body)), podcastPlaylist };
  },
  PLAYER_PODCAST_PLAYLIST_EMPTY: (player) => ({
    ...player,
    podcastPlaylist: initialPlayer.podcastPlaylist,
  }),
  PLAYER_PODCAST_PLAYLIST_SET_EPISODE_LISTENED: (player, { payload: { episodeId } }) => ({
    ...player,
    podcastPlaylist: {
      ...player.podcastPlaylist,
      episodes: player.podcastPlaylist.episodes.map((episode) =>
        episode.Id === episodeId ? { ...episode, Listened: true } : episode,
      ),
    },
  }),
  PLAYER_SET_EPISODE_DATA: (player, { payload }) => ({
    ...player,
    episodeData: payload,
    episodePlaces: beginPlace(player.episodePlaces, payload.episodeId, payload.lastPosition),
  }),
  PLAYER_RESET_EPISODE_DATA: (player) => ({ ...player, episodeData: {} }),

  PLAYER_SET_SAMPLE_POSITION: (player, { payload }) => ({ ...player, samplePosition: payload.position }),
  PLAYER_SET_SAMPLE_REMAINING_LENGTH: (player, { payload }) => ({
    ...player,
    sampleRemainingLength: payload.remainingLength,
  }),
  PLAYER_SET_SAMPLE_DURATION: (player, { payload }) => ({ ...player, sampleDuration: payload.duration }),
  PLAYER_RESET_SAMPLE_DATA: (player) => ({
    ...player,
    sampleId: null,
    samplePlaying: false,
    samplePaused: false,
    samplePosition: 0,
    sampleDuration: 0,
    sampleRemainingLength: 0,
  }),

  PLAYER_ADD_CURRENT_LISTEN_DATA_START: (player, { payload }, now) => ({
    ...player,
    ...openListening(player, {
      Uid: payload.uid,
      BookId: payload.bookId,
      FileId: payload.fileId,
      StartPosition: payload.position,
      Start: now,
      Rate: payload.rate,
      Sample: payload.sample,
      Plus: Boolean(payload.plus),
    }),
  }),
  PLAYER_ADD_CURRENT_LISTEN_DATA_END: (player, { payload: { position, trackEnd } }, now) => ({
    ...player,
    ...closeListening(player, position, Boolean(trackEnd), now),
  }),
  PLAYER_RESET_CURRENT_LISTEN_DATA: (player) => ({ ...player, ...dropListening(player) }),
  // seconds are counted for stretches that have ended; one that runs stays current
  ADD_LISTENED_SECONDS: (player) =>
    player.currentListenData?.Stop ? { ...player, currentListenData: null } : player,
  PLAYER_DROP_LISTEN_DATA: (player, { payload: { uids } }) => ({
    ...player,
    listensData: player.listensData.filter(({ Uid }) => !uids.includes(Uid)),
  }),
  PLAYER_SAVE_LISTEN_DATA_WITH_STOP: (player, { payload: { listenData } }) => ({
    ...player,
    listensData: correctListening(player.listensData, listenData),
  }),
  PLAYER_TOGGLE_SHOULD_SYNC_LISTENS_DATA: (player, { payload: { shouldSync } }) => ({
    ...player,
    shouldSyncListensData: shouldSync,
  }),
  SYNC_LISTENS_DATA_START: (player) => ({ ...player, listensSyncing: true }),
  SYNC_LISTENS_DATA_SUCCESS: (player, { payload }) => ({
    ...player,
    listensSyncing: false,
    listensData: mergeSyncedListensData(player.listensData, payload.Listens),
  }),
  SYNC_LISTENS_DATA_FAILURE: (player) => ({ ...player, listensSyncing: false }),
  SYNCHRONIZATION_SUCCESS: (player, { payload }) => ({
    ...player,
    listensData: mergeSyncedListensData(player.listensData, payload.Sync?.Listen),
  }),

  PLAYER_SET_PLAYBACK_CONTEXT: (player, { payload: { playbackContext } }) => ({ ...player, playbackContext }),
  PLAYER_SET_RECENT_PLAYBACK_CONTEXT: (player, { payload: { playbackContext, timestamp } }) => ({
    ...player,
    recentPlaybackContext: playbackContext,
    recentPlaybackContextTimestamp: timestamp,
  }),
  PLAYER_RESET_PLAYBACK_CONTEXT: (player) => ({ ...player, playbackContext: {} }),
  PLAYER_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: (player, { payload: { currentState: state } }) => {
    const isEpisode = Boolean(state.podcastId && !state.bookId);
    const episodeName = (isEpisode && state.episodeName) || null;
    const playing = Boolean(state.playing);
    return {
      ...player,
      bookId: state.bookId ?? null,
      fileId: state.fileId ?? null,
      position: state.position,
      duration: state.duration ?? 0,
      podcastId: isEpisode ? state.podcastId : null,
      episodeId: (isEpisode && state.episodeId) || null,
      episodeName,
      fileName: episodeName ?? state.fileName ?? null,
      playUrl: (state.podcastId && state.podcastPlayUrl) || null,
      playing,
      canPlay: !playing,
      canPause: playing,
      interrupted: Boolean(state.interrupted),
    };
  },
  PLAYER_UPDATE_LISTENS_FROM_PLAYBACK_CONTEXT: (
    player,
    { payload: { playbackContext, addCurrentListenData } },
  ) => {
    const { updatedListensData, currentListenData } = getListensDataFromPlaybackContext(
      player.listensData,
      playbackContext,
      addCurrentListenData,
    );
    return { ...player, listensData: updatedListensData, currentListenData };
  },
});

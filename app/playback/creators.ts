import { action, command } from '../core/actions';
import type { Continuation } from '../library/actions';
import type { BookRecord } from '../library/types';
import type {
  HandBackRecord,
  ListenRecord,
  PlaybackContext,
  PlayerState,
  SleepTimerRecord,
  SleepTimerType,
  WaitingForRecord,
} from './types';
import type { EpisodeBody, PlaylistBody } from './actions';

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
  lastPosition?: number,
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
    lastPosition,
  });
export const playerResetEpisodeData = () => action('PLAYER_RESET_EPISODE_DATA');
export const playerMoveEpisodePlace = (episodeId: number, position: number) =>
  action('PLAYER_MOVE_EPISODE_PLACE', { episodeId, position });
/** What is in the player rests or goes: an episode's place is final for now. */
export const playerLeaveEpisode = () => action('PLAYER_LEAVE_EPISODE');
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
export const playerResetCurrentListenData = () => action('PLAYER_RESET_CURRENT_LISTEN_DATA');
export const playerDropListenData = (uids: readonly string[]) => action('PLAYER_DROP_LISTEN_DATA', { uids });
export const playerSaveListenDataWithStop = (listenData: ListenRecord) =>
  action('PLAYER_SAVE_LISTEN_DATA_WITH_STOP', { listenData });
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
/** Nothing follows: support reads it among the last actions. */
export const warningFileNotDownloaded = (bookId: number, fileId: number) =>
  action('WARNING_FILE_NOT_DOWNLOADED', { bookId, fileId });
export const appSetInBackground = (isInBackground: boolean) =>
  action('APP_SET_IN_BACKGROUND', { isInBackground });

declare module '../core/actions' {
  interface Commands {
    PLAYER_COMMAND_START_BOOK: WaitingForRecord;
    PLAYER_COMMAND_RESUME_BOOK: { readonly bookId: number };
    PLAYER_COMMAND_START_FROM_BOOKMARK: WaitingForRecord & { readonly book: BookRecord };
    PLAYER_COMMAND_START_FROM_DOWNLOAD: WaitingForRecord;
    PLAYER_COMMAND_PLAY: { readonly setInitialSeekOption?: boolean };
    PLAYER_COMMAND_GO_ON: undefined;
    PLAYER_COMMAND_ASK_FOR_PLACE: undefined;
    PLAYER_COMMAND_PAUSE: { readonly seeking?: boolean };
    PLAYER_COMMAND_STOP: { readonly trackEnd?: boolean; readonly addListenDataEnd?: boolean };
    PLAYER_COMMAND_RELEASE: undefined;
    PLAYER_COMMAND_SEEK: { readonly seekTo: number };
    PLAYER_COMMAND_SET_RATE: { readonly rate: number; readonly atStart?: boolean };
    PLAYER_COMMAND_SET_VOLUME: { readonly volume: number };
    PLAYER_COMMAND_DROP_WISHES: undefined;
    PLAYER_COMMAND_PREV: undefined;
    PLAYER_COMMAND_NEXT: { readonly trackEnd?: boolean };
    PLAYER_COMMAND_BACKWARD: undefined;
    PLAYER_COMMAND_FORWARD: undefined;
    PLAYER_COMMAND_RESET_MEDIA: undefined;
    PLAYER_COMMAND_RELEASE_ALL_MEDIA: undefined;
    PLAYER_COMMAND_START_PODCAST_EPISODE: undefined;
    PLAYER_COMMAND_START_PODCAST_PLAYLIST: { readonly fromEpisodeId?: number };
    PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_NEXT_EPISODE: { readonly fromEpisodeId?: number };
    PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_PREV_EPISODE: undefined;
    PLAYER_COMMAND_TRY_AGAIN: undefined;
    PLAYER_COMMAND_MISS_EPISODE: { readonly asked?: EpisodeBody; readonly error: unknown };
    PLAYER_COMMAND_MISS_PLAYLIST: { readonly asked?: PlaylistBody };
    PLAYER_COMMAND_PLAY_PODCAST_AFTER_SAMPLE: undefined;
    PLAYER_COMMAND_START_SAMPLE: { readonly sampleUrl: string; readonly bookId: number };
    PLAYER_COMMAND_PLAY_SAMPLE: { readonly bookId?: number };
    PLAYER_COMMAND_STOP_SAMPLE: undefined;
    PLAYER_COMMAND_PLAY_BOOK_AFTER_SAMPLE: undefined;
    PLAYER_COMMAND_SETUP_TIMER: undefined;
    PLAYER_COMMAND_UPDATE_TIMER: undefined;
    PLAYER_COMMAND_CANCEL_TIMER: undefined;
    PLAYER_COMMAND_SETUP_SLEEP_TIMER: undefined;
    PLAYER_COMMAND_UPDATE_SLEEP_TIMER: undefined;
    PLAYER_COMMAND_CANCEL_SLEEP_TIMER: undefined;
    PLAYER_COMMAND_PAUSE_SLEEP_TIMER: undefined;
    PLAYER_COMMAND_RESET_SLEEP_TIMER: undefined;
    PLAYER_COMMAND_START_VOLUME_FADE_OUT: { readonly fadeDurationSeconds: number };
    PLAYER_COMMAND_PAUSE_VOLUME_FADE_OUT: undefined;
    PLAYER_COMMAND_RESET_VOLUME_FADE_OUT: undefined;
    PLAYER_COMMAND_CANCEL_VOLUME_FADE_OUT: undefined;
    PLAYER_COMMAND_SETUP_PLUS_TIMER: undefined;
    PLAYER_COMMAND_UPDATE_PLUS_TIMER: undefined;
    PLAYER_COMMAND_CANCEL_PLUS_TIMER: undefined;
    PLAYER_COMMAND_REMOTE_CONTROLS_SET: undefined;
    PLAYER_COMMAND_REMOTE_CONTROLS_CANCEL: undefined;
    PLAYER_COMMAND_POWER_MANAGEMENT_GET_LOCK: undefined;
    PLAYER_COMMAND_POWER_MANAGEMENT_RELEASE_LOCK: undefined;
    PLAYER_COMMAND_END_LISTEN_DATA_WITH_HISTORY: undefined;
    PLAYER_COMMAND_KEEP_PLACES_OF_PREVIEWS: { readonly actionCreator: Continuation };
    PLAYER_COMMAND_CHECK_AUDIO_CONTROL: { readonly isResuming: boolean };
    PLAYER_COMMAND_UPDATE_BOOK_FLAGS_FROM_PLAYBACK_CONTEXT: {
      readonly playbackContext: HandBackRecord;
      readonly isResuming: boolean;
    };
    PLAYER_COMMAND_UPDATE_SLEEP_TIMER_FROM_PLAYBACK_CONTEXT: {
      readonly updatedTimer?: SleepTimerRecord | null;
    };
    PLAYER_COMMAND_DISPLAY_MODAL_FROM_PLAYBACK_CONTEXT: {
      readonly modalType?: string;
      readonly bookId: number;
      readonly fileId: number;
    };
  }
}

/** Whether another device has gone on with the book that rests. */
export const playerCommandAskForPlace = () => command('player', 'PLAYER_COMMAND_ASK_FOR_PLACE');
export const playerCommandStartBook = (bookId: number, fileId: number, position: number) =>
  command('player', 'PLAYER_COMMAND_START_BOOK', { bookId, fileId, position });
export const playerCommandStartFromBookmark = (
  book: BookRecord,
  bookId: number,
  fileId: number,
  position: number,
) => command('player', 'PLAYER_COMMAND_START_FROM_BOOKMARK', { book, bookId, fileId, position });
export const playerCommandStartFromDownload = (bookId: number, fileId: number, position: number) =>
  command('player', 'PLAYER_COMMAND_START_FROM_DOWNLOAD', { bookId, fileId, position });

export const playerCommandRelease = () => command('player', 'PLAYER_COMMAND_RELEASE');
export const playerCommandSeek = (seekTo: number) => command('player', 'PLAYER_COMMAND_SEEK', { seekTo });
/** Whatever was asked for before starts no sound any more; what plays goes on. */
export const playerCommandDropWishes = () => command('player', 'PLAYER_COMMAND_DROP_WISHES');
export const playerCommandPrev = () => command('player', 'PLAYER_COMMAND_PREV');
export const playerCommandNext = (trackEnd?: boolean) =>
  command('player', 'PLAYER_COMMAND_NEXT', { trackEnd });
export const playerCommandBackward = () => command('player', 'PLAYER_COMMAND_BACKWARD');
export const playerCommandForward = () => command('player', 'PLAYER_COMMAND_FORWARD');
/** What has broken off is to go on by itself. */
export const playerCommandTryAgain = () => command('player', 'PLAYER_COMMAND_TRY_AGAIN');
export const playerCommandResetMedia = () => command('player', 'PLAYER_COMMAND_RESET_MEDIA');

export const playerCommandPodcastPlaylistPlayPrevEpisode = () =>
  command('player', 'PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_PREV_EPISODE');
export const playerCommandPlayPodcastAfterSample = () =>
  command('player', 'PLAYER_COMMAND_PLAY_PODCAST_AFTER_SAMPLE');

export const playerCommandStartSample = (sampleUrl: string, bookId: number) =>
  command('player', 'PLAYER_COMMAND_START_SAMPLE', { sampleUrl, bookId });
export const playerCommandPlaySample = (bookId?: number) =>
  command('player', 'PLAYER_COMMAND_PLAY_SAMPLE', { bookId });
export const playerCommandStopSample = () => command('player', 'PLAYER_COMMAND_STOP_SAMPLE');
export const playerCommandPlayBookAfterSample = () =>
  command('player', 'PLAYER_COMMAND_PLAY_BOOK_AFTER_SAMPLE');

/** The timer that moves the position while something plays. */
export const playerCommandSetupTimer = () => command('player', 'PLAYER_COMMAND_SETUP_TIMER');
export const playerCommandUpdateTimer = () => command('player', 'PLAYER_COMMAND_UPDATE_TIMER');
export const playerCommandCancelTimer = () => command('player', 'PLAYER_COMMAND_CANCEL_TIMER');

export const playerCommandSetupSleepTimer = () => command('player', 'PLAYER_COMMAND_SETUP_SLEEP_TIMER');
export const playerCommandUpdateSleepTimer = () => command('player', 'PLAYER_COMMAND_UPDATE_SLEEP_TIMER');
export const playerCommandCancelSleepTimer = () => command('player', 'PLAYER_COMMAND_CANCEL_SLEEP_TIMER');
export const playerCommandPauseSleepTimer = () => command('player', 'PLAYER_COMMAND_PAUSE_SLEEP_TIMER');
export const playerCommandResetSleepTimer = () => command('player', 'PLAYER_COMMAND_RESET_SLEEP_TIMER');
export const playerCommandStartVolumeFadeOut = (fadeDurationSeconds: number) =>
  command('player', 'PLAYER_COMMAND_START_VOLUME_FADE_OUT', { fadeDurationSeconds });
export const playerCommandPauseVolumeFadeOut = () =>
  command('player', 'PLAYER_COMMAND_PAUSE_VOLUME_FADE_OUT');
export const playerCommandResetVolumeFadeOut = () =>
  command('player', 'PLAYER_COMMAND_RESET_VOLUME_FADE_OUT');
export const playerCommandCancelVolumeFadeOut = () =>
  command('player', 'PLAYER_COMMAND_CANCEL_VOLUME_FADE_OUT');

/** The timer that asks whether somebody still listens. */
export const playerCommandSetupPlusTimer = () => command('player', 'PLAYER_COMMAND_SETUP_PLUS_TIMER');
export const playerCommandUpdatePlusTimer = () => command('player', 'PLAYER_COMMAND_UPDATE_PLUS_TIMER');
export const playerCommandCancelPlusTimer = () => command('player', 'PLAYER_COMMAND_CANCEL_PLUS_TIMER');

export const playerCommandRemoteControlsSet = () => command('player', 'PLAYER_COMMAND_REMOTE_CONTROLS_SET');
export const playerCommandRemoteControlsCancel = () =>
  command('player', 'PLAYER_COMMAND_REMOTE_CONTROLS_CANCEL');
export const playerCommandPowerManagementGetLock = () =>
  command('player', 'PLAYER_COMMAND_POWER_MANAGEMENT_GET_LOCK');
export const playerCommandPowerManagementReleaseLock = () =>
  command('player', 'PLAYER_COMMAND_POWER_MANAGEMENT_RELEASE_LOCK');

export const playerCommandUpdateBookFlagsFromPlaybackContext = (
  playbackContext: HandBackRecord,
  isResuming: boolean,
) =>
  command(
    'player',
    'PLAYER_COMMAND_UPDATE_BOOK_FLAGS_FROM_PLAYBACK_CONTEXT',
    { playbackContext, isResuming },
    { logPayload: false },
  );
export const playerCommandUpdateSleepTimerFromPlaybackContext = (updatedTimer?: SleepTimerRecord | null) =>
  command('player', 'PLAYER_COMMAND_UPDATE_SLEEP_TIMER_FROM_PLAYBACK_CONTEXT', { updatedTimer });
export const playerCommandDisplayModalFromPlaybackContext = (
  modalType: string | undefined,
  bookId: number,
  fileId: number,
) => command('player', 'PLAYER_COMMAND_DISPLAY_MODAL_FROM_PLAYBACK_CONTEXT', { modalType, bookId, fileId });

export const playerCommandPodcastPlaylistPlayNextEpisode = (fromEpisodeId?: number) =>
  command('player', 'PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_NEXT_EPISODE', { fromEpisodeId });

// Nobody calls these at present.
export const playerCommandSetVolume = (volume: number) =>
  command('player', 'PLAYER_COMMAND_SET_VOLUME', { volume });
export const playerCommandReleaseAllMedia = () => command('player', 'PLAYER_COMMAND_RELEASE_ALL_MEDIA');

import { action } from '../core/actions';
import type {
  HandBackRecord,
  ListenRecord,
  PlaybackContext,
  PlayerState,
  SleepTimerRecord,
  SleepTimerType,
} from './types';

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

import { ANDROID } from '../../core/edition';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import { downloadFileAndPlay } from '../../dialogs/creators';
import type { ModalData, ModalType } from '../../dialogs/types';
import { libraryDeleteBookFiles } from '../../library/creators';
import { findBook, getFile } from '../../library/queries';
import { appSettings } from '../../settings/queries';
import {
  playerResetSampleData,
  playerSetState,
  warningFileNotDownloaded,
  playerCommandCancelPlusTimer,
  playerCommandCancelTimer,
  playerCommandPauseSleepTimer,
  playerCommandPlayBookAfterSample,
  playerCommandPlayPodcastAfterSample,
  playerCommandPowerManagementGetLock,
  playerCommandPowerManagementReleaseLock,
  playerCommandRelease,
  playerCommandRemoteControlsCancel,
  playerCommandSeek,
  playerCommandSetupTimer,
  playerCommandStartBook,
  playerCommandStopSample,
  playerCommandUpdateTimer,
} from '../creators';
import { TIMER_TIME } from '../types';
import {
  beginStretch,
  dropWishes,
  endEpisode,
  endStretch,
  giveUpSeeking,
  removeSleepTimer,
  setState,
  type Engine,
  type WorkTable,
} from './engine';
import { holdNext, playNext } from './betweenEpisodes';
import { getTrackAfter } from './neighbours';
import { continueSubscription } from './prompt';
import { cancelFadeOut } from './sleepTimer';

const ALMOST_0 = 0.1; // seconds; Android takes a jump to 0 for none

/** They speak of what is loaded. That of the bookmarks stays: somebody may be writing a note. */
const playerDialogs: readonly (ModalType | null)[] = [
  'MODAL_PLAYER_MENU',
  'MODAL_PLAYER_SPEED',
  'MODAL_PLAYER_TIMER',
  'MODAL_PODCAST_PLAYLIST',
  'MODAL_PLAYER_MENU_PODCAST',
];

/** Sets the loaded sound going, and everything that goes with it. */
export function sound(engine: Engine, initialSeekMs?: number): void {
  const { dispatch, getState, media } = engine;
  if (appSettings(getState()).usePowerManagement) dispatch(playerCommandPowerManagementGetLock());
  media?.play({ playWhileLocked: true, ...(initialSeekMs === undefined ? {} : { initialSeekMs }) });
  setState(engine, true);
  dispatch(playerCommandUpdateTimer());
  dispatch(playerCommandSetupTimer());
}

/** As `sound`, of what has just been loaded; some phones can jump only once it runs. */
export function soundFrom(engine: Engine, position: number): void {
  const { dispatch, getState } = engine;
  sound(engine);
  if (!position) return;
  if (appSettings(getState()).useDelayedSeek) dispatch(playerSetState({ seekTo: position }));
  else dispatch(playerCommandSeek(position));
}

/** What plays has been paused, from here or by the phone. */
export function comeToRest(engine: Engine): void {
  engine.cut = null;
  endEpisode(engine);
  holdNext(engine);
  giveUpSeeking(engine);
  engine.dispatch(playerCommandCancelPlusTimer());
}

/** The loaded track may be gone from the phone, or have ended while the next one was missing. */
function canPlayTrack(engine: Engine, { library, player }: RootState): boolean {
  const { dispatch, media } = engine;
  const { bookId, fileId, position = 0, seeking } = player;
  const book = findBook(library, bookId);
  const file = getFile(book, fileId);
  const next = getTrackAfter(book, fileId);
  if (!bookId || !file) {
    giveUpSeeking(engine);
    return false;
  }
  if (media?.ended && next && !seeking) {
    dispatch(playerCommandStartBook(bookId, next.Id, 0));
    return false;
  }
  if (file.Downloaded) return true;
  giveUpSeeking(engine);
  dispatch(warningFileNotDownloaded(bookId, file.Id));
  dispatch(downloadFileAndPlay(bookId, file.Id, position));
  return false;
}

/**
 * While a missing track is offered, play means that one and no other, as soon as it has arrived: the keys of a headset
 * reach it on a locked phone. What rests before its end, or is to jump, stays where it is.
 */
function playOffered(engine: Engine, { bookId, fileId, position }: ModalData<'MODAL_DOWNLOAD_FILE'>): void {
  const { dispatch, getState, media } = engine;
  const { library, player } = getState();
  const isThere = getFile(findBook(library, bookId), fileId)?.Downloaded;
  const isLoaded = player.bookId === bookId && player.fileId === fileId;
  if (!isThere || player.seeking || !(isLoaded || media?.ended)) return giveUpSeeking(engine);
  dispatch(playerCommandStartBook(bookId, fileId, position));
}

export const transportCommands: WorkTable = {
  PLAYER_COMMAND_PLAY({ setInitialSeekOption }, state, engine) {
    const { dispatch, media } = engine;
    const { bookId, episodeId, podcastId, position = 0, samplePlaying } = state.player;
    if (!bookId && !episodeId) return giveUpSeeking(engine);
    if (bookId && state.modal.currentModal === 'MODAL_DOWNLOAD_FILE')
      return playOffered(engine, state.modal.data);
    if (samplePlaying) dispatch(playerCommandStopSample());
    if (playNext(engine)) return;
    if (samplePlaying || !media)
      return dispatch(bookId ? playerCommandPlayBookAfterSample() : playerCommandPlayPodcastAfterSample());
    if (bookId && !canPlayTrack(engine, state)) return;
    continueSubscription(engine);
    sound(engine, podcastId && setInitialSeekOption && position ? position * 1000 : undefined);
  },

  PLAYER_COMMAND_PAUSE({ seeking }, state, engine) {
    const { dispatch, media } = engine;
    const { samplePlaying, timer } = state.player;
    if (!seeking && !samplePlaying) {
      comeToRest(engine);
      if (timer?.type === TIMER_TIME) dispatch(playerCommandPauseSleepTimer());
    }
    setState(engine, false);
    dispatch(playerCommandUpdateTimer());
    dispatch(playerCommandCancelTimer());
    media?.pause();
  },

  PLAYER_COMMAND_STOP({ trackEnd = false, addListenDataEnd = true }, state, engine) {
    const { dispatch } = engine;
    const { bookId, samplePlaying, timer } = state.player;
    const { usePowerManagement, useRemoteControls } = appSettings(state);
    if (!engine.ending) dropWishes(engine);
    engine.cut = null;
    engine.skipped = false;
    endEpisode(engine);
    setState(engine, false);
    dispatch(playerCommandCancelTimer());
    cancelFadeOut(engine);
    if (addListenDataEnd) endStretch(engine, 'PLAYER_COMMAND_STOP', trackEnd);
    if (playerDialogs.includes(state.modal.currentModal)) dispatch(hideModal());
    dispatch(playerCommandCancelPlusTimer());
    if (timer?.type === TIMER_TIME) removeSleepTimer(engine);
    if (samplePlaying) dispatch(playerResetSampleData());
    dispatch(
      playerSetState({
        loaded: false,
        bookId: null,
        fileId: null,
        podcastId: null,
        episodeId: null,
        seekTo: 0,
      }),
    );
    if (bookId) dispatch(libraryDeleteBookFiles(bookId));
    if (useRemoteControls) dispatch(playerCommandRemoteControlsCancel());
    if (usePowerManagement) dispatch(playerCommandPowerManagementReleaseLock());
    dispatch(playerCommandRelease());
    giveUpSeeking(engine);
  },

  PLAYER_COMMAND_SEEK({ seekTo }, state, { dispatch, media }) {
    const { playing, samplePlaying, seekTo: pending } = state.player;
    if (!media || !(playing || samplePlaying)) return;
    // this jump replaces the one that waits for the sound to run
    if (pending) dispatch(playerSetState({ seekTo: 0 }));
    const target = seekTo === 0 && appSettings(state).operatingSystem === ANDROID ? ALMOST_0 : seekTo;
    media.seekTo(Math.floor(target * 1000));
  },

  PLAYER_COMMAND_DROP_WISHES(_payload, _state, engine) {
    dropWishes(engine);
    engine.dispatch(playerSetState({ fetching: {} })); // playlists too
  },

  PLAYER_COMMAND_SET_VOLUME: ({ volume }, _state, { media }) => media?.setVolume(volume),

  PLAYER_COMMAND_SET_RATE({ rate, atStart }, _state, engine) {
    const { media } = engine;
    if (!media) return;
    const place = atStart ? undefined : endStretch(engine, 'PLAYER_COMMAND_SET_RATE');
    media.setRate(rate);
    if (place !== undefined) beginStretch(engine, 'PLAYER_COMMAND_SET_RATE', place);
  },
};

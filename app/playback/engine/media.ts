import type { AudioMedia, MediaStatus } from '../../../phone';
import { ANDROID } from '../../core/edition';
import { hideModal } from '../../dialogs/actions';
import { historySetLastPosition } from '../../history/actions';
import {
  libraryUpdateBookDownloadedForListen,
  libraryCommandCheckFile,
  librarySetBookState,
} from '../../library/creators';
import { findBook, getFile } from '../../library/queries';
import { failureNotice } from '../../notices/actions';
import { appSettings } from '../../settings/queries';
import { playerCommandPlay, playerCommandStop } from '../actions';
import {
  playerSetState,
  playerUpdateSleepTimer,
  playerCommandCancelTimer,
  playerCommandNext,
  playerCommandPauseSleepTimer,
  playerCommandPowerManagementReleaseLock,
  playerCommandRelease,
  playerCommandRemoteControlsCancel,
  playerCommandRemoteControlsSet,
  playerCommandResetSleepTimer,
  playerCommandSeek,
  playerCommandSetupTimer,
  playerCommandStartBook,
  playerCommandUpdateTimer,
  playerCommandPodcastPlaylistPlayNextEpisode,
} from '../creators';
import { TIMER_TIME } from '../types';
import {
  beginStretch,
  endEpisode,
  endSleepTimer,
  endStretch,
  giveUpSeeking,
  log,
  setState,
  type Engine,
} from './engine';
import { goOnAfterBreak, isOffline } from './betweenEpisodes';
import { getTrackAfter } from './neighbours';
import { continueSubscription } from './prompt';
import { cancelFadeOut, getTracksLeft, goOnFading } from './sleepTimer';
import { finishBook, keepPlace } from './tick';
import { comeToRest } from './transport';

/** A track that begins at 0 tells its place after so many ms, since 0 itself says nothing. */
const FIRST_PLACE = 50;

export interface MediaCallbacks {
  readonly success: () => void;
  readonly failure: () => void;
  readonly status: (status: MediaStatus, adopted: boolean) => void;
}

/** By so many seconds a track's sound may be shorter than the store says, without a second look at its file. */
const SHORTER = 2;

/** What follows from the end itself is no wish of the listener. */
function whileEnding(engine: Engine, work: (engine: Engine) => void): void {
  engine.ending = true;
  try {
    work(engine);
  } finally {
    engine.ending = false;
  }
}

/** The loaded track is not on the phone: its place stays, and it is offered. */
function offerLoaded(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { bookId, fileId, playing, position = 0 } = getState().player;
  endStretch(engine, 'TRACK MISSING');
  setState(engine, false);
  if (playing && appSettings(getState()).useRemoteControls) dispatch(playerCommandRemoteControlsSet());
  dispatch(playerCommandRelease());
  if (bookId && fileId !== null) dispatch(playerCommandStartBook(bookId, fileId, position));
}

/** The sound is not as it should be: its file may hold something else, such as the sign-in page of a network. */
function checkLoaded(engine: Engine, goOn: () => void): void {
  const { dispatch, getState, media } = engine;
  const { bookId, fileId } = getState().player;
  if (!bookId || fileId === null) return;
  dispatch(
    libraryCommandCheckFile(bookId, fileId, (isWhole) => () => {
      if (engine.media !== media) return; // something else has been started meanwhile
      if (isWhole) goOn();
      else offerLoaded(engine);
    }),
  );
}

/** The sound has played to its end by itself: the next one follows, or it is over. */
function success(engine: Engine): void {
  const { dispatch, getState } = engine;
  const state = getState();
  const { bookId, episodeId, fileId, playing, podcastPlaylist } = state.player;
  if (appSettings(state).operatingSystem === ANDROID && !playing && !engine.endOfFile) return;
  if (state.player.isNativePlaybackActive) return; // the phone goes on by itself
  dispatch(playerCommandCancelTimer());

  if (episodeId) {
    const tracksLeft = getTracksLeft(state.player);
    endEpisode(engine);
    const goesOn = podcastPlaylist.episodes.length > 0;
    if (tracksLeft !== null && (tracksLeft <= 1 || !goesOn)) return endSleepTimer(engine, true);
    if (tracksLeft !== null) dispatch(playerUpdateSleepTimer(null, tracksLeft - 1));
    // the next one has been asked for already, and may be held back
    if (state.player.episodeData.inPlaylist) return void (playing && dispatch(playerCommandPlay()));
    dispatch(goesOn ? playerCommandPodcastPlaylistPlayNextEpisode() : playerCommandStop(true));
    return;
  }

  const file = getFile(findBook(state.library, bookId), fileId);
  // a preview whose book has been bought meanwhile is not the track any more
  if (file && !file.Downloaded) return offerLoaded(engine);
  const { media } = engine;
  if (!file || !media || media.getDuration() > file.Length - SHORTER) return trackEnded(engine);
  checkLoaded(engine, () => media.ended && whileEnding(engine, trackEnded));
}

function trackEnded(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { library, player } = getState();
  const { bookId, fileId } = player;
  const tracksLeft = getTracksLeft(player);
  const book = findBook(library, bookId);
  const next = getTrackAfter(book, fileId);
  if (book && next) {
    dispatch(historySetLastPosition(book.Id, next.Id, 0));
    dispatch(librarySetBookState(book.Id, { LastListenedFile: next.Id }));
    dispatch(libraryUpdateBookDownloadedForListen(book.Id));
  }
  // its sound may be shorter than the store says, or the listener has jumped to its end
  if (book && !next) finishBook(engine, book.Id, 0);
  if (tracksLeft !== null && tracksLeft <= 1) return endSleepTimer(engine, true);
  const isOver = !next || (book?.RemainingLength !== undefined && book.RemainingLength <= 1);
  dispatch(isOver ? playerCommandStop(true) : playerCommandNext(true));
}

function failure(engine: Engine): void {
  const { dispatch, getState, media } = engine;
  const state = getState();
  const { useRemoteControls, usePowerManagement } = appSettings(state);
  const { bookId, episodeData, episodeId, fileId, playing, podcastPlaylist, position } = state.player;
  endEpisode(engine);
  if (episodeId && !playing) return; // the next play loads it again
  if (episodeId && (isOffline(engine) || engine.cut || engine.heard === episodeId)) {
    dispatch(playerCommandCancelTimer());
    return goOnAfterBreak(engine);
  }
  setState(engine, false);
  log(
    engine,
    `Media failed: ${media?.id ?? 'N/A'} at ${media?._position ?? 'N/A'}, player at ${position}, book ${bookId}, file ${fileId}`,
  );
  dispatch(playerCommandCancelTimer());
  if (useRemoteControls) dispatch(playerCommandRemoteControlsCancel());
  if (usePowerManagement) dispatch(playerCommandPowerManagementReleaseLock());
  const end = endStretch(engine, 'MEDIA ERROR');
  if (end !== undefined) log(engine, `Listening ended at ${end}`);
  giveUpSeeking(engine);
  if (!podcastPlaylist.episodes.length) return checkLoaded(engine, () => {});
  const isNextAsked = Boolean(episodeData.inPlaylist);
  const isLast = podcastPlaylist.episodes.at(-1)?.Id === episodeId;
  // the next one fails as well: otherwise the whole row would count as heard in a moment
  if ((engine.skipped || isLast) && !isNextAsked) return dispatch(failureNotice());
  engine.skipped = true;
  // from here on it is as between any two episodes: a pause holds the next one back, and it waits for the network
  dispatch(playerCommandRelease());
  setState(engine, true);
  if (!isNextAsked) dispatch(playerCommandPodcastPlaylistPlayNextEpisode());
}

/** The place of a stretch that has just begun is kept at once: the app may be killed before the next tick. */
function beginsToSound(engine: Engine, src: string): void {
  const { media, tools, dispatch } = engine;
  beginStretch(engine, src);
  if (media && media._position > 0) return dispatch(playerCommandUpdateTimer());
  tools.phone.clock.after(FIRST_PLACE, () => {
    if (media && engine.media === media) dispatch(playerCommandUpdateTimer());
  });
}

function running(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { modal, player, ...state } = getState();
  const { bookId, episodeId, pausingWhileSliding, samplePlaying, seekTo, seeking, timer } = player;
  const jumps = appSettings(state).useDelayedSeek && seekTo !== 0;
  engine.heard = episodeId;
  engine.skipped = false;
  setState(engine, true);
  dispatch(playerCommandSetupTimer());
  if (!engine.sleepTimerInterval && timer?.type === TIMER_TIME && !samplePlaying)
    dispatch(playerCommandResetSleepTimer());
  if (pausingWhileSliding) dispatch(playerSetState({ pausingWhileSliding: false }));
  continueSubscription(engine);
  if (modal.currentModal === 'MODAL_PLUS_TIMER') dispatch(hideModal()); // a key of the headset has answered it
  if (bookId && jumps) dispatch(playerSetState({ seeking: true }));
  // a skip that still asks where to start from has not left this place yet
  else if (bookId && (!seeking || engine.skip) && !samplePlaying) beginsToSound(engine, 'MEDIA RUNNING');
  if (episodeId && seeking) dispatch(playerSetState({ seeking: false }));
  if (jumps) dispatch(playerCommandSeek(seekTo));
}

function paused(engine: Engine): void {
  const { dispatch, getState } = engine;
  const state = getState();
  const { pausingWhileSliding, playing, samplePlaying, timer } = state.player;
  setState(engine, false);
  if (playing) {
    // the phone itself has paused it
    keepPlace(engine);
    comeToRest(engine);
    if (appSettings(state).useRemoteControls) dispatch(playerCommandRemoteControlsSet());
  }
  dispatch(playerCommandCancelTimer());
  if (engine.sleepTimerInterval && timer?.type === TIMER_TIME && !pausingWhileSliding && !samplePlaying)
    dispatch(playerCommandPauseSleepTimer());
  if (pausingWhileSliding) dispatch(playerSetState({ pausingWhileSliding: false }));
  endStretch(engine, 'MEDIA PAUSED');
  if (state.app.inBackground) dispatch(playerCommandRelease());
}

function stopped(engine: Engine): void {
  const { dispatch, getState } = engine;
  const state = getState();
  if (state.player.episodeData.inPlaylist) return; // the next episode follows
  setState(engine, false);
  endStretch(engine, 'MEDIA STOPPED', true);
  if (appSettings(state).useRemoteControls && state.player.loaded) dispatch(playerCommandRemoteControlsSet());
}

function seeked(engine: Engine): void {
  const { bookId, playing, samplePlaying, seeking } = engine.getState().player;
  // also after a jump that nobody waits for any more: a stretch that has begun goes on
  if (bookId && playing && !samplePlaying) beginsToSound(engine, 'MEDIA SEEKED');
  if (seeking) giveUpSeeking(engine);
}

const answers: { readonly [K in MediaStatus]: (engine: Engine) => void } = {
  running,
  paused,
  stopped,
  seeked,
  none: () => undefined,
};

export const callbacks = (engine: Engine): MediaCallbacks => ({
  success: () => whileEnding(engine, success),
  failure: () => failure(engine),
  status(status, adopted) {
    console.log(`MEDIA STATUS ENTER ${status}`);
    if (adopted) engine.native?.adopted(status, engine);
    else if (!engine.getState().player.isNativePlaybackActive) answers[status](engine);
  },
});

/**
 * Puts a sound into the player, instead of the one before and without a place to go to; at full volume, unless it
 * goes on with what the listener is falling asleep to.
 */
export function load(
  engine: Engine,
  command: string,
  source: string,
  { success, failure, status }: MediaCallbacks = callbacks(engine),
  goesOn = false,
): AudioMedia {
  const { dispatch, getState, tools } = engine;
  const { bookId, episodeId, fileId, podcastId, seekTo } = getState().player;
  if (!goesOn) cancelFadeOut(engine);
  endEpisode(engine);
  const media = tools.phone.media.create(source, success, failure, status);
  engine.media = media;
  engine.cut = null;
  if (goesOn) goOnFading(engine);
  log(
    engine,
    `${command}: media ${media.id} for ${source}, book ${bookId}, file ${fileId}, podcast ${podcastId}, episode ${episodeId}`,
  );
  if (seekTo) dispatch(playerSetState({ seekTo: 0 }));
  return media;
}

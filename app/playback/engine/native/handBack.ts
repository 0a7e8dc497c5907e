import { downloadFileAndPlay } from '../../../dialogs/creators';
import { historySetLastPosition, historyUpdateStateFromPlaybackContext } from '../../../history/actions';
import {
  librarySetFileState,
  libraryUpdateBookDownloadedForListen,
  libraryCommandLoadBookFiles,
  librarySetBookState,
} from '../../../library/creators';
import { findBook, getFile } from '../../../library/queries';
import { playerCommandStop, playerToggleShouldSyncListensData } from '../../actions';
import {
  playerLeaveEpisode,
  playerMoveEpisodePlace,
  playerHydrateSleepTimer,
  playerResetPlaybackContext,
  playerSetRecentPlaybackContext,
  playerSetState,
  playerUpdateListensFromPlaybackContext,
  playerUpdateStateFromPlaybackContext,
  playerCommandCancelTimer,
  playerCommandDisplayModalFromPlaybackContext,
  playerCommandPauseSleepTimer,
  playerCommandResetSleepTimer,
  playerCommandSetupTimer,
  playerCommandUpdateBookFlagsFromPlaybackContext,
  playerCommandUpdateSleepTimerFromPlaybackContext,
  playerCommandUpdateTimer,
} from '../../creators';
import {
  TIMER_TIME,
  type HandBackRecord,
  type PlaybackContext,
  type PlaybackContextCurrent,
} from '../../types';
import { log, removeSleepTimer, type Engine, type WorkTable } from '../engine';
import { callbacks } from '../media';
import { getTrackAfter } from '../neighbours';
import { finishBook, setProgress } from '../tick';
import { readContext } from './handOver';

const listenedFiles = ({ history = [] }: Pick<PlaybackContext, 'history'>): number[] => [
  ...new Set(history.map(({ fileId }) => fileId).filter((id) => typeof id === 'number')),
];

function makeRecord(
  { files, nativeMediaId: _id, playing: _playing, finished: _finished, ...current }: PlaybackContextCurrent,
  history: PlaybackContext['history'] = [],
  { getState }: Engine,
): HandBackRecord {
  const book = findBook(getState().library, current.bookId);
  const fileName = files?.find(({ Id }) => Id === current.fileId)?.Name;
  return {
    currentPlaybackState: { ...current, ...(fileName !== undefined && { fileName }) },
    history,
    isPlus: book?.IsPlus,
    isSample: book?.IsSample,
  };
}

function stopWithTimer(engine: Engine): void {
  removeSleepTimer(engine);
  engine.dispatch(playerCommandStop(false, false));
}

/** The phone has counted the sleep timer too; true: it has run out meanwhile. */
function takeOverTimer(engine: Engine, { timer, volumeFadeOut }: PlaybackContext): boolean {
  const { dispatch } = engine;
  if (volumeFadeOut?.isFadeOutInProgress === true) dispatch(playerSetState({ isFadeOutInProgress: true }));
  if (volumeFadeOut?.isFadeOutPaused === true) dispatch(playerSetState({ isFadeOutPaused: true }));
  if (!timer) {
    stopWithTimer(engine);
    return true;
  }
  dispatch(playerCommandUpdateSleepTimerFromPlaybackContext(timer));
  return false;
}

/** Makes the phone's own sound the engine's. */
function adopt(engine: Engine, current: PlaybackContextCurrent): void {
  const { files, fileId, nativeMediaId, podcastPlayUrl } = current;
  const path = current.bookId ? files?.find(({ Id }) => Id === fileId)?.LocalPath : podcastPlayUrl;
  if (!nativeMediaId || !path) return;
  const { success, failure, status } = callbacks(engine);
  try {
    const { media } = engine.tools.phone;
    engine.media = media.create(path, success, failure, status, undefined, nativeMediaId);
    log(engine, `Took ${nativeMediaId} back as ${engine.media.id} for ${path}`);
  } catch (error) {
    log(engine, `Could not take ${nativeMediaId} back: ${String(error)}`);
  }
}

/** What the phone has played while it was in control; true: it is over. */
function takeOver(engine: Engine, context: PlaybackContext, isResuming: boolean): boolean {
  const { dispatch } = engine;
  const { current = {}, history, pendingModalType } = context;
  const { bookId, episodeId, fileId, finished, podcastId, position, time } = current;
  const hadTimer = Boolean(engine.getState().player.timer);
  const record = makeRecord(current, history, engine);
  let isOver = false;
  if (isResuming) {
    dispatch(playerUpdateStateFromPlaybackContext(record.currentPlaybackState));
    if (finished) {
      dispatch(playerCommandCancelTimer());
      dispatch(playerCommandStop(false, false));
      isOver = true;
    }
  } else if (bookId && fileId) dispatch(playerToggleShouldSyncListensData(false));
  if (bookId && fileId) {
    dispatch(playerUpdateListensFromPlaybackContext(record, isResuming));
    if (typeof position === 'number' && time)
      dispatch(historyUpdateStateFromPlaybackContext(bookId, fileId, position, time, listenedFiles(record)));
    dispatch(playerCommandUpdateBookFlagsFromPlaybackContext(record, isResuming));
  } else if (podcastId && episodeId && typeof position === 'number') {
    dispatch(playerMoveEpisodePlace(episodeId, position));
    dispatch(playerLeaveEpisode());
  }
  if (!isResuming) return isOver;
  if (hadTimer && takeOverTimer(engine, context)) isOver = true;
  if (!isOver) adopt(engine, current);
  if (pendingModalType && bookId && fileId)
    dispatch(playerCommandDisplayModalFromPlaybackContext(pendingModalType, bookId, fileId));
  return isOver;
}

export const handBackCommands: WorkTable = {
  async PLAYER_COMMAND_CHECK_AUDIO_CONTROL({ isResuming }, { player }, engine) {
    const { dispatch, tools } = engine;
    try {
      const context = isResuming ? await readContext(engine) : player.playbackContext;
      log(engine, `Comes back with ${JSON.stringify(context)}`);
      dispatch(playerSetRecentPlaybackContext(context, tools.phone.clock.now()));
      if (!Object.keys(context).length) {
        if (player.isNativePlaybackActive) dispatch(playerSetState({ isNativePlaybackActive: false }));
        return;
      }
      const { current, timer } = context;
      if (current?.nativeAudioControl) {
        const isOver = takeOver(engine, context, isResuming);
        if (isResuming && !isOver && current.playing) {
          dispatch(playerCommandUpdateTimer());
          dispatch(playerCommandSetupTimer());
        } else if (isResuming && !isOver && engine.playerInterval) dispatch(playerCommandCancelTimer());
      } else if (!player.playing && player.timer && timer)
        dispatch(playerCommandUpdateSleepTimerFromPlaybackContext(timer));
    } catch (error) {
      log(engine, `Coming back failed: ${String(error)}`);
    }
    if (player.isNativePlaybackActive) dispatch(playerSetState({ isNativePlaybackActive: false }));
    dispatch(playerResetPlaybackContext());
  },

  PLAYER_COMMAND_DISPLAY_MODAL_FROM_PLAYBACK_CONTEXT(
    { modalType, bookId, fileId },
    { library },
    { dispatch },
  ) {
    if (!modalType) return;
    if (modalType !== 'MODAL_DOWNLOAD_FILE')
      return console.warn(`The phone asks for the dialog ${modalType}`);
    const book = findBook(library, bookId);
    if (!book) return;
    if (!book.Files) {
      const again = () => playerCommandDisplayModalFromPlaybackContext(modalType, bookId, fileId);
      return dispatch(libraryCommandLoadBookFiles(bookId, again));
    }
    const next = getTrackAfter(book, fileId);
    if (next) dispatch(downloadFileAndPlay(bookId, next.Id, 0));
  },

  PLAYER_COMMAND_UPDATE_SLEEP_TIMER_FROM_PLAYBACK_CONTEXT({ updatedTimer }, { player }, engine) {
    const { dispatch } = engine;
    if (!updatedTimer) return player.timer ? stopWithTimer(engine) : undefined;
    const { filesLeft, seconds, secondsLeft, type } = updatedTimer;
    dispatch(playerHydrateSleepTimer(updatedTimer));
    if (type !== TIMER_TIME)
      return typeof filesLeft === 'number' && filesLeft <= 0 ? stopWithTimer(engine) : undefined;
    if (typeof secondsLeft !== 'number' || secondsLeft <= 0) return stopWithTimer(engine);
    engine.secondsEllapsed = Math.max(0, (seconds ?? 0) - secondsLeft);
    dispatch(player.playing ? playerCommandResetSleepTimer() : playerCommandPauseSleepTimer());
  },

  PLAYER_COMMAND_UPDATE_BOOK_FLAGS_FROM_PLAYBACK_CONTEXT(payload, { library }, engine) {
    const { dispatch } = engine;
    const { playbackContext, isResuming } = payload;
    const { uid, bookId, fileId, position } = playbackContext.currentPlaybackState;
    const book = findBook(library, bookId);
    if (!book || !fileId) return;
    if (!book.Files) {
      const again = () => playerCommandUpdateBookFlagsFromPlaybackContext(playbackContext, isResuming);
      return dispatch(libraryCommandLoadBookFiles(book.Id, again));
    }
    const file = getFile(book, fileId);
    if (!file) return;
    if (file.RemainingLength && typeof position === 'number') {
      (engine.lastFilePositions[book.Id] ??= {})[fileId] = position;
      const secondsLeft = setProgress(engine, book.Id, file, position);
      for (const id of listenedFiles(playbackContext))
        dispatch(librarySetFileState(book.Id, id, { Listened: true }));
      if (secondsLeft !== undefined) finishBook(engine, book.Id, secondsLeft, isResuming);
    }
    const last = playbackContext.history.find((entry) => entry.uid === uid);
    if (!last) return;
    const next = last.trackEnd ? getTrackAfter(book, fileId) : undefined;
    if (next) dispatch(historySetLastPosition(book.Id, next.Id, 0));
    dispatch(librarySetBookState(book.Id, { LastListenedFile: next?.Id ?? fileId }));
    dispatch(libraryUpdateBookDownloadedForListen(book.Id));
  },
};

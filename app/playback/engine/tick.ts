import { bookListened } from '../../dialogs/creators';
import { historySetLastPosition } from '../../history/actions';
import {
  librarySetBookListened,
  librarySetFileState,
  libraryUpdateBookListenedLength,
  libraryUpdateBookRemainingDownloadedLength,
  librarySetBookState,
} from '../../library/creators';
import { findBook, getFile } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import type { FileRecord } from '../../server/types';
import { appSettings } from '../../settings/queries';
import {
  playerMoveEpisodePlace,
  playerSetSampleDuration,
  playerSetSamplePosition,
  playerSetSampleRemainingLength,
  playerSetState,
  playerCommandRemoteControlsSet,
  playerCommandStopSample,
  playerCommandUpdateTimer,
} from '../creators';
import { playerBookListened } from '../requests';
import { log, type Engine, type WorkTable } from './engine';

const TICK = 500; // ms
const LOG_PLACE = 60_000; // ms
/** A book with fewer seconds left has been heard. */
const LAST_MINUTE = 60;

/** What a place in one of its tracks says of a book's progress; gives the seconds left. */
export function setProgress(
  { dispatch, getState }: Pick<Engine, 'dispatch' | 'getState'>,
  bookId: number,
  file: FileRecord,
  position: number,
): number | undefined {
  if (file.RemainingLength === undefined) return undefined;
  const RemainingLength = Math.round(file.RemainingLength - position);
  const book = findBook(getState().library, bookId);
  if (book?.RemainingLength !== RemainingLength) {
    dispatch(librarySetBookState(bookId, { RemainingLength }));
    dispatch(libraryUpdateBookListenedLength(bookId));
    dispatch(libraryUpdateBookRemainingDownloadedLength(bookId));
  }
  return RemainingLength;
}

const endKey = ({ Id, IsSample }: BookRecord) => `${Id}${IsSample ? ' preview' : ''}`;

/** The last minute of a book marks it as heard; the first time in a run of the app this is celebrated, too. */
export function finishBook(engine: Engine, bookId: number, secondsLeft: number, isAppOpen = true): void {
  const { atEnd, dispatch, getState, listenedRequests } = engine;
  const { kidsMode, library } = getState();
  const book = findBook(library, bookId);
  if (!book) return;
  const key = endKey(book);
  if (secondsLeft >= LAST_MINUTE) return void atEnd.delete(key);
  if (atEnd.has(key)) return;
  atEnd.add(key);
  const isFirst = !listenedRequests.has(key);
  listenedRequests.add(key);
  if (book.Listened) return;
  if (isFirst) dispatch(playerBookListened(bookId, book.IsSample));
  if (isFirst && isAppOpen && !kidsMode.isActive) dispatch(bookListened(bookId));
  if (!book.IsSample) dispatch(librarySetBookListened(bookId, true));
}

/** A book that is played before its last track and its last minute has not been heard any more. */
export function unfinishBook(
  { atEnd, dispatch }: Engine,
  book: BookRecord,
  file: FileRecord,
  position: number,
): void {
  if ((file.RemainingLength ?? Infinity) - position < LAST_MINUTE) return;
  atEnd.delete(endKey(book));
  if (book.Listened && file !== book.Files?.at(-1)) dispatch(librarySetBookListened(book.Id, false));
}

function applySamplePosition({ dispatch, getState }: Engine, position: number, duration: number): void {
  const { samplePosition, sampleRemainingLength } = getState().player;
  dispatch(playerSetSamplePosition(position));
  dispatch(playerSetSampleRemainingLength(Math.round(duration - position)));
  if (samplePosition > 0 && sampleRemainingLength <= 0) dispatch(playerCommandStopSample());
}

/** A line for every tick would soon leave room for nothing else in the log. */
function logPlace(engine: Engine, position: number): void {
  const now = engine.tools.phone.clock.now();
  if (now - engine.placeLogged < LOG_PLACE) return;
  engine.placeLogged = now;
  log(engine, `Position ${position} of ${engine.media?.id}`);
}

/** Takes over where the sound is. A place of 0 says nothing: it may not have begun yet. */
function applyTickPosition(engine: Engine, position: number, duration: number): void {
  const { dispatch, getState, lastFilePositions, media } = engine;
  const { library, player } = getState();
  const { bookId, episodeId, fileId, samplePlaying, seekTo } = player;
  logPlace(engine, position);
  if (samplePlaying) return applySamplePosition(engine, position, duration);
  if (!bookId && !episodeId) return;
  // a jump may still be to come, and a track that has ended stands for the beginning of the next one
  if (position <= 0 || seekTo || media?.ended || position >= duration)
    return log(engine, `Position update skipped at ${position}`);
  dispatch(playerSetState({ position }));
  if (episodeId) dispatch(playerMoveEpisodePlace(episodeId, position));
  const file = getFile(findBook(library, bookId), fileId);
  if (!bookId || !file) return;
  (lastFilePositions[bookId] ??= {})[file.Id] = position;
  const secondsLeft = setProgress(engine, bookId, file, position);
  dispatch(historySetLastPosition(bookId, file.Id, position));
  if (!file.Listened) dispatch(librarySetFileState(bookId, file.Id, { Listened: true }));
  if (secondsLeft !== undefined) finishBook(engine, bookId, secondsLeft);
}

/** Takes over the place at once, before anything that follows from a pause. */
export function keepPlace(engine: Engine): void {
  const { media } = engine;
  if (media && media.getDuration() > 0) applyTickPosition(engine, media._position, media.getDuration());
}

export const tickCommands: WorkTable = {
  PLAYER_COMMAND_SETUP_TIMER(_payload, { player: { playing } }, engine) {
    engine.playerInterval ??= engine.tools.phone.clock.every(TICK, () => {
      if (!engine.media)
        return log(
          engine,
          `Timer Tick: SKIPPING dispatch of PLAYER_COMMAND_UPDATE_TIMER. player.playing: ${playing}, media exists: false`,
        );
      try {
        engine.dispatch(playerCommandUpdateTimer());
      } catch (error) {
        log(
          engine,
          `Timer Tick: ERROR dispatching PLAYER_COMMAND_UPDATE_TIMER: ${(error as Error)?.message}`,
        );
      }
    });
  },

  PLAYER_COMMAND_CANCEL_TIMER(_payload, _state, engine) {
    engine.endOfFile = false;
    engine.playerInterval?.();
    engine.playerInterval = null;
  },

  PLAYER_COMMAND_UPDATE_TIMER(_payload, state, engine) {
    const { dispatch, media } = engine;
    const { duration: known, samplePlaying } = state.player;
    if (!media)
      return log(
        engine,
        'UPDATE_TIMER: Returning early from PLAYER_COMMAND_UPDATE_TIMER. media does not exist.',
      );
    const duration = media.getDuration();
    if (!(duration > 0)) return log(engine, 'UPDATE_TIMER: Returning early: the duration is not above 0.');
    if (samplePlaying) dispatch(playerSetSampleDuration(duration));
    else if (duration !== known) dispatch(playerSetState({ duration }));
    engine.endOfFile = true;
    media.getCurrentPosition(
      (position) => applyTickPosition(engine, position, duration),
      (error) => log(engine, `Position of ${media.id} failed: ${String(error)}`),
    );
    if (!samplePlaying && appSettings(state).useRemoteControls) dispatch(playerCommandRemoteControlsSet());
  },
};

import type { Acceleration, AudioMedia, MediaStatus, Stop } from '../../../phone';
import { logFromJS } from '../../../plugins/nativeLog';
import type { Commands, CommandType } from '../../core/actions';
import type { RootState } from '../../core/state';
import type { StoreAccess, Tools } from '../../core/tools';
import { librarySetBookPosition } from '../../library/creators';
import { findBook } from '../../library/queries';
import { appSettings } from '../../settings/queries';
import { playerCommandStop } from '../actions';
import {
  playerCancelSleepTimer,
  playerCancelWaitingFor,
  playerLeaveEpisode,
  playerMoveEpisodePlace,
  playerResetEpisodeData,
  playerSetState,
  playerCommandCancelSleepTimer,
} from '../creators';
import { getListenPosition, getListenPositionEnd, getListenPositionTrackEnd } from '../stretches';
import { getPlaybackSpeed, isPlaylistRequest } from '../queries';
import type { PlayerState } from '../types';
import { playerAddCurrentListenDataEnd, playerAddCurrentListenDataStart } from '../tracking';

/** The phone's own audio control, which plays on while the app is in the background; most editions have none. */
export interface NativeControl {
  readonly commands: WorkTable;
  readonly handOver: (engine: Engine) => void;
  /** What a message from outside leaves for the engine to do; nothing when the phone has done it. */
  readonly receive: (
    message: unknown,
    engine: Engine,
  ) => Promise<{ readonly command: unknown; readonly shouldResume?: boolean } | null>;
  /** What a sound tells that the engine has taken back. */
  readonly adopted: (status: MediaStatus, engine: Engine) => void;
}

/** What plays and what runs beside it; one for each run of the app, never saved. */
export interface Engine extends StoreAccess {
  readonly tools: Tools;
  readonly native: NativeControl | null;
  /** The loaded track, episode or sample. */
  media: AudioMedia | null;
  playerInterval: Stop | null;
  endOfFile: boolean; // the playing sound's length is known
  placeLogged: number; // ms: when the log was told last where the sound is
  /** Seconds, by book and track. */
  readonly lastFilePositions: Record<number, Record<number, number> | undefined>;
  /** Books whose end has been celebrated, a preview apart from its whole book. */
  readonly listenedRequests: Set<string>;
  /** Books that were last heard in their last minute and marked there: what the listener says of them since holds. */
  readonly atEnd: Set<string>;

  sleepTimerInterval: Stop | null;
  sleepTimerStart: number | null; // ms
  secondsEllapsed: number;
  accelerationWatch: Stop | null;
  lastAcceleration: Acceleration | null;
  /** The fade-out asked for last, until it is cancelled. */
  fadeOut: object | null;

  plusTimerInterval: Stop | null;
  plusTimerStart: number | null; // ms

  /** ms since 1970: until then a tap on play waits for the place that other devices have reached. */
  placeAwaited: number;
  /** The skip that waits to hear where the sound is. */
  skip: object | null;
  /** Counts what the listener asked to hear, so that only the last wish is carried out late. */
  wish: number;
  /** What plays has last broken off. */
  cut: {
    readonly at: number; // seconds
    until: number; // ms since 1970: so long it is tried to go on; timers stand still while the phone sleeps
    isTold: boolean; // to the listener
  } | null;
  /** The episode that sounded last: when it breaks off, it is worth another try. */
  heard: PlayerState['episodeId'];
  /** An episode of a row could not be played at all, and nothing has sounded since. */
  skipped: boolean;
  /** The sound has just played to its end by itself. */
  ending: boolean;
}

/** A command decides on the state in which it began; what it dispatches runs to its end first. */
export type Work<K extends CommandType> = (payload: Commands[K], state: RootState, engine: Engine) => void;
export type WorkTable = { readonly [K in CommandType]?: Work<K> };

export const createEngine = (store: StoreAccess, tools: Tools, native: NativeControl | null): Engine => ({
  ...store,
  tools,
  native,
  media: null,
  playerInterval: null,
  endOfFile: false,
  placeLogged: 0,
  lastFilePositions: {},
  listenedRequests: new Set(),
  atEnd: new Set(),
  sleepTimerInterval: null,
  sleepTimerStart: null,
  secondsEllapsed: 0,
  accelerationWatch: null,
  lastAcceleration: null,
  fadeOut: null,
  plusTimerInterval: null,
  plusTimerStart: null,
  placeAwaited: 0,
  skip: null,
  wish: 0,
  cut: null,
  heard: null,
  skipped: false,
  ending: false,
});

/** A line in the phone's debug log, marked as the engine's own. */
export const log = ({ tools }: Engine, line: string) => logFromJS(tools.phone.bridge, `[app] ${line}`);

export function setState({ dispatch, getState }: Engine, playing: boolean, isCut = false): void {
  const interrupted = !playing && getState().player.interrupted;
  dispatch(playerSetState({ canPlay: !playing, canPause: playing, playing, interrupted, isCut }));
}

/** A jump that ends without a seek is over; otherwise the next one would wait for it. */
export function giveUpSeeking(engine: Engine): void {
  engine.skip = null;
  if (engine.getState().player.seeking) engine.dispatch(playerSetState({ seeking: false }));
}

/** A stretch of listening to the loaded track begins, where the sound is unless told otherwise. */
export function beginStretch(engine: Engine, src: string, at?: number): void {
  const state = engine.getState();
  const { bookId, fileId, position = 0 } = state.player;
  const book = findBook(state.library, bookId);
  if (!book || fileId === null) return;
  const start = at ?? getListenPosition(engine.media?._position, position);
  // a place from before this stretch must not become its end
  (engine.lastFilePositions[book.Id] ??= {})[fileId] = start;
  const { Id, IsSample, IsPlus } = book;
  engine.dispatch(
    playerAddCurrentListenDataStart(Id, fileId, start, getPlaybackSpeed(state), IsSample, IsPlus, src),
  );
}

/** The open stretch of the loaded track ends where the sound is; gives that place. */
export function endStretch(engine: Engine, src: string, trackEnd = false): number | undefined {
  const { currentListenData: open, ...player } = engine.getState().player;
  const { bookId, fileId, position = 0, duration, samplePlaying } = player;
  if (!open || open.Stop || open.BookId !== bookId || open.FileId !== fileId || samplePlaying)
    return undefined;
  const media = engine.media?._position;
  const last = engine.lastFilePositions[bookId]?.[fileId];
  const end = trackEnd
    ? getListenPositionTrackEnd(media, position, last, duration, open.StartPosition)
    : getListenPositionEnd(media, position, last, open.StartPosition);
  engine.dispatch(playerAddCurrentListenDataEnd(end, trackEnd, src));
  const { clock } = engine.tools.phone;
  const { deviceName } = appSettings(engine.getState());
  if (end !== open.StartPosition)
    engine.dispatch(
      librarySetBookPosition({
        BookId: bookId,
        FileIndex: fileId,
        FilePosition: end,
        Date: new Date(clock.now()),
        Device: deviceName,
      }),
    );
  return end;
}

/** The loaded episode rests or goes, as the stretch of a book ends: its place is kept, and the store is told. */
export function endEpisode({ dispatch, getState, media }: Engine): void {
  const { episodeId, playing, samplePlaying, seekTo } = getState().player;
  const isThere = playing && !samplePlaying && !seekTo && media && !media.ended && media._position > 0;
  if (episodeId && isThere) dispatch(playerMoveEpisodePlace(episodeId, media._position));
  if (getState().player.episodePlaces.some(({ status }) => status === 'OPEN')) dispatch(playerLeaveEpisode());
}

/** What was to play as soon as it arrives is no longer wanted. */
export function dropWishes(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { waitingFor, episodeData, fetching } = getState().player;
  engine.wish += 1;
  if (waitingFor) dispatch(playerCancelWaitingFor());
  if (episodeData.episodeId !== undefined) dispatch(playerResetEpisodeData());
  const others = Object.entries(fetching).filter(([key]) => !isPlaylistRequest(key));
  if (others.length < Object.keys(fetching).length)
    dispatch(playerSetState({ fetching: Object.fromEntries(others) }));
}

export function removeSleepTimer({ dispatch }: Engine): void {
  dispatch(playerCancelSleepTimer());
  dispatch(playerCommandCancelSleepTimer());
}

/** Time to sleep: nothing that was asked for before starts any more. */
export function endSleepTimer(engine: Engine, trackEnd: boolean): void {
  removeSleepTimer(engine);
  dropWishes(engine);
  engine.dispatch(playerCommandStop(trackEnd));
}

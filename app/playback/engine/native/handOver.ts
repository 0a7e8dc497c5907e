import { jsCommandAcknowledged, takeNativeControl } from '../../../../plugins/remoteControls';
import { action } from '../../../core/actions';
import { PLAYBACK } from '../../../core/fileNames';
import { isRecord } from '../../../core/json';
import { findBook } from '../../../library/queries';
import { playerCommandPlay } from '../../actions';
import {
  playerResetCurrentListenData,
  playerResetPlaybackContext,
  playerSetState,
  playerUpdateListensFromPlaybackContext,
  playerCommandCancelTimer,
  playerCommandRelease,
  playerCommandSetupTimer,
} from '../../creators';
import { parsePlaybackDate } from '../../saved';
import type { PlaybackContext, PlayerState } from '../../types';
import { log, setState, type Engine, type NativeControl } from '../engine';
import { makePlaybackContext } from './context';

/** So long after it was read a context still tells what the phone is doing. */
const MAX_CONTEXT_AGE_MS = 5000;

export const readContext = async ({ tools }: Engine): Promise<PlaybackContext> =>
  parsePlaybackDate((await tools.saving.load(PLAYBACK)) as PlaybackContext);

/** The phone has refused: the stretch that was to go along is the engine's again. */
function takeBack({ dispatch, getState }: Engine, { current = {}, history = [] }: PlaybackContext): void {
  const book = findBook(getState().library, current.bookId);
  if (history.length) {
    const record = {
      currentPlaybackState: current,
      history,
      isPlus: book?.IsPlus,
      isSample: book?.IsSample,
    };
    dispatch(playerUpdateListensFromPlaybackContext(record, true));
  }
  dispatch(playerResetPlaybackContext());
}

/** The app goes to the background, and the phone's own audio control plays on. */
export function handOver(engine: Engine): void {
  const { dispatch, getState, media, tools } = engine;
  const { phone } = tools;
  const state = getState();
  const { currentListenData: open, loaded, playing, samplePlaying } = state.player;
  log(engine, 'The app goes to the background');
  if (!loaded || samplePlaying) return;
  const context = makePlaybackContext(state, media?.id, new Date(phone.clock.now()));
  if (context) {
    if (playing && open?.Uid && !open.Stop) dispatch(playerResetCurrentListenData());
    dispatch(action('PLAYER_SET_PLAYBACK_CONTEXT', { playbackContext: context }, { logPayload: false }));
  }
  const handed = getState().player.playbackContext;
  log(engine, `Hands over ${JSON.stringify(handed)}`);
  if (!playing) dispatch(playerCommandRelease());
  takeNativeControl(
    phone.bridge,
    (playing && media?.id) || null,
    handed,
    ({ adopted, jsMediaId, nativeMediaId }) => {
      console.log(`The phone plays ${jsMediaId} as ${nativeMediaId}`);
      if (adopted && jsMediaId && nativeMediaId)
        media?.updateMediaIdAfterAdoption?.(jsMediaId, nativeMediaId);
      dispatch(playerSetState({ isNativePlaybackActive: true }));
      dispatch(playerCommandCancelTimer());
    },
    (reason) => {
      log(engine, `Failed to take native control: ${String(reason)}`);
      takeBack(engine, handed);
    },
  );
}

/** Whether the phone has already done what a command asks for, or is going to. */
async function isDoneByPhone(engine: Engine, requestId: string | undefined): Promise<boolean> {
  const { dispatch, tools } = engine;
  if (requestId)
    try {
      const { wasStale } = await jsCommandAcknowledged(tools.phone.bridge, requestId);
      if (wasStale) return true;
    } catch (error) {
      log(engine, `Acknowledging ${requestId} failed: ${String(error)}`);
    }
  let current: PlaybackContext['current'];
  try {
    ({ current } = await readContext(engine));
  } catch (error) {
    log(engine, `No context was read: ${(error as Error).message}`);
    return false;
  }
  const isInControl = current?.nativeAudioControl === true;
  // one that comes after the return must not keep the engine from hearing its own sound
  if (isInControl) dispatch(playerSetState({ isNativePlaybackActive: true }));
  return isInControl || Boolean(requestId && current?.lastNativeActionRequestId === requestId);
}

/** The command in a message from outside that is left for the engine. */
export const receive: NativeControl['receive'] = async (message, engine) => {
  const asked = isRecord(message) && message.command && message.requestId ? message : { command: message };
  const { command, requestId, shouldResume } = asked as Readonly<Record<string, unknown>>;
  if (typeof command !== 'string') return { command: message };
  if (command === 'ACTIVATED') return null;
  const isLeft =
    !engine.getState().player.isNativePlaybackActive &&
    !(await isDoneByPhone(engine, requestId as string | undefined));
  if (isLeft) return { command, shouldResume: typeof shouldResume === 'boolean' ? shouldResume : undefined };
  log(engine, `${command} is left to the phone`);
  return null;
};

/** Whether a sound that has been taken back and rests was playing just before. */
function shouldAttemptPlay(engine: Engine): boolean {
  const { recentPlaybackContext, recentPlaybackContextTimestamp: read }: PlayerState =
    engine.getState().player;
  const { current } = recentPlaybackContext;
  const isRecent = read !== undefined && engine.tools.phone.clock.now() - read < MAX_CONTEXT_AGE_MS;
  return isRecent && Boolean(current?.nativeAudioControl && current.playing);
}

/** A sound taken back opens and closes no stretch of listening: the phone has counted it. */
export const adopted: NativeControl['adopted'] = (status, engine) => {
  const { dispatch } = engine;
  if (status === 'running') {
    setState(engine, true);
    dispatch(playerCommandSetupTimer());
  }
  if (status === 'seeked') dispatch(playerSetState({ seeking: false }));
  if (status !== 'paused' && status !== 'stopped') return;
  setState(engine, false);
  if (!shouldAttemptPlay(engine)) return;
  log(engine, `Plays on after ${status}`);
  if (status === 'stopped') dispatch(playerCommandRelease());
  dispatch(playerCommandPlay());
};

import { remoteCommand, setCallback, type RemoteCommand } from '../../../plugins/remoteControls';
import { ANDROID } from '../../core/edition';
import {
  playerCommandCheckAudioControl,
  playerCommandPause,
  playerCommandPlay,
  playerCommandStop,
} from '../actions';
import {
  playerSetState,
  appSetInBackground,
  playerCommandBackward,
  playerCommandForward,
  playerCommandNext,
  playerCommandPlaySample,
  playerCommandPrev,
} from '../creators';
import { silenceSlide } from '../afterSliding';
import type { PlayerState } from '../types';
import { log, type Engine } from './engine';

/** What is about to happen, and how the player stands before it. */
function logState(engine: Engine, what: string): void {
  const { interrupted, playing, position } = engine.getState().player;
  log(
    engine,
    `${what}: playing ${playing}, interrupted ${interrupted}, media at ${engine.media?._position ?? 'N/A'}, player at ${position}`,
  );
}

/** A sample has no lock screen, but falls silent like everything else. */
const isSounding = ({ playing, samplePaused, samplePlaying }: PlayerState) =>
  playing || (samplePlaying && !samplePaused);

function rest({ dispatch, getState }: Engine): void {
  if (getState().player.samplePlaying) dispatch(playerSetState({ samplePaused: true }));
  dispatch(playerCommandPause());
}

/** Another sound, such as a call, takes over; what played before it plays on after it. */
function beginInterruption(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { player } = getState();
  logState(engine, 'Interruption begins');
  const isSliding = silenceSlide(engine, true);
  if (!isSounding(player) && !isSliding) return;
  if (!player.interrupted) dispatch(playerSetState({ interrupted: true }));
  if (isSounding(player)) rest(engine);
}

function endInterruption(engine: Engine, shouldResume = true): void {
  const { dispatch, getState } = engine;
  const { player } = getState();
  logState(engine, `Interruption ends, to play on: ${shouldResume}`);
  if (!player.interrupted) return;
  dispatch(playerSetState({ interrupted: false }));
  if (isSounding(player) || (shouldResume && silenceSlide(engine, false))) return;
  log(engine, shouldResume ? 'Plays on after the interruption' : 'Stays paused after the interruption');
  if (shouldResume) dispatch(player.samplePaused ? playerCommandPlaySample() : playerCommandPlay());
}

function pause(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { player } = getState();
  if (player.interrupted) dispatch(playerSetState({ interrupted: false })); // nor does it play on after the call
  silenceSlide(engine, true);
  if (!isSounding(player)) return;
  log(engine, 'Paused from outside');
  rest(engine);
}

function play(engine: Engine): void {
  const { dispatch, getState } = engine;
  const { bookId, episodeId, interrupted, playing } = getState().player;
  if (playing || !(bookId || episodeId) || interrupted) return;
  log(engine, 'Played from outside');
  dispatch(playerCommandPlay());
}

/** What the keys of the lock screen and of a headset do, and what a call does. */
const answers: { readonly [K in RemoteCommand]: (engine: Engine, shouldResume?: boolean) => void } = {
  ACTIVATED: () => undefined,
  UNDO: ({ dispatch }) => dispatch(playerCommandBackward()),
  REDO: ({ dispatch }) => dispatch(playerCommandForward()),
  NEXT: ({ dispatch }) => dispatch(playerCommandNext(false)),
  PREV: ({ dispatch }) => dispatch(playerCommandPrev()),
  PAUSE: pause,
  PLAY: play,
  TOGGLE: ({ dispatch, getState }) =>
    dispatch(getState().player.playing ? playerCommandPause() : playerCommandPlay()),
  STOP: ({ dispatch }) => dispatch(playerCommandStop(false)),
  RINGING: beginInterruption,
  OFFHOOK: beginInterruption,
  IDLE: (engine) => endInterruption(engine),
  INTERRUPTED: beginInterruption,
  INTERRUPTIONENDED: endInterruption,
  HEADPHONESOFF: pause,
};

const isKnown = (command: string): command is RemoteCommand => Object.hasOwn(remoteCommand, command);

function answer(engine: Engine, command: unknown, shouldResume?: boolean): void {
  if (typeof command !== 'string')
    return log(
      engine,
      `Received unexpected data type from remote controls callback: ${JSON.stringify(command)}`,
    );
  logState(engine, command);
  if (isKnown(command)) answers[command](engine, shouldResume);
  else console.log(`UNKNOWN CALLBACK ACTION ${command}`);
}

async function hear(engine: Engine, message: unknown): Promise<void> {
  console.log(JSON.stringify(message));
  const { native } = engine;
  const left = native ? await native.receive(message, engine) : { command: message };
  if (left) answer(engine, left.command, left.shouldResume);
}

/** Android lets the app play on in the background; elsewhere the phone itself may go on. */
function listenToBackground(engine: Engine): void {
  const { dispatch, native, tools } = engine;
  if (tools.config.operatingSystem === ANDROID) return;
  tools.phone.events.on('pause', () => {
    dispatch(appSetInBackground(true));
    native?.handOver(engine);
  });
  tools.phone.events.on('resume', () => {
    dispatch(appSetInBackground(false));
    if (native) dispatch(playerCommandCheckAudioControl(true));
  });
}

/** Hears the keys and the interruptions for as long as the app runs. */
export function listenToPhone(engine: Engine): void {
  const { bridge, events } = engine.tools.phone;
  listenToBackground(engine);
  events.on('beginInterruption', () => beginInterruption(engine));
  events.on('endInterruption', (shouldResume) => endInterruption(engine, shouldResume));
  setCallback(
    bridge,
    (message) => void hear(engine, message).catch(engine.tools.fail),
    (error) => {
      console.log('Setting the remote controls callback failed', error);
      log(engine, 'Setting the remote controls callback failed');
    },
  );
}

import type { Acceleration } from '../../../phone';
import {
  cancelVolumeFadeOut,
  pauseVolumeFadeOut,
  resetVolumeFadeOut,
  startVolumeFadeOut,
} from '../../../plugins/remoteControls';
import {
  playerSetSleepTimer,
  playerSetState,
  playerUpdateSleepTimer,
  playerCommandCancelVolumeFadeOut,
  playerCommandPauseVolumeFadeOut,
  playerCommandResetVolumeFadeOut,
  playerCommandStartVolumeFadeOut,
  playerCommandUpdateSleepTimer,
} from '../creators';
import { TIMER_TIME, type PlayerState } from '../types';
import { endSleepTimer, log, type Engine, type WorkTable } from './engine';

const COUNTDOWN = 500; // ms
const SHAKE_READING = 330; // ms
const VIBRATION = 100; // ms

/** Tracks left of a sleep timer that counts them; nothing with any other. */
export const getTracksLeft = ({ timer }: PlayerState): number | null =>
  timer && timer.type !== TIMER_TIME ? (timer.filesLeft ?? 0) : null;

const axes = ['x', 'y', 'z'] as const;

/** A shake gives the timer its full time again. */
function restartTimerOnShake(engine: Engine, reading: Acceleration): void {
  const { dispatch, getState, lastAcceleration: last, tools } = engine;
  const { player, settings } = getState();
  const { timerResetSensitivity, vibrateOnReset } = settings.user;
  engine.lastAcceleration = reading;
  if (!last) return;
  const moved = axes.filter((axis) => Math.abs(reading[axis] - last[axis]) > timerResetSensitivity);
  if (moved.length < 2) return;
  cancelFadeOut(engine);
  engine.sleepTimerStart = tools.phone.clock.now();
  engine.secondsEllapsed = 0;
  dispatch(playerSetSleepTimer(TIMER_TIME, player.timer?.minutes));
  if (vibrateOnReset) tools.phone.vibration.vibrate(VIBRATION);
}

function stopCountdown(engine: Engine): void {
  engine.sleepTimerInterval?.();
  engine.sleepTimerInterval = null;
}

function stopCounting(engine: Engine): void {
  stopCountdown(engine);
  engine.sleepTimerStart = null;
  engine.accelerationWatch?.();
  engine.accelerationWatch = null;
  engine.lastAcceleration = null;
}

function startCountdown(engine: Engine): void {
  engine.sleepTimerInterval = engine.tools.phone.clock.every(COUNTDOWN, () =>
    engine.dispatch(playerCommandUpdateSleepTimer()),
  );
}

/** Also one that has been asked for and not yet confirmed. */
export function cancelFadeOut(engine: Engine): void {
  if (engine.fadeOut || engine.getState().player.isFadeOutInProgress)
    engine.dispatch(playerCommandCancelVolumeFadeOut());
}

/** The next track of the same book is no louder than the one with which the listener is falling asleep. */
export function goOnFading({ dispatch, getState }: Engine): void {
  const { isFadeOutInProgress, isFadeOutPaused } = getState().player;
  if (!isFadeOutInProgress) return;
  if (!isFadeOutPaused) dispatch(playerCommandPauseVolumeFadeOut());
  dispatch(playerCommandResetVolumeFadeOut());
}

export const sleepTimerCommands: WorkTable = {
  PLAYER_COMMAND_SETUP_SLEEP_TIMER(_payload, { player, settings }, engine) {
    const { clock, motion } = engine.tools.phone;
    cancelFadeOut(engine);
    stopCounting(engine);
    if (player.timer?.type !== TIMER_TIME) return;
    engine.sleepTimerStart = clock.now();
    engine.secondsEllapsed = 0;
    if (player.playing) startCountdown(engine);
    if (settings.user.resetTimerOnMove)
      engine.accelerationWatch = motion.watch(
        (reading) => restartTimerOnShake(engine, reading),
        (error) => console.log('failed to read acceleration data', error),
        SHAKE_READING,
      );
  },

  PLAYER_COMMAND_UPDATE_SLEEP_TIMER(_payload, { player, settings }, engine) {
    const { dispatch, media, sleepTimerStart, tools } = engine;
    const { isFadeOutInProgress, timer } = player;
    if (timer?.type !== TIMER_TIME || sleepTimerStart === null) return;
    engine.secondsEllapsed = Math.round((tools.phone.clock.now() - sleepTimerStart) / 1000);
    const secondsLeft = (timer.seconds ?? 0) - engine.secondsEllapsed;
    console.log('SLEEP TIMER', timer, engine.secondsEllapsed, secondsLeft);
    if (secondsLeft <= 0) return endSleepTimer(engine, false);
    const { timerFadeOutSeconds, timerUseFadeOut } = settings.user;
    if (timerUseFadeOut && media && !isFadeOutInProgress && secondsLeft <= timerFadeOutSeconds)
      dispatch(playerCommandStartVolumeFadeOut(Math.max(1, secondsLeft)));
    dispatch(playerUpdateSleepTimer(secondsLeft, null));
  },

  PLAYER_COMMAND_CANCEL_SLEEP_TIMER(_payload, _state, engine) {
    cancelFadeOut(engine);
    stopCounting(engine);
  },

  PLAYER_COMMAND_PAUSE_SLEEP_TIMER(_payload, { player }, engine) {
    if (player.isFadeOutInProgress) engine.dispatch(playerCommandPauseVolumeFadeOut());
    stopCountdown(engine);
  },

  PLAYER_COMMAND_RESET_SLEEP_TIMER(_payload, { player }, engine) {
    if (player.isFadeOutInProgress && player.isFadeOutPaused)
      engine.dispatch(playerCommandResetVolumeFadeOut());
    if (engine.sleepTimerInterval) return;
    engine.sleepTimerStart = engine.tools.phone.clock.now() - engine.secondsEllapsed * 1000;
    startCountdown(engine);
  },

  PLAYER_COMMAND_START_VOLUME_FADE_OUT({ fadeDurationSeconds }, { player, settings }, engine) {
    const { dispatch, media, tools } = engine;
    const { bridge } = tools.phone;
    const { isFadeOutInProgress } = player;
    if (isFadeOutInProgress || !media)
      return log(
        engine,
        `[FADE-OUT] Not starting fade-out: already running or no media. isFadeOutInProgress: ${isFadeOutInProgress}, media: ${Boolean(media)}`,
      );
    const seconds = fadeDurationSeconds || settings.user.timerFadeOutSeconds;
    if (!(seconds > 0))
      return log(
        engine,
        `[FADE-OUT] Not starting fade-out: invalid fadeDurationSeconds (${fadeDurationSeconds})`,
      );
    log(engine, `[FADE-OUT] Starting volume fade-out over ${seconds}s from volume ~1.0.`);
    const asked = (engine.fadeOut ??= {});
    startVolumeFadeOut(
      bridge,
      { fadeOutSeconds: seconds },
      () => {
        if (engine.fadeOut !== asked) return;
        dispatch(playerSetState({ isFadeOutInProgress: true }));
        log(engine, `[FADE-OUT] Fade-out started, fadeDurationSeconds: ${seconds}`);
      },
      (error) => {
        if (engine.fadeOut !== asked) return;
        engine.fadeOut = null;
        dispatch(playerSetState({ isFadeOutInProgress: false }));
        log(
          engine,
          `[FADE-OUT] Failed to start fade-out, fadeDurationSeconds: ${seconds}, error: ${String(error)}`,
        );
      },
    );
  },

  PLAYER_COMMAND_PAUSE_VOLUME_FADE_OUT(_payload, { player }, engine) {
    log(engine, '[FADE-OUT] PLAYER_COMMAND_PAUSE_VOLUME_FADE_OUT CALLED');
    if (!player.isFadeOutInProgress) return;
    engine.dispatch(playerSetState({ isFadeOutPaused: true }));
    pauseVolumeFadeOut(engine.tools.phone.bridge, () => log(engine, '[FADE-OUT] Fade-out paused'), null);
  },

  PLAYER_COMMAND_RESET_VOLUME_FADE_OUT(_payload, { player }, engine) {
    if (!player.isFadeOutInProgress || !player.isFadeOutPaused) return;
    engine.dispatch(playerSetState({ isFadeOutPaused: false }));
    resetVolumeFadeOut(engine.tools.phone.bridge, () => log(engine, '[FADE-OUT] Fade-out reset'), null);
  },

  PLAYER_COMMAND_CANCEL_VOLUME_FADE_OUT(_payload, { player }, engine) {
    if (!player.isFadeOutInProgress && !engine.fadeOut) return;
    engine.fadeOut = null;
    engine.dispatch(playerSetState({ isFadeOutInProgress: false, isFadeOutPaused: false }));
    cancelVolumeFadeOut(engine.tools.phone.bridge, () => log(engine, '[FADE-OUT] Fade-out cancelled'), null);
  },
};

import { displayPlusTimer } from '../../dialogs/creators';
import { findBook } from '../../library/queries';
import { appSettings } from '../../settings/queries';
import { resetListenedSeconds } from '../../subscription/creators';
import { beginningPeriod } from '../../subscription/queries';
import { playerCommandPause } from '../actions';
import {
  playerCommandCancelPlusTimer,
  playerCommandRemoteControlsCancel,
  playerCommandSetupPlusTimer,
  playerCommandUpdatePlusTimer,
} from '../creators';
import type { Engine, WorkTable } from './engine';

const MINUTE = 60_000;
const VIBRATION = 350; // ms

/** A book of the subscription plays: its seconds belong to the present period, and somebody should be listening. */
export function continueSubscription({ dispatch, getState, plusTimerInterval, tools }: Engine): void {
  const { library, player, plus, settings } = getState();
  if (player.samplePlaying) return;
  if (!findBook(library, player.bookId)?.IsPlus) return dispatch(playerCommandCancelPlusTimer());
  const begun = beginningPeriod(plus, tools.phone.clock.now());
  if (begun) dispatch(resetListenedSeconds(begun, plus.listenedSecondsId, plus.listenedSeconds));
  if (settings.user.usePlusTimer && !plusTimerInterval) dispatch(playerCommandSetupPlusTimer());
}

function stop(engine: Engine): void {
  engine.plusTimerInterval?.();
  engine.plusTimerInterval = null;
  engine.plusTimerStart = null;
}

export const promptCommands: WorkTable = {
  PLAYER_COMMAND_SETUP_PLUS_TIMER(_payload, _state, engine) {
    const { clock } = engine.tools.phone;
    stop(engine);
    engine.plusTimerStart = clock.now();
    engine.plusTimerInterval = clock.every(MINUTE, () => engine.dispatch(playerCommandUpdatePlusTimer()));
  },

  PLAYER_COMMAND_UPDATE_PLUS_TIMER(_payload, state, engine) {
    const { dispatch, plusTimerStart, tools } = engine;
    const { plusTimerMinutes, vibrateOnPlusTimerEnd } = state.settings.user;
    if (plusTimerStart === null) return;
    if (!findBook(state.library, state.player.bookId)?.IsPlus) return stop(engine); // bought while it plays
    const minutesElapsed = Math.round((tools.phone.clock.now() - plusTimerStart) / MINUTE);
    if (minutesElapsed < plusTimerMinutes) return;
    dispatch(playerCommandCancelPlusTimer());
    dispatch(displayPlusTimer());
    if (state.player.playing) dispatch(playerCommandPause());
    if (appSettings(state).useRemoteControls) dispatch(playerCommandRemoteControlsCancel());
    if (vibrateOnPlusTimerEnd) tools.phone.vibration.vibrate(VIBRATION);
  },

  PLAYER_COMMAND_CANCEL_PLUS_TIMER: (_payload, _state, engine) => stop(engine),
};

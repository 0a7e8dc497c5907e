import { getLocalPath } from '../../core/paths';
import { downloadFileAndPlay } from '../../dialogs/creators';
import { findBook, getFile } from '../../library/queries';
import { appSettings } from '../../settings/queries';
import { playerCommandSetRate } from '../actions';
import {
  playerResetSampleData,
  playerSetState,
  playerCommandCancelPlusTimer,
  playerCommandCancelTimer,
  playerCommandPauseSleepTimer,
  playerCommandPlaySample,
  playerCommandRelease,
  playerCommandRemoteControlsCancel,
  playerCommandSetupTimer,
  playerCommandStopSample,
  playerCommandUpdateTimer,
} from '../creators';
import { getPlaybackSpeed } from '../queries';
import { TIMER_TIME } from '../types';
import { dropWishes, endStretch, giveUpSeeking, setState, type Engine, type WorkTable } from './engine';
import { canStream, holdNext } from './betweenEpisodes';
import { load, type MediaCallbacks } from './media';
import { continueSubscription } from './prompt';
import { cancelFadeOut } from './sleepTimer';
import { soundFrom } from './transport';

/** A sample's end may be reported while more of it is left: then it has not ended. */
const LEFT_AT_END = 1; // second

const sampleCallbacks = ({ dispatch, getState }: Engine): MediaCallbacks => ({
  success() {
    if (getState().player.sampleRemainingLength <= LEFT_AT_END) dispatch(playerCommandStopSample());
  },
  failure: () => dispatch(playerCommandStopSample()),
  status: (status) => console.log(`MEDIA STATUS ENTER ${status}`),
});

/** A sample borrows the player: what is loaded stays loaded and is built anew with the next play. */
export const sampleCommands: WorkTable = {
  PLAYER_COMMAND_START_SAMPLE({ sampleUrl, bookId }, { player }, engine) {
    const { dispatch } = engine;
    if (!canStream(engine)) return;
    cancelFadeOut(engine);
    if (player.samplePlaying) dispatch(playerCommandStopSample());
    else if (player.bookId || player.episodeId) {
      endStretch(engine, 'PLAYER_COMMAND_START_SAMPLE');
      if (player.timer?.type === TIMER_TIME) dispatch(playerCommandPauseSleepTimer());
      dispatch(playerCommandCancelPlusTimer());
      dispatch(playerCommandCancelTimer());
      dispatch(playerCommandRelease());
      if (player.playing) setState(engine, false);
    }
    if (!holdNext(engine)) dropWishes(engine); // what arrives late must not cut it off
    load(engine, 'PLAYER_COMMAND_START_SAMPLE', sampleUrl, sampleCallbacks(engine));
    dispatch(playerSetState({ samplePlaying: true, sampleId: bookId }));
    dispatch(playerCommandPlaySample(bookId));
  },

  PLAYER_COMMAND_PLAY_SAMPLE(_payload, state, { dispatch, media }) {
    if (!media) return;
    media.play({ playWhileLocked: true });
    if (state.player.samplePaused) dispatch(playerSetState({ samplePaused: false }));
    if (appSettings(state).useRemoteControls) dispatch(playerCommandRemoteControlsCancel());
    dispatch(playerCommandUpdateTimer());
    dispatch(playerCommandSetupTimer());
  },

  PLAYER_COMMAND_STOP_SAMPLE(_payload, { player }, { dispatch }) {
    // the call has interrupted the sample, not what rests behind it
    if (player.interrupted && player.samplePaused) dispatch(playerSetState({ interrupted: false }));
    if (player.samplePlaying) {
      dispatch(playerCommandRelease());
      dispatch(playerCommandCancelTimer());
    }
    dispatch(playerResetSampleData());
  },

  PLAYER_COMMAND_PLAY_BOOK_AFTER_SAMPLE(_payload, state, engine) {
    const { dispatch } = engine;
    const { bookId, fileId, position = 0 } = state.player;
    const file = getFile(findBook(state.library, bookId), fileId);
    if (!file?.Downloaded) giveUpSeeking(engine);
    if (!bookId || !file) return;
    if (!file.Downloaded) return dispatch(downloadFileAndPlay(bookId, file.Id, position));
    load(engine, 'PLAYER_COMMAND_PLAY_BOOK_AFTER_SAMPLE', getLocalPath(state.settings, file.LocalPath ?? ''));
    dispatch(playerCommandSetRate(getPlaybackSpeed(state), true));
    dispatch(playerSetState({ seeking: position !== 0 }));
    continueSubscription(engine);
    soundFrom(engine, position);
  },
};

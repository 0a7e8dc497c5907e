import { getLock, releaseLock } from '../../../plugins/powerManagement';
import { cancelAudioInfo, setAudioInfo } from '../../../plugins/remoteControls';
import { findBook } from '../../library/queries';
import { endEpisode, giveUpSeeking, type WorkTable } from './engine';

const nothing = () => undefined;
const atLeast0 = (seconds = 0) => Math.max(0, seconds) || 0;

/** What the phone does for the one who listens: it stays awake, and its lock screen shows what plays. */
export const phoneCommands: WorkTable = {
  PLAYER_COMMAND_POWER_MANAGEMENT_GET_LOCK: (_payload, _state, { tools }) =>
    getLock(tools.phone.bridge, false, nothing, nothing),
  PLAYER_COMMAND_POWER_MANAGEMENT_RELEASE_LOCK: (_payload, _state, { tools }) =>
    releaseLock(tools.phone.bridge, nothing, nothing),

  PLAYER_COMMAND_REMOTE_CONTROLS_SET(_payload, { language, library, player, settings }, { tools }) {
    const { bookAuthor, bookId, bookImagePath, bookName, duration, fileName, playing, position } = player;
    const { translations: texts } = language;
    const book = findBook(library, bookId);
    const info = {
      albumTitle: bookName ?? '',
      albumArtist: bookAuthor ?? '',
      songTitle: fileName ?? '',
      artworkPath: bookImagePath || book?.ImageUrl || '',
      songPosition: atLeast0(position),
      songDuration: atLeast0(duration),
      undoSeconds: settings.user.undoSeconds,
      playing,
      captionUndo: texts.remoteControlsUndo,
      captionPause: texts.remoteControlsPause,
      captionPlay: texts.remoteControlsPlay,
      captionStop: texts.remoteControlsStop,
      speed: settings.user.speed,
    };
    setAudioInfo(tools.phone.bridge, info, nothing, (error) => console.log('audio info error', error));
  },
  PLAYER_COMMAND_REMOTE_CONTROLS_CANCEL: (_payload, _state, { tools }) =>
    cancelAudioInfo(
      tools.phone.bridge,
      () => console.log('remote controls info cleared'),
      () => console.log('failed to clear remote controls info'),
    ),

  PLAYER_COMMAND_RELEASE(_payload, _state, engine) {
    if (!engine.media) return;
    endEpisode(engine);
    engine.media.release();
    engine.media = null;
    giveUpSeeking(engine); // no answer to a seek will come
  },
  PLAYER_COMMAND_RELEASE_ALL_MEDIA: (_payload, _state, { tools }) =>
    tools.phone.media.releaseAll(nothing, () => console.log('release all failure')),
};

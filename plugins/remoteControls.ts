import { FADE_OUT, type Clock } from '../phone';
import { noAnswer, operation, type Answered, type Bridge, type Refused } from './bridge';

const service = 'RemoteControls';

export const remoteCommand = {
  ACTIVATED: 'ACTIVATED',
  UNDO: 'UNDO',
  REDO: 'REDO',
  NEXT: 'NEXT',
  PREV: 'PREV',
  PAUSE: 'PAUSE',
  PLAY: 'PLAY',
  TOGGLE: 'TOGGLE',
  STOP: 'STOP',
  RINGING: 'RINGING',
  OFFHOOK: 'OFFHOOK',
  IDLE: 'IDLE',
  INTERRUPTED: 'INTERRUPTED',
  INTERRUPTIONENDED: 'INTERRUPTIONENDED',
  HEADPHONESOFF: 'HEADPHONESOFF',
} as const;
export type RemoteCommand = (typeof remoteCommand)[keyof typeof remoteCommand];

/** The form of a command while the native audio control may answer it too. */
export interface RemoteCommandRecord {
  readonly command: RemoteCommand;
  readonly requestId: string;
  readonly shouldResume?: boolean; // with INTERRUPTIONENDED
}

/** What the lock screen, the headset and the car show. Times in seconds. */
export interface AudioInfo {
  readonly albumTitle: string;
  readonly albumArtist: string;
  readonly songTitle: string;
  readonly artworkPath: string;
  readonly songPosition: number;
  readonly songDuration: number;
  readonly undoSeconds: number;
  readonly playing: boolean;
  readonly captionUndo: string;
  readonly captionPause: string;
  readonly captionPlay: string;
  readonly captionStop: string;
  readonly speed: number;
}

export const setAudioInfo = (bridge: Bridge, info: AudioInfo, success: Answered, error: Refused) =>
  bridge.exec(success, error, service, 'setAudioInfo', [
    info.albumTitle,
    info.albumArtist,
    info.songTitle,
    info.artworkPath,
    info.songPosition,
    info.songDuration,
    info.undoSeconds,
    info.playing,
    info.captionUndo,
    info.captionPause,
    info.captionPlay,
    info.captionStop,
    info.speed,
  ]);
export const cancelAudioInfo = operation(service, 'cancelAudioInfo');

/** `callback` hears every remote command and audio event for as long as the app runs. */
export const setCallback = operation<RemoteCommand | RemoteCommandRecord>(service, 'setCallback');

export const jsCommandAcknowledged = (bridge: Bridge, requestId: string) =>
  new Promise<{ readonly acknowledged: true; readonly wasStale: boolean }>((resolve, reject) => {
    bridge.exec(resolve, reject, service, 'jsCommandAcknowledged', [requestId]);
  });

export const startVolumeFadeOut = (
  bridge: Bridge,
  options: { readonly fadeOutSeconds?: unknown } | undefined,
  success: Answered,
  error: Refused,
) => {
  const seconds = options?.fadeOutSeconds;
  const valid = typeof seconds === 'number' && Number.isFinite(seconds);
  bridge.exec(success, error, service, 'startVolumeFadeOut', [valid ? seconds : FADE_OUT]);
};
export const pauseVolumeFadeOut = operation(service, 'pauseVolumeFadeOut');
export const resetVolumeFadeOut = operation(service, 'resetVolumeFadeOut');
export const cancelVolumeFadeOut = operation(service, 'cancelVolumeFadeOut');

export interface TakenControl {
  readonly adopted: boolean;
  readonly jsMediaId?: string | null;
  readonly nativeMediaId?: string;
}

/** Hands the playback to the native side; without a media id it was released while paused. */
export const takeNativeControl = (
  bridge: Bridge,
  jsMediaId: string | null,
  playbackContext: object,
  success: Answered<TakenControl>,
  error: Refused,
) => bridge.exec(success, error, service, 'takeNativeControl', [jsMediaId, playbackContext]);

export const setMediaItems = (bridge: Bridge, mediaItems: unknown) =>
  bridge.exec(noAnswer, noAnswer, service, 'setMediaItems', [JSON.stringify(mediaItems)]);
export const removeMediaItems = (bridge: Bridge, indexPathPrefix: unknown) =>
  bridge.exec(noAnswer, noAnswer, service, 'removeMediaItems', [indexPathPrefix]);
export const registerHandler = (bridge: Bridge, success: Answered, error: Refused) =>
  bridge.exec(success, error, service, 'registerHandler', [{}]);
export const updateNowPlayingMetaData = (
  bridge: Bridge,
  mediaItemID: unknown,
  title: string,
  subtitle: string,
  album: string,
  coverImage: string,
  duration?: number,
  elapsed?: number,
  queueIndex?: number,
  queueCount?: number,
  playButtonState?: number,
) =>
  bridge.exec(noAnswer, noAnswer, service, 'updateNowPlayingMetaData', [
    title,
    subtitle,
    album,
    coverImage,
    duration || 0,
    elapsed || 0,
    mediaItemID,
    queueIndex || 0,
    queueCount || 0,
    playButtonState || 0,
  ]);
export const setCommandEnabled = (bridge: Bridge, commandName: string, isEnabled: boolean) =>
  bridge.exec(noAnswer, noAnswer, service, 'setCommandEnabled', [commandName, isEnabled]);
export const finishedPlaying = (bridge: Bridge, clock: Clock) =>
  void clock.after(100, () => bridge.exec(noAnswer, noAnswer, service, 'finishedPlaying', [{}]));

import { FADE_OUT, type Bridge } from '../index';
import type { DebugLog } from './debugLog';
import { callSafely } from './hub';
import type { VolumeRamp } from './volumeRamp';

/** What is told of the playing title, in the order in which it comes. */
const audioInfo = [
  'albumTitle',
  'albumArtist',
  'songTitle',
  'artworkPath',
  'songPosition',
  'songDuration',
  'undoSeconds',
  'playing',
  'captionUndo',
  'captionPause',
  'captionPlay',
  'captionStop',
  'speed',
] as const;
export type AudioInfo = Readonly<Record<(typeof audioInfo)[number], unknown>>;

export interface BridgeSurroundings {
  readonly later: (run: () => void) => void;
  appVersion(): string;
  deviceName(): string;
  rootFolders(): readonly { readonly name: string; readonly path: string }[];
  readonly ramp: VolumeRamp;
  readonly log: DebugLog;
  /** Shows the playing title outside the app; null takes it away. */
  show(info: AudioInfo | null): void;
  /** From now on somebody listens to the buttons outside the app. */
  listened(): void;
}

export interface NativeBridge {
  readonly bridge: Bridge;
  /** The phone keeps working for the app. */
  readonly powerLock: boolean;
  /** A button, a headset key or a call gives the app this command. */
  remote(command: unknown): void;
}

/** Gives the answer, or throws the reason why there is none. */
type Operation = (args: readonly unknown[]) => unknown;

const done: Operation = () => undefined;
const seconds = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : FADE_OUT);

function refused(reason: string): Operation {
  return () => {
    throw reason;
  };
}

export function createBridge(phone: BridgeSurroundings): NativeBridge {
  let powerLock = false; // a flag: many may take it, one release frees it
  let hear: ((command: never) => void) | null = null;

  const operations = new Map<string, Operation>(
    Object.entries<Operation>({
      'AppVersion.getVersionNumber': phone.appVersion,
      'AppVersion.getDeviceName': phone.deviceName,
      'AppVersion.getCarrier': refused('The carrier is not known.'),
      'AppVersion.hasReadPhoneStatePermission': () => false,
      'AppVersion.requestReadPhoneStatePermission': () => false,

      'RootFolder.getRootFolders': phone.rootFolders,

      'PowerManagement.acquire': () => void (powerLock = true),
      'PowerManagement.release': () => void (powerLock = false),
      'PowerManagement.disableOptimizations': done,
      'PowerManagement.setReleaseOnPause': done,

      'BackgroundJS.lockBackgroundTime': done,
      'BackgroundJS.unlockBackgroundTime': done,
      'BackgroundJS.setBackgroundSeconds': done,

      'RemoteControls.setAudioInfo': (args) =>
        phone.show(Object.fromEntries(audioInfo.map((name, at) => [name, args[at]])) as AudioInfo),
      'RemoteControls.cancelAudioInfo': () => phone.show(null),
      'RemoteControls.startVolumeFadeOut': ([time]) => phone.ramp.start(seconds(time)),
      'RemoteControls.pauseVolumeFadeOut': phone.ramp.pause,
      'RemoteControls.resetVolumeFadeOut': phone.ramp.goOn,
      'RemoteControls.cancelVolumeFadeOut': phone.ramp.cancel,
      'RemoteControls.logFromJS': ([line]) => phone.log.add(String(line)),

      // The native audio control is off in this edition.
      'RemoteControls.jsCommandAcknowledged': () => ({ acknowledged: true, wasStale: false }),
      'RemoteControls.takeNativeControl': refused('There is no native audio control.'),
      'RemoteControls.setMediaItems': done,
      'RemoteControls.removeMediaItems': done,
      'RemoteControls.registerHandler': done,
      'RemoteControls.finishedPlaying': done,
      'RemoteControls.updateNowPlayingMetaData': done,
      'RemoteControls.setCommandEnabled': done,
    }),
  );

  return {
    bridge: {
      exec(success, error, service, action, args) {
        const name = `${service}.${action}`;
        if (name === 'RemoteControls.setCallback') {
          hear = success;
          phone.listened();
          return;
        }
        const operation = operations.get(name) ?? refused(`There is no operation ${name}.`);
        try {
          const answer = operation(args);
          if (success) phone.later(() => callSafely(() => success(answer as never)));
        } catch (reason) {
          if (error) phone.later(() => callSafely(() => error(reason)));
        }
      },
    },
    get powerLock() {
      return powerLock;
    },
    remote: (command) => callSafely(() => hear?.(command as never)),
  };
}

import { createBridge, type NativeBridge } from '../common/bridge';
import { createDebugLog, LOG_NAME, withDebugLog } from '../common/debugLog';
import type { SoundPlayer } from '../common/media';
import { createVolumeRamp } from '../common/volumeRamp';
import { FileErrorCode, type AppEvents, type Clock, type FileError, type Files } from '../index';
import { createMediaSession } from './mediaSession';

interface Surroundings {
  readonly later: (run: () => void) => void;
  readonly clock: Clock;
  readonly events: AppEvents;
  readonly files: Files;
  readonly media: SoundPlayer;
  readonly toPage: (address: string) => string;
  readonly appVersion: string;
  readonly deviceName: () => string;
  readonly cards: number; // made-up memory cards
}

export interface WebBridge {
  readonly native: NativeBridge;
  readonly files: Files; // those of the app, which finds the debug log up to date in them
}

export function createWebBridge(phone: Surroundings): WebBridge {
  const { later, clock, files, media, appVersion, deviceName } = phone;
  const log = createDebugLog(clock, {
    read: async () => {
      try {
        const file = await (await files.openRoot()).file(LOG_NAME);
        return await (await file.open()).text();
      } catch (error) {
        if ((error as FileError).code === FileErrorCode.NOT_FOUND) return '';
        throw error;
      }
    },
    write: async (text) => (await (await files.openRoot()).file(LOG_NAME, true)).write(text),
  });
  phone.events.on('pause', () => void log.flush());

  const session = createMediaSession(phone.toPage);
  const native = createBridge({
    later,
    appVersion: () => appVersion,
    deviceName,
    rootFolders: () =>
      Array.from({ length: phone.cards }, (_, card) => ({
        name: `Memory card ${card + 1}`,
        path: `/external-${card}`,
      })),
    ramp: createVolumeRamp(clock, later, media.current),
    log,
    show: session.show,
    listened: () => session.listen((command) => native.remote(command)),
  });
  return { native, files: withDebugLog(files, log) };
}

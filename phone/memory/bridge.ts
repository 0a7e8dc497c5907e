import { createBridge, type AudioInfo } from '../common/bridge';
import { cleanLine, createDebugLog, LOG_NAME, withDebugLog } from '../common/debugLog';
import type { SoundPlayer } from '../common/media';
import { addressOf, APP_ROOT } from '../common/names';
import { createVolumeRamp } from '../common/volumeRamp';
import type { TestControls } from '../controls';
import type { AppEvents, Bridge, Files } from '../index';
import type { MemoryFiles } from './files';
import type { MemoryTime } from './time';
import type { World } from './world';

type Seen = Pick<TestControls['seen'], 'powerLock' | 'audioInfo' | 'log' | 'calls'>;

export interface MemoryBridge {
  readonly bridge: Bridge;
  readonly files: Files;
  readonly seen: Seen;
  readonly controls: Pick<TestControls, 'remote' | 'answerBridge' | 'refuseBridge'>;
}

const VERSION = '1.0.0';

/** The stored files come back as the app's, which finds the debug log up to date in them. */
export function createMemoryBridge(
  time: MemoryTime,
  world: World,
  events: AppEvents,
  stored: MemoryFiles,
  media: SoundPlayer,
): MemoryBridge {
  const calls: TestControls['seen']['calls'][number][] = [];
  const lines: string[] = [];
  let audioInfo: AudioInfo | null = null;

  // The log goes past the app's own files, so that a test sees and fails only what the app writes there.
  const place = addressOf([APP_ROOT, LOG_NAME]);
  const log = createDebugLog(time, {
    read: async () => new TextDecoder().decode(world.disk.get(place) ?? undefined),
    write: async (text) => stored.replace(place, text),
  });
  events.on('pause', () => void log.flush());

  const native = createBridge({
    later: time.later,
    appVersion: () => VERSION,
    deviceName: () => `${world.set.device.manufacturer} on ${world.set.device.platform}`,
    rootFolders: () => world.set.externalRoots,
    ramp: createVolumeRamp(time, time.later, media.current),
    log: {
      ...log,
      add(line) {
        lines.push(cleanLine(line));
        log.add(line);
      },
    },
    show: (info) => {
      audioInfo = info;
    },
    listened: () => {},
  });

  return {
    bridge: {
      exec(success, error, service, action, args) {
        calls.push({ service, action, args });
        const answer = world.answers.get(`${service}.${action}`);
        if (!answer) return native.bridge.exec(success, error, service, action, args);
        time.later(() => ('value' in answer ? success?.(answer.value as never) : error?.(answer.reason)));
      },
    },
    files: withDebugLog(stored.files, log),
    seen: {
      get powerLock() {
        return native.powerLock;
      },
      get audioInfo() {
        return audioInfo;
      },
      log: lines,
      calls,
    },
    controls: {
      remote: native.remote,
      answerBridge: (service, action, value) => void world.answers.set(`${service}.${action}`, { value }),
      refuseBridge: (service, action, reason) => void world.answers.set(`${service}.${action}`, { reason }),
    },
  };
}

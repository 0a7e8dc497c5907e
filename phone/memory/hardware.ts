import type { Acceleration, Phone } from '../index';
import { createHub } from '../common/hub';
import { readEvery } from '../common/motion';
import type { MemoryTime } from './time';
import type { World } from './world';

type Hardware = Pick<
  Phone,
  'device' | 'locale' | 'network' | 'motion' | 'vibration' | 'statusBar' | 'splash' | 'chance'
>;

export function createHardware(time: MemoryTime, world: World) {
  const taps = createHub<{ tap: undefined }>();
  const seen = {
    vibrations: [] as number[],
    statusBar: 'default' as 'default' | 'lightContent',
    splash: true,
  };
  let newest: Acceleration | null = null;

  const locale = () =>
    new Promise<{ value: string }>((resolve, reject) => {
      time.later(() => {
        const value = world.set.locale;
        if (value === null) reject(new Error('The phone does not tell its language.'));
        else resolve({ value });
      });
    });

  const services: Hardware = {
    get device() {
      return world.set.device;
    },
    locale: { localeName: locale, preferredLanguage: locale },
    network: {
      get type() {
        return world.set.network;
      },
    },
    motion: { watch: (reading, _error, everyMs) => readEvery(time, everyMs, () => newest, reading) },
    vibration: { vibrate: (ms) => void seen.vibrations.push(ms) },
    statusBar: {
      setStyle: (style) => {
        seen.statusBar = style;
      },
      onTap: (handler) => taps.on('tap', handler),
    },
    splash: {
      show: () => {
        seen.splash = true;
      },
      hide: () => {
        seen.splash = false;
      },
    },
    chance: {
      // Counts up in the last bytes, six bits each, so that every identifier is known and none comes twice.
      bytes(count) {
        const bytes = new Uint8Array(count);
        let rest = ++world.drawn;
        for (let at = count - 1; at >= 0 && rest > 0; at--, rest >>= 6) bytes[at] = rest & 63;
        return bytes;
      },
    },
  };

  return {
    services,
    seen,
    move(reading: Acceleration) {
      newest = reading;
    },
    tapStatusBar: () => taps.raise('tap', undefined),
  };
}

import { callSafely } from '../common/hub';
import { readEvery } from '../common/motion';
import type { Acceleration, Clock, Motion, Splash, StatusBar, Vibration } from '../index';

type AskingSensor = typeof DeviceMotionEvent & { requestPermission?: () => Promise<string> };

export interface WebMotion {
  readonly motion: Motion;
  move(reading: Acceleration): void;
}

export function createWebMotion(clock: Clock): WebMotion {
  let newest: Acceleration | null = null;
  let watching = 0;

  const moved = ({ accelerationIncludingGravity: now }: DeviceMotionEvent) => {
    if (now && now.x !== null && now.y !== null && now.z !== null) newest = { x: now.x, y: now.y, z: now.z };
  };

  async function listen() {
    const sensor = globalThis.DeviceMotionEvent as AskingSensor | undefined;
    if (!sensor) return;
    if (sensor.requestPermission && (await sensor.requestPermission()) !== 'granted')
      throw new Error('The use of the motion sensor was refused.');
    if (watching > 0) window.addEventListener('devicemotion', moved);
  }

  return {
    motion: {
      watch(reading, error, everyMs) {
        let stopped = false;
        watching += 1;
        listen().catch((reason: unknown) => {
          if (!stopped) callSafely(() => error(reason));
        });
        const stop = readEvery(clock, everyMs, () => newest, reading);
        return () => {
          if (stopped) return;
          stopped = true;
          stop();
          watching -= 1;
          if (watching === 0) {
            window.removeEventListener('devicemotion', moved);
            newest = null;
          }
        };
      },
    },
    move(reading) {
      newest = reading;
    },
  };
}

export const vibration: Vibration = {
  vibrate(ms) {
    if ('vibrate' in navigator && navigator.userActivation?.hasBeenActive) navigator.vibrate(ms);
  },
};

/** The page's ground by day and by night, as the app's theme has it. */
const GROUNDS = { default: '#f6f3ec', lightContent: '#181715' } as const;

export function createWebStatusBar(onTap: StatusBar['onTap']): StatusBar {
  return {
    setStyle(style) {
      // The start page names one colour for the day and one for the night; from now on there is only this one.
      for (const old of document.querySelectorAll('meta[name="theme-color"]')) old.remove();
      const colour = document.createElement('meta');
      colour.name = 'theme-color';
      colour.content = GROUNDS[style];
      document.head.append(colour);
      // the next start page is drawn before any script has read the settings
      const isSystems = (style === 'lightContent') === matchMedia('(prefers-color-scheme: dark)').matches;
      try {
        if (isSystems) localStorage.removeItem('splash');
        else localStorage.setItem('splash', GROUNDS[style]);
      } catch {
        // the browser may keep nothing for this page: the start page then follows the system
      }
    },
    onTap,
  };
}

const showSplash = (shown: boolean) => {
  const splash = document.getElementById('splash');
  if (splash) splash.hidden = !shown;
};
export const splash: Splash = { show: () => showSplash(true), hide: () => showSplash(false) };

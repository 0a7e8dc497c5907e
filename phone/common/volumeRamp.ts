import type { Clock, Stop } from '../index';

interface Loud {
  volume: number; // 0 to 1
}

/** Lets the sound grow silent at the end of a sleep timer. */
export interface VolumeRamp {
  start(seconds: number): void; // throws when there is no sound
  pause(): void;
  goOn(): void; // also with another sound, as quiet as the one before was
  cancel(): void;
}

const STEP_MS = 100;

/** `current` is the sound that has not been released. */
export function createVolumeRamp(
  clock: Clock,
  later: (run: () => void) => void,
  current: () => Loud | null,
): VolumeRamp {
  let fade: { readonly sound: Loud; readonly from: number; readonly ms: number } | null = null;
  let left = 0; // ms, at the time `since`
  let since = 0;
  let stop: Stop | null = null; // null while it holds

  function hold() {
    stop?.();
    stop = null;
  }

  function step() {
    if (!fade || fade.sound !== current()) return hold();
    const now = clock.now();
    left = Math.max(0, left - (now - since));
    since = now;
    fade.sound.volume = fade.ms > 0 ? (fade.from * left) / fade.ms : 0;
    if (left === 0) hold();
  }

  function run() {
    since = clock.now();
    stop = clock.every(STEP_MS, step);
    step();
  }

  return {
    start(seconds) {
      const sound = current();
      if (!sound) throw new Error('Nothing is there to fade.');
      if (fade?.sound === sound) return;
      hold();
      left = Math.max(0, seconds * 1000);
      fade = { sound, from: sound.volume, ms: left };
      run();
    },
    pause() {
      if (!stop) return;
      step();
      hold();
    },
    goOn() {
      const sound = current();
      if (!fade || stop || !sound) return;
      fade = { ...fade, sound };
      run();
    },
    cancel() {
      if (!fade) return;
      const { sound } = fade;
      fade = null;
      hold();
      // A sound released in the same event must not come back for a moment at full volume.
      later(() => {
        if (!fade && current() === sound) sound.volume = 1;
      });
    },
  };
}

import type { Chance, Clock } from '../index';

export const clock: Clock = {
  now: () => Date.now(),
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
  every(ms, run) {
    const timer = setInterval(run, ms);
    return () => clearInterval(timer);
  },
};

export const chance: Chance = { bytes: (count) => crypto.getRandomValues(new Uint8Array(count)) };

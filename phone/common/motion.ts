import { callSafely } from './hub';
import type { Acceleration, Clock, Stop } from '../index';

/** Gives the newest reading at each beat; while there is none, nothing. */
export const readEvery = (
  clock: Clock,
  everyMs: number,
  newest: () => Acceleration | null,
  reading: (value: Acceleration) => void,
): Stop =>
  clock.every(everyMs, () => {
    const value = newest();
    if (value) callSafely(() => reading(value));
  });

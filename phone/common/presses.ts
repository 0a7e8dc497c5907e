import { createHub } from './hub';
import type { Stop } from '../index';

/** A pressed quick action waits until somebody handles it, and is delivered once. */
export function createPresses(later: (run: () => void) => void) {
  const hub = createHub<{ press: string }>();
  let waiting: string[] = [];
  const deliver = () => {
    if (!hub.has('press')) return;
    const types = waiting;
    waiting = [];
    for (const type of types) hub.raise('press', type);
  };
  return {
    press(type: string) {
      waiting.push(type);
      deliver();
    },
    onPress(handler: (type: string) => void): Stop {
      const stop = hub.on('press', handler);
      later(deliver);
      return stop;
    },
  };
}

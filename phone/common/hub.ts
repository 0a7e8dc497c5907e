import type { Stop } from '../index';

/** Runs a callback of the app; what it throws goes to the handler for uncaught errors and stops nobody else. */
export function callSafely(run: () => void): void {
  try {
    run();
  } catch (error) {
    queueMicrotask(() => {
      throw error;
    });
  }
}

export interface Hub<Values> {
  on<K extends keyof Values>(event: K, handler: (value: Values[K]) => void): Stop;
  raise<K extends keyof Values>(event: K, value: Values[K]): void;
  has(event: keyof Values): boolean;
}

/** One event calls whoever is registered when it arrives, oldest first, all in one plain loop. */
export function createHub<Values>(): Hub<Values> {
  interface Entry {
    readonly event: keyof Values;
    readonly call: (value: never) => void;
  }
  let entries: readonly Entry[] = []; // replaced, so that a running loop keeps the list it began with
  return {
    on(event, call) {
      const entry: Entry = { event, call };
      entries = [...entries, entry];
      return () => {
        entries = entries.filter((other) => other !== entry);
      };
    },
    raise(event, value) {
      for (const entry of entries)
        if (entry.event === event && entries.includes(entry)) callSafely(() => entry.call(value as never));
    },
    has: (event) => entries.some((entry) => entry.event === event),
  };
}

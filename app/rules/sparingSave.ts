import type { Clock, Stop } from '../../phone';

export interface SparingSave {
  /** The file is to be written as soon as it costs no more than so many bytes a second since the last time. */
  later(allowed: number): void;
  /** Writes what waits. */
  now(): void;
  /** What waits is part of another save of the same file. */
  replaced(): void;
  /** The same text, counted as written at this moment. */
  counted(text: readonly string[]): readonly string[];
}

/** Holds back the saves of a large file of which little has changed; `write` takes the state of its own moment. */
export function createSparingSave(clock: Clock, write: () => void): SparingSave {
  let waiting: Stop | null = null;
  let due = 0; // ms since 1970
  let last = 0; // ms since 1970: when it was written
  let length = 0; // of what was written then

  function replaced() {
    waiting?.();
    waiting = null;
  }
  function now() {
    if (!waiting) return;
    replaced();
    write();
  }
  return {
    later(allowed) {
      const time = last + (length / allowed) * 1000;
      if (waiting && due <= time) return;
      waiting?.();
      due = time;
      waiting = clock.after(Math.max(0, due - clock.now()), now);
    },
    now,
    replaced,
    counted(text) {
      length = text.reduce((sum, piece) => sum + piece.length, 0);
      last = clock.now();
      return text;
    },
  };
}

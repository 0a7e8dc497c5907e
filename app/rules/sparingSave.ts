import type { Clock, Stop } from '../../phone';

/** Bytes a second that a file may take on average while nothing but small changes ask for it. */
const ALLOWED = 20_000;

export interface SparingSave {
  /** The file is to be written, when it has not cost too much lately. */
  later(): void;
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
    later() {
      waiting ??= clock.after(Math.max(0, due - clock.now()), now);
    },
    now,
    replaced,
    counted(text) {
      const length = text.reduce((sum, piece) => sum + piece.length, 0);
      due = clock.now() + (length / ALLOWED) * 1000;
      return text;
    },
  };
}

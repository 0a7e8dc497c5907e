import type { Clock, Stop } from '../index';

interface Due {
  at: number;
  order: number;
  run: () => void;
}

/** The one time of a memory phone: it stands still until a test moves it. */
export interface MemoryTime extends Clock {
  /** Answers later, in a task of its own, in the order of the calls, while no time passes. */
  later(run: () => void): void;
  /** Runs due timers in order; answers are let through before and after each of them. */
  advance(ms: number): Promise<void>;
  /** The clock goes on without the timers. */
  sleep(ms: number): void;
  /** Hears of each stretch of time that passes, before the timers due at its end. */
  onPass(pass: (ms: number) => void): Stop;
  /** No timer and no answer of this phone comes any more: it was killed. */
  end(): void;
}

export function createMemoryTime(start: number): MemoryTime {
  let now = start;
  let order = 0;
  let ended = false;
  let timers: Due[] = [];
  let answers: (() => void)[] = [];
  const passes = new Set<(ms: number) => void>();

  function at(ms: number, run: () => void): Due {
    const due = { at: now + Math.max(0, ms), order: order++, run };
    timers.push(due);
    return due;
  }

  const drop = (due: Due) => {
    timers = timers.filter((other) => other !== due);
  };

  /** A real task between two looks, so that promises of the app and of the runtime are settled as well. */
  const breathe = () => new Promise<void>((resolve) => setImmediate(resolve));

  async function settle() {
    let quiet = 0;
    while (quiet < 3) {
      await breathe();
      const answer = answers.shift();
      if (answer) {
        answer();
        quiet = 0;
      } else quiet += 1;
    }
  }

  return {
    now: () => now,
    after(ms, run) {
      const due = at(ms, run);
      return () => drop(due);
    },
    every(ms, run) {
      let due: Due;
      const again = () => {
        due = at(ms, again);
        run();
      };
      due = at(ms, again);
      return () => drop(due);
    },
    later(run) {
      if (!ended) answers.push(run);
    },
    async advance(ms) {
      const end = now + ms;
      await settle();
      while (!ended) {
        const next = timers
          .filter((due) => due.at <= end)
          .sort((a, b) => a.at - b.at || a.order - b.order)[0];
        const to = next ? next.at : end;
        const passed = to - now;
        now = to;
        if (passed > 0) for (const pass of passes) pass(passed);
        if (next) {
          drop(next);
          next.run();
        }
        await settle();
        if (!next) return;
      }
    },
    sleep(ms) {
      now += ms;
      for (const due of timers) due.at += ms;
    },
    onPass(pass) {
      passes.add(pass);
      return () => passes.delete(pass);
    },
    end() {
      ended = true;
      timers = [];
      answers = [];
    },
  };
}

import type { Clock } from '../../phone';

type ClassName = string | false | null | undefined;

/** The names that apply, as one text. */
export const classNames = (...names: readonly ClassName[]): string | undefined =>
  names.filter(Boolean).join(' ') || undefined;

/** The next or the previous entry, past the ends too; the first one when the current is not in the list. */
export function nextItemCyclic<T>(list: readonly T[], current: T, forward: boolean): T | undefined {
  const index = list.indexOf(current);
  if (index < 0) return list[0];
  return list[(index + (forward ? 1 : list.length - 1)) % list.length];
}

export const arrayEquals = (a: unknown, b: unknown): boolean =>
  Array.isArray(a) &&
  Array.isArray(b) &&
  a.length === b.length &&
  a.every((entry, index) => entry === b[index]);

/** Runs at once, and again at the end of a span in which it was called. */
export function throttle(run: () => void, wait: number, clock: Clock): () => void {
  let waiting = false;
  let called = false;
  return function throttled() {
    called = true;
    if (waiting) return;
    called = false;
    waiting = true;
    clock.after(wait, () => {
      waiting = false;
      if (called) throttled();
    });
    run();
  };
}

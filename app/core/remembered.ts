import { isSame } from './records';

// Records and lists are replaced, never changed in place. So what follows from one is worked out only once and kept
// beside it. Of the next one nothing is known, but for what says where it is written that it outlives a change.

/** The entries that a change concerns: indexes of a list, fields of a record. */
type Changed<Whole> = readonly (Whole extends readonly unknown[] ? number : keyof Whole)[];

interface Known {
  readonly answer: unknown;
  readonly others: readonly unknown[];
}

/**
 * Unseen by others and not copied with the object. A WeakMap does the same, but with one entry for each of
 * thousands of books it makes the page stand still while memory is cleared up.
 */
const keep = (whole: object, key: symbol, value: Known) =>
  void Object.defineProperty(whole, key, { value, configurable: true });
const recall = (whole: object, key: symbol) => (whole as Readonly<Record<symbol, Known | undefined>>)[key];

const outliving = new Map<symbol, (answer: never, after: never, changed: never) => unknown>();

/**
 * The same function with a memory: for each record or list it works out its answer once, as long as all else that it
 * is given says the same. `afterChange` tells what the answer is then; without it, or with none, it is forgotten.
 */
export function remembered<Whole extends object, Others extends readonly unknown[], Answer>(
  workOut: (whole: Whole, ...others: Others) => Answer,
  afterChange?: (answer: Answer, after: Whole, changed: Changed<Whole>) => Answer | undefined,
) {
  const key = Symbol('answer');
  if (afterChange) outliving.set(key, afterChange);
  /** Takes over an answer that is known from elsewhere. */
  const learn = (answer: Answer, whole: Whole, ...others: Others) => keep(whole, key, { answer, others });
  const ask = (whole: Whole, ...others: Others): Answer => {
    const known = recall(whole, key);
    if (known?.others.every((other, index) => isSame(other, others[index]))) return known.answer as Answer;
    const answer = workOut(whole, ...others);
    learn(answer, whole, ...others);
    return answer;
  };
  return Object.assign(ask, { learn });
}

/**
 * The answers for all records of a list. After a change only the changed records are asked again; if they say the
 * same, it stays the very same list of answers, and all that is remembered of that list stands.
 */
export const ofEach = <Item, Answer>(workOut: (item: Item) => Answer) =>
  remembered(
    (items: readonly Item[]): readonly Answer[] => items.map((item) => workOut(item)),
    (answers, items, changed) => {
      const next = [...answers];
      for (const index of changed) next[index] = workOut(items[index]!);
      return changed.every((index) => isSame(next[index], answers[index])) ? answers : next;
    },
  );

/** Hears of each change, in these entries only: what outlives it is then known of `after` too. */
export function follow<Whole extends object>(before: Whole, after: Whole, changed: Changed<Whole>): Whole {
  for (const [key, afterChange] of outliving) {
    const known = recall(before, key);
    const answer = known && afterChange(known.answer as never, after as never, changed as never);
    if (answer !== undefined) keep(after, key, { ...known!, answer });
  }
  return after;
}

/** Has something worked out that will be asked for soon. */
export const prepare = <Asked extends readonly unknown[]>(
  ask: (...asked: Asked) => unknown,
  ...asked: Asked
): void => void ask(...asked);

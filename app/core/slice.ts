import type { Action, ActionType } from './actions';

/** `now` is the phone's time at which the action is taken, so that a slice needs no clock. */
export type Reducer<S> = (slice: S | undefined, action: Action, now: Date) => S;

export type Cases<S> = {
  readonly [K in ActionType]?: (slice: S, action: Action<K>, now: Date) => S;
};

export interface Slice<S> extends Reducer<S> {
  /** Rows for actions that nobody sends before the first picture stands. */
  addRows(cases: Cases<S>): void;
}

/** A slice as a table: an action without a row leaves the very same slice. */
export function slice<S>(initial: S, cases: Cases<S>): Slice<S> {
  const rows = new Map<string, (slice: S, action: Action, now: Date) => S>();
  const addRows = (cases: Cases<S>) => {
    for (const [type, row] of Object.entries(cases))
      rows.set(type, row as (slice: S, action: Action, now: Date) => S);
  };
  addRows(cases);
  const reduce: Reducer<S> = (current = initial, action, now) =>
    rows.get(action.type)?.(current, action, now) ?? current;
  return Object.assign(reduce, { addRows });
}

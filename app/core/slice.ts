import type { Action, ActionType } from './actions';

/** `now` is the phone's time at which the action is taken, so that a slice needs no clock. */
export type Reducer<S> = (slice: S | undefined, action: Action, now: Date) => S;

export type Cases<S> = {
  readonly [K in ActionType]?: (slice: S, action: Action<K>, now: Date) => S;
};

/** A slice as a table: an action without a row leaves the very same slice. */
export function slice<S>(initial: S, cases: Cases<S>): Reducer<S> {
  const rows = new Map(Object.entries(cases)) as Map<string, (slice: S, action: Action, now: Date) => S>;
  return (current = initial, action, now) => rows.get(action.type)?.(current, action, now) ?? current;
}

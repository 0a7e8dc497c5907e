import type { Action, ActionType } from './actions';
import { joinTables } from './tables';

/** `now` is the phone's time at which the action is taken, so that a slice needs no clock. */
export type Reducer<S> = (slice: S | undefined, action: Action, now: Date) => S;

export type Cases<S> = {
  readonly [K in ActionType]?: (slice: S, action: Action<K>, now: Date) => S;
};

/** A slice as one or more tables of rows: an action without a row leaves the very same slice. */
export function slice<S>(initial: S, ...tables: readonly Cases<S>[]): Reducer<S> {
  const rows = joinTables<(slice: S, action: never, now: Date) => S>(tables);
  return (current = initial, action, now) =>
    rows.get(action.type)?.(current, action as never, now) ?? current;
}

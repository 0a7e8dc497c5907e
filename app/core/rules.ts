import type { ActionType, Dispatchable } from './actions';
import type { RootState } from './state';

/** Makes the next thing to happen from the state in which its cause has been taken; nothing: skipped. */
export type FollowUp = (state: RootState) => Dispatchable | undefined | null | false;

/** What follows an action: always the same list, or one made from the state. */
export type FollowUpRule = readonly FollowUp[] | ((state: RootState) => readonly FollowUp[]);

export type FollowUps = { readonly [K in ActionType]?: FollowUpRule };

/** Joins the tables of several subjects; a type with two rows is a mistake. */
export function joinTables<Row>(
  tables: readonly { readonly [type: string]: Row | undefined }[],
): Map<string, Row> {
  const joined = new Map<string, Row>();
  for (const table of tables)
    for (const [type, row] of Object.entries(table)) {
      if (row === undefined) continue;
      if (joined.has(type)) throw new Error(`Two rules for ${type}`);
      joined.set(type, row);
    }
  return joined;
}

import type { FollowUp, FollowUpRule, FollowUps } from './rules';
import { joinTables } from './tables';
import type { Handler } from './tools';

/** After an action has been taken, dispatches what the rules name for it, one after the other. */
export function followUpHandler(tables: readonly FollowUps[]): Handler {
  const rules = joinTables<FollowUpRule>(tables);
  return ({ dispatch, getState }) =>
    (next) =>
    (action) => {
      next(action);
      const rule = rules.get((action as { type?: string }).type ?? '');
      if (!rule) return;
      const state = getState();
      const list: readonly FollowUp[] = typeof rule === 'function' ? rule(state, action as never) : rule;
      for (const create of list) {
        const followUp = create(state);
        if (followUp) dispatch(followUp);
      }
    };
}

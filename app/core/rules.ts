import type { Action, ActionType } from './actions';
import type { Dispatchable } from './tools';
import type { RootState } from './state';

/** Makes the next thing to happen from the state in which its cause has been taken; nothing: skipped. */
export type FollowUp = (state: RootState) => Dispatchable | undefined | null | false;

/** What follows an action: always the same list, or one made from the state and the action. */
export type FollowUpRule<Cause = never> =
  readonly FollowUp[] | ((state: RootState, action: Cause) => readonly FollowUp[]);

export type FollowUps = { readonly [K in ActionType]?: FollowUpRule<Action<K>> };

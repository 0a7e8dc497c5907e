import type { ActionType, Dispatchable } from './actions';
import type { RootState } from './state';

/** Makes the next thing to happen from the state in which its cause has been taken; nothing: skipped. */
export type FollowUp = (state: RootState) => Dispatchable | undefined | null | false;

/** What follows an action: always the same list, or one made from the state. */
export type FollowUpRule = readonly FollowUp[] | ((state: RootState) => readonly FollowUp[]);

export type FollowUps = { readonly [K in ActionType]?: FollowUpRule };

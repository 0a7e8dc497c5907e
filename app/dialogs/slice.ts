import type { Action } from '../core/actions';
import { slice, type Cases } from '../core/slice';
import { actionToModalType, type ModalSlot } from './types';

const none: ModalSlot = { currentModal: null, data: {} };

const openings = Object.fromEntries(
  Object.entries(actionToModalType).map(([type, currentModal]) => [
    type,
    (_slot: ModalSlot, { payload }: Action) => ({ currentModal, data: payload }) as ModalSlot,
  ]),
) as Cases<ModalSlot>;

export const modal = slice<ModalSlot>(none, {
  ...openings,
  HIDE_MODAL: () => none,
  USER_PRE_LOGOUT_COMPLETED: () => none,
});

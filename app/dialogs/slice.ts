import type { Action } from '../core/actions';
import { slice, type Cases } from '../core/slice';
import type { RootState } from '../core/state';
import { actionToModalType, selfOpeningModals, type ModalType, type OpenModal } from './types';

type ModalState = RootState['modal'];

const none: ModalState = { currentModal: null, data: {}, waiting: [] };

const open =
  (type: ModalType) =>
  ({ waiting, ...slot }: ModalState, { payload }: Action): ModalState => {
    const opened = { currentModal: type, data: payload } as OpenModal;
    const others = waiting.filter(({ currentModal }) => currentModal !== type);
    const isTaken = slot.currentModal && slot.currentModal !== type;
    const mustWait = (isTaken && selfOpeningModals.has(type)) || (payload as { waits?: boolean })?.waits;
    return mustWait ? { ...slot, waiting: [...others, opened] } : { ...opened, waiting: others };
  };

const openings = Object.fromEntries(
  Object.entries(actionToModalType).map(([actionType, type]) => [actionType, open(type)]),
) as Cases<ModalState>;

/** Nobody need be asked for the password any more. */
const signedIn = ({ waiting, ...slot }: ModalState): ModalState => ({
  ...slot,
  waiting: waiting.filter(({ currentModal }) => currentModal !== 'MODAL_AUTHENTICATION_FAILED'),
});

export const modal = slice<ModalState>(none, {
  ...openings,
  // its data is new each time, by which one closing is told from the next
  HIDE_MODAL: (slot) => (slot.currentModal ? { ...none, data: {}, waiting: slot.waiting } : slot),
  OPEN_WAITING_MODAL: (_slot, { payload: { waiting, next = none } }) => ({
    ...next,
    waiting: waiting.filter((modal) => modal !== next),
  }),
  USER_LOGIN_SUCCESS: signedIn,
  USER_OAUTH_LOGIN_SUCCESS: signedIn,
  USER_PRE_LOGOUT_COMPLETED: () => none,
});

/*
 * Keeps the one dialog on screen, the dialogs that wait behind it and the sheets that are open.
 * Each action in actionToModalType gets a case made by open, which shows its dialog or lets it
 * wait. Hiding a dialog only empties the slot; a waiting one comes up through OPEN_WAITING_MODAL.
 * The dialog cases hand the sheets on unchanged, as these only decide whether a self-opening
 * dialog has to wait.
 */
import type { Action } from '../core/actions';
import { slice, type Cases } from '../core/slice';
import type { RootState } from '../core/state';
import { actionToModalType, selfOpeningModals, type ModalType, type OpenModal, type Sheet } from './types';

type ModalState = RootState['modal'];

const none: ModalState = { currentModal: null, data: {}, waiting: [], sheets: [] };

const open =
  (type: ModalType) =>
  ({ waiting, sheets, ...slot }: ModalState, { payload }: Action): ModalState => {
    const opened = { currentModal: type, data: payload } as OpenModal;
    // One dialog of a type waits at most: a newer one drops the older and goes to the end with its
    // own data.
    const others = waiting.filter(({ currentModal }) => currentModal !== type);
    // A dialog of the same type does not count as in the way, so its data is replaced on screen.
    const isTaken = (sheets.length > 0 || slot.currentModal) && slot.currentModal !== type;
    const mustWait = (isTaken && selfOpeningModals.has(type)) || (payload as { waits?: boolean })?.waits;
    return mustWait
      ? { ...slot, sheets, waiting: [...others, opened] }
      : { ...opened, sheets, waiting: others };
  };

const setSheet = (slot: ModalState, sheet: Sheet, isOpen: boolean): ModalState =>
  slot.sheets.includes(sheet) === isOpen
    ? slot
    : { ...slot, sheets: isOpen ? [...slot.sheets, sheet] : slot.sheets.filter((other) => other !== sheet) };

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
  HIDE_MODAL: (slot) => (slot.currentModal ? { ...slot, currentModal: null, data: {} } : slot),
  // The chosen dialog is told by identity: next has to be the object from waiting, since a copy
  // would be shown and go on waiting as well. Without next the slot becomes empty.
  OPEN_WAITING_MODAL: ({ sheets }, { payload: { waiting, next = none } }) => ({
    ...next,
    sheets,
    waiting: waiting.filter((modal) => modal !== next),
  }),
  MENU_SET_IS_OPEN: (slot, { payload }) => setSheet(slot, 'MENU', payload.isOpen),
  RESET_MENU: (slot) => setSheet(slot, 'MENU', false),
  SELECT_MENU_SET_IS_OPEN: (slot) => setSheet(slot, 'MENU', false),
  TOGGLE_FILTER_SORT_SHEET: (slot, { payload }) => setSheet(slot, 'FILTER_SORT', payload.isOpen),
  USER_LOGIN_SUCCESS: signedIn,
  USER_OAUTH_LOGIN_SUCCESS: signedIn,
  USER_LOGIN_CHANGE_SUCCESS: (slot, { payload }) => (payload.Success ? signedIn(slot) : slot),
  USER_PRE_LOGOUT_COMPLETED: ({ sheets }) => ({ ...none, sheets }),
});

import type { FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import type { FunctionAction } from '../core/tools';
import { openWaitingModal } from '../dialogs/actions';
import type { OpenModal } from '../dialogs/types';
import { findBook, getFile } from '../library/queries';

/** How long nothing must have been open, in ms: what closes a dialog or a sheet may just be opening another. */
const QUIET = 500;

/** Much may have happened while a dialog waited. */
function stillHolds({ currentModal, data }: OpenModal, { kidsMode, library, player }: RootState): boolean {
  switch (currentModal) {
    case 'MODAL_PLAYER_LISTENED':
      return !kidsMode.isActive && Boolean(findBook(library, data.bookId));
    case 'MODAL_DOWNLOAD_FILE': {
      const file = getFile(findBook(library, data.bookId), data.fileId);
      return !kidsMode.isActive && !player.playing && file !== undefined && !file.Downloaded;
    }
    case 'MODAL_PLUS_TIMER':
      return !player.playing && player.bookId !== null;
    case 'MODAL_RATE_APP':
      return !kidsMode.isActive; // the next synchronization asks again
    default:
      return true;
  }
}

const openWaitingLater: FunctionAction = (dispatch, getState, { phone }) => {
  const before = getState().modal.data;
  phone.clock.after(QUIET, () => {
    const state = getState();
    const { currentModal, data, sheets } = state.modal;
    if (currentModal || sheets.length || data !== before) return;
    const waiting = state.modal.waiting.filter((modal) => stillHolds(modal, state));
    // a child does not know the password
    const next = waiting.find(
      ({ currentModal }) => !state.kidsMode.isActive || currentModal !== 'MODAL_AUTHENTICATION_FAILED',
    );
    dispatch(openWaitingModal(waiting, next));
  });
};

const openWaiting = ({ modal }: RootState) =>
  !modal.currentModal && !modal.sheets.length && modal.waiting.length > 0 && openWaitingLater;

export const dialogsRules: FollowUps = {
  HIDE_MODAL: [openWaiting],
  EXIT_KIDS_MODE: [openWaiting],
  MENU_SET_IS_OPEN: [openWaiting],
  RESET_MENU: [openWaiting],
  SELECT_MENU_SET_IS_OPEN: [openWaiting],
  TOGGLE_FILTER_SORT_SHEET: [openWaiting],
};

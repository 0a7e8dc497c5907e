import type { FunctionAction } from '../core/actions';
import type { FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { openWaitingModal } from '../dialogs/actions';
import type { OpenModal } from '../dialogs/types';
import { findBook, getFile } from '../library/queries';

/** How long no dialog must have been open, in ms: what closes one may just be opening another. */
const QUIET = 500;

/** Much may have happened while a dialog waited. */
function stillHolds({ currentModal, data }: OpenModal, { kidsMode, library, player }: RootState): boolean {
  switch (currentModal) {
    case 'MODAL_PLAYER_LISTENED':
      return !kidsMode.isActive && Boolean(findBook(library, data.bookId));
    case 'MODAL_DOWNLOAD_FILE': {
      const file = getFile(findBook(library, data.bookId), data.fileId);
      return !player.playing && file !== undefined && !file.Downloaded;
    }
    case 'MODAL_PLUS_TIMER':
      return !player.playing && player.bookId !== null;
    default:
      return true;
  }
}

const openWaitingLater: FunctionAction = (dispatch, getState, { phone }) => {
  const closed = getState().modal.data;
  phone.clock.after(QUIET, () => {
    const state = getState();
    const { data, waiting } = state.modal;
    if (data === closed) dispatch(openWaitingModal(waiting.filter((modal) => stillHolds(modal, state))));
  });
};

export const dialogsRules: FollowUps = {
  HIDE_MODAL: [({ modal }) => modal.waiting.length > 0 && openWaitingLater],
};

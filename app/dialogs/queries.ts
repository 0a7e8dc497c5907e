import type { ModalSlot } from './types';

/** Whether the dialog on screen works with the book's tracks. */
export const isTrackDialogOf = (bookId: number, { currentModal, data }: ModalSlot): boolean =>
  (currentModal === 'MODAL_PLAYER_BOOKMARK' && data.book.Id === bookId) ||
  ((currentModal === 'MODAL_OPEN_FILES' ||
    currentModal === 'MODAL_DOWNLOAD_FILE' ||
    currentModal === 'MODAL_PLAYER_CONTINUE') &&
    data.bookId === bookId);

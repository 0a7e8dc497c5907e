/*
 * Ties each opening action to its dialog in one table and derives the dialog types from it, so a
 * dialog's data is typed as the payload of the action that opens it. ModalSlot adds the empty slot
 * to these, and the declaration at the end puts the whole into RootState, from which the slice
 * takes its state type. A new dialog therefore begins with a line in the table.
 */
import type { Actions, ActionType } from '../core/actions';

/** The dialog that each action opens. */
export const actionToModalType = {
  OPEN_BOOKMARKS: 'MODAL_PLAYER_BOOKMARK',
  OPEN_BOOK_FILES: 'MODAL_OPEN_FILES',
  DELETE_BOOK_FILE: 'MODAL_BOOK_FILE_DELETE',
  DELETE_BOOK_FILE_UP_TO: 'MODAL_BOOK_FILE_DELETE_UP_TO',
  DELETE_FILES_ARCHIVED: 'MODAL_DELETE_FILES_ARCHIVED',
  CONTINUE_FROM_POSITION: 'MODAL_PLAYER_CONTINUE',
  PLAY_FROM_START: 'MODAL_PLAYER_PLAY_FROM_START',
  DOWNLOAD_FILE_AND_PLAY: 'MODAL_DOWNLOAD_FILE',
  BOOK_LISTENED: 'MODAL_PLAYER_LISTENED',
  OPEN_SPEED: 'MODAL_PLAYER_SPEED',
  OPEN_TIMER: 'MODAL_PLAYER_TIMER',
  OPEN_EXCHANGE_FOR_CREDIT: 'MODAL_EXCHANGE_FOR_CREDIT',
  AUTHENTICATION_FAILED: 'MODAL_AUTHENTICATION_FAILED',
  OPEN_USER_LOGOUT: 'MODAL_USER_LOGOUT',
  OPEN_USER_DELETE: 'MODAL_USER_DELETE',
  OPEN_APP_RATING: 'MODAL_RATE_APP',
  OPEN_PLAYER_MENU: 'MODAL_PLAYER_MENU',
  OPEN_PLAYER_MENU_PODCAST: 'MODAL_PLAYER_MENU_PODCAST',
  OPEN_APP_DIAGNOSTICS: 'MODAL_APP_DIAGNOSTICS',
  OAUTH_LOGIN_IN_PROGRESS: 'MODAL_OAUTH_LOGIN',
  CONFIRM_USER: 'MODAL_USER_CONFIRM',
  DISPLAY_PLUS_TIMER: 'MODAL_PLUS_TIMER',
  OPEN_PODCAST_PLAYLIST: 'MODAL_PODCAST_PLAYLIST',
  OPEN_ADD_FOLDER: 'MODAL_ADD_FOLDER',
  OPEN_UPDATE_FOLDER: 'MODAL_UPDATE_FOLDER',
  ADD_OR_REMOVE_FOLDER_BOOKS: 'MODAL_ADD_OR_REMOVE_FOLDER_BOOKS',
  OPEN_SET_BOOK_FOLDERS: 'MODAL_SET_BOOK_FOLDERS',
  OPEN_ADD_BOOKS_TO_FOLDER: 'MODAL_ADD_BOOKS_TO_FOLDER',
  INITIATE_KIDS_MODE_PIN_SETUP: 'MODAL_KIDS_MODE_PIN_SETUP',
  ATTEMPT_EXIT_KIDS_MODE: 'MODAL_KIDS_MODE_PIN_ENTRY',
  HANDLE_KIDS_MODE_FORGOT_PIN: 'MODAL_KIDS_MODE_FORGOT_PIN',
  KIDS_MODE_ASK_PIN_SETUP: 'MODAL_KIDS_MODE_PIN_PROMPT',
  INITIATE_KIDS_MODE_PIN_CHANGE: 'MODAL_KIDS_MODE_CHANGE_PIN',
  KIDS_MODE_HANDLE_NO_CHILD_SUITABLE_BOOKS: 'MODAL_KIDS_MODE_NO_CHILD_SUITABLE_BOOKS',
} as const satisfies { readonly [K in ActionType]?: string };

type OpeningType = keyof typeof actionToModalType;
/**
 * Rests on "as const" above: without it the names would widen to string and currentModal could no
 * longer tell the dialogs apart.
 */
export type ModalType = (typeof actionToModalType)[OpeningType];

/** They come without being asked for: while another dialog or a sheet is open they wait. */
export const selfOpeningModals: ReadonlySet<ModalType> = new Set([
  'MODAL_AUTHENTICATION_FAILED',
  'MODAL_DOWNLOAD_FILE',
  'MODAL_PLAYER_LISTENED',
  'MODAL_PLUS_TIMER',
  'MODAL_RATE_APP',
]);

/** A dialog with what it was opened with. */
export type OpenModal = {
  /**
   * Mapping over the actions and then indexing by them gives a union with one member for each
   * action. A check of currentModal thus narrows data: for 'MODAL_PLAYER_BOOKMARK' it is the
   * payload of OPEN_BOOKMARKS.
   */
  [K in OpeningType]: {
    readonly currentModal: (typeof actionToModalType)[K];
    readonly data: Actions[K];
  };
}[OpeningType];

/** Those that are open. */
export type Sheet = 'MENU' | 'FILTER_SORT';

/** The one dialog on screen. */
export type ModalSlot =
  OpenModal | { readonly currentModal: null; readonly data: Readonly<Record<never, never>> };

/**
 * ModalData<'MODAL_DOWNLOAD_FILE'>, for example, is the payload of DOWNLOAD_FILE_AND_PLAY.
 */
export type ModalData<Type extends OpenModal['currentModal']> = Extract<
  OpenModal,
  { readonly currentModal: Type }
>['data'];

declare module '../core/state' {
  interface RootState {
    readonly modal: ModalSlot & { readonly waiting: readonly OpenModal[]; readonly sheets: readonly Sheet[] };
  }
}

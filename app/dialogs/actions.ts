/*
 * Adds the dialogs' action types, with what each carries, to the `Actions` interface of the core
 * module, where the language merges them with those of other subjects. A type marked `undefined`
 * carries nothing, and its creator passes only the name. The few creators at the end stand apart
 * from those in `creators.ts`, which rely on the same declarations, so a changed field here has to
 * be changed there too.
 */
import type { BookmarkRecord } from '../bookmarks/types';
import { action } from '../core/actions';
import type { BookRecord } from '../library/types';
import type { OpenModal } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

interface OfBook {
  readonly bookId: number;
}
interface TrackPlace extends OfBook {
  readonly fileId: number;
  readonly position: number; // seconds
}
/**
 * Carries a function, so such an action cannot go through JSON whole: `onChange` would be lost on
 * the way.
 */
interface TrackDeletion {
  readonly fileName: string;
  readonly onChange: () => void; // runs when the listener confirms
}
export type FolderChange = 'ADD_FOLDER' | 'ADD_BOOKS_TO_FOLDER' | 'DELETE_BOOKS_FROM_FOLDER';

declare module '../core/actions' {
  interface Actions {
    HIDE_MODAL: undefined;
    OPEN_WAITING_MODAL: { readonly waiting: readonly OpenModal[]; readonly next?: OpenModal };
    /**
     * The records themselves travel here, not just an id: what the dialog gets is what the caller
     * held when it made the action.
     */
    OPEN_BOOKMARKS: {
      readonly bookmarks: readonly BookmarkRecord[];
      readonly book: BookRecord;
      readonly onlyList: boolean;
    };
    OPEN_SPEED: undefined;
    OPEN_TIMER: undefined;
    OPEN_PLAYER_MENU: undefined;
    OPEN_PLAYER_MENU_PODCAST: undefined;
    OPEN_PODCAST_PLAYLIST: undefined;
    CONTINUE_FROM_POSITION: TrackPlace & { readonly device?: string };
    PLAY_FROM_START: OfBook;
    BOOK_LISTENED: OfBook;
    OPEN_BOOK_FILES: OfBook & { readonly scrollToFile?: boolean; readonly readOnly?: boolean };
    DOWNLOAD_FILE_AND_PLAY: TrackPlace;
    DELETE_BOOK_FILE: TrackDeletion;
    DELETE_BOOK_FILE_UP_TO: TrackDeletion;
    DELETE_FILES_ARCHIVED: OfBook & { readonly bookName: string; readonly filesCount: number };
    OPEN_EXCHANGE_FOR_CREDIT: OfBook & { readonly navigateToListenedModal?: boolean };
    OPEN_USER_LOGOUT: undefined;
    OPEN_USER_DELETE: undefined;
    OPEN_APP_RATING: undefined;
    OPEN_APP_DIAGNOSTICS: undefined;
    OAUTH_LOGIN_IN_PROGRESS: undefined;
    CONFIRM_USER: undefined;
    DISPLAY_PLUS_TIMER: undefined;
    OPEN_ADD_FOLDER: undefined;
    OPEN_UPDATE_FOLDER: undefined;
    /**
     * `payload` is one text with two meanings, so it must be chosen together with `actionType`;
     * the compiler does not notice a uid where a name belongs.
     */
    ADD_OR_REMOVE_FOLDER_BOOKS: {
      readonly title: string;
      readonly closeTitle: string;
      readonly actionType: FolderChange;
      readonly payload: string; // the folder's uid; the name of one that is to be made
    };
    OPEN_SET_BOOK_FOLDERS: undefined;
    OPEN_ADD_BOOKS_TO_FOLDER: undefined;
  }
}

/**
 * Closing makes room for a dialog that has been waiting: in the tests the next one stands there
 * within a second.
 */
export const hideModal = () => action('HIDE_MODAL');
/** Opens the first of them that need not wait any longer. */
export const openWaitingModal = (waiting: readonly OpenModal[], next: OpenModal | undefined) =>
  action('OPEN_WAITING_MODAL', { waiting, next });
export const oAuthLoginInProgress = () => action('OAUTH_LOGIN_IN_PROGRESS');

export const openAddFolder = () => action('OPEN_ADD_FOLDER');

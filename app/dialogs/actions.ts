import type { BookmarkRecord } from '../bookmarks/types';
import { action } from '../core/actions';
import type { BookRecord } from '../library/types';
import type { OpenModal } from './types';

interface OfBook {
  readonly bookId: number;
}
interface TrackPlace extends OfBook {
  readonly fileId: number;
  readonly position: number; // seconds
}
interface TrackDeletion {
  readonly fileName: string;
  readonly onChange: () => void; // runs when the listener confirms
}
type FolderChange = 'ADD_FOLDER' | 'ADD_BOOKS_TO_FOLDER' | 'DELETE_BOOKS_FROM_FOLDER';

declare module '../core/actions' {
  interface Actions {
    HIDE_MODAL: undefined;
    OPEN_WAITING_MODAL: { readonly waiting: readonly OpenModal[]; readonly next?: OpenModal };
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

/** Closes whatever dialog is open. */
export const hideModal = () => action('HIDE_MODAL');
/** Opens the first of them that need not wait any longer. */
export const openWaitingModal = (waiting: readonly OpenModal[], next: OpenModal | undefined) =>
  action('OPEN_WAITING_MODAL', { waiting, next });

export const openBookmarks = (bookmarks: readonly BookmarkRecord[], book: BookRecord, onlyList: boolean) =>
  action('OPEN_BOOKMARKS', { bookmarks, book, onlyList });
export const openSpeed = () => action('OPEN_SPEED');
export const openTimer = () => action('OPEN_TIMER');
export const openPlayerMenu = () => action('OPEN_PLAYER_MENU');
export const openPlayerMenuPodcast = () => action('OPEN_PLAYER_MENU_PODCAST');
export const openPodcastPlaylist = () => action('OPEN_PODCAST_PLAYLIST');

/** Offers the place at which another device has stopped. */
export const continueFromPosition = (bookId: number, fileId: number, position: number, device?: string) =>
  action('CONTINUE_FROM_POSITION', { bookId, fileId, position, device });
export const playFromStart = (bookId: number) => action('PLAY_FROM_START', { bookId });
export const bookListened = (bookId: number) => action('BOOK_LISTENED', { bookId });

/** The tracks of a book; `readOnly`: of the one that the catalog shows. */
export const openBookFiles = (bookId: number, scrollToFile?: boolean, readOnly?: boolean) =>
  action('OPEN_BOOK_FILES', { bookId, scrollToFile, readOnly });
export const downloadFileAndPlay = (bookId: number, fileId: number, position: number) =>
  action('DOWNLOAD_FILE_AND_PLAY', { bookId, fileId, position });
export const deleteBookFile = (fileName: string, onChange: () => void) =>
  action('DELETE_BOOK_FILE', { fileName, onChange });
export const deleteBookFileUpTo = (fileName: string, onChange: () => void) =>
  action('DELETE_BOOK_FILE_UP_TO', { fileName, onChange });
export const deleteFilesArchived = (bookId: number, bookName: string, filesCount: number) =>
  action('DELETE_FILES_ARCHIVED', { bookId, bookName, filesCount });
export const openExchangeForCredit = (bookId: number, navigateToListenedModal?: boolean) =>
  action('OPEN_EXCHANGE_FOR_CREDIT', { bookId, navigateToListenedModal });

export const openUserLogout = () => action('OPEN_USER_LOGOUT');
export const openUserDelete = () => action('OPEN_USER_DELETE');
export const openAppRating = () => action('OPEN_APP_RATING');
export const openAppDiagnostics = () => action('OPEN_APP_DIAGNOSTICS');
export const oAuthLoginInProgress = () => action('OAUTH_LOGIN_IN_PROGRESS');
export const confirmUser = () => action('CONFIRM_USER');
export const displayPlusTimer = () => action('DISPLAY_PLUS_TIMER');

export const openAddFolder = () => action('OPEN_ADD_FOLDER');
export const openUpdateFolder = () => action('OPEN_UPDATE_FOLDER');
/** All folders of the first selected book. */
export const openSetBookFolders = () => action('OPEN_SET_BOOK_FOLDERS');
/** One folder for all selected books. */
export const openAddBooksToFolder = () => action('OPEN_ADD_BOOKS_TO_FOLDER');
export const addOrRemoveFolderBooks = (
  title: string,
  closeTitle: string,
  actionType: FolderChange,
  payload: string,
) => action('ADD_OR_REMOVE_FOLDER_BOOKS', { title, closeTitle, actionType, payload });

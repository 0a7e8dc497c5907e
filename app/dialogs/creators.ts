/*
 * Turns positional arguments into the named fields that `./actions` declares for each type. A
 * creator only describes what is wanted: nothing opens until its result is dispatched, and even
 * then a dialog may have to wait for another to close.
 */
import type { BookmarkRecord } from '../bookmarks/types';
import { action } from '../core/actions';
import type { BookRecord } from '../library/types';
import type { FolderChange } from './actions';

/**
 * An empty list with `onlyList` false is how the tests open it for writing a note.
 */
export const openBookmarks = (bookmarks: readonly BookmarkRecord[], book: BookRecord, onlyList: boolean) =>
  action('OPEN_BOOKMARKS', { bookmarks, book, onlyList });
export const openSpeed = () => action('OPEN_SPEED');
/**
 * Asked for by the listener, so it goes ahead of dialogs that are still waiting; the tests rely on
 * this.
 */
export const openTimer = () => action('OPEN_TIMER');
export const openPlayerMenu = () => action('OPEN_PLAYER_MENU');
export const openPlayerMenuPodcast = () => action('OPEN_PLAYER_MENU_PODCAST');
export const openPodcastPlaylist = () => action('OPEN_PODCAST_PLAYLIST');

/** Offers the place at which another device has stopped. */
export const continueFromPosition = (bookId: number, fileId: number, position: number, device?: string) =>
  action('CONTINUE_FROM_POSITION', { bookId, fileId, position, device });
export const playFromStart = (bookId: number) => action('PLAY_FROM_START', { bookId });
/**
 * Does not interrupt: while a note is being written or the menu is open it waits, and it comes
 * once they have gone.
 */
export const bookListened = (bookId: number) => action('BOOK_LISTENED', { bookId });

/** The tracks of a book; `readOnly`: of the one that the catalog shows. */
export const openBookFiles = (bookId: number, scrollToFile?: boolean, readOnly?: boolean) =>
  action('OPEN_BOOK_FILES', { bookId, scrollToFile, readOnly });
/**
 * Three numbers in a row, which the compiler cannot tell apart when they are swapped: (3, 2, 0) is
 * book 3, file 2, from its first second.
 */
export const downloadFileAndPlay = (bookId: number, fileId: number, position: number) =>
  action('DOWNLOAD_FILE_AND_PLAY', { bookId, fileId, position });
export const deleteBookFile = (fileName: string, onChange: () => void) =>
  action('DELETE_BOOK_FILE', { fileName, onChange });
/**
 * The payload has the same shape as that of `deleteBookFile`; only the action type tells the two
 * apart.
 */
export const deleteBookFileUpTo = (fileName: string, onChange: () => void) =>
  action('DELETE_BOOK_FILE_UP_TO', { fileName, onChange });
export const deleteFilesArchived = (bookId: number, bookName: string, filesCount: number) =>
  action('DELETE_FILES_ARCHIVED', { bookId, bookName, filesCount });
/**
 * A flag that is left out is still handed on as a key with the value undefined, so a reader must
 * look at its value and not at whether the key exists.
 */
export const openExchangeForCredit = (bookId: number, navigateToListenedModal?: boolean) =>
  action('OPEN_EXCHANGE_FOR_CREDIT', { bookId, navigateToListenedModal });

export const openUserLogout = () => action('OPEN_USER_LOGOUT');
export const openUserDelete = () => action('OPEN_USER_DELETE');
export const openAppRating = () => action('OPEN_APP_RATING');
export const openAppDiagnostics = () => action('OPEN_APP_DIAGNOSTICS');
export const confirmUser = () => action('CONFIRM_USER');
export const displayPlusTimer = () => action('DISPLAY_PLUS_TIMER');
export const openUpdateFolder = () => action('OPEN_UPDATE_FOLDER');
/**
 * `title`, `closeTitle` and `payload` are all plain texts, so their order is on the caller; only
 * `actionType` is checked against fixed words.
 */
export const addOrRemoveFolderBooks = (
  title: string,
  closeTitle: string,
  actionType: FolderChange,
  payload: string,
) => action('ADD_OR_REMOVE_FOLDER_BOOKS', { title, closeTitle, actionType, payload });

/** All folders of the first selected book. */
export const openSetBookFolders = () => action('OPEN_SET_BOOK_FOLDERS');

// Nobody calls these at present.
/** One folder for all selected books. */
export const openAddBooksToFolder = () => action('OPEN_ADD_BOOKS_TO_FOLDER');

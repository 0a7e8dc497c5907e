import { command } from '../core/actions';
import type { RemovedBookRecord, RemovedFilesRecord } from '../library/types';

declare module '../core/actions' {
  interface Commands {
    REMOVE_FILES_BEFORE_LOGOUT: undefined;
    DELETE_REMOVED_BOOKS_FILES: {
      readonly removedBooks: readonly RemovedBookRecord[];
      readonly removedFilesFromBooks: readonly RemovedFilesRecord[];
    };
  }
}

/** Clears the phone of what belongs to the listener who signs out, then ends the session. */
export const removeFilesBeforeLogout = () => command('storage', 'REMOVE_FILES_BEFORE_LOGOUT');
/** Deletes what is left of books and tracks that the store no longer lists. */
export const deleteRemovedBooksFiles = (
  removedBooks: readonly RemovedBookRecord[],
  removedFilesFromBooks: readonly RemovedFilesRecord[],
) => command('storage', 'DELETE_REMOVED_BOOKS_FILES', { removedBooks, removedFilesFromBooks });

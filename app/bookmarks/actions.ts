import { action, request, type FunctionAction } from '../core/actions';
import { uniqueId } from '../core/identifiers';
import { aList } from '../core/reading';
import { getBookmarksForSync } from './queries';
import { aBookmark } from './reading';
import type { BookmarkAnswer, SentBookmark } from './types';

declare module '../core/actions' {
  interface Actions {
    ADD_BOOKMARK: {
      readonly uid: string;
      readonly bookId: number | null;
      readonly fileId: number | null;
      readonly position: number;
      readonly note: string;
    };
    DELETE_BOOKMARK: { readonly uid: string };
    SET_BOOKMARK_POSITION: { readonly position: number };
    SET_CURRENT_BOOKMARK: { readonly uid: string };
    CLEAR_CURRENT_BOOKMARK: undefined;
    SYNC_BOOKMARKS_START: undefined;
    SYNC_BOOKMARKS_SUCCESS: readonly BookmarkAnswer[];
    SYNC_BOOKMARKS_FAILURE: Failure;
  }
  interface RequestBodies {
    SYNC_BOOKMARKS_SUCCESS: readonly SentBookmark[];
  }
}

/** Marks a place; with no track loaded there is nothing to mark. */
export const addBookmark =
  (bookId: number | null, fileId: number | null, position: number, note: string): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(action('ADD_BOOKMARK', { uid: uniqueId(phone.chance), bookId, fileId, position, note }));
export const deleteBookmark = (uid: string) => action('DELETE_BOOKMARK', { uid });
export const setBookmarkPosition = (position: number) => action('SET_BOOKMARK_POSITION', { position });
export const setCurrentBookmark = (uid: string) => action('SET_CURRENT_BOOKMARK', { uid });
export const clearCurrentBookmark = () => action('CLEAR_CURRENT_BOOKMARK');

/** Tells the store what it has not confirmed yet; while something like it is out, the next time does. */
export const syncBookmarks =
  (): FunctionAction =>
  (dispatch, getState, { phone }) => {
    const { bookmark, synchronization } = getState();
    if (bookmark.bookmarksSyncing || synchronization.syncing) return;
    dispatch(
      request('SYNC_BOOKMARKS', {
        url: '/bookmarks',
        method: 'put',
        body: getBookmarksForSync(bookmark.bookmarks, new Date(phone.clock.now())),
        read: aList(aBookmark),
      }),
    );
  };

import { request, REQUEST_LIMIT } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { aList } from '../core/reading';
import { getBookmarksForSync } from './queries';
import { aBookmark } from './reading';
import type { BookmarkAnswer, SentBookmark } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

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
        limit: REQUEST_LIMIT,
        read: aList(aBookmark),
      }),
    );
  };

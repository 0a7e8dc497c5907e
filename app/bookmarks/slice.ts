import { slice } from '../core/slice';
import { mergeFetchedAndSyncedBookmarks, mergeSyncedBookmarks, parseBookmarksDate } from './records';
import type { BookmarkState } from './types';

const initial: BookmarkState = { bookmarks: [], bookmarkPosition: 0, currentBookmark: null };

export const bookmark = slice<BookmarkState>(initial, {
  APP_STARTED: (state, { payload }) => ({ ...state, bookmarks: parseBookmarksDate(payload.bookmarks) }),
  // those that the store does not have yet would never come back
  RESET_APP: ({ bookmarks }) => ({ ...initial, bookmarks: bookmarks.filter(({ Synced }) => !Synced) }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  ADD_BOOKMARK: (state, { payload: { uid, bookId, fileId, position, note } }, now) =>
    bookId && fileId
      ? {
          ...state,
          bookmarks: [
            ...state.bookmarks,
            {
              Uid: uid,
              BookId: bookId,
              FileId: fileId,
              Position: Math.floor(position),
              Note: note,
              Created: now,
              Synced: false,
            },
          ],
        }
      : state,
  DELETE_BOOKMARK: (state, { payload: { uid } }, now) => ({
    ...state,
    bookmarks: state.bookmarks.map((record) =>
      record.Uid === uid ? { ...record, Deleted: now, Synced: false } : record,
    ),
  }),
  SET_BOOKMARK_POSITION: (state, { payload: { position } }) => ({ ...state, bookmarkPosition: position }),
  SET_CURRENT_BOOKMARK: (state, { payload: { uid } }) => ({
    ...state,
    currentBookmark: state.bookmarks.find(({ Uid }) => Uid === uid) ?? null,
  }),
  CLEAR_CURRENT_BOOKMARK: (state) => ({ ...state, currentBookmark: null }),

  SYNC_BOOKMARKS_START: (state) => ({ ...state, bookmarksSyncing: true }),
  SYNC_BOOKMARKS_SUCCESS: (state, { payload, meta }, now) => ({
    ...state,
    bookmarksSyncing: false,
    bookmarks: mergeSyncedBookmarks(state.bookmarks, payload, meta?.body, now),
  }),
  SYNC_BOOKMARKS_FAILURE: (state) => ({ ...state, bookmarksSyncing: false }),
  SYNCHRONIZATION_SUCCESS: (state, { payload: { Fetch, Sync }, meta }, now) => ({
    ...state,
    bookmarks: mergeFetchedAndSyncedBookmarks(
      state.bookmarks,
      Fetch?.Bookmarks,
      Sync?.Bookmarks,
      meta?.body?.Sync.Bookmarks,
      now,
    ),
  }),
});

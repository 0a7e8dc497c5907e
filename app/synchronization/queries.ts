import { getBookmarksForFetch, getBookmarksForSync } from '../bookmarks/queries';
import type { RootState } from '../core/state';
import { getArchivedBooks, getListenedBooks } from '../library/queries';
import { getMessagesForFetch, getMessagesForSync } from '../messages/queries';
import { getListensDataForSync } from '../playback/queries';
import { getPlusSeconds } from '../subscription/queries';
import { formatDate } from '../words/dates';
import type { SyncRequestBody } from './types';

/** Whether the store is being asked, or its answer still has to be taken over. */
export const isNewsComing = ({ synchronization, library }: RootState): boolean =>
  Boolean(synchronization.syncing) || library.merging;

/** Whether the listener sees that. */
export const isNewsAnnounced = (state: RootState): boolean =>
  isNewsComing(state) && !state.synchronization.isSilent;

/** Whether a notice tells that the library has been taken over, or could not be. */
export const isMergeTold = ({ synchronization, notification }: RootState): boolean =>
  !synchronization.isSilent || notification.current?.translation === 'messageSynchronizationProgress';

/**
 * Whether the sign above the library's list tells of it. It moves the list down, so it comes only when the
 * listener has asked there, or while there is no list.
 */
export const isRefreshShown = (state: RootState): boolean =>
  isNewsAnnounced(state) && (state.library.isRefreshing || !state.library.groups.length);

/**
 * Everything that the store has not been told yet. A list whose own upload runs is left out, unless
 * `complete` asks for it all the same: before a logout nobody sends it again.
 */
export function getSyncData(state: RootState, complete: boolean, now: Date): SyncRequestBody {
  const { app, bookmark, library, message, player, plus } = state;
  return {
    Fetch: {
      Messages: getMessagesForFetch(message.messages),
      Bookmarks: getBookmarksForFetch(bookmark.bookmarks),
      Books: [],
      IncludeFilesForArchived: app.booksJsonIsEmpty,
    },
    Sync: {
      Listen: {
        Sync: formatDate(now),
        Listens: player.listensSyncing && !complete ? [] : getListensDataForSync(player.listensData),
        PlusSeconds: getPlusSeconds(plus),
      },
      Messages: message.messagesSyncing && !complete ? [] : getMessagesForSync(message.messages),
      Bookmarks: bookmark.bookmarksSyncing && !complete ? [] : getBookmarksForSync(bookmark.bookmarks, now),
      ListenedBooks: getListenedBooks(library.books),
      ArchivedBooks: getArchivedBooks(library.books),
    },
  };
}

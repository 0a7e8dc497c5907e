import type { BookmarkRecord } from '../bookmarks/types';
import { command } from '../core/actions';

/** Where the share button stands: its book is the library's, or the one that the catalog shows. */
export type ShareSource = 'LIBRARY' | 'CATALOG';

declare module '../core/actions' {
  interface Commands {
    SHARE_BOOK: { readonly bookId: number; readonly source: ShareSource };
    SHARE_BOOKMARKS: { readonly bookId: number; readonly bookmarks: readonly BookmarkRecord[] };
  }
}

export const shareBook = (bookId: number, source: ShareSource) =>
  command('share', 'SHARE_BOOK', { bookId, source });
/** Hands the bookmarks of a book on as a text file. */
export const shareBookmarks = (bookId: number, bookmarks: readonly BookmarkRecord[]) =>
  command('share', 'SHARE_BOOKMARKS', { bookId, bookmarks });

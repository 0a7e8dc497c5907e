import { command } from '../core/actions';

/** Where the share button stands: its book is the library's, or the one that the catalog shows. */
export type ShareSource = 'LIBRARY' | 'CATALOG';

declare module '../core/actions' {
  interface Commands {
    SHARE_BOOK: { readonly bookId: number; readonly source: ShareSource };
  }
}

export const shareBook = (bookId: number, source: ShareSource) =>
  command('share', 'SHARE_BOOK', { bookId, source });

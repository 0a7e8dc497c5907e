import type { LibraryState } from '../types';

/** No answer of the store waits to be merged, and nobody for it. */
export const nothingWaits = {
  isRefreshing: false,
  savedServerBooksAfterSync: false,
  serverBooks: [],
  serverPodcasts: null,
  archivedBooks: [],
  listenedBooks: [],
} satisfies Partial<LibraryState>;

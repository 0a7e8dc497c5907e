import type { LibraryState } from './types';

/** No answer of the store waits to be merged. */
export const nothingWaits = {
  savedServerBooksAfterSync: false,
  serverBooks: [],
  serverPodcasts: null,
  archivedBooks: [],
  listenedBooks: [],
} satisfies Partial<LibraryState>;

export const libraryTabType = {
  INFO: 'INFO',
  EPISODES: 'EPISODES',
  FOLDERS: 'FOLDERS',
  ALL: 'ALL',
} as const;
export type LibraryTab = (typeof libraryTabType)[keyof typeof libraryTabType];

export const viewTypes = { LIST_VIEW: 'LIST_VIEW', GRID_VIEW: 'GRID_VIEW' } as const;

/** How many books the short lists show at most, and from how many on a list can be searched. */
export const booksLimit = {
  PARTIALLY_DOWNLOADED_BOOKS_LIMIT: 10,
  PREVIOUSLY_PLAYED_BOOKS_LIMIT: 10,
  RECENTLY_PURCHASED_BOOKS_LIMIT: 5,
  MIN_BOOKS_FOR_SEARCH: 10,
} as const;

/** What the progress line of a book tells. */
export const bookTextProgressType = {
  BOOK_TEXT_PROGRESS_REMAINING_DOWNLOADED: 'RD',
  BOOK_TEXT_PROGRESS_REMAINING: 'R',
  BOOK_TEXT_PROGRESS_DOWNLOADED: 'D',
  BOOK_TEXT_PROGRESS_LISTENED: 'L',
} as const;

export const libraryFilterType = {
  FULL: 'U',
  ALL: 'A', // unfinished
  DOWNLOADED: 'D',
  LISTENED: 'L', // being listened to
  FINISHED: 'F',
  ARCHIVED: 'R',
  SAMPLES: 'S',
  PLUS: 'P',
  KIDS: 'KIDS',
} as const;

export const librarySortType = {
  NAME: 'N',
  AUTHOR: 'A',
  NARRATOR: 'T',
  REMAINING_LENGTH: 'R',
  LENGTH: 'L',
  PURCHASE: 'P',
} as const;

export const LIBRARY_TYPE_BOOK = 'Book';
export const LIBRARY_TYPE_PODCAST = 'Podcast';

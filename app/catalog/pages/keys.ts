type Id = number | undefined;

/** The names under which the requests of the catalog's pages run, fail and are cancelled. */
export const catalogKeys = {
  home: 'CATALOG',
  book: (id: Id) => `Book${id}`,
  externalReviews: (bookId: Id) => `BookREVIEW${bookId}`,
  userReviews: (bookId: Id) => `BOOK_REVIEWS${bookId}`,
  ownReview: (bookId: Id) => `REVIEW${bookId}`,
  sentReview: (bookId: Id) => `REVIEW_BOOK${bookId}`,
  collection: (type: string | undefined) => `${type}`,
  category: (type: string | undefined, id: Id) => `${type}${id}`,
  podcasts: 'Podcasts',
  podcastCategory: (id: Id) => `PodcastCategory${id}`,
  podcast: (id: Id) => `Podcast${id}`,
  subscription: (podcastId: Id) => `Subscription${podcastId}`,
  episode: (id: Id) => `Episode${id}`, // nothing is loaded for its page
  plus: 'PLUS_DETAIL',
  club: 'CLUB_DETAIL',
  facets: 'ADVANCED_SEARCH',
  search: 'ADVANCED_SEARCH_RESULTS', // one for all: only what is ticked now counts
} as const;

import type { Action } from '../core/actions';
import type { Cases } from '../core/slice';
import type { CatalogBookRecord } from '../server/types';
import { getAverageRating } from './books';
import { catalogKeys } from './pages/keys';
import { ended, failed, getSuccessProps, started, without } from './pages/marks';
import type { CatalogState, ReviewDraft } from './types';
import { changeBook, changePages, emptyReview } from './pages/wayBack';

/** A book of its own page as a list shows it. */
const toCard = (book: CatalogBookRecord): CatalogBookRecord => ({
  ...book,
  Rating: getAverageRating([
    book.TotalOverallRating ?? 0,
    book.TotalPerformanceRating ?? 0,
    book.TotalStoryRating ?? 0,
  ]),
  RatingCount: book.TotalOverallRatingCount ?? book.RatingCount,
});

/** A wishlist on the way back is right without being loaded again. */
function setInWishlist(
  catalog: CatalogState,
  { payload: { Id, InWishlist = false } }: Action<'ADD_TO_WISHLIST_SUCCESS' | 'REMOVE_FROM_WISHLIST_SUCCESS'>,
): CatalogState {
  const changed = changeBook(catalog, Id, { InWishlist });
  const { selectedBook: book } = changed;
  const added = InWishlist && book.Id === Id ? [toCard(book as CatalogBookRecord)] : [];
  if (InWishlist && !added.length) return changed;
  return changePages(changed, 'selectedCategory', (list) => {
    if (list.Type !== 'Wishlist' || !list.Books) return list;
    const others = list.Books.Items.filter((item) => item.Id !== Id);
    return { ...list, Books: { ...list.Books, Items: [...added, ...others] } };
  });
}

/** What the listener thinks of a book: stars, a review, votes on those of others, the wishlist. */
export const reviewCases: Cases<CatalogState> = {
  // answers to a rating change nothing here: another book may be rated by now
  OPEN_RATING: (catalog, { payload }) => ({ ...catalog, rating: payload }),

  OPEN_REVIEW: (catalog, { payload }) => ({
    ...catalog,
    ...getSuccessProps(catalog, { meta: { key: catalogKeys.ownReview(payload.bookId) } }), // loaded anew
    review: { ...emptyReview, ...payload },
  }),
  CATALOG_SET_REVIEW_STATE(catalog, { payload: { key, value } }) {
    const { review, drafts } = catalog;
    const change = <T extends ReviewDraft>(held: T): T => ({
      ...held,
      [key]: key === 'Rates' ? { ...held.Rates, ...value } : value,
    });
    const sent = catalogKeys.sentReview(review.bookId);
    return { ...catalog, review: change(review), drafts: { ...drafts, [sent]: change(drafts[sent] ?? {}) } };
  },
  FETCH_REVIEW_START: started,
  FETCH_REVIEW_SUCCESS(catalog, action) {
    const { payload: told, meta } = action;
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    if (catalog.review.bookId !== meta?.body?.bookId) return ended;
    const { Title, Overall, Performance, Story } = told;
    const AlreadyRated = Boolean(Title && Overall && Performance && Story);
    const draft = AlreadyRated ? {} : catalog.drafts[catalogKeys.sentReview(catalog.review.bookId)];
    const Rates = { overall: Overall, performance: Performance, story: Story, ...draft?.Rates };
    return { ...ended, review: { ...catalog.review, ...told, ...draft, AlreadyRated, Rates } };
  },
  FETCH_REVIEW_FAILURE: failed,

  REVIEW_BOOK_START: (catalog, action) => ({
    ...started(catalog, action),
    drafts: { [action.meta?.key ?? '']: {}, ...catalog.drafts },
  }),
  REVIEW_BOOK_SUCCESS(catalog, action) {
    const { review, drafts } = catalog;
    const { BookId, Errors = null } = action.payload;
    const next = ended(catalog, action);
    return {
      ...next,
      drafts: Errors ? drafts : without(drafts, catalogKeys.sentReview(BookId)),
      review: review.bookId === BookId ? { ...review, success: !Errors, errors: Errors } : review,
    };
  },
  REVIEW_BOOK_FAILURE: ended,

  VOTE_ON_BOOK_REVIEW_SUCCESS(catalog, { payload: review }) {
    const { Id, UserReviews } = catalog.selectedBook;
    if (Id !== review.BookId || !UserReviews?.Ratings) return catalog;
    const Ratings = UserReviews.Ratings.map((held) => (held.Id === review.Id ? review : held));
    return changeBook(catalog, Id, { UserReviews: { ...UserReviews, Ratings } });
  },

  ADD_TO_WISHLIST_SUCCESS: (catalog, action) => ({
    ...setInWishlist(catalog, action),
    addedToWishlist: action.payload.InWishlist === true,
  }),
  REMOVE_FROM_WISHLIST_SUCCESS: setInWishlist,
  GET_SAMPLE_SUCCESS: (catalog, { payload: { Success = false, Id } }) => ({
    ...(Success ? changeBook(catalog, Id, { IsSample: true }) : catalog),
    sampleAdded: Success,
  }),
  ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: (catalog, { payload: { Success }, meta }) =>
    Success ? changeBook(catalog, meta?.body?.BookId, { IsPlus: true }) : catalog,
  REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: (catalog, { payload: { Success }, meta }) =>
    Success ? changeBook(catalog, meta?.body?.BookId, { IsPlus: false }) : catalog,
};

import type { Action } from '../core/actions';
import type { Cases } from '../core/slice';
import { getAverageRating } from './books';
import { catalogKeys } from './keys';
import { getFailureProps, getSuccessProps, started } from './marks';
import type { CatalogBookRecord, CatalogState } from './types';
import { changeBook, changePages, emptyReview } from './wayBack';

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
  CATALOG_SET_REVIEW_STATE: (catalog, { payload: { key, value } }) => ({
    ...catalog,
    review: { ...catalog.review, [key]: value },
  }),
  FETCH_REVIEW_START: started,
  FETCH_REVIEW_SUCCESS(catalog, action) {
    const { payload: told, meta } = action;
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    if (catalog.review.bookId !== meta?.body?.bookId) return ended;
    const { Title, Overall, Performance, Story } = told;
    return {
      ...ended,
      review: {
        ...catalog.review,
        ...told,
        AlreadyRated: Boolean(Title && Overall && Performance && Story),
        Rates: { overall: Overall, performance: Performance, story: Story },
      },
    };
  },
  FETCH_REVIEW_FAILURE: (catalog, action) => ({ ...catalog, ...getFailureProps(catalog, action, true) }),

  REVIEW_BOOK_START: started,
  REVIEW_BOOK_SUCCESS(catalog, action) {
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    const { review } = catalog;
    if (action.meta?.key !== catalogKeys.sentReview(review.bookId)) return ended;
    const { Errors = null } = action.payload;
    return { ...ended, review: { ...review, success: !Errors, errors: Errors } };
  },
  REVIEW_BOOK_FAILURE: (catalog, action) => ({ ...catalog, ...getSuccessProps(catalog, action) }),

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
};

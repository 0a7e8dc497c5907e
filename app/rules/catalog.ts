import {
  catalogResetBook,
  catalogResetCategoryBooks,
  catalogResetPodcast,
  catalogResetPodcastCategoryPodcasts,
  fetchBook,
  mobilePurchaseOpenCreditCardDialog,
  purchaseEnded,
  searchThrottling,
} from '../catalog/actions';
import { catalogKeys } from '../catalog/pages/keys';
import { categoryTypeToSubsection, collectionTypeToSubsection } from '../catalog/pages/kinds';
import { loadCategory, loadPodcastCategory, searchByFacets } from '../catalog/pages/loading';
import { isOwned } from '../catalog/buying/queries';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { libraryExpect } from '../library/actions';
import { findBook } from '../library/queries';
import { navigateToSection, navigateToSubsection, scrollBackTo, scrollToTop } from '../navigation/actions';
import { errorNotice, failureNotice, spinnerNotice, successNotice, warningNotice } from '../notices/actions';
import { isRefusal } from '../server/refusals';
import { synchronize } from '../synchronization/actions';
import { expectUnlessRefused, lookUnlessRefused } from './expecting';

const toTop = () => scrollToTop('CATALOG');

/** The store does not sell a title again that was bought elsewhere: then its page and the library are outdated. */
const lookAgain = (bookId: number | undefined): readonly FollowUp[] =>
  bookId ? [() => fetchBook(bookId), () => synchronize({ isSilent: true })] : [];

/** After a change that the store has taken: what it is about to tell of the book is older. */
export const fetchBookAgain =
  (bookId = 0): FollowUp =>
  ({ catalog }) =>
    catalog.fetching[catalogKeys.book(bookId)] && fetchBook(bookId);

const loadBooksAnew: readonly FollowUp[] = [
  ({ catalog: { selectedCategory } }) =>
    catalogResetCategoryBooks(selectedCategory.Id, selectedCategory.Type),
  (state) => loadCategory(state),
  toTop,
];
const exchangeFailed = () => errorNotice('exchangingForCreditFailure', 3000);
const sampleFailed = () => errorNotice('catalogSampleFailure', 3000);
const searchAnew: FollowUp = (state) => searchByFacets(state);

/** The library now shows how purchases have ended that nobody knew the end of. */
export function getPurchaseEnds(state: RootState): readonly FollowUp[] {
  return Object.entries(state.catalog.purchasing).flatMap(([id, { road, stage }]) => {
    if (stage !== 'TOLD') return [];
    const bookId = Number(id);
    const isBought = isOwned(state, bookId);
    const isByCard = road === 'CARD';
    return [
      () => purchaseEnded(bookId, isBought),
      () =>
        isBought
          ? successNotice(isByCard ? 'catalogMobileOrderSuccess' : 'exchangingForCreditSuccess')
          : !isByCard && errorNotice('exchangingForCreditFailure', 3000),
    ];
  });
}

export const catalogRules: FollowUps = {
  // another book may be rated by now
  RATE_BOOK_SUCCESS({ library }, { meta }) {
    const { id, section } = meta?.body ?? {};
    const bookId = section === 'CATALOG' ? id : findBook(library, id)?.Id;
    return bookId ? [() => fetchBook(bookId)] : [];
  },

  // with it come the listener's stars, and that there is a review
  REVIEW_BOOK_SUCCESS: (_state, { payload: { BookId, Errors } }) => (Errors ? [] : [() => fetchBook(BookId)]),
  // whoever has signed out has no draft any more
  REVIEW_BOOK_FAILURE: ({ catalog }, { meta }) => (catalog.drafts[meta?.key ?? ''] ? [failureNotice] : []),

  EXCHANGE_FOR_CREDIT_START: [() => spinnerNotice('exchangingForCreditProgress')],
  EXCHANGE_FOR_CREDIT_SUCCESS: ({ catalog }, { meta }) =>
    catalog.exchangedForCredit
      ? [() => successNotice('exchangingForCreditSuccess'), () => libraryExpect(meta?.body?.bookId)]
      : [exchangeFailed, ...lookAgain(meta?.body?.bookId)],
  EXCHANGE_FOR_CREDIT_FAILURE({ catalog: { exchangedForCredit } }, { meta }) {
    if (exchangedForCredit === undefined) return [];
    return exchangedForCredit === null
      ? [() => warningNotice('catalogMobileOrderExited', 5000), () => libraryExpect()]
      : [exchangeFailed, ...lookAgain(meta?.body?.bookId)];
  },

  ADD_TO_WISHLIST_START: [() => spinnerNotice('addingToWishlistProgress')],
  ADD_TO_WISHLIST_SUCCESS: (_state, { payload }) => [
    ({ catalog }) =>
      catalog.addedToWishlist
        ? successNotice('addingToWishlistSuccess')
        : errorNotice('addingToWishlistFailure', 3000),
    fetchBookAgain(payload.Id),
  ],
  ADD_TO_WISHLIST_FAILURE: [() => errorNotice('addingToWishlistFailure', 3000)],
  REMOVE_FROM_WISHLIST_SUCCESS: (_state, { payload }) => [fetchBookAgain(payload.Id)],

  GET_SAMPLE_START: [() => spinnerNotice('catalogSampleProgress')],
  GET_SAMPLE_SUCCESS: ({ catalog }, { payload }) =>
    catalog.sampleAdded
      ? [
          () => successNotice('catalogSampleSuccess'),
          () => libraryExpect(payload.Id, 'SAMPLE'),
          fetchBookAgain(payload.Id),
        ]
      : [sampleFailed],
  GET_SAMPLE_FAILURE: (_state, { payload }) => [sampleFailed, expectUnlessRefused(payload)],

  PODCAST_SUBSCRIPTION_SUCCESS: [() => synchronize()],
  PODCAST_SUBSCRIPTION_FAILURE: (_state, { payload }) => [lookUnlessRefused(payload)],

  MOBILE_PURCHASE_START: [() => spinnerNotice('catalogMobileOrderProgress')],
  MOBILE_PURCHASE_SUCCESS({ catalog: { mobilePurchase } }, { payload, meta }) {
    const { success, startUrl } = mobilePurchase;
    if (success && startUrl)
      return [
        () => successNotice('catalogMobileOrderCreated'),
        () => mobilePurchaseOpenCreditCardDialog(startUrl),
      ];
    return [
      () => errorNotice('catalogMobileOrderCreationFailure', 5000),
      ...(payload.Success ? [] : lookAgain(meta?.body?.bookId)),
    ];
  },
  MOBILE_PURCHASE_FAILURE: (_state, { payload: { error }, meta }) => [
    () => errorNotice('catalogMobileOrderCreationFailure', 3000),
    ...(isRefusal(error) ? lookAgain(meta?.body?.bookId) : []),
  ],
  MOBILE_PURCHASE_DONE: (_state, { payload: { bookId } }) => [
    () => successNotice('catalogMobileOrderSuccess'),
    () => libraryExpect(bookId),
  ],

  OPEN_RATING: [() => navigateToSubsection('CATALOG', 'RATING')],
  OPEN_REVIEW: [() => navigateToSubsection('CATALOG', 'REVIEW')],
  CATALOG_SET_SELECTED_BOOK: [() => navigateToSubsection('CATALOG', 'BOOK_DETAIL')],
  CATALOG_SET_SELECTED_COLLECTION: [
    ({ catalog }) =>
      navigateToSubsection('CATALOG', collectionTypeToSubsection[catalog.selectedCollection.Type ?? '']),
  ],
  CATALOG_SET_SELECTED_CATEGORY: [
    ({ catalog }) =>
      navigateToSubsection('CATALOG', categoryTypeToSubsection[catalog.selectedCategory.Type ?? '']),
  ],
  CATALOG_SET_SELECTED_PODCAST_CATEGORY: [() => navigateToSubsection('CATALOG', 'PODCASTS')],
  CATALOG_SET_SELECTED_PODCAST: [() => navigateToSubsection('CATALOG', 'PODCAST_DETAIL')],
  CATALOG_SET_SELECTED_EPISODE: [() => navigateToSubsection('CATALOG', 'EPISODE_DETAIL')],

  CATALOG_SLICE_FROM_HISTORY({ catalog }) {
    const subsection = catalog.currentItem?.subsection;
    return subsection
      ? [() => navigateToSubsection('CATALOG', subsection), () => scrollBackTo('CATALOG', subsection)]
      : [() => navigateToSection('CATALOG')];
  },
  CATALOG_CLEAR_HISTORY: [catalogResetBook, catalogResetPodcast],

  CATALOG_FILTER_CHANGE: loadBooksAnew,
  CATALOG_SORT_CHANGE: loadBooksAnew,
  CATALOG_PODCASTS_SORT_CHANGE: [
    ({ catalog }) => catalogResetPodcastCategoryPodcasts(catalog.selectedPodcastCategory.Id),
    (state) => loadPodcastCategory(state),
    toTop,
  ],

  CATALOG_SET_SEARCH_QUERY: [
    ({ catalog: { search } }) => search.query.length > 1 && searchThrottling(search.query),
  ],
  CATALOG_ADD_ACTIVE_FILTER_ITEM: [searchAnew],
  CATALOG_REMOVE_ACTIVE_FILTER_ITEM: [searchAnew],
  CATALOG_SEARCH_SORT_CHANGE: [searchAnew],
};

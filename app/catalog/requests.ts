import { request, type RequestAction } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { aList, aNumber, aRecord, aText } from '../core/reading';
import { anEpisode } from '../library/reading';
import { aBlock, aBookCard, aPodcastCard } from '../server/blocks';
import { aPage } from '../server/pages';
import type { CatalogPodcastRecord, CatalogReviewRecord, ExternalReviewRecord } from '../server/types';
import { catalogKeys } from './pages/keys';
import { collectionTypeToCategoryType } from './pages/kinds';
import { getPurchase, isOwned } from './buying/queries';
import { aCollection, aNamed, aReview } from './reading';
import type {
  CatalogCollectionRecord,
  InstantSearchResultRecord,
  OwnReview,
  PlanDetailRecord,
  RatingKind,
  RatingOrigin,
  SearchFacetGroupRecord,
  SearchFacetRecord,
} from './types';

interface BookBody {
  readonly bookId: number;
}
interface SearchBody {
  readonly query: string;
}
interface RatingBody {
  readonly id: number;
  readonly section: RatingOrigin | null;
}
/** A review as the store is told it; what was never touched is missing. */
export type SentReview = Pick<
  OwnReview,
  'Nick' | 'Title' | 'Detail' | 'SpoilerAlert' | 'Overall' | 'Performance' | 'Story'
>;

declare module '../core/actions' {
  interface Actions {
    FETCH_EXTERNAL_REVIEWS_START: undefined;
    FETCH_EXTERNAL_REVIEWS_SUCCESS: readonly ExternalReviewRecord[];
    FETCH_EXTERNAL_REVIEWS_FAILURE: Failure;
    FETCH_USER_REVIEWS_START: undefined;
    FETCH_USER_REVIEWS_SUCCESS: { readonly Ratings?: readonly CatalogReviewRecord[] };
    FETCH_USER_REVIEWS_FAILURE: Failure;
    FETCH_REVIEW_START: undefined;
    FETCH_REVIEW_SUCCESS: SentReview & { readonly BookId: number };
    FETCH_REVIEW_FAILURE: Failure;
    FETCH_COLLECTION_START: undefined;
    FETCH_COLLECTION_SUCCESS: CatalogCollectionRecord;
    FETCH_COLLECTION_FAILURE: Failure;
    FETCH_PODCASTS_START: undefined;
    FETCH_PODCASTS_SUCCESS: CatalogCollectionRecord;
    FETCH_PODCASTS_FAILURE: Failure;
    FETCH_PODCAST_START: undefined;
    FETCH_PODCAST_SUCCESS: CatalogPodcastRecord;
    FETCH_PODCAST_FAILURE: Failure;
    FETCH_PLUS_DETAIL_START: undefined;
    FETCH_PLUS_DETAIL_SUCCESS: PlanDetailRecord;
    FETCH_PLUS_DETAIL_FAILURE: Failure;
    FETCH_CLUB_DETAIL_START: undefined;
    FETCH_CLUB_DETAIL_SUCCESS: PlanDetailRecord;
    FETCH_CLUB_DETAIL_FAILURE: Failure;
    CATALOG_INSTANT_SEARCH_START: undefined;
    CATALOG_INSTANT_SEARCH_SUCCESS: InstantSearchResultRecord;
    CATALOG_INSTANT_SEARCH_FAILURE: Failure;
    CATALOG_GET_FILTER_ITEMS_START: undefined;
    CATALOG_GET_FILTER_ITEMS_SUCCESS: readonly SearchFacetGroupRecord[];
    CATALOG_GET_FILTER_ITEMS_FAILURE: Failure;
    RATE_BOOK_START: undefined;
    RATE_BOOK_SUCCESS: unknown;
    RATE_BOOK_FAILURE: Failure;
    REVIEW_BOOK_START: undefined;
    REVIEW_BOOK_SUCCESS: {
      readonly BookId: number;
      readonly Errors?: Readonly<Record<string, unknown>> | null;
    };
    REVIEW_BOOK_FAILURE: Failure;
    VOTE_ON_BOOK_REVIEW_START: undefined;
    VOTE_ON_BOOK_REVIEW_SUCCESS: CatalogReviewRecord;
    VOTE_ON_BOOK_REVIEW_FAILURE: Failure;
    ADD_TO_WISHLIST_START: undefined;
    ADD_TO_WISHLIST_SUCCESS: { readonly Id: number; readonly InWishlist?: boolean };
    ADD_TO_WISHLIST_FAILURE: Failure;
    REMOVE_FROM_WISHLIST_START: undefined;
    REMOVE_FROM_WISHLIST_SUCCESS: { readonly Id: number; readonly InWishlist?: boolean };
    REMOVE_FROM_WISHLIST_FAILURE: Failure;
    PODCAST_SUBSCRIPTION_START: undefined;
    PODCAST_SUBSCRIPTION_SUCCESS: { readonly Id: number; readonly Subscribed?: boolean };
    PODCAST_SUBSCRIPTION_FAILURE: Failure;
    GET_SAMPLE_START: undefined;
    GET_SAMPLE_SUCCESS: { readonly Success?: boolean; readonly Id?: number };
    GET_SAMPLE_FAILURE: Failure;
    EXCHANGE_FOR_CREDIT_START: undefined;
    EXCHANGE_FOR_CREDIT_SUCCESS: { readonly Success?: boolean; readonly BookId?: number };
    EXCHANGE_FOR_CREDIT_FAILURE: Failure;
    MOBILE_PURCHASE_START: undefined;
    MOBILE_PURCHASE_SUCCESS: {
      readonly Success?: boolean;
      readonly StartUrl?: string;
      readonly SuccessUrl?: string;
      readonly FailureUrl?: string;
    };
    MOBILE_PURCHASE_FAILURE: Failure;
  }
  interface RequestBodies {
    FETCH_EXTERNAL_REVIEWS_SUCCESS: BookBody;
    FETCH_USER_REVIEWS_SUCCESS: BookBody;
    FETCH_REVIEW_SUCCESS: BookBody;
    FETCH_COLLECTION_SUCCESS: { readonly type: string };
    CATALOG_INSTANT_SEARCH_START: SearchBody;
    CATALOG_INSTANT_SEARCH_FAILURE: SearchBody;
    RATE_BOOK_SUCCESS: RatingBody;
    EXCHANGE_FOR_CREDIT_START: BookBody;
    EXCHANGE_FOR_CREDIT_SUCCESS: BookBody;
    EXCHANGE_FOR_CREDIT_FAILURE: BookBody;
    MOBILE_PURCHASE_START: BookBody;
    MOBILE_PURCHASE_SUCCESS: BookBody;
    MOBILE_PURCHASE_FAILURE: BookBody;
  }
}

/** Loads what the press says about a book. */
export const fetchExternalReviews = (bookId: number) =>
  request('FETCH_EXTERNAL_REVIEWS', {
    url: `/Review/${bookId}`,
    body: { bookId },
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.externalReviews(bookId),
    read: aList(aRecord<ExternalReviewRecord>({}, { Detail: aText, Url: aText, Host: aText })),
  });

/** Loads what readers say about a book. */
export const fetchUserReviews = (bookId: number) =>
  request('FETCH_USER_REVIEWS', {
    url: `/Rating/${bookId}`,
    body: { bookId },
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.userReviews(bookId),
    read: aRecord({}, { Ratings: aList(aReview) }),
  });

/** Loads the listener's own review of a book, or what is already known for a new one. */
export const fetchReview = (bookId: number) =>
  request('FETCH_REVIEW', {
    url: `/AddReview/${bookId}`,
    body: { bookId },
    abortable: true,
    key: catalogKeys.ownReview(bookId),
    read: aRecord<SentReview & { BookId: number }>(
      { BookId: aNumber },
      { Nick: aText, Title: aText, Detail: aText },
    ),
  });

/** Loads the overview of all genres, series or tags. */
export const fetchCollection = (type: string) =>
  request('FETCH_COLLECTION', {
    url: `/Collection?type=${type}`,
    body: { type },
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.collection(type),
    read(reply) {
      const collection = aCollection(reply);
      const first = collection?.MainCategories?.[0] ?? collection?.Categories?.[0];
      return first?.Type && first.Type !== collectionTypeToCategoryType[type] ? undefined : collection;
    },
  });

/** Loads the overview of the podcasts. */
export const fetchPodcasts = () =>
  request('FETCH_PODCASTS', {
    url: '/Podcasts',
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.podcasts,
    read: aCollection,
  });

/** Loads a podcast with the newest of its episodes. */
export const fetchPodcast = (id: number) =>
  request('FETCH_PODCAST', {
    url: `/PagedPodcast/${id}`,
    body: { id },
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.podcast(id),
    read: aRecord<CatalogPodcastRecord>(
      { Id: aNumber },
      {
        Name: aText,
        Author: aText,
        ImageUrl: aText,
        Url: aText,
        Info: aText,
        NewEpisodeCount: aNumber,
        PodcastCategories: aList(aNamed),
        Category: aBlock,
        Episodes: aPage(anEpisode),
      },
    ),
  });

const aPlan = aRecord<PlanDetailRecord>(
  { Detail: aText },
  {
    Name: aText,
    Action: aRecord({}, { Icon: aText, Title: aText, Url: aText }),
    Categories: aList(aBlock),
  },
);

/** Loads the page about the subscription. */
export const fetchPlusDetail = () =>
  request('FETCH_PLUS_DETAIL', {
    url: '/Plus',
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.plus,
    read: aPlan,
  });

/** Loads the page about the club. */
export const fetchClubDetail = () =>
  request('FETCH_CLUB_DETAIL', {
    url: '/Club',
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.club,
    read: aPlan,
  });

export const catalogInstantSearch = (query: string) =>
  request('CATALOG_INSTANT_SEARCH', {
    url: `/InstantSearch?query=${encodeURIComponent(query)}`,
    body: { query },
    loginNeeded: false,
    read: aRecord<InstantSearchResultRecord>(
      { Query: aText },
      { Books: aList(aBookCard), Podcasts: aList(aPodcastCard), Episodes: aList(anEpisode) },
    ),
  });

type FacetItem = NonNullable<SearchFacetRecord['Items']>[number];
const aFacetItem = aRecord<FacetItem>(
  { Value: (value) => (typeof value === 'string' || typeof value === 'number' ? value : undefined) },
  { Name: aText },
);

/** Loads what books can be found by. */
export const catalogGetFilterItems = () =>
  request('CATALOG_GET_FILTER_ITEMS', {
    url: '/AdvancedSearch',
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.facets,
    read: aList(
      aRecord<SearchFacetGroupRecord>(
        { Name: aText },
        {
          Categories: aList(
            aRecord<SearchFacetRecord>({ ParamName: aText }, { Name: aText, Items: aList(aFacetItem) }),
          ),
        },
      ),
    ),
  });

/** Gives a book stars of one kind; the other two stay as they are. */
export const rateBook = (id: number, key: RatingKind, value: number, section: RatingOrigin | null) => {
  const stars = (kind: RatingKind) => `${kind}=${kind === key ? value : ''}`;
  return request('RATE_BOOK', {
    url: `/Rate/${id}?${stars('overall')}&${stars('performance')}&${stars('story')}`,
    method: 'post',
    body: { id, section } satisfies RatingBody,
  });
};

export const reviewBook = (id: number, review: SentReview) =>
  request('REVIEW_BOOK', {
    url: `/AddReview/${id}`,
    method: 'post',
    body: review,
    key: catalogKeys.sentReview(id),
    read: (reply) => aRecord()(reply) && { ...(reply as object), BookId: id },
  });

/** Tells whether a reader's review was of use. */
export const voteOnBookReview = (reviewId: number, vote: boolean) =>
  request('VOTE_ON_BOOK_REVIEW', {
    url: `/Rating/${reviewId}?up=${vote}`,
    method: 'post',
    read: aReview,
  });

export const addToWishlist = (bookId: number) =>
  request('ADD_TO_WISHLIST', {
    url: `/Book/${bookId}?add=true`,
    method: 'post',
    read: aRecord({ Id: aNumber }),
  });
export const removeFromWishlist = (bookId: number) =>
  request('REMOVE_FROM_WISHLIST', {
    url: `/Book/${bookId}?add=false`,
    method: 'post',
    read: aRecord({ Id: aNumber }),
  });

export const podcastSubscription = (id: number) =>
  request('PODCAST_SUBSCRIPTION', {
    url: `/Podcast/${id}?add=true`,
    method: 'post',
    key: catalogKeys.subscription(id),
    read: aRecord({ Id: aNumber }),
  });

/** Puts a book's preview into the library. */
export const getSample = (bookId: number) =>
  request('GET_SAMPLE', {
    url: `/Sample/${bookId}`,
    method: 'post',
    read: aRecord(),
  });

const PURCHASE_LIMIT = 30_000; // ms

const order = (bookId: number) => ({ method: 'post', body: { bookId }, limit: PURCHASE_LIMIT }) as const;

/** A title is bought once: nothing is sent for one that is being bought, or is the listener's own. */
const buy =
  (bookId: number, purchase: RequestAction): FunctionAction =>
  (dispatch, getState) => {
    const state = getState();
    if (!isOwned(state, bookId) && !getPurchase(state, bookId)) dispatch(purchase);
  };

/** Takes a book for one credit. */
export const exchangeForCredit = (bookId: number) =>
  buy(bookId, request('EXCHANGE_FOR_CREDIT', { ...order(bookId), url: '/Purchase', read: aRecord() }));

/** Orders a book that is paid by card. */
export const mobilePurchase = (bookId: number) =>
  buy(
    bookId,
    request('MOBILE_PURCHASE', {
      ...order(bookId),
      url: '/MobilePurchase',
      key: 'MOBILE_PURCHASE', // one for all: only the newest order is paid
      read: aRecord({}, { StartUrl: aText, SuccessUrl: aText, FailureUrl: aText }),
    }),
  );

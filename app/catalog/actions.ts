import { action, command, request } from '../core/actions';
import { aList, aRecord } from '../core/reading';
import { aBlock, aBookCard } from '../server/blocks';
import { aPage } from '../server/pages';
import type { CatalogBlockRecord, CatalogBookRecord } from '../server/types';
import { CATEGORY_PAGE_SIZE, getPageAddress } from './pages/addresses';
import { catalogKeys } from './pages/keys';
import { isSameCategory } from './pages/kinds';
import type { CatalogFilterType, CatalogSortType, PodcastSortType, SearchSortType } from './options';
import { aBook, aCategory, aPodcastCategory } from './reading';
import type {
  ActiveFilterItemRecord,
  AdvancedSearchResults,
  CatalogCategoryRecord,
  CatalogPodcastCategoryRecord,
  RatingOrigin,
  ReviewOrigin,
} from './types';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

interface CategoryBody {
  readonly id?: number;
  readonly type?: string;
  readonly loadingMore: boolean; // a further page of a list that stays in sight
}
interface PodcastCategoryBody {
  readonly id?: number;
  readonly loadingMore: boolean;
}
interface AdvancedSearchBody {
  readonly Start: number;
  readonly SortBy: string;
  readonly Items: readonly { readonly Param: string; readonly Value: string | number }[];
}

declare module '../core/actions' {
  interface Actions {
    OPEN_RATING: { readonly bookId: number; readonly section: RatingOrigin };
    OPEN_REVIEW: { readonly bookId: number; readonly section: ReviewOrigin };
    CATALOG_SET_SELECTED_BOOK: { readonly bookId: number; readonly name: string };
    CATALOG_SET_SELECTED_CATEGORY: {
      readonly id: number;
      readonly name: string;
      readonly url?: string;
      readonly type: string;
    };
    CATALOG_SET_SELECTED_PODCAST: { readonly id: number; readonly name: string };
    CATALOG_UPDATE_SELECTED_PODCAST_NEW_EPISODE_COUNT: {
      readonly podcastId: number;
      readonly newEpisodeCount?: number; // none: to be counted
    };
    CATALOG_RESET_BOOK: undefined;
    CATALOG_RESET_PODCAST: undefined;
    CATALOG_RESET_CATEGORY_BOOKS: { readonly id?: number; readonly type?: string };
    CATALOG_RESET_PODCAST_CATEGORY_PODCASTS: { readonly id?: number };
    CATALOG_FILTER_CHANGE: { readonly type: CatalogFilterType };
    CATALOG_SORT_CHANGE: { readonly type: CatalogSortType };
    CATALOG_PODCASTS_SORT_CHANGE: { readonly type: PodcastSortType };
    CATALOG_SEARCH_SORT_CHANGE: { readonly type: SearchSortType };
    CATALOG_CLEAR_HISTORY: undefined;
    CATALOG_CLEAR_SEARCH_QUERY: undefined;
    CATALOG_RESET_ADVANCED_SEARCH: undefined;
    PURCHASE_ENDED: { readonly bookId: number; readonly isOwned: boolean };

    FETCH_CATALOG_START: undefined;
    FETCH_CATALOG_SUCCESS: readonly CatalogBlockRecord[];
    FETCH_CATALOG_FAILURE: Failure;
    FETCH_BOOK_START: undefined;
    FETCH_BOOK_SUCCESS: CatalogBookRecord;
    FETCH_BOOK_FAILURE: Failure;
    FETCH_CATEGORY_START: undefined;
    FETCH_CATEGORY_SUCCESS: CatalogCategoryRecord;
    FETCH_CATEGORY_FAILURE: Failure;
    FETCH_PODCAST_CATEGORY_START: undefined;
    FETCH_PODCAST_CATEGORY_SUCCESS: CatalogPodcastCategoryRecord;
    FETCH_PODCAST_CATEGORY_FAILURE: Failure;
    CATALOG_ADVANCED_SEARCH_START: undefined;
    CATALOG_ADVANCED_SEARCH_SUCCESS: AdvancedSearchResults;
    CATALOG_ADVANCED_SEARCH_FAILURE: Failure;
  }
  interface RequestBodies {
    FETCH_CATEGORY_START: CategoryBody;
    FETCH_CATEGORY_SUCCESS: CategoryBody;
    FETCH_PODCAST_CATEGORY_START: PodcastCategoryBody;
    FETCH_PODCAST_CATEGORY_SUCCESS: PodcastCategoryBody;
    CATALOG_ADVANCED_SEARCH_START: AdvancedSearchBody;
    CATALOG_ADVANCED_SEARCH_SUCCESS: AdvancedSearchBody;
  }
  interface Commands {
    MOBILE_PURCHASE_OPEN_CREDIT_CARD_DIALOG: { readonly url: string };
    CATALOG_SEARCH_SOON: { readonly query: string };
  }
}

export const openRating = (bookId: number, section: RatingOrigin) =>
  action('OPEN_RATING', { bookId, section });
export const openReview = (bookId: number, section: ReviewOrigin) =>
  action('OPEN_REVIEW', { bookId, section });
export const catalogUpdateSelectedPodcastNewEpisodeCount = (podcastId: number, newEpisodeCount?: number) =>
  action('CATALOG_UPDATE_SELECTED_PODCAST_NEW_EPISODE_COUNT', { podcastId, newEpisodeCount });

export const catalogResetBook = () => action('CATALOG_RESET_BOOK');
export const catalogResetPodcast = () => action('CATALOG_RESET_PODCAST');
export const catalogResetCategoryBooks = (id: number | undefined, type: string | undefined) =>
  action('CATALOG_RESET_CATEGORY_BOOKS', { id, type });
export const catalogResetPodcastCategoryPodcasts = (id: number | undefined) =>
  action('CATALOG_RESET_PODCAST_CATEGORY_PODCASTS', { id });

export const catalogClearHistory = () => action('CATALOG_CLEAR_HISTORY');
export const catalogClearSearchQuery = () => action('CATALOG_CLEAR_SEARCH_QUERY');
export const catalogResetAdvancedSearch = () => action('CATALOG_RESET_ADVANCED_SEARCH');

/** It is known how a purchase has ended. */
export const purchaseEnded = (bookId: number, isOwned: boolean) =>
  action('PURCHASE_ENDED', { bookId, isOwned });

/** Searches as soon as the typing pauses; a newer text replaces one that still waits. */
export const searchThrottling = (query: string) => command('catalog', 'CATALOG_SEARCH_SOON', { query });

/** Opens the store's page where an order is paid. */
export const mobilePurchaseOpenCreditCardDialog = (url: string) =>
  command('catalog', 'MOBILE_PURCHASE_OPEN_CREDIT_CARD_DIALOG', { url });

/** Loads the catalog's home. */
export const fetchCatalog = () =>
  request('FETCH_CATALOG', {
    url: '/Catalog',
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.home,
    read: aList(aBlock),
  });

/** Loads all that the store tells about a book. */
export const fetchBook = (id: number) =>
  request('FETCH_BOOK', {
    url: `/Book/${id}`,
    body: { id },
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.book(id),
    read: aBook,
  });

/** Loads a page of a list of books. */
export const fetchCategory = (
  url: string | undefined,
  startIndex: number,
  sort: string,
  filter: string,
  id: number | undefined,
  type: string | undefined,
  loadingMore: boolean,
) =>
  request('FETCH_CATEGORY', {
    url: getPageAddress(url, { start: `${startIndex}`, sortby: sort, language: filter }),
    body: { id, type, loadingMore } satisfies CategoryBody,
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.category(type, id),
    read(reply) {
      const category = aCategory(reply);
      if (!category || !isSameCategory(type, id, category.Type, category.Id)) return undefined;
      const Books = { Items: [], StartIndex: startIndex, PageSize: CATEGORY_PAGE_SIZE, TotalCount: 0 };
      return { Books, ...category };
    },
  });

/** Loads a page of a list of podcasts. */
export const fetchPodcastCategory = (
  url: string | undefined,
  startIndex: number,
  sort: string,
  loadingMore: boolean,
  id: number | undefined,
) =>
  request('FETCH_PODCAST_CATEGORY', {
    url: getPageAddress(url, { start: `${startIndex}`, sortby: sort }),
    body: { id, loadingMore } satisfies PodcastCategoryBody,
    loginNeeded: false,
    abortable: true,
    key: catalogKeys.podcastCategory(id),
    read: aPodcastCategory,
  });

export const getAdvancedSearchPostData = (
  items: readonly ActiveFilterItemRecord[],
  sort: string,
  start = 0,
): AdvancedSearchBody => ({
  Start: start,
  SortBy: sort,
  Items: items.map(({ param, value }) => ({ Param: param, Value: value })),
});

/** Finds the books that have what is ticked. */
export const catalogAdvancedSearch = (
  items: readonly ActiveFilterItemRecord[],
  sort: string,
  start?: number,
) =>
  request('CATALOG_ADVANCED_SEARCH', {
    url: '/AdvancedSearch',
    method: 'post',
    body: getAdvancedSearchPostData(items, sort, start),
    loginNeeded: false,
    key: catalogKeys.search,
    read: aRecord<AdvancedSearchResults>({}, { Books: aPage(aBookCard) }),
  });

/*
 * Builds the objects by which the catalog's pages ask for a change of state or for work to be
 * done. Each creator packs its arguments into a payload and gives it to `action` or, for work, to
 * `command` under the name 'catalog'. The interfaces merged into core/actions tie the type strings
 * to the shape of their payloads, so a creator and its entry there have to change together.
 * Nothing is kept here: the state changes in the reducer's cases, and the commands run in the
 * catalog's handler.
 */
import { action, command } from '../core/actions';
import type { Subsection } from '../navigation/types';
import type { EpisodeRecord } from '../server/types';
import type { ActiveFilterItemRecord, CatalogHistoryEntry, OwnReview, PurchaseStage } from './types';
import type { CatalogFilterType, CatalogSortType, PodcastSortType, SearchSortType } from './options';

/**
 * Required takes off the optional marks of OwnReview, so a change has to bring a value for the
 * field it names.
 */
type ReviewFields = Required<Pick<OwnReview, 'Nick' | 'Title' | 'Detail' | 'SpoilerAlert' | 'Rates'>>;
/**
 * Indexing the mapped type by its own keys gives a union with one key and value pair per field.
 * 'Rates' is thus accepted only with a value of the type of Rates, which a plain pair of two
 * unions would not ensure.
 */
type ReviewChange = {
  [Key in keyof ReviewFields]: { readonly key: Key; readonly value: ReviewFields[Key] };
}[keyof ReviewFields];

/**
 * Merged into the interface of core/actions. An entry of type undefined stands for an action
 * without payload, whose creator passes the type alone.
 */
declare module '../core/actions' {
  interface Actions {
    CATALOG_SET_REVIEW_STATE: ReviewChange;
    CATALOG_SET_SELECTED_COLLECTION: { readonly type: string; readonly name?: string };
    CATALOG_SET_SELECTED_PODCAST_CATEGORY: {
      readonly id: number;
      readonly name?: string;
      readonly url?: string;
    };
    CATALOG_SET_SELECTED_EPISODE: { readonly episode: EpisodeRecord; readonly podcastId?: number };
    /**
     * Only these two fields of a history entry travel with the action; the reducer hands them to
     * pushPage.
     */
    CATALOG_PUSH_TO_HISTORY: Pick<CatalogHistoryEntry, 'subsection' | 'data'>;
    CATALOG_SLICE_FROM_HISTORY: undefined;
    CATALOG_SET_TEXT_OPEN: { readonly isOpen: boolean };
    CATALOG_RESET_CATEGORIES: undefined;
    CATALOG_RESET_COLLECTION: { readonly type?: string };
    CATALOG_RESET_CATEGORY: { readonly id?: number; readonly type?: string };
    CATALOG_RESET_PODCAST_CATEGORY: { readonly id?: number };
    CATALOG_RESET_PODCASTS: undefined;
    CATALOG_RESET_EPISODE: { readonly id?: number };
    CATALOG_SET_SELECTED_PODCAST_EPISODE_LISTENED: {
      readonly podcastId: number;
      readonly episodeId: number;
      readonly listened: boolean;
    };
    CATALOG_DELETE_BOOK_FROM_PURCHASING: { readonly id?: number };
    MOBILE_PURCHASE_DONE: { readonly bookId: number };
    PURCHASE_GOES_ON: { readonly bookId: number; readonly stage: PurchaseStage };
    CATALOG_SET_SEARCH_QUERY: { readonly query: string };
    CATALOG_ADD_ACTIVE_FILTER_ITEM: ActiveFilterItemRecord;
    /**
     * The label and categoryName are left out: param, value and mainCategoryName are what a
     * removal is given to tell the item by.
     */
    CATALOG_REMOVE_ACTIVE_FILTER_ITEM: Pick<ActiveFilterItemRecord, 'param' | 'value' | 'mainCategoryName'>;
    CATALOG_RESET_ADVANCED_SEARCH_RESULTS: undefined;
    CATALOG_SET_SEARCH_LIST_ITEM_OPEN: { readonly name: string; readonly isOpen: boolean };
    CATALOG_CLOSE_SEARCH_LIST_ITEMS: undefined;
  }
}

/**
 * The cast is needed because TypeScript cannot see that a generic key and its value form one
 * member of the union. The signature keeps the pair matched, so callers lose no checking.
 */
export const catalogSetReviewState = <Key extends keyof ReviewFields>(key: Key, value: ReviewFields[Key]) =>
  action('CATALOG_SET_REVIEW_STATE', { key, value } as ReviewChange);

/**
 * Replaces the whole selected collection, entries included. It has to come before the answer
 * arrives, because FETCH_COLLECTION_SUCCESS fills the collection only if its type is the selected
 * one.
 */
export const catalogSetSelectedCollection = (type: string, name?: string) =>
  action('CATALOG_SET_SELECTED_COLLECTION', { type, name });
export const catalogSetSelectedPodcastCategory = (id: number, name?: string, url?: string) =>
  action('CATALOG_SET_SELECTED_PODCAST_CATEGORY', { id, name, url });
/**
 * Takes the whole record rather than an id, since nothing is loaded for an episode's page.
 */
export const catalogSetSelectedEpisode = (episode: EpisodeRecord, podcastId?: number) =>
  action('CATALOG_SET_SELECTED_EPISODE', { episode, podcastId });

/** Puts a page on top of the catalog's way back. */
export const catalogPushToHistory = (subsection: Subsection | null, data: unknown) =>
  action('CATALOG_PUSH_TO_HISTORY', { subsection, data }, { logPayload: false });
/** One step back. */
export const catalogSliceFromHistory = () => action('CATALOG_SLICE_FROM_HISTORY');

/** Folds or unfolds the long text of the page in sight. */
export const catalogSetTextOpen = (isOpen: boolean) => action('CATALOG_SET_TEXT_OPEN', { isOpen });

export const catalogResetCategories = () => action('CATALOG_RESET_CATEGORIES');
/**
 * Takes effect only while this type is still selected: a reset for 'genres' that comes after
 * 'series' was chosen changes nothing.
 */
export const catalogResetCollection = (type: string | undefined) =>
  action('CATALOG_RESET_COLLECTION', { type });
/**
 * Compared by isSameCategory, so a late reset cannot clear a newer selection. For Wishlist and
 * Suggestions the type alone decides, and the id may differ.
 */
export const catalogResetCategory = (id: number | undefined, type: string | undefined) =>
  action('CATALOG_RESET_CATEGORY', { id, type });
export const catalogResetPodcastCategory = (id: number | undefined) =>
  action('CATALOG_RESET_PODCAST_CATEGORY', { id });
export const catalogResetPodcasts = () => action('CATALOG_RESET_PODCASTS');
export const catalogResetEpisode = (id: number | undefined) => action('CATALOG_RESET_EPISODE', { id });

export const catalogSetSelectedPodcastEpisodeListened = (
  podcastId: number,
  episodeId: number,
  listened: boolean,
) => action('CATALOG_SET_SELECTED_PODCAST_EPISODE_LISTENED', { podcastId, episodeId, listened });

/** The book's page is left: an order whose payment page is not open yet is dropped. */
export const catalogDeleteBookFromPurchasing = (id: number | undefined) =>
  action('CATALOG_DELETE_BOOK_FROM_PURCHASING', { id });
export const mobilePurchaseDone = (bookId: number) => action('MOBILE_PURCHASE_DONE', { bookId });
/**
 * In a purchase record, ORDERED and PAYING count as under way; isExpected takes any other stage as
 * one whose end a synchronization has to tell.
 */
export const purchaseGoesOn = (bookId: number, stage: PurchaseStage) =>
  action('PURCHASE_GOES_ON', { bookId, stage });

export const catalogSetSearchQuery = (query: string) => action('CATALOG_SET_SEARCH_QUERY', { query });
export const catalogAddActiveFilterItem = (
  name: string,
  param: string,
  value: string | number,
  categoryName: string | undefined,
  mainCategoryName: string,
) => action('CATALOG_ADD_ACTIVE_FILTER_ITEM', { name, param, value, categoryName, mainCategoryName });
/**
 * Pass the same param, value and mainCategoryName as when the item was added.
 */
export const catalogRemoveActiveFilterItem = (
  param: string,
  value: string | number,
  mainCategoryName: string,
) => action('CATALOG_REMOVE_ACTIVE_FILTER_ITEM', { param, value, mainCategoryName });
export const catalogResetAdvancedSearchResults = () => action('CATALOG_RESET_ADVANCED_SEARCH_RESULTS');
export const catalogSetSearchListItemOpen = (name: string, isOpen: boolean) =>
  action('CATALOG_SET_SEARCH_LIST_ITEM_OPEN', { name, isOpen });
export const catalogCloseSearchListItems = () => action('CATALOG_CLOSE_SEARCH_LIST_ITEMS');

/**
 * Kept in an interface apart from Actions because the handler runs these; one of them even carries
 * a function to be called again and again.
 */
declare module '../core/actions' {
  interface Commands {
    CATALOG_ABORT_FETCH_REQUEST: { readonly keys: readonly string[] };
    RESUME_BANNER_AUTO_SLIDE: {
      readonly nextFunction: () => void;
      readonly bannerId: number | string;
      /**
       * The handler multiplies this by 1000, so 5 becomes 5000 for the clock. With zero, a
       * negative number or NaN nothing is started.
       */
      readonly interval: number; // seconds
    };
    STOP_BANNER_AUTO_SLIDE: { readonly bannerId: number | string };
  }
}

/** Cancels the requests that run under these keys. */
export const catalogAbortFetchRequest = (keys: readonly string[]) =>
  command('catalog', 'CATALOG_ABORT_FETCH_REQUEST', { keys });

/** Shows banner after banner; one that does so already goes on as before. */
export const resumeBannerAutoSlide = (
  nextFunction: () => void,
  bannerId: number | string,
  interval: number,
) => command('catalog', 'RESUME_BANNER_AUTO_SLIDE', { nextFunction, bannerId, interval });
/**
 * The id has to be of the same type as at the start, because the handler keeps it as a Map key: 3
 * and '3' are two banners.
 */
export const stopBannerAutoSlide = (bannerId: number | string) =>
  command('catalog', 'STOP_BANNER_AUTO_SLIDE', { bannerId });

export const catalogSetSelectedBook = (bookId: number, name: string) =>
  action('CATALOG_SET_SELECTED_BOOK', { bookId, name });
/**
 * The url is stored with the selection, and loadCategory takes it from there for each page of
 * books it asks for.
 */
export const catalogSetSelectedCategory = (id: number, name: string, url: string | undefined, type: string) =>
  action('CATALOG_SET_SELECTED_CATEGORY', { id, name, url, type });
export const catalogSetSelectedPodcast = (id: number, name: string) =>
  action('CATALOG_SET_SELECTED_PODCAST', { id, name });
/**
 * The reducer only stores the choice. The books in sight stay as they are until a page is asked
 * for again.
 */
export const catalogFilterChange = (type: CatalogFilterType) => action('CATALOG_FILTER_CHANGE', { type });
export const catalogSortChange = (type: CatalogSortType) => action('CATALOG_SORT_CHANGE', { type });
export const catalogPodcastsSortChange = (type: PodcastSortType) =>
  action('CATALOG_PODCASTS_SORT_CHANGE', { type });
export const catalogSearchSortChange = (type: SearchSortType) =>
  action('CATALOG_SEARCH_SORT_CHANGE', { type });

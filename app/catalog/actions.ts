import { action, request } from '../core/actions';
import { isRecord } from '../core/json';
import type { CatalogBookRecord, RatingOrigin, ReviewOrigin } from './types';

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
    CATALOG_CLEAR_HISTORY: undefined;
    CATALOG_CLEAR_SEARCH_QUERY: undefined;
    CATALOG_RESET_ADVANCED_SEARCH: undefined;
    FETCH_CATALOG_START: undefined;
    FETCH_CATALOG_SUCCESS: readonly unknown[];
    FETCH_CATALOG_FAILURE: Failure;
    FETCH_BOOK_START: undefined;
    FETCH_BOOK_SUCCESS: CatalogBookRecord;
    FETCH_BOOK_FAILURE: Failure;
  }
}

export const openRating = (bookId: number, section: RatingOrigin) =>
  action('OPEN_RATING', { bookId, section });
export const openReview = (bookId: number, section: ReviewOrigin) =>
  action('OPEN_REVIEW', { bookId, section });
export const catalogSetSelectedBook = (bookId: number, name: string) =>
  action('CATALOG_SET_SELECTED_BOOK', { bookId, name });
export const catalogSetSelectedCategory = (id: number, name: string, url: string | undefined, type: string) =>
  action('CATALOG_SET_SELECTED_CATEGORY', { id, name, url, type });
export const catalogSetSelectedPodcast = (id: number, name: string) =>
  action('CATALOG_SET_SELECTED_PODCAST', { id, name });

export const catalogClearHistory = () => action('CATALOG_CLEAR_HISTORY');
export const catalogClearSearchQuery = () => action('CATALOG_CLEAR_SEARCH_QUERY');
export const catalogResetAdvancedSearch = () => action('CATALOG_RESET_ADVANCED_SEARCH');

/** Loads the catalog's home. */
export const fetchCatalog = () =>
  request('FETCH_CATALOG', {
    url: '/Catalog',
    actions: {
      start: 'FETCH_CATALOG_START',
      success: 'FETCH_CATALOG_SUCCESS',
      failure: 'FETCH_CATALOG_FAILURE',
    },
    loginNeeded: false,
    abortable: true,
    accepts: Array.isArray,
  });

/** Loads all that the store tells about a book. */
export const fetchBook = (id: number) =>
  request('FETCH_BOOK', {
    url: `/Book/${id}`,
    body: { id },
    actions: {
      start: 'FETCH_BOOK_START',
      success: 'FETCH_BOOK_SUCCESS',
      failure: 'FETCH_BOOK_FAILURE',
    },
    loginNeeded: false,
    abortable: true,
    accepts: isRecord,
  });

import { slice } from '../core/slice';
import type { CatalogState } from './types';

const initial: CatalogState = {
  catalogHistory: [],
  currentItem: null,
  categories: [],
  selectedBook: {},
  selectedCategory: {},
  selectedCollection: {},
  podcasts: {},
  selectedPodcastCategory: {},
  selectedPodcast: {},
  selectedEpisode: {},
  clubDetail: {},
  plusDetail: {},
  search: { query: '', results: {} },
  advancedSearch: { filterItems: [], activeFilterItems: [], results: {} },
  filter: 'A',
  sort: 'P',
  podcastSort: 'LI',
  searchSort: 'P',
  rating: { bookId: null, section: null },
  review: { section: null, success: false, errors: null },
  mobilePurchase: {},
  purchasing: {},
  fetching: {},
  loadingMore: {},
  errors: {},
  abortControllers: {},
};

export const catalog = slice<CatalogState>(initial, {
  CATALOG_SET_SELECTED_BOOK: (catalog, { payload: { bookId, name } }) => ({
    ...catalog,
    selectedBook: { Id: bookId, Name: name, Type: 'Book' },
  }),
  CATALOG_SET_SELECTED_CATEGORY: (catalog, { payload: { id, name, url, type } }) => ({
    ...catalog,
    selectedCategory: { Id: id, Name: name, Url: url, Type: type },
  }),
  CATALOG_CLEAR_HISTORY: (catalog) => ({ ...catalog, catalogHistory: [], currentItem: null }),
  CATALOG_CLEAR_SEARCH_QUERY: (catalog) => ({ ...catalog, search: initial.search }),
  CATALOG_RESET_ADVANCED_SEARCH: (catalog) => ({ ...catalog, advancedSearch: initial.advancedSearch }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,
});

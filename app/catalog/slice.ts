import { slice } from '../core/slice';
import { pageCases } from './pageCases';
import { podcastCases } from './podcastCases';
import { purchaseCases } from './purchaseCases';
import { searchCases } from './searchCases';
import type { CatalogState } from './types';
import { emptyPages } from './wayBack';

const initial: CatalogState = {
  ...emptyPages,
  catalogHistory: [],
  currentItem: null,
  search: { query: '', results: {} },
  filter: 'A',
  sort: 'P',
  podcastSort: 'LI',
  searchSort: 'P',
  rating: { bookId: null, section: null },
  review: { section: null, success: false, errors: null },
  mobilePurchase: {},
  purchasing: {},
  purchased: {},
  fetching: {},
  loadingMore: {},
  errors: {},
  abortControllers: {},
};

export const catalog = slice<CatalogState>(initial, pageCases, podcastCases, purchaseCases, searchCases, {
  USER_PRE_LOGOUT_COMPLETED: () => initial,
});

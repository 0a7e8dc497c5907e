import { slice } from '../core/slice';
import { pageCases } from './pageCases';
import { planCases } from './planCases';
import { podcastCases } from './podcastCases';
import { purchaseCases } from './purchaseCases';
import { reviewCases } from './reviewCases';
import { noSearch, searchCases } from './searchCases';
import type { CatalogState } from './types';
import { emptyPages, emptyReview } from './wayBack';

const initial: CatalogState = {
  ...emptyPages,
  catalogHistory: [],
  currentItem: null,
  search: noSearch,
  filter: 'A',
  sort: 'P',
  podcastSort: 'LI',
  searchSort: 'P',
  rating: { bookId: null, section: null },
  review: emptyReview,
  drafts: {},
  mobilePurchase: {},
  purchasing: {},
  purchased: {},
  fetching: {},
  loadingMore: {},
  errors: {},
  abortControllers: {},
};

export const catalog = slice<CatalogState>(
  initial,
  pageCases,
  planCases,
  podcastCases,
  purchaseCases,
  reviewCases,
  searchCases,
  {
    USER_PRE_LOGOUT_COMPLETED: () => initial,
  },
);

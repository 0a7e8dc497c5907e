import { slice, type Reducer } from '../core/slice';
import { pageCases } from './pages/cases';
import { emptyPages, getKeys, isThere } from './pages/pages';
import { planCases } from './pages/planCases';
import { podcastCases } from './pages/podcastCases';
import { purchaseCases } from './buying/cases';
import { reviewCases } from './reviewCases';
import { noSearch, searchCases } from './searchCases';
import type { CatalogState } from './types';
import { emptyReview } from './pages/wayBack';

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

const reduce = slice<CatalogState>(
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

/** An answer that has not brought what its page lives on counts as a failure; otherwise the page would ask for ever. */
export const catalog: Reducer<CatalogState> = (before, action, now) => {
  const after = reduce(before, action, now);
  const { currentItem, fetching, errors } = after;
  const key = action.meta?.key;
  if (!key || !currentItem || action.error || fetching[key]) return after;
  const { subsection } = currentItem;
  return getKeys(after, subsection)[0] !== key || isThere(after, subsection)
    ? after
    : { ...after, errors: { ...errors, [key]: true } };
};

import { categoryTypeToSubsection } from '../catalog/kinds';
import type { FollowUps } from '../core/rules';
import { navigateToSubsection } from '../navigation/actions';

export const catalogRules: FollowUps = {
  OPEN_RATING: [() => navigateToSubsection('CATALOG', 'RATING')],
  OPEN_REVIEW: [() => navigateToSubsection('CATALOG', 'REVIEW')],
  CATALOG_SET_SELECTED_BOOK: [() => navigateToSubsection('CATALOG', 'BOOK_DETAIL')],
  CATALOG_SET_SELECTED_CATEGORY: [
    ({ catalog }) =>
      navigateToSubsection('CATALOG', categoryTypeToSubsection[catalog.selectedCategory.Type ?? '']),
  ],
  CATALOG_SET_SELECTED_PODCAST: [() => navigateToSubsection('CATALOG', 'PODCAST_DETAIL')],
};

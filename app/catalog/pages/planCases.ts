import type { Cases } from '../../core/slice';
import { failed, getSuccessProps, started } from './marks';
import type { CatalogState } from '../types';
import { getHistoryAndCurrentItem } from './wayBack';

/** The pages that explain the subscription and the club. */
export const planCases: Cases<CatalogState> = {
  FETCH_PLUS_DETAIL_START: started,
  FETCH_PLUS_DETAIL_SUCCESS: (catalog, action) => ({
    ...catalog,
    ...getSuccessProps(catalog, action),
    ...getHistoryAndCurrentItem(catalog, 'PLUS_DETAIL', action.payload),
    plusDetail: action.payload,
  }),
  FETCH_PLUS_DETAIL_FAILURE: failed,

  FETCH_CLUB_DETAIL_START: started,
  FETCH_CLUB_DETAIL_SUCCESS: (catalog, action) => ({
    ...catalog,
    ...getSuccessProps(catalog, action),
    ...getHistoryAndCurrentItem(catalog, 'CLUB_DETAIL', action.payload),
    clubDetail: action.payload,
  }),
  FETCH_CLUB_DETAIL_FAILURE: failed,
};

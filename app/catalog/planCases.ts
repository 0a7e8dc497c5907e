import type { Action } from '../core/actions';
import type { Cases } from '../core/slice';
import { getFailureProps, getSuccessProps, started } from './marks';
import type { CatalogState } from './types';
import { getHistoryAndCurrentItem } from './wayBack';

/** A page that was left too soon has not failed: it is asked for again when it is shown. */
const notLoaded = (
  catalog: CatalogState,
  action: Action<'FETCH_PLUS_DETAIL_FAILURE' | 'FETCH_CLUB_DETAIL_FAILURE'>,
): CatalogState => ({ ...catalog, ...getFailureProps(catalog, action, true) });

/** The pages that explain the subscription and the club. */
export const planCases: Cases<CatalogState> = {
  FETCH_PLUS_DETAIL_START: started,
  FETCH_PLUS_DETAIL_SUCCESS: (catalog, action) => ({
    ...catalog,
    ...getSuccessProps(catalog, action),
    ...getHistoryAndCurrentItem(catalog, 'PLUS_DETAIL', action.payload),
    plusDetail: action.payload,
  }),
  FETCH_PLUS_DETAIL_FAILURE: notLoaded,

  FETCH_CLUB_DETAIL_START: started,
  FETCH_CLUB_DETAIL_SUCCESS: (catalog, action) => ({
    ...catalog,
    ...getSuccessProps(catalog, action),
    ...getHistoryAndCurrentItem(catalog, 'CLUB_DETAIL', action.payload),
    clubDetail: action.payload,
  }),
  FETCH_CLUB_DETAIL_FAILURE: notLoaded,
};

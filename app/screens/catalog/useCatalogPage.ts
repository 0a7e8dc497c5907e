import { useLayoutEffect, useRef } from 'react';
import { shallowEqual, useStore } from 'react-redux';
import { isToBeLoaded, isToBeOpened, openPage } from '../../catalog/pages/opening';
import { getKeys, getPage, isThere, type CatalogSubsection } from '../../catalog/pages/pages';
import type { Dispatchable } from '../../core/tools';
import type { RootState } from '../../core/state';
import { scrollBackTo } from '../../navigation/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { catalogAbortFetchRequest } from '../../catalog/creators';

export interface CatalogPageRequests {
  readonly load: () => readonly Dispatchable[];
  readonly reset?: () => Dispatchable; // empties what the slice holds of the page when it is left
}

export interface CatalogPage {
  readonly hasFailed: boolean;
  readonly isWaiting: boolean; // for the page itself
  readonly isLoadingMore: boolean; // for a further page of its list
  readonly retry: () => void;
  readonly reopen: () => void; // for a link to the page itself that selects nothing, such as one to a plan
}

/**
 * Every page of the catalog opens, comes back and goes in the same way. Found on top of the way back it shows what is
 * there, or loads what never came; otherwise it is loaded and put there. When it is left, its requests end.
 */
export function useCatalogPage(subsection: CatalogSubsection, requests: CatalogPageRequests): CatalogPage {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const isNew = useAppSelector(({ catalog }) => isToBeOpened(catalog, subsection));
  const isForgotten = useAppSelector(({ catalog }) => isToBeLoaded(catalog, subsection));
  const page = useAppSelector(({ catalog }) => getPage(catalog, subsection));
  const isMissing = !useAppSelector(({ catalog }) => isThere(catalog, subsection));
  const keys = useAppSelector(({ catalog }) => getKeys(catalog, subsection), shallowEqual);
  const [key = ''] = keys;
  const hasFailed = useAppSelector(({ catalog }) => Boolean(catalog.errors[key]));
  const isFetching = useAppSelector(({ catalog }) => Boolean(catalog.fetching[key]));
  const isLoadingMore = useAppSelector(({ catalog }) => Boolean(catalog.loadingMore[key]));

  const latest = useRef({ page, requests });
  useLayoutEffect(() => {
    latest.current = { page, requests };
  });

  // the home comes back where it was left
  useLayoutEffect(() => {
    const { catalog } = getState();
    if (subsection === null && catalog.categories.length) dispatch(scrollBackTo('CATALOG'));
  }, [dispatch, getState, subsection]);

  // before the page is painted: nobody sees it empty, or with the failure of an earlier visit
  const toOpen = isNew ? key : null;
  const toLoad = isForgotten && !isNew ? key : null;
  useLayoutEffect(() => {
    if (toOpen !== null) dispatch(openPage(subsection, latest.current.requests.load()));
  }, [dispatch, subsection, toOpen]);
  useLayoutEffect(() => {
    if (toLoad !== null) latest.current.requests.load().forEach(dispatch);
  }, [dispatch, toLoad]);

  useLayoutEffect(() => {
    const { reset } = latest.current.requests;
    return () => {
      dispatch(catalogAbortFetchRequest(keys));
      // what has been selected since, or brought by a step back, is not ours
      if (reset && getPage(getState().catalog, subsection) === latest.current.page) dispatch(reset());
    };
  }, [dispatch, getState, subsection, keys]);

  return {
    hasFailed,
    isWaiting: !hasFailed && (isNew || isMissing || (isFetching && !isLoadingMore)),
    isLoadingMore,
    retry: () => requests.load().forEach(dispatch),
    reopen: () => dispatch(openPage(subsection, requests.load())),
  };
}

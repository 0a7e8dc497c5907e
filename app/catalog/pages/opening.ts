import type { Dispatchable, FunctionAction } from '../../core/tools';
import { scrollToTop } from '../../navigation/actions';
import { catalogClearHistory } from '../actions';
import { catalogPushToHistory } from '../creators';
import { getKeys, getPage, isThere, type CatalogSubsection } from './pages';
import type { CatalogState } from '../types';
import { isSamePage, isSelected } from './wayBack';

/** A book or podcast has one entry at a time; a list that leads to itself can be gone back through. */
const hasOneEntry = (subsection: CatalogSubsection) =>
  subsection === 'BOOK_DETAIL' || subsection === 'PODCAST_DETAIL';

const isOnTop = (catalog: CatalogState, subsection: CatalogSubsection) =>
  catalog.currentItem?.subsection === subsection &&
  isSamePage(subsection, catalog.currentItem.data, getPage(catalog, subsection)) &&
  (subsection !== null || catalog.catalogHistory.length === 1);

/** Whether what is selected has not been opened yet. A page that a step back has brought is there already. */
export function isToBeOpened(catalog: CatalogState, subsection: CatalogSubsection): boolean {
  if (!isSelected(catalog, subsection)) return false;
  if (!isOnTop(catalog, subsection)) return true;
  return !isThere(catalog, subsection) && getPage(catalog, subsection) !== catalog.currentItem?.data;
}

/** Whether a page that a step back has brought never came: it was left too soon, and nobody asks for it any more. */
export function isToBeLoaded(catalog: CatalogState, subsection: CatalogSubsection): boolean {
  const [key = ''] = getKeys(catalog, subsection);
  const isAsked = catalog.fetching[key] || catalog.errors[key];
  return !isAsked && !isThere(catalog, subsection) && isSelected(catalog, subsection);
}

/** Loads the selected page and puts it on the way back; the home begins a new one. */
export const openPage =
  (subsection: CatalogSubsection, requests: readonly Dispatchable[]): FunctionAction =>
  (dispatch, getState) => {
    const { catalog } = getState();
    const isAgain = hasOneEntry(subsection) && isOnTop(catalog, subsection);
    for (const request of requests) dispatch(request);
    if (subsection === null && catalog.catalogHistory.length) dispatch(catalogClearHistory());
    if (!isAgain) dispatch(catalogPushToHistory(subsection, getPage(getState().catalog, subsection)));
    dispatch(scrollToTop('CATALOG'));
  };

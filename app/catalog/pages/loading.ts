import type { RootState } from '../../core/state';
import { catalogAdvancedSearch, fetchCategory, fetchPodcastCategory } from '../actions';
import { getCatalogFilter, getCatalogSort, getPodcastSort, getSearchSort } from '../queries';

// Pages of the lists in sight, under the choices in force; `startIndex` above 0: a further page.

export function loadCategory(state: RootState, startIndex = 0) {
  const { Id, Type, Url } = state.catalog.selectedCategory;
  const sort = getCatalogSort(state).current?.value ?? '';
  const filter = getCatalogFilter(state).current?.value ?? '';
  return fetchCategory(Url, startIndex, sort, filter, Id, Type, startIndex > 0);
}

export function loadPodcastCategory(state: RootState, startIndex = 0) {
  const { Id, Url } = state.catalog.selectedPodcastCategory;
  return fetchPodcastCategory(
    Url,
    startIndex,
    getPodcastSort(state).current?.value ?? '',
    startIndex > 0,
    Id,
  );
}

/** Nothing as long as nothing is ticked. */
export function searchByFacets(state: RootState, startIndex = 0) {
  const { activeFilterItems } = state.catalog.advancedSearch;
  if (!activeFilterItems.length) return undefined;
  return catalogAdvancedSearch(activeFilterItems, getSearchSort(state).current?.value ?? '', startIndex);
}

import type { Cases } from '../core/slice';
import { joinPages } from '../server/pages';
import { failed, getStartProps, getSuccessProps, started } from './pages/marks';
import { emptyPages } from './pages/pages';
import { getSearchSort } from './queries';
import type { AdvancedSearch, CatalogState, SearchFacetGroupRecord } from './types';
import { getHistoryAndCurrentItem } from './pages/wayBack';

/** The search by facets with a change, on the way back too. */
function changeSearch(catalog: CatalogState, change: Partial<AdvancedSearch>): CatalogState {
  const advancedSearch = { ...catalog.advancedSearch, ...change };
  return {
    ...catalog,
    advancedSearch,
    ...getHistoryAndCurrentItem(catalog, 'ADVANCED_SEARCH', advancedSearch),
  };
}

const changeGroup = (
  groups: readonly SearchFacetGroupRecord[],
  name: string,
  change: Partial<SearchFacetGroupRecord>,
) => groups.map((group) => (group.Name === name ? { ...group, ...change } : group));

const noBooks = { Items: [], StartIndex: 0, PageSize: 0, TotalCount: 0 };

export const noSearch = { query: '', results: {} };

/** What is typed, what is ticked, and what the store finds for it. */
export const searchCases: Cases<CatalogState> = {
  CATALOG_SET_SEARCH_QUERY: (catalog, { payload: { query } }) => ({
    ...catalog,
    search: { query, results: query.length > 1 ? catalog.search.results : {} },
  }),
  CATALOG_CLEAR_SEARCH_QUERY: (catalog) => ({ ...catalog, search: noSearch }),
  CATALOG_INSTANT_SEARCH_START: (catalog, { meta }) => ({
    ...catalog,
    search: { ...catalog.search, awaited: meta?.body },
  }),
  CATALOG_INSTANT_SEARCH_SUCCESS(catalog, { payload: results }) {
    const { query } = catalog.search;
    return results.Query === query ? { ...catalog, search: { query, results } } : catalog;
  },
  CATALOG_INSTANT_SEARCH_FAILURE(catalog, { meta }) {
    const { query, results, awaited } = catalog.search;
    if (awaited?.query !== query || awaited !== meta?.body) return catalog; // a newer search will tell
    const isFound = results.Query === query; // the text is what it was before
    return { ...catalog, search: isFound ? { query, results } : { query, results: {}, hasFailed: true } };
  },

  CATALOG_SEARCH_SORT_CHANGE: (catalog, { payload: { type } }) =>
    changeSearch({ ...catalog, searchSort: type }, { results: {} }),
  CATALOG_GET_FILTER_ITEMS_START: started,
  CATALOG_GET_FILTER_ITEMS_SUCCESS: (catalog, action) => ({
    ...changeSearch(catalog, { filterItems: action.payload }),
    ...getSuccessProps(catalog, action),
  }),
  CATALOG_GET_FILTER_ITEMS_FAILURE: failed,

  CATALOG_ADD_ACTIVE_FILTER_ITEM(catalog, { payload: item }) {
    const { filterItems, activeFilterItems } = catalog.advancedSearch;
    return changeSearch(catalog, {
      activeFilterItems: [...activeFilterItems, item],
      results: {},
      filterItems: changeGroup(filterItems, item.mainCategoryName, { isActive: true }),
    });
  },
  CATALOG_REMOVE_ACTIVE_FILTER_ITEM(catalog, { payload: { param, value, mainCategoryName } }) {
    const { filterItems, activeFilterItems } = catalog.advancedSearch;
    const remaining = activeFilterItems.filter((item) => item.param !== param || item.value !== value);
    const isActive = remaining.some((item) => item.mainCategoryName === mainCategoryName);
    return changeSearch(catalog, {
      activeFilterItems: remaining,
      results: {},
      filterItems: changeGroup(filterItems, mainCategoryName, { isActive }),
    });
  },

  CATALOG_ADVANCED_SEARCH_START: (catalog, action) => ({
    ...catalog,
    ...getStartProps(catalog, action, Boolean(action.meta?.body?.Start)),
  }),
  CATALOG_ADVANCED_SEARCH_SUCCESS(catalog, action) {
    const ended = { ...catalog, ...getSuccessProps(catalog, action) };
    const { Items = [], SortBy, Start } = action.meta?.body ?? {};
    const { activeFilterItems, results } = catalog.advancedSearch;
    const isStillAsked =
      SortBy === getSearchSort({ catalog }).current?.value &&
      Items.length === activeFilterItems.length &&
      Items.every(({ Param, Value }, index) => {
        const { param, value } = activeFilterItems[index]!;
        return Param === param && Value === value;
      });
    if (!isStillAsked) return ended;
    const { Books: page = noBooks } = action.payload;
    const Books = Start ? (joinPages(results.Books, page) ?? results.Books) : page;
    return changeSearch(ended, { results: { ...action.payload, Books } });
  },
  CATALOG_ADVANCED_SEARCH_FAILURE: failed,

  CATALOG_SET_SEARCH_LIST_ITEM_OPEN: (catalog, { payload: { name, isOpen } }) =>
    changeSearch(catalog, { filterItems: changeGroup(catalog.advancedSearch.filterItems, name, { isOpen }) }),
  CATALOG_CLOSE_SEARCH_LIST_ITEMS: (catalog) =>
    changeSearch(catalog, {
      filterItems: catalog.advancedSearch.filterItems.map((group) => ({
        ...group,
        isOpen: false,
        isActive: false,
      })),
    }),
  CATALOG_RESET_ADVANCED_SEARCH: (catalog) => ({ ...catalog, advancedSearch: emptyPages.advancedSearch }),
  CATALOG_RESET_ADVANCED_SEARCH_RESULTS: (catalog) =>
    changeSearch(catalog, { activeFilterItems: [], results: {} }),
};

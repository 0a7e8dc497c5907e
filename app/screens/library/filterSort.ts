import {
  catalogFilterChange,
  catalogPodcastsSortChange,
  catalogSearchSortChange,
  catalogSortChange,
} from '../../catalog/actions';
import type {
  CatalogFilterType,
  CatalogSortType,
  PodcastSortType,
  SearchSortType,
} from '../../catalog/options';
import { getCatalogFilter, getCatalogSort, getPodcastSort, getSearchSort } from '../../catalog/queries';
import type { Dispatchable } from '../../core/actions';
import type { RootState } from '../../core/state';
import { libraryFilterChange, librarySortChange } from '../../library/actions';
import { libraryFilterType } from '../../library/constants';
import type { FilterSortOption, FilterState, SortState } from '../../library/options';
import type { FilterSortContext, FilterSortType } from '../../sheets/types';
import type { TextKey } from '../../words/types';

export interface FilterSortSection {
  readonly title?: string;
  readonly options: readonly FilterSortOption[];
}

/** What a list can be filtered and sorted by, and what a choice does. */
interface ListChoices {
  readonly filter?: (state: RootState) => FilterState;
  readonly sort: (state: RootState) => SortState;
  readonly noFilter?: string;
  readonly changes: Readonly<Partial<Record<FilterSortType, (type: string) => Dispatchable>>>;
}

/** Every list that can be filtered or sorted so far; a page that brings another one brings its row. */
export const lists: { readonly [Context in FilterSortContext]?: ListChoices } = {
  LIBRARY: {
    filter: ({ library }) => library.filter,
    sort: ({ library }) => library.sort,
    noFilter: libraryFilterType.FULL,
    changes: { FILTER: libraryFilterChange, SORT: librarySortChange },
  },
  CATALOG: {
    filter: getCatalogFilter,
    sort: getCatalogSort,
    noFilter: 'A',
    changes: {
      FILTER: (type) => catalogFilterChange(type as CatalogFilterType),
      SORT: (type) => catalogSortChange(type as CatalogSortType),
    },
  },
  CATALOG_PODCASTS: {
    sort: getPodcastSort,
    changes: { SORT: (type) => catalogPodcastsSortChange(type as PodcastSortType) },
  },
  CATALOG_SEARCH: {
    sort: getSearchSort,
    changes: { SORT: (type) => catalogSearchSortChange(type as SearchSortType) },
  },
};

export const sheetTexts = {
  FILTER: { title: 'filterTitle', close: 'filterClose' },
  SORT: { title: 'sortTitle', close: 'sortClose' },
} as const satisfies Record<FilterSortType, Record<string, TextKey>>;

/** The options to choose from; kids mode sets its own filter itself. */
export function getFilterSortSections(
  choices: FilterState | SortState | undefined,
): readonly FilterSortSection[] {
  const sections = choices && ('sections' in choices ? choices.sections : [choices]);
  return (sections ?? []).map((section) => ({
    ...section,
    options: section.options.filter(({ type }) => type !== libraryFilterType.KIDS),
  }));
}

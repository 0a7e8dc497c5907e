import type {
  CatalogFilterType,
  CatalogSortType,
  PodcastSortType,
  SearchSortType,
} from '../../catalog/options';
import type { Dispatchable } from '../../core/tools';
import { foldersFilterChange, foldersSortChange } from '../../folders/listing';
import { libraryFilterChange, librarySortChange } from '../../library/actions';
import { libraryFilterType } from '../../library/constants';
import type {
  FilterSortOption,
  FilterState,
  LibraryFilterType,
  LibrarySortType,
  SortState,
} from '../../library/lists/options';
import type { FilterSortContext, FilterSortType } from '../../sheets/types';
import {
  catalogFilterChange,
  catalogPodcastsSortChange,
  catalogSearchSortChange,
  catalogSortChange,
} from '../../catalog/creators';

type Changes = Readonly<Partial<Record<FilterSortType, (type: string) => Dispatchable>>>;

/** What a choice does, for every list in `filterSort.ts`. */
export const changes: { readonly [Context in FilterSortContext]?: Changes } = {
  LIBRARY: { FILTER: libraryFilterChange, SORT: librarySortChange },
  LIBRARY_FOLDERS: {
    FILTER: (type) => foldersFilterChange(type as LibraryFilterType),
    SORT: (type) => foldersSortChange(type as LibrarySortType),
  },
  CATALOG: {
    FILTER: (type) => catalogFilterChange(type as CatalogFilterType),
    SORT: (type) => catalogSortChange(type as CatalogSortType),
  },
  CATALOG_PODCASTS: { SORT: (type) => catalogPodcastsSortChange(type as PodcastSortType) },
  CATALOG_SEARCH: { SORT: (type) => catalogSearchSortChange(type as SearchSortType) },
};

export interface FilterSortSection {
  readonly title?: string;
  readonly options: readonly FilterSortOption[];
}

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

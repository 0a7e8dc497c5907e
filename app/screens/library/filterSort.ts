import { getCatalogFilter, getCatalogSort, getPodcastSort, getSearchSort } from '../../catalog/queries';
import type { FunctionAction } from '../../core/tools';
import type { RootState } from '../../core/state';
import { foldersUpdateFilterOptionsCount } from '../../folders/listing';
import { libraryUpdateFilterSortGroups } from '../../library/actions';
import { libraryFilterType } from '../../library/constants';
import type { FilterState, SortState } from '../../library/lists/options';
import type { FilterSortContext, FilterSortType } from '../../sheets/types';
import type { TextKey } from '../../words/types';

/** What a list can be filtered and sorted by; what a choice does stands in `filterSortChoices.ts`. */
interface ListChoices {
  readonly filter?: (state: RootState) => FilterState;
  readonly sort: (state: RootState) => SortState;
  readonly noFilter?: string;
  readonly count?: FunctionAction; // counts what each filter would show, just before the choice
}

/** Every list that can be filtered or sorted so far; a page that brings another one brings its row. */
export const lists: { readonly [Context in FilterSortContext]?: ListChoices } = {
  LIBRARY: {
    filter: ({ library }) => library.filter,
    sort: ({ library }) => library.sort,
    noFilter: libraryFilterType.FULL,
    count: (dispatch) => dispatch(libraryUpdateFilterSortGroups()),
  },
  LIBRARY_FOLDERS: {
    filter: ({ folders }) => folders.filter,
    sort: ({ folders }) => folders.sort,
    noFilter: libraryFilterType.FULL,
    count: (dispatch, getState) =>
      dispatch(foldersUpdateFilterOptionsCount(getState().folders.displayedFolderUid)),
  },
  CATALOG: {
    filter: getCatalogFilter,
    sort: getCatalogSort,
    noFilter: 'A',
  },
  CATALOG_PODCASTS: {
    sort: getPodcastSort,
  },
  CATALOG_SEARCH: {
    sort: getSearchSort,
  },
};

export const sheetTexts = {
  FILTER: { title: 'filterTitle', close: 'filterClose' },
  SORT: { title: 'sortTitle', close: 'sortClose' },
} as const satisfies Record<FilterSortType, Record<string, TextKey>>;

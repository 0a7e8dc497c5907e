import type { RootState } from '../core/state';
import { getUpdatedOptions, type FilterState, type SortState } from '../library/lists/options';
import type { CatalogPagedList } from '../server/types';
import { appSettings } from '../settings/queries';
import {
  catalogFilterOptions,
  catalogSortOptions,
  podcastSortOptions,
  searchSortOptions,
  type CatalogFilterType,
  type CatalogSortType,
  type PodcastSortType,
  type SearchSortType,
} from './options';

type State = Pick<RootState, 'catalog' | 'settings'>;

/** Keeps what has been made for each choice: who looks again gets the same record. */
function keepByType<Type extends string, T>(make: (type: Type) => T): (type: Type) => T {
  const made = new Map<Type, T>();
  return (type) => {
    if (!made.has(type)) made.set(type, make(type));
    return made.get(type)!;
  };
}

function choices<Type extends string>(options: SortState<Type>['options']) {
  return keepByType((type: Type): SortState<Type> => {
    const updated = getUpdatedOptions(options, type);
    return { options: updated, current: updated.find(({ isSelected }) => isSelected) };
  });
}

const sorts = choices<CatalogSortType>(catalogSortOptions);
const podcastSorts = choices<PodcastSortType>(podcastSortOptions);
const searchSorts = choices<SearchSortType>(searchSortOptions);

export const getCatalogSort = ({ catalog }: Pick<State, 'catalog'>) => sorts(catalog.sort);
export const getPodcastSort = ({ catalog }: Pick<State, 'catalog'>) => podcastSorts(catalog.podcastSort);
export const getSearchSort = ({ catalog }: Pick<State, 'catalog'>) => searchSorts(catalog.searchSort);

const filters = new WeakMap<object, (type: CatalogFilterType) => FilterState<CatalogFilterType>>();

/** All books, or those in one of the edition's languages. */
export function getCatalogFilter(state: State): FilterState<CatalogFilterType> {
  const { filterLanguages } = appSettings(state);
  let filter = filters.get(filterLanguages);
  if (!filter) {
    const sections = choices<CatalogFilterType>(
      catalogFilterOptions.filter(({ value }) => !value || filterLanguages.includes(value)),
    );
    filter = keepByType((type) => {
      const { options, current } = sections(type);
      return { sections: [{ options }], current };
    });
    filters.set(filterLanguages, filter);
  }
  return filter(state.catalog.filter);
}

/** Whether the store has more of a list than what is held. */
export const canLoadMore = (list: CatalogPagedList<unknown> | undefined): boolean =>
  Boolean(list && list.TotalCount - list.StartIndex > list.PageSize);

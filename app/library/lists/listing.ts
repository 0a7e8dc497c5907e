import { LIBRARY_TYPE_PODCAST, type LibraryState } from '../types';
import { filterTypes, getPassed, getRefs } from './filtering';
import { groupBooks, keepGroups, type ItemRef } from './grouping';
import {
  libraryFilterOptions,
  librarySortOptions,
  updateFilter,
  updateSort,
  type FilterSortOption,
  type LibraryFilterType,
} from './options';
import { findMatching } from './searching';
import { getSortedLibrary } from './sorting';

/** The type where the table has it, else its first row: a setting may be damaged or of another version. */
const known = <Type extends string>(options: readonly FilterSortOption<Type>[], type: string | undefined) =>
  (options.find((option) => option.type === type) ?? options[0]!).type;

/** Whether the search has found an item; all count while it has found none. */
function isSearched(library: LibraryState): (ref: ItemRef) => boolean {
  const { foundBooks, foundPodcasts } = library;
  const found = foundBooks.length + foundPodcasts.length;
  if (!found || found === library.books.length + library.podcasts.length) return () => true;
  const [books, podcasts] = [new Set(foundBooks), new Set(foundPodcasts)];
  return ({ id, type }) => (type === LIBRARY_TYPE_PODCAST ? podcasts : books).has(id);
}

/** Filters, counts, sorts and groups anew, by the present filter and sort unless others are given. */
export function updateFilterSortGroups(
  library: LibraryState,
  now: Date,
  filterType: string | undefined = library.filter.current?.type,
  sortType: string | undefined = library.sort.current?.type,
): LibraryState {
  const filter = known(libraryFilterOptions, filterType);
  const sort = known(librarySortOptions, sortType);
  const { indexes, keys } = getSortedLibrary(library, sort);
  const refs = [...getRefs(library.books), ...getRefs(library.podcasts)];
  const passed = [...getPassed(library.books), ...getPassed(library.podcasts)];
  const isFound = refs.map(isSearched(library));
  const chosen = 1 << filterTypes.indexOf(filter);
  const alike = Array.from({ length: 1 << filterTypes.length }, () => 0); // items that pass the same filters
  passed.forEach((filters, index) => {
    if (isFound[index]) alike[filters]! += 1;
  });
  const shown = indexes.filter((index) => isFound[index] && passed[index]! & chosen);
  const count = (type: LibraryFilterType) => {
    const bit = 1 << filterTypes.indexOf(type);
    return alike.reduce((sum, items, filters) => (filters & bit ? sum + items : sum), 0);
  };

  const groups = groupBooks(
    shown.map((index) => refs[index]!),
    shown.map((index) => keys[index]!),
    sort,
    now,
  );
  const list = library.foundBooks.length || library.foundPodcasts.length ? 'foundGroups' : 'groups';
  const options = libraryFilterOptions.map((option) => ({ ...option, count: count(option.type) }));
  return {
    ...library,
    ...updateFilter(library.filter, filter, options),
    ...updateSort(library.sort, sort, librarySortOptions),
    [list]: keepGroups(library[list], groups),
  };
}

/** Shows what matches; the lists say which items, their records stay those of the library. */
export function findBooks(library: LibraryState, query: string, now: Date): LibraryState {
  const found = findMatching({ books: library.books, podcasts: library.podcasts }, query);
  const foundBooks = found.books.map(({ Id }) => Id);
  const foundPodcasts = found.podcasts.map(({ Id }) => Id);
  const foundGroups = foundBooks.length || foundPodcasts.length ? library.foundGroups : [];
  return updateFilterSortGroups(
    { ...library, foundQuery: query, foundBooks, foundPodcasts, foundGroups },
    now,
  );
}

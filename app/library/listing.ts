import { filterTypes, isPodcast, passesFilter } from './filtering';
import { groupBooks, keepGroups } from './grouping';
import {
  libraryFilterOptions,
  librarySortOptions,
  updateFilter,
  updateSort,
  type FilterSortOption,
  type LibraryFilterType,
  type LibrarySortType,
} from './options';
import { getMatchingFns } from './searching';
import { getSortedLibrary } from './sorting';
import type { LibraryItem, LibraryState } from './types';

/** The type where the table has it, else its first row: a setting may be damaged or of another version. */
const known = <Type extends string>(options: readonly FilterSortOption<Type>[], type: string | undefined) =>
  (options.find((option) => option.type === type) ?? options[0]!).type;

/** The items that the search has found, as long as there are any; otherwise all. */
function listedItems(library: LibraryState, sort: LibrarySortType): readonly LibraryItem[] {
  const { books, podcasts, foundBooks, foundPodcasts } = library;
  const items = getSortedLibrary(books, podcasts, sort);
  if (!foundBooks.length && !foundPodcasts.length) return items;
  const found = { books: new Set(foundBooks), podcasts: new Set(foundPodcasts) };
  return items.filter((item) => (isPodcast(item) ? found.podcasts : found.books).has(item.Id));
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
  const counts = Object.fromEntries(filterTypes.map((type) => [type, 0])) as Record<
    LibraryFilterType,
    number
  >;
  const shown: LibraryItem[] = [];
  for (const item of listedItems(library, sort))
    for (const type of filterTypes)
      if (passesFilter(item, type)) {
        counts[type] += 1;
        if (type === filter) shown.push(item);
      }

  const list = library.foundBooks.length || library.foundPodcasts.length ? 'foundGroups' : 'groups';
  const options = libraryFilterOptions.map((option) => ({ ...option, count: counts[option.type] }));
  return {
    ...library,
    ...updateFilter(library.filter, filter, options),
    ...updateSort(library.sort, sort, librarySortOptions),
    [list]: keepGroups(library[list], groupBooks(shown, sort, now)),
  };
}

/** Shows what matches; the lists say which items, their records stay those of the library. */
export function findBooks(library: LibraryState, query: string, now: Date): LibraryState {
  const { matchingBook, matchingPodcast } = getMatchingFns(query);
  const ids = <T extends LibraryItem>(items: readonly T[], matching: (item: T) => boolean) =>
    query ? items.filter(matching).map(({ Id }) => Id) : [];
  const foundBooks = ids(library.books, matchingBook);
  const foundPodcasts = ids(library.podcasts, matchingPodcast);
  const foundGroups = foundBooks.length || foundPodcasts.length ? library.foundGroups : [];
  return updateFilterSortGroups({ ...library, foundBooks, foundPodcasts, foundGroups }, now);
}

import { LIBRARY_TYPE_PODCAST, type LibraryGroup, type LibraryState } from '../types';
import { filterTypes, type Listed } from './filtering';
import { groupBooks, keepGroups } from './grouping';
import {
  libraryFilterOptions,
  librarySortOptions,
  updateFilter,
  updateSort,
  type FilterSortOption,
  type LibraryFilterType,
} from './options';
import { findMatching } from './searching';
import { getSortedLibrary, type SortKey } from './sorting';

/** The type where the table has it, else its first row: a setting may be damaged or of another version. */
const known = <Type extends string>(options: readonly FilterSortOption<Type>[], type: string | undefined) =>
  (options.find((option) => option.type === type) ?? options[0]!).type;

/** Whether the search has found an item; all count while it has found none. */
function isSearched(library: LibraryState): ({ ref }: Listed) => boolean {
  const { foundBooks, foundPodcasts } = library;
  const found = foundBooks.length + foundPodcasts.length;
  if (!found || found === library.books.length + library.podcasts.length) return () => true;
  const [books, podcasts] = [new Set(foundBooks), new Set(foundPodcasts)];
  return ({ ref }) => (ref.type === LIBRARY_TYPE_PODCAST ? podcasts : books).has(ref.id);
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
  const order = getSortedLibrary(library.books, library.podcasts, sort);
  const isListed = isSearched(library);
  const chosen = 1 << filterTypes.indexOf(filter);
  const alike = Array.from({ length: 1 << filterTypes.length }, () => 0); // items that pass the same filters
  const shown: LibraryGroup['items'][number][] = [];
  const keys: SortKey[] = [];
  order.listed.forEach((item, place) => {
    if (!isListed(item)) return;
    alike[item.passes]! += 1;
    if (!(item.passes & chosen)) return;
    shown.push(item.ref);
    keys.push(order.keys[place]!);
  });
  const count = (type: LibraryFilterType) => {
    const bit = 1 << filterTypes.indexOf(type);
    return alike.reduce((sum, items, passes) => (passes & bit ? sum + items : sum), 0);
  };

  const list = library.foundBooks.length || library.foundPodcasts.length ? 'foundGroups' : 'groups';
  const options = libraryFilterOptions.map((option) => ({ ...option, count: count(option.type) }));
  return {
    ...library,
    ...updateFilter(library.filter, filter, options),
    ...updateSort(library.sort, sort, librarySortOptions),
    [list]: keepGroups(library[list], groupBooks(shown, keys, sort, now)),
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

import { filterTypes, isPodcast, passesFilter } from './filtering';
import { groupBooks, keepGroups } from './grouping';
import {
  libraryFilterOptions,
  librarySortOptions,
  updateFilter,
  updateSort,
  type FilterSortOption,
} from './options';
import { findMatching } from './searching';
import { getSortedLibrary, type SortKey } from './sorting';
import { LIBRARY_TYPE_BOOK, type LibraryGroup, type LibraryItem, type LibraryState } from './types';

/** The type where the table has it, else its first row: a setting may be damaged or of another version. */
const known = <Type extends string>(options: readonly FilterSortOption<Type>[], type: string | undefined) =>
  (options.find((option) => option.type === type) ?? options[0]!).type;

/** How an item is listed, and the places in `filterTypes` of the filters that it passes. */
interface Listed {
  readonly ref: LibraryGroup['items'][number];
  readonly passes: readonly number[];
}
const listed = new WeakMap<LibraryItem, Listed>();

function getListed(item: LibraryItem): Listed {
  let entry = listed.get(item);
  if (!entry) {
    const ref = { id: item.Id, type: item.Type ?? LIBRARY_TYPE_BOOK };
    const passes = filterTypes.flatMap((type, place) => (passesFilter(item, type) ? [place] : []));
    listed.set(item, (entry = { ref, passes }));
  }
  return entry;
}

/** Whether the search has found an item; all count while it has found none. */
function isSearched(library: LibraryState): (item: LibraryItem) => boolean {
  const { foundBooks, foundPodcasts } = library;
  const found = foundBooks.length + foundPodcasts.length;
  if (!found || found === library.books.length + library.podcasts.length) return () => true;
  const [books, podcasts] = [new Set(foundBooks), new Set(foundPodcasts)];
  return (item) => (isPodcast(item) ? podcasts : books).has(item.Id);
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
  const chosen = filterTypes.indexOf(filter);
  const counts = filterTypes.map(() => 0);
  const shown: LibraryGroup['items'][number][] = [];
  const keys: SortKey[] = [];
  order.items.forEach((item, place) => {
    if (!isListed(item)) return;
    const { ref, passes } = getListed(item);
    for (const type of passes) counts[type]! += 1;
    if (!passes.includes(chosen)) return;
    shown.push(ref);
    keys.push(order.keys[place]!);
  });

  const list = library.foundBooks.length || library.foundPodcasts.length ? 'foundGroups' : 'groups';
  const options = libraryFilterOptions.map((option) => ({
    ...option,
    count: counts[filterTypes.indexOf(option.type)] ?? 0,
  }));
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

import { getBookIdSetByFilterType } from '../library/lists/filtering';
import { libraryFilterType, type BookRecord } from '../library/types';
import type { LibraryFilterType, LibrarySortType } from '../library/lists/options';
import { getSortedBooks } from '../library/lists/sorting';
import type { FolderRecord } from './types';

type Folders = readonly FolderRecord[];
type Books = readonly BookRecord[];

/** The folders with their books in this order; a book that the library does not hold leaves them. */
export function sortFolders(folders: Folders, books: Books, sortType: LibrarySortType): Folders {
  if (!books.length || !folders.some(({ BookIds }) => BookIds?.length)) return folders;
  const ids = getSortedBooks(books, sortType).map(({ Id }) => Id);
  const sorted = (wanted: readonly number[] | undefined) => {
    if (!wanted?.length) return wanted;
    const set = new Set(wanted);
    return ids.filter((id) => set.has(id));
  };
  return folders.map((folder) =>
    folder.BookIds?.length
      ? {
          ...folder,
          BookIds: sorted(folder.BookIds),
          ...(folder.FilteredBookIds && { FilteredBookIds: sorted(folder.FilteredBookIds) }),
        }
      : folder,
  );
}

/** The folders with those of their books that pass; without a filter nothing is marked. */
export function filterFolders(folders: Folders, books: Books, filterType: LibraryFilterType): Folders {
  if (filterType === libraryFilterType.FULL)
    return folders.map(({ FilteredBookIds: _filtered, ...folder }) => folder);
  const passing = getBookIdSetByFilterType(books, filterType);
  return folders.map((folder) => ({
    ...folder,
    FilteredBookIds: (folder.BookIds ?? []).filter((id) => passing.has(id)),
  }));
}

export const filterAndSortFolders = (
  folders: Folders,
  books: Books,
  filterType: LibraryFilterType,
  sortType: LibrarySortType,
): Folders => sortFolders(filterFolders(folders, books, filterType), books, sortType);

/** The folders that hold one of these books. */
export function getFolderUidsToUpdateLength(folders: Folders, bookIds: readonly number[]): string[] {
  const changed = new Set(bookIds);
  return folders.filter(({ BookIds }) => BookIds?.some((id) => changed.has(id))).map(({ Uid }) => Uid);
}

import { findBook, getFile } from '../library/queries';
import type { BookRecord, LibraryState } from '../library/types';
import { formatDate } from '../words/dates';
import type { BookmarkRecord, BookmarkState, SentBookmark } from './types';

/** What the store has not confirmed yet, as it is sent. */
export const getBookmarksForSync = (bookmarks: readonly BookmarkRecord[], now: Date): SentBookmark[] =>
  bookmarks
    .filter(({ Synced }) => !Synced)
    .map(({ Created, Deleted, ...record }) => ({
      ...record,
      Created: formatDate(Created ?? now),
      ...(Deleted ? { Deleted: formatDate(Deleted) } : {}),
    }));

/** What both sides hold already, for the store to find out what is new. */
export const getBookmarksForFetch = (
  bookmarks: readonly BookmarkRecord[],
): Pick<SentBookmark, 'Uid' | 'Deleted'>[] =>
  bookmarks
    .filter(({ Synced }) => Synced)
    .map(({ Uid, Deleted }) => (Deleted ? { Uid, Deleted: formatDate(Deleted) } : { Uid }));

/** The order in which a book shows its bookmarks: by track, by place, the latest made first. */
export const sortBookmarks =
  (bookFileIds: readonly number[]) =>
  (one: BookmarkRecord, other: BookmarkRecord): number =>
    bookFileIds.indexOf(one.FileId) - bookFileIds.indexOf(other.FileId) ||
    one.Position - other.Position ||
    (other.Created?.getTime() ?? 0) - (one.Created?.getTime() ?? 0);

export const getBookmarks = ({ bookmarks }: BookmarkState, bookId: number | null): BookmarkRecord[] =>
  bookmarks.filter(({ BookId, Deleted }) => BookId === bookId && !Deleted);

/** A book's bookmarks as it shows them. */
export const getSortedBookmarks = (state: BookmarkState, { Id, Files = [] }: BookRecord): BookmarkRecord[] =>
  getBookmarks(state, Id).toSorted(sortBookmarks(Files.map((file) => file.Id)));

/** The name of a track, where the library holds the book with its tracks. */
export const getFileName = (
  bookId: number,
  fileId: number,
  library: Pick<LibraryState, 'books'>,
): string | undefined => getFile(findBook(library, bookId), fileId)?.Name || undefined;

/*
 * Joins the deletions still pending from earlier merges with those of the latest one. Withdrawn
 * tracks are first united per book, then either folded into the entry of a book that has just been
 * removed or kept apart for a book that is still listed. Whatever the merged library lists again
 * drops out.
 */
import type { SavedLibrary } from '../types';
import type { MergeResult } from './merging';

type Removals = Pick<SavedLibrary, 'removedBooks' | 'removedFilesFromBooks'>;

const refs = (ids: Iterable<number>) => [...ids].map((id) => ({ id }));

/** What is still to be deleted after a merge. A book or a track that is listed again is no longer part of it. */
export function mergeRemovals(
  { removedBooks, removedFilesFromBooks }: Removals,
  merged: Pick<MergeResult, 'books'> & Removals,
): Removals {
  const listed = new Map(merged.books.map((book) => [book.Id, book]));
  const withdrawn = new Map<number, Set<number>>();
  for (const { bookId, downloadedFiles } of [...removedFilesFromBooks, ...merged.removedFilesFromBooks])
    withdrawn.set(
      bookId,
      new Set([...(withdrawn.get(bookId) ?? []), ...downloadedFiles.map(({ id }) => id)]),
    );

  const pending = new Set(removedBooks.map(({ id }) => id));
  const newlyRemoved = merged.removedBooks
    .filter(({ id }) => !pending.has(id))
    .map((book) => {
      // Tracks withdrawn earlier move into the entry of their removed book, since the second list
      // drops unlisted books: downloads 1 and 2 with a withdrawn 7 give 1, 2, 7.
      const ids = new Set([...book.downloadedFiles.map(({ id }) => id), ...(withdrawn.get(book.id) ?? [])]);
      return { ...book, downloadedFiles: refs(ids) };
    });
  return {
    removedBooks: [...removedBooks.filter(({ id }) => !listed.has(id)), ...newlyRemoved],
    removedFilesFromBooks: [...withdrawn].flatMap(([bookId, ids]) => {
      const book = listed.get(bookId);
      if (!book) return [];
      // If the tracks are not in memory this set is empty, and the withdrawn ones stay pending.
      const tracks = new Set(book.Files?.map(({ Id }) => Id));
      const downloadedFiles = refs([...ids].filter((id) => !tracks.has(id)));
      return downloadedFiles.length ? [{ bookId, downloadedFiles }] : [];
    }),
  };
}

/*
 * Joins the folders on the phone with those the store has told and names the ones whose length has
 * to be counted anew. Folders are matched by `Uid`; the result is sorted by name.
 */
import { isWhole } from '../core/reading';
import { getFoldersSortingFunction } from './queries';
import type { FolderRecord } from './types';

/**
 * Order matters here: the same ids in another sequence count as different, which merely leads to
 * another count. A missing list equals an empty one.
 */
const sameBooks = (one: readonly number[] = [], other: readonly number[] = []) =>
  one.length === other.length && one.every((id, index) => id === other[index]);

/** The store's folders, with what the phone has worked out for them; `updateLengths` names those to count anew. */
export function mergeFolders(
  folders: readonly FolderRecord[],
  told: readonly FolderRecord[],
): { readonly folders: readonly FolderRecord[]; readonly updateLengths: readonly string[] } {
  const known = new Set(folders.map(({ Uid }) => Uid));
  // If a folder is told twice, the later entry wins.
  const listed = new Map(told.map((folder) => [folder.Uid, folder]));
  const added = [...listed.values()].filter(({ Uid }) => !known.has(Uid));
  // A folder that was not told is dropped only if the list is whole; a partial list says nothing
  // about the rest.
  const kept = folders.filter(({ Uid }) => listed.has(Uid) || !isWhole(told));
  const changed = kept.filter(
    ({ Uid, BookIds, Length }) =>
      !Length || (listed.has(Uid) && !sameBooks(BookIds, listed.get(Uid)?.BookIds)),
  );
  const merged = kept.map((folder) => {
    const now = listed.get(folder.Uid);
    // What was told overrides, while fields it lacks, such as `Length`, stay. A missing `BookIds`
    // becomes empty, or the old books would survive.
    return now ? { ...folder, ...now, BookIds: now.BookIds ?? [] } : folder;
  });
  return {
    folders: [...merged, ...added].sort(getFoldersSortingFunction),
    updateLengths: [...added, ...changed].map(({ Uid }) => Uid),
  };
}

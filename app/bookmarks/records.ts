import { entriesOf } from '../core/reading';
import { formatDate, parseDate } from '../words/dates';
import { aSavedBookmark } from './reading';
import type { BookmarkAnswer, BookmarkRecord, SentBookmark } from './types';

/** Bookmarks as a saved file holds them, their dates made dates again. */
export const parseBookmarksDate = (saved: readonly BookmarkRecord[] | undefined): BookmarkRecord[] =>
  entriesOf(aSavedBookmark, saved).map((bookmark) => ({
    ...bookmark,
    Created: parseDate(bookmark.Created),
    ...(bookmark.Deleted ? { Deleted: parseDate(bookmark.Deleted) } : {}),
  }));

/** By identifier; of several records with one identifier the first counts. */
function byUid<T extends { readonly Uid: string }>(list: readonly T[] | null | undefined): Map<string, T> {
  const found = new Map<string, T>();
  for (const record of list ?? []) if (!found.has(record.Uid)) found.set(record.Uid, record);
  return found;
}

/** Whether a bookmark has been made or deleted since the store was told; nothing else changes one. */
function changedSince(sent: ReadonlyMap<string, SentBookmark>, { Uid, Deleted, Synced }: BookmarkRecord) {
  const copy = sent.get(Uid);
  return !Synced && (!copy || formatDate(Deleted) !== (copy.Deleted ?? ''));
}

/** Lays the store's fields over a bookmark. An empty deletion date means a live one. */
function mergeBookmark(
  bookmark: BookmarkRecord | undefined,
  told: BookmarkAnswer | undefined,
  answered: BookmarkAnswer | undefined,
  now: Date,
): BookmarkRecord {
  const { Deleted, Created, ...merged } = { ...bookmark, ...told, ...answered };
  const deleted = parseDate(told?.Deleted || Deleted);
  return {
    ...(merged as BookmarkRecord),
    Created: parseDate(told?.Created || Created) ?? bookmark?.Created ?? now,
    ...(deleted ? { Deleted: deleted } : {}),
  };
}

/** Takes the store's answer to an upload over, except where the listener has been faster. */
export const mergeSyncedBookmarks = (
  local: readonly BookmarkRecord[],
  answer: readonly BookmarkAnswer[] | undefined,
  sent: readonly SentBookmark[] | undefined,
  now: Date,
): BookmarkRecord[] => mergeFetchedAndSyncedBookmarks(local, [], answer, sent, now);

/** Takes over what a synchronization brought: bookmarks of other devices, and answers to what was sent. */
export function mergeFetchedAndSyncedBookmarks(
  local: readonly BookmarkRecord[],
  fetched: readonly BookmarkAnswer[] | undefined,
  synced: readonly BookmarkAnswer[] | undefined,
  sent: readonly SentBookmark[] | undefined,
  now: Date,
): BookmarkRecord[] {
  const told = byUid(fetched);
  const answers = byUid(synced);
  const copies = byUid(sent);
  const known = local.map((bookmark) => {
    const theirs = told.get(bookmark.Uid);
    const answered = answers.get(bookmark.Uid);
    const untouched = (!theirs && !answered) || changedSince(copies, bookmark);
    return untouched ? bookmark : mergeBookmark(bookmark, theirs, answered, now);
  });
  const held = new Set(local.map(({ Uid }) => Uid));
  const added = [...told.values()].filter(({ Uid }) => !held.has(Uid));
  return [...known, ...added.map((record) => mergeBookmark(undefined, record, undefined, now))];
}

import type { HistoryLastPosition, HistoryRecord } from './types';

/** So many books may be left before the whole history has been written. */
const RECENT = 2;

const timeOf = (last: HistoryLastPosition | undefined) => (last?.time ? new Date(last.time).getTime() : 0);

/** Above zero: `b` was noted after `a`. */
const compare = (a: HistoryLastPosition, b: HistoryLastPosition) =>
  (b.order ?? 0) - (a.order ?? 0) || timeOf(b) - timeOf(a);

/** The places heard last, the newest first: with every second only these are written, not the whole history. */
export function recentPlaces({ books, lastBookId = 0 }: HistoryRecord): readonly HistoryLastPosition[] {
  const newest = books[lastBookId]?.last;
  const others: HistoryLastPosition[] = [];
  for (const entry of Object.values(books)) {
    const last = entry?.last;
    if (!last || last === newest) continue;
    const oldest = others[RECENT - 1];
    if (oldest && compare(oldest, last) <= 0) continue;
    others.push(last);
    others.sort(compare).splice(RECENT);
  }
  return newest ? [newest, ...others] : others;
}

/** The saved history with the places that were kept after it. */
export function withRecentPlaces(
  history: Partial<HistoryRecord>,
  places: readonly HistoryLastPosition[],
): Partial<HistoryRecord> {
  const books = { ...history.books };
  const written = history.order ?? 0; // by an older version of the app, as places without a number
  const newer = places.filter((last) =>
    last.order === undefined ? timeOf(last) > timeOf(books[last.bookId]?.last) : last.order > written,
  );
  const order = Math.max(written, ...places.map((last) => last.order ?? 0));
  if (!newer.length) return { ...history, order };
  for (const last of newer) {
    const files = books[last.bookId]?.files;
    const heard = last.position > 0 ? { [last.fileId]: 1 as const } : {};
    books[last.bookId] = { files: { ...files, ...heard }, last };
  }
  return { ...history, version: 3, books, lastBookId: places[0]?.bookId, order };
}

import type { DownloadQueueEntry } from '../../downloads/types';
import { booksLimit } from '../../library/constants';
import type { BookRecord } from '../../library/types';

export interface DownloadLists {
  readonly currentlyDownloading: readonly BookRecord[];
  readonly partiallyDownloaded: readonly BookRecord[];
  readonly recentlyPurchased: readonly BookRecord[];
}

/** The same day and time one month earlier; the last day of a month that is shorter. */
export function monthBefore(now: Date): Date {
  const day = new Date(now);
  day.setMonth(day.getMonth() - 1);
  if (day.getDate() !== now.getDate()) day.setDate(0);
  return day;
}

const daysBefore = (now: Date, days: number): Date => {
  const day = new Date(now);
  day.setDate(day.getDate() - days);
  return day;
};

/** Books with equal dates keep their order. */
const newestFirst = (books: readonly BookRecord[], dateOf: (book: BookRecord) => Date): BookRecord[] =>
  books.toSorted((a, b) => dateOf(b).getTime() - dateOf(a).getTime());

/**
 * Finds the books that the section may list. Every second of listening and every track that arrives bring a new list of
 * all books: of thousands only those that have changed since the last time are looked at.
 */
export function createCandidates() {
  let before: readonly BookRecord[] = [];
  let since = Infinity; // ms since 1970: nothing that was bought earlier is listed
  const indexes = new Set<number>();
  return (books: readonly BookRecord[], now: Date): readonly BookRecord[] => {
    const month = monthBefore(now).getTime();
    const isFollowed = books.length === before.length && since <= month;
    if (!isFollowed) {
      indexes.clear();
      since = month;
    }
    books.forEach((book, index) => {
      if (isFollowed && book === before[index]) return;
      const { DownloadRequested, LastDownloaded, PurchaseDate } = book;
      const isNew = !PurchaseDate || PurchaseDate.getTime() >= since;
      indexes[DownloadRequested || LastDownloaded || isNew ? 'add' : 'delete'](index);
    });
    before = books;
    return [...indexes].sort((one, other) => one - other).map((index) => books[index]!);
  };
}

function getQueuedBooks(books: readonly BookRecord[], queue: readonly DownloadQueueEntry[]): BookRecord[] {
  const wanted = new Set(queue.map(({ bookId }) => bookId));
  const queued = new Map(books.filter(({ Id }) => wanted.has(Id)).map((book) => [book.Id, book]));
  return queue.flatMap(({ bookId }) => queued.get(bookId) ?? []);
}

/** What the downloads section offers: what loads now, what was begun, and what was bought lately. */
export function getDownloadLists(
  books: readonly BookRecord[],
  queue: readonly DownloadQueueEntry[],
  now: Date,
): DownloadLists {
  const open = books.filter(
    (book) => !book.DownloadedForListen && !book.DownloadRequested && !book.Archived && !book.Listened,
  );
  const begun = open.filter((book) => book.LastDownloaded);
  const partiallyDownloaded = newestFirst(begun, (book) => book.LastDownloaded!).slice(
    0,
    booksLimit.PARTIALLY_DOWNLOADED_BOOKS_LIMIT,
  );

  // without a date a book counts as bought just now
  const boughtOn = (book: BookRecord) => book.PurchaseDate ?? now;
  const boughtSince = (since: Date) => (book: BookRecord) => boughtOn(book) >= since;
  const isOfMonth = boughtSince(monthBefore(now));
  const lately = open.filter((book) => !book.LastDownloaded && isOfMonth(book));
  const ofMonth = newestFirst(lately, boughtOn).slice(0, booksLimit.RECENTLY_PURCHASED_BOOKS_LIMIT);
  return {
    currentlyDownloading: getQueuedBooks(books, queue),
    partiallyDownloaded,
    recentlyPurchased: partiallyDownloaded.length
      ? ofMonth.filter(boughtSince(daysBefore(now, 14)))
      : ofMonth,
  };
}

/**
 * Whether a track up to the one heard last is missing, so that going on from there would leave it out.
 * A track's id is its number in the book.
 */
export function isEarlierTrackMissing({ Files = [], LastListenedFile }: BookRecord): boolean {
  if (!LastListenedFile || Files.findIndex(({ Id }) => Id === LastListenedFile) <= 0) return false;
  return Files.slice(0, LastListenedFile).some(({ Downloaded }) => !Downloaded);
}

/** The books with tracks on the phone, by the characters of their names. */
export function getStoredBooks(books: readonly BookRecord[]) {
  const stored = books
    .filter(({ DownloadedLength = 0 }) => DownloadedLength > 0)
    .sort(({ Name: a = '' }, { Name: b = '' }) => (a < b ? -1 : a > b ? 1 : 0));
  return {
    plus: stored.filter(({ IsPlus }) => IsPlus),
    others: stored.filter(({ IsPlus }) => !IsPlus),
  };
}

/*
 * Pins down how the downloads section sorts books into its lists, how the storage page groups
 * them, and when a passed-over track counts as missing. A fixed moment replaces the clock, and the
 * helpers build minimal book records around it. The limits of number and age are tested by
 * expected ids, so the order of the records in each test matters.
 */
import { expect, test } from 'vitest';
import type { BookRecord } from '../../library/types';
import {
  createCandidates,
  getDownloadLists,
  getStoredBooks,
  isEarlierTrackMissing,
  monthBefore,
} from './lists';

/**
 * Months count from zero, so this is 31 March, a day that February lacks.
 */
const now = new Date(2026, 2, 31, 9, 30);
const ago = (days: number, ms = 0) => new Date(2026, 2, 31 - days, 9, 30, 0, -ms);
const idsOf = (books: readonly BookRecord[]) => books.map(({ Id }) => Id);
/**
 * Numbers the books from 1 in the order given, which the expected ids below rely on. The queue is
 * empty.
 */
const listsOf = (...books: Partial<BookRecord>[]) =>
  getDownloadLists(
    books.map((book, index) => ({ Id: index + 1, ...book })),
    [],
    now,
  );

test('a month ago is the same time of day, and the last day of a shorter month', () => {
  expect(monthBefore(now)).toEqual(new Date(2026, 1, 28, 9, 30));
  expect(monthBefore(new Date(2026, 0, 15, 7))).toEqual(new Date(2025, 11, 15, 7));
});

test('what loads stands in the order of the queue; a book that is gone is left out', () => {
  // All three books are requested, but the queue names 3, 9 and 1: 9 has no book, and 2, requested
  // yet not queued, ends up in none of the lists.
  const books = [1, 2, 3].map((Id) => ({ Id, DownloadRequested: now }));
  const queue = [3, 9, 1].map((bookId) => ({ bookId, fileId: 0, addToFront: false }));
  const lists = getDownloadLists(books, queue, now);
  expect(idsOf(lists.currentlyDownloading)).toEqual([3, 1]);
  expect([...lists.partiallyDownloaded, ...lists.recentlyPurchased]).toEqual([]);
});

test('the ten downloads stopped last can be gone on with, whatever is done with being dropped', () => {
  // Book 1 was stopped 20 days ago and book 11 ten days ago, so the limit of ten drops book 1. The
  // finished books, 12 to 14, are newer than all of these and still don't appear.
  const stopped = Array.from({ length: 11 }, (_, index) => ({ LastDownloaded: ago(20 - index) }));
  const done = ['DownloadedForListen', 'Archived', 'Listened'].map((mark) => ({
    LastDownloaded: now,
    [mark]: true,
  }));
  const { partiallyDownloaded, recentlyPurchased } = listsOf(...stopped, ...done);
  expect(idsOf(partiallyDownloaded)).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2]);
  expect(recentlyPurchased).toEqual([]);
});

test('the five books bought last can be begun with; beside unfinished ones only those of two weeks', () => {
  const since = (now.getTime() - monthBefore(now).getTime()) / 86_400_000;
  // Books 1 to 4. Rounding evens out the hour that a change to summer time takes from the span,
  // which makes book 1 exactly a month old.
  const bought = [since, 14, 3, 20].map((days) => ({ PurchaseDate: ago(Math.round(days)) }));
  const tooOld = { PurchaseDate: new Date(monthBefore(now).getTime() - 1) };
  const books = [...bought, tooOld, {}];
  // Book 6 has no purchase date and comes first. Next to the unfinished book 7 the limit is two
  // weeks: book 2, at 14 days, stays, and book 4, at 20, goes. In the last case a second undated
  // book pushes book 1 out of the five.
  expect(idsOf(listsOf(...books).recentlyPurchased)).toEqual([6, 3, 2, 4, 1]);
  expect(idsOf(listsOf(...books, { LastDownloaded: now }).recentlyPurchased)).toEqual([6, 3, 2]);
  expect(idsOf(listsOf(...books, {}).recentlyPurchased)).toEqual([6, 7, 3, 2, 4]);
});

test('the lists are the same when only the changed books are looked at', () => {
  const getCandidates = createCandidates();
  const old = ago(100);
  let books: readonly BookRecord[] = [old, now, old, undefined, old].map((PurchaseDate, index) => ({
    Id: index + 1,
    PurchaseDate,
  }));
  const changes: readonly [number, Partial<BookRecord>][] = [
    [1, { Listened: true }],
    [4, { DownloadRequested: now }],
    [0, { LastDownloaded: now }],
    [4, { DownloadRequested: null }],
    [1, { Listened: false }],
  ];
  const queue = [{ bookId: 5, fileId: 0, addToFront: false }];
  for (const [index, change] of changes) {
    // Replaces one record and keeps the other objects identical, which lets the remembering
    // function tell changed books from unchanged ones. The same `getCandidates` runs through the
    // whole loop, and each result must equal one worked out from all books.
    books = books.with(index, { ...books[index]!, ...change });
    const waiting = books[4]!.DownloadRequested ? queue : [];
    const lists = getDownloadLists(getCandidates(books, now), waiting, now);
    expect(lists).toEqual(getDownloadLists(books, waiting, now));
  }
  // Book 1 is gone, and of the rest only 2, bought now, and 4, without a date, qualify. With the
  // earlier moment all five do, so what is remembered must not outlive a change of time.
  expect(idsOf(getCandidates(books.slice(1), now))).toEqual([2, 4]);
  expect(idsOf(getCandidates(books, old))).toEqual([1, 2, 3, 4, 5]);
});

// Tracks after the one heard last don't count, while that one itself does, unless it is the first.
test.each([
  ['nothing heard yet', undefined, [2], false],
  ['the first track heard last', 1, [1], false],
  ['all there up to the fourth', 4, [5], false],
  ['the second missing', 4, [2], true],
  ['only the fourth itself missing', 4, [4], true],
])('offers all missing tracks when one was passed over: %s', (_what, LastListenedFile, missing, expected) => {
  const Files = [1, 2, 3, 4, 5].map((Id) => ({ Id, Size: 1, Length: 1, Downloaded: !missing.includes(Id) }));
  expect(isEarlierTrackMissing({ Id: 1, LastListenedFile, Files })).toBe(expected);
});

test('books that take space are told apart and stand by name', () => {
  const books = ['Zwirn', 'Äpfel', 'Anker', 'moos'].map((Name, Id) => ({ Id, Name, DownloadedLength: 9 }));
  const { others, plus } = getStoredBooks([
    ...books,
    { Id: 8, Name: 'Plus', DownloadedLength: 1, IsPlus: true },
    { Id: 9, Name: 'Nichts da', DownloadedLength: 0 },
  ]);
  // The order follows character codes, not a dictionary: capitals precede small letters, and "Ä"
  // comes after both. The book with a downloaded length of 0 is in neither group.
  expect(others.map(({ Name }) => Name)).toEqual(['Anker', 'Zwirn', 'moos', 'Äpfel']);
  expect(idsOf(plus)).toEqual([8]);
});

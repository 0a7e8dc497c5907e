import { expect, test } from 'vitest';
import type { HistoryRecord } from '../history/types';
import {
  findLastBookId,
  getBookPosition,
  getBookState,
  getNameByCount,
  updateNewEpisodeCount,
} from './queries';
import type { BookRecord } from './types';

const Files = [
  { Id: 4, Size: 1, Length: 1 },
  { Id: 5, Size: 1, Length: 1 },
];

test.each<[string, Partial<BookRecord>, number | undefined, number | null, number]>([
  ['its last place, also the very start of a track', { Files }, 5, 5, 0],
  ['its first track when it was never heard', { Files }, undefined, 4, 0],
  ['nothing while its tracks are not in memory', {}, 5, null, 0],
])('A book goes on at %s', (_name, book, heard, fileId, position) => {
  const last = heard && { bookId: 1, fileId: heard, position: 0, time: new Date(0) };
  const history: HistoryRecord = { version: 3, books: last ? { 1: { files: {}, last } } : {} };
  expect(getBookPosition(1, { books: [{ Id: 1, ...book }] }, history)).toEqual({
    bookId: 1,
    fileId,
    position,
  });
});

test('Of two books heard at the same moment the first counts as the last one', () => {
  const at = (BookId: number, day?: string) => ({
    BookId,
    FileIndex: 1,
    FilePosition: 0,
    Date: day ? new Date(day) : undefined,
  });
  expect(findLastBookId([at(1), at(2, '2040-03-05'), at(3, '2040-03-05'), at(4, '2040-03-04')])).toBe(2);
  expect(findLastBookId([])).toBeNull();
});

test.each<[string, Partial<BookRecord>, boolean, number | null, string]>([
  ['paused in the player', {}, false, 1, 'canPlay canDownload canDisplayMenu'],
  ['playing', {}, true, 1, 'canPause canDownload canDisplayMenu'],
  ['beside another one in the player', {}, true, 2, 'canResume canDownload canDisplayMenu'],
  [
    'on its way to the phone',
    { DownloadRequested: new Date() },
    false,
    2,
    'canResume canStopDownload canDisplayMenu',
  ],
  ['on the phone', { DownloadedLength: 9 }, false, 2, 'downloaded canResume'],
  ['without tracks', { FileCount: 0, WebUrl: '/1' }, false, null, 'displaySharing canDisplayMenu'],
])('The tile of a book that is %s', (_name, fields, playing, playerBookId, offered) => {
  const book = { Id: 1, FileCount: 2, TotalLength: 9, ...fields };
  const state = getBookState(book, { enableSharing: true }, playing, playerBookId, false, null);
  expect(Object.entries(state).flatMap(([name, is]) => (is ? [name] : []))).toEqual(offered.split(' '));
});

test('Episodes are new down to the newest one that was begun', () => {
  const podcast = { Id: 7, NewEpisodeCount: 9, Episodes: [{ Id: 3 }, { Id: 2 }, { Id: 1, LastPosition: 5 }] };
  expect(updateNewEpisodeCount(podcast, 7).NewEpisodeCount).toBe(2);
  expect(updateNewEpisodeCount(podcast, 7, 0).NewEpisodeCount).toBe(0);
  expect(updateNewEpisodeCount(podcast, 8, 0)).toBe(podcast);
  expect(updateNewEpisodeCount({ ...podcast, Episodes: [{ Id: 3 }] }, 7).NewEpisodeCount).toBe(9);
});

test('Counted words have three forms', () => {
  const words = { creditOne: 'one', creditFew: 'few', creditMany: 'many' };
  expect([0, 1, 2, 4, 5].map((count) => getNameByCount(count, words, 'credit'))).toEqual([
    'many',
    'one',
    'few',
    'few',
    'many',
  ]);
});

import { describe, expect, test } from 'vitest';
import type { FileRecord } from '../../server/types';
import type { BookRecord } from '../types';
import {
  addSizeAndLengthToFiles,
  calculateDownloadRanges,
  calculateStorageUsed,
  calculateStorageUsedListened,
  getLastListenedFileIndex,
  rehydrateBooks,
  updateBookProgress,
} from './lengths';

/** Tracks of 10 s and 1 MB: "d" is on the phone, ">" on its way, "-" neither. */
const tracks = (marks: string): FileRecord[] =>
  addSizeAndLengthToFiles(
    [...marks].map((mark, index) => ({
      Id: index + 1,
      Size: 1024 ** 2,
      Length: 10,
      Downloaded: mark === 'd',
      Downloading: mark === '>',
    })),
  );
const aBook = (marks: string, fields: Partial<BookRecord> = {}): BookRecord => ({
  Id: 1,
  Files: tracks(marks),
  ...fields,
});
const rehydrated = (book: BookRecord) => rehydrateBooks([book])[0]!;

test('Each track knows what lies before and after it', () => {
  const files = addSizeAndLengthToFiles([
    { Id: 1, Size: 100, Length: 10 },
    { Id: 2, Size: 50, Length: 5 },
  ]);
  expect(files).toEqual([
    {
      Id: 1,
      Size: 100,
      Length: 10,
      RunningSize: 100,
      RunningLength: 10,
      RemainingSize: 150,
      RemainingLength: 15,
    },
    {
      Id: 2,
      Size: 50,
      Length: 5,
      RunningSize: 150,
      RunningLength: 15,
      RemainingSize: 50,
      RemainingLength: 5,
    },
  ]);
});

test.each([
  ['dd>-d', '0-20 20-30* 40-50'],
  ['ddd', '0-30'],
  ['---', ''],
  ['>d', '0-10* 10-20'],
  ['', ''],
])('The progress bar of a book with tracks %s shows %s', (marks, shown) => {
  const ranges = calculateDownloadRanges(tracks(marks));
  expect(ranges.map(({ start, end, current }) => `${start}-${end}${current ? '*' : ''}`).join(' ')).toBe(
    shown,
  );
  expect(ranges.every(({ start, end, total }) => total === end - start)).toBe(true);
});

test.each([
  ['-dd', 2, true],
  ['-dd', 1, false],
  ['-dd', 99, false], // a track that is no longer there: all of them count
  ['ddd', 99, true],
  ['', 1, false],
])('With tracks %s and the place in track %i the rest can be heard offline: %s', (marks, last, expected) => {
  expect(rehydrated(aBook(marks, { LastListenedFile: last })).DownloadedForListen).toBe(expected);
});

describe('Where the listener stands', () => {
  test.each([
    ['a book never opened', {}, { ListenedLength: 0, RemainingLength: 40, RemainingDownloadedLength: 20 }],
    [
      'a book without a known place',
      { RemainingLength: 0 },
      { ListenedLength: 0, RemainingLength: 40, RemainingDownloadedLength: 20 },
    ],
    [
      'a book heard to its last second',
      { RemainingLength: 0, ListenedLength: 40 },
      { ListenedLength: 40, RemainingLength: 0, RemainingDownloadedLength: 0 },
    ],
    [
      'the end of what is downloaded',
      { RemainingLength: 20 },
      { ListenedLength: 20, RemainingLength: 20, RemainingDownloadedLength: 0 },
    ],
    [
      'a place behind it',
      { RemainingLength: 15 },
      { ListenedLength: 25, RemainingLength: 15, RemainingDownloadedLength: 0 },
    ],
  ])('%s', (_name, fields, expected) => {
    const book = aBook('dd--', fields);
    expect(rehydrated(book)).toMatchObject({ ...expected, TotalLength: 40, DownloadedLength: 20 });
    expect(updateBookProgress({ ...book, TotalLength: 40 })).toMatchObject(expected);
  });

  test.each([
    [0, 0],
    [10, 0],
    [11, 1],
    [99, -1],
  ])('%i seconds on, the track is %i', (ListenedLength, index) => {
    expect(getLastListenedFileIndex(aBook('---', { ListenedLength }))).toBe(index);
  });
});

test('Used storage is never shown as less than it is', () => {
  expect(calculateStorageUsed([{ Id: 1, DownloadedSize: 1 }])).toBe(1);
  expect(calculateStorageUsed([{ Id: 1, DownloadedSize: 1 }], 'GB')).toBe(0.01);
  expect(calculateStorageUsed([])).toBe(0);
  expect(calculateStorageUsed(undefined)).toBeUndefined();
  const heard = tracks('dd-d').map((file) => ({ ...file, Listened: file.Id !== 2 }));
  expect(calculateStorageUsedListened({ Id: 1, Files: heard }, 3)).toBe(1);
});

/*
 * Tests what the save functions turn into JSON: the short field names, which track lists get a
 * file and in what order, and what is left out. Nothing is written to storage; the texts are made
 * and parsed in memory.
 */
import { expect, test } from 'vitest';
import type { BookRecord } from '../types';
import { getBooksAndFilesSaveData, getPodcastsSaveData } from './savedBooks';

/**
 * Makes each text at once and joins its pieces before parsing, so the tests compare plain values.
 */
const content = (books: readonly BookRecord[], writes: (book: BookRecord) => boolean = () => true) =>
  getBooksAndFilesSaveData(books, true, writes, undefined).map(({ file, text }) => [
    file,
    JSON.parse(text().join('')),
  ]);

test('A book is saved in short, without what the store tells again', () => {
  const person = { First: 'Ida', Last: 'Moor', Name: 'Ida Moor', Type: 'Author' };
  const book = {
    Id: 7,
    Name: 'Ebbe',
    Color: '#abc',
    ResaveFiles: true,
    RemovedFromLibrary: true,
    Authors: [person],
    Narrators: [{ First: 'Jo', Last: 'Rau' }, person],
    ListenedDate: null,
    PurchaseDate: new Date('2040-03-05T12:00:00.250Z'),
    Series: { Name: 'Meer' },
  } as BookRecord;
  // Color and ResaveFiles are gone, the author is cut to two names, and the date has become an ISO
  // string while null stays null.
  expect(content([book])).toEqual([
    [
      'books.json',
      [
        {
          i: 7,
          n: 'Ebbe',
          RemovedFromLibrary: true,
          a: [{ First: 'Ida', Last: 'Moor' }],
          nr: [{ First: 'Jo', Last: 'Rau' }, person],
          lsd: null,
          pd: '2040-03-05T12:00:00.250Z',
          Series: { Name: 'Meer' },
        },
      ],
    ],
  ]);
});

test('Tracks are written before the list of books, and an emptied list only after a merge', () => {
  const track = { Id: 1, Size: 2, Length: 3, Downloaded: true, LocalPath: '/7/1.mp3' };
  // Book 4 is empty without a merge, 6 has no list in memory, and '../7' is no whole number, so
  // only 3 and 5 get a file.
  const books: BookRecord[] = [
    { Id: 3, Files: [track] },
    { Id: 4, Files: [] },
    { Id: 5, Files: [], ResaveFiles: true },
    { Id: 6 },
    { Id: '../7' as unknown as number, Files: [track] },
  ];
  expect(content(books).slice(0, -1)).toEqual([
    ['book3.json', [{ i: 1, s: 2, l: 3, d: true, lp: '/7/1.mp3' }]],
    ['book5.json', []],
  ]);
  // With every track list refused, the list of books remains.
  expect(content(books, () => false)).toHaveLength(1);
});

test('Of a podcast the loaded episodes are not saved', () => {
  const [item] = getPodcastsSaveData(
    [{ Id: 7, Name: 'Funk', Episodes: [{ Id: 1 }], Subscribed: true }],
    true,
  );
  expect(JSON.parse(item!.text().join(''))).toEqual([{ Id: 7, Name: 'Funk' }]);
});

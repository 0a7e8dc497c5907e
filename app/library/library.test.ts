/*
 * Checks that the library and the listening history survive a restart, and that track lists are
 * still found when the list of books cannot be used. Each test puts JSON files on an in-memory
 * phone before the app opens and then looks at the state that was built from them.
 */
import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { historySetLastPosition } from '../history/actions';
import { migrated } from '../testing/books';
import { openApp } from '../testing/openApp';
import { librarySetBookArchived, librarySetFileState, librarySetBookState } from './creators';

const removed = { id: 9, downloadedImage: true, downloadedFiles: [{ id: 1 }], removedImage: true };
/**
 * Books and tracks are stored under short keys, so `i`, `s` and `l` of a track come back as `Id`,
 * `Size` and `Length`; the podcasts here use the full names.
 */
const files = {
  'migrations.json': migrated,
  'books.json': [
    { i: 7, n: 'Ebbe', pd: '2040-03-05T12:00:00.250Z', lsd: null, Series: 'Meer' },
    { i: 8, n: 'Flut' },
  ],
  'book7.json': [{ i: 1, s: 2, l: 3 }],
  'podcasts.json': [{ Id: 7, Name: 'Funk', PurchaseDate: '2040-03-05T12:00:00.250Z' }],
  'library.json': {
    removedBooks: [removed],
    removedFilesFromBooks: [{ bookId: 7, downloadedFiles: [{ id: 5 }] }],
    updateBooksLengths: [8],
  },
};

function phoneWith(content: object) {
  const phone = createMemoryPhone();
  // The files must be there before `openApp`, which reads them while it starts.
  for (const [name, value] of Object.entries(content))
    phone.test.files.put(`${phone.files.dataDirectory}${name}`, JSON.stringify(value));
  return phone;
}

test('The library is after a restart as it was left', async () => {
  const app = await openApp({ phone: phoneWith(files) });
  await app.do(
    librarySetBookState(8, { Name: 'Flut und Wind', RemainingLength: 12 }),
    librarySetBookArchived(8, true),
    historySetLastPosition(7, 1, 2.5),
    librarySetFileState(7, 1, { Listened: true }),
    historySetLastPosition(8, 4, 0),
  );
  // Taken after the changes, so the comparison fails for a change that lived in memory only.
  const before = app.state;
  const { library, history } = (await app.restart()).state;

  expect(library.books).toEqual(before.library.books);
  expect(library.books).toMatchObject([
    { Id: 7, PurchaseDate: new Date('2040-03-05T12:00:00.250Z'), Series: 'Meer' },
    { Id: 8, Name: 'Flut und Wind', Archived: true, ArchivedDate: expect.any(Date) },
  ]);
  expect(library.podcasts).toEqual(before.library.podcasts);
  // The lists of work still to be done must come back exactly as they were put on the phone.
  expect(library).toMatchObject(files['library.json']);
  expect(history).toMatchObject({
    lastBookId: 8,
    books: {
      7: { files: { 1: expect.anything() }, last: { fileId: 1, position: 2.5, time: expect.any(Date) } },
      8: { last: { fileId: 4, position: 0 } },
    },
  });
});

test.each([
  ['missing', null],
  ['damaged', '[{"i":7,'],
])('With a %s list of books the tracks on the phone are still known', async (_name, text) => {
  // Drops the list of books from the files; the damaged case puts a text back that breaks off in
  // the middle of an entry.
  const { 'books.json': _books, ...others } = files;
  // `xbook5.json` and, below, `book12.json.damaged` only resemble track lists. Neither 5 nor a
  // second version of 12 may appear in `delayedFiles`.
  const phone = phoneWith({ ...others, 'book12.json': [{ i: 3, d: true }], 'xbook5.json': [] });
  const at = (name: string) => `${phone.files.dataDirectory}${name}`;
  // Broken JSON under a proper name: book 13 is known with an empty list, and its file is noted in
  // `failedToLoad`.
  phone.test.files.put(at('book13.json'), '[');
  phone.test.files.put(at('book12.json.damaged'), '[');
  if (text) phone.test.files.put(at('books.json'), text);
  const app = await openApp({ phone });

  expect(app.state.library.books).toEqual([]);
  expect(app.state.library.delayedFiles).toEqual({
    7: [{ Id: 1, Size: 2, Length: 3 }],
    12: [{ Id: 3, Downloaded: true }],
    13: [],
  });
  expect(app.state.app.failedToLoad).toHaveProperty(['book13.json']);
});

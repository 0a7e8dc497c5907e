/*
 * Checks the filling of share texts, the link of a shared book and the life of an exported
 * bookmark file. The last two run a whole app on a phone in memory, which records what was shared
 * in `seen` and lets a test make sharing fail through `set`.
 */
import { expect, test } from 'vitest';
import { BOOKMARK_EXPORTS } from '../core/disk';
import { librarySetState } from '../library/actions';
import { userInfoReceived } from '../server/actions';
import { aBook, openWithBooks } from '../testing/books';
import { openApp } from '../testing/openApp';
import { shareBook, shareBookmarks } from './actions';
import { fillIn } from './texts';

// The second and third rows hold names that contain a placeholder or `$&`; both must come out
// literally, as inserted text is neither searched again nor read as a replacement pattern. The
// last row shows that a second NAME stays.
test.each([
  ['NAME: see URL', 'Ebbe', 'Ebbe: see L'],
  ['NAME: see URL', 'URL and me', 'URL and me: see L'],
  ['URL: NAME', 'My NAME is $& $1', 'L: My NAME is $& $1'],
  ['NAME, yes, NAME', 'Ebbe', 'Ebbe, yes, NAME'],
])('"%s" recommends the book "%s"', (template, name, text) => {
  expect(fillIn(template, { NAME: name, URL: 'L' })).toBe(text);
});

test('a shared book leads to its page, counted as the listener’s recommendation', async () => {
  const app = await openApp();
  const { shared } = app.phone.test.seen;
  const book = { Id: 7, Name: 'URL & me', WebUrl: 'https://a.test/7?utm_source=x&p=1' };
  await app.do(librarySetState({ books: [book, { Id: 8, Name: 'Ebbe' }] }));
  // `utm_source` was in the address already and keeps its value; the new parameters stand before
  // the book's own `p=1`.
  const campaign = 'utm_source=x&utm_medium=android&utm_campaign=libraryshare&fromapp=1';
  await app.do(shareBook(7, 'LIBRARY'));
  expect(shared).toEqual([
    {
      message: expect.stringContaining('URL & me'),
      subject: expect.stringMatching(/^URL & me ist /),
      link: `https://a.test/7?${campaign}&p=1`,
    },
  ]);
  // Once the referral is known it joins the link, with its `&` encoded as `%26` so that it does
  // not begin a new parameter.
  await app.do(userInfoReceived({ ReferralId: 'r&1' }), shareBook(7, 'LIBRARY'));
  expect(shared[1]?.link).toBe(`https://a.test/7?${campaign}&rfid=r%261&p=1`);

  // no web address, no book, none shown in the catalog
  await app.do(shareBook(8, 'LIBRARY'), shareBook(9, 'LIBRARY'), shareBook(7, 'CATALOG'));
  // Still the two links from above: none of the three requests reached the phone.
  expect(shared).toHaveLength(2);
});

test('bookmarks leave as a text file, which stays until somebody has taken it', async () => {
  const book = aBook(7, [60, 60], { Name: 'Ebbe/Flut', Authors: [{ First: 'Ida', Last: 'Öhl' }] });
  const app = await openWithBooks([book]);
  const { seen, set, files } = app.phone.test;
  const bookmark = { Uid: 'a', BookId: 7, FileId: 2, Position: 65, Note: 'Hier!', Created: null };
  // Points to file 9, while the other bookmark points to file 2. The text must list it all the
  // same, which is why the pattern below expects 01:05 (position 65) once more after the note.
  const gone = { ...bookmark, Uid: 'b', FileId: 9, Note: '' };
  const exports = () => files.all().filter((address) => address.includes(BOOKMARK_EXPORTS));

  // Book 8 is not in the library and the second list is empty, so neither call may share anything.
  await app.do(shareBookmarks(8, [bookmark]), shareBookmarks(7, []));
  expect(seen.shared).toEqual([]);
  set.shareSucceeds = false;
  await app.do(shareBookmarks(7, [bookmark]));
  await app.advance(100);
  // The failed share leaves one file behind. In its name the slash has become a hyphen and "Öhl"
  // has become "Ohl".
  expect(exports()).toEqual([expect.stringMatching(/Ebbe-Flut-Ida-Ohl-.*\.txt$/)]);

  set.shareSucceeds = true;
  await app.do(shareBookmarks(7, [bookmark, gone]));
  await app.advance(100);
  expect(seen.shared).toEqual([
    {
      message: expect.stringMatching(/ Ebbe\/Flut\.$/),
      subject: expect.stringMatching(/ Ebbe\/Flut$/),
      files: [expect.stringContaining(BOOKMARK_EXPORTS)],
      texts: [expect.stringMatching(/Track 2[^]*01:05[^]*Hier![^]*01:05/)],
    },
  ]);
  // The second export succeeds, and the file left by the first is gone as well.
  expect(exports()).toEqual([]);
});

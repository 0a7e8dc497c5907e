/*
 * Runs sorting, filtering, counting and searching through an app opened on a phone in memory, with
 * a shop that serves a fixed scenario. Most tests share one app, dispatch actions and compare its
 * groups, written out as one line, with the expected text. That app carries its sort, filter and
 * search from test to test, so their order matters. Tests that need another day or a used phone
 * open an app of their own, and one calls groupBooks directly.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { createMemoryPhone } from '../../../phone/memory';
import { playerCommandStartBook } from '../../playback/creators';
import { synchronize } from '../../synchronization/actions';
import { createShop, openApp, type OpenApp } from '../../testing/openApp';
import { openUsed, signIn } from '../../testing/usedPhone';
import {
  libraryClearFoundBooks,
  libraryFilterChange,
  librarySetFoundBooks,
  librarySortChange,
  libraryUpdateFilterSortGroups,
} from '../actions';
import type { LibraryGroup } from '../types';
import { groupBooks } from './grouping';

/** "D: 5 p12": each heading with what stands below it. */
const written = (groups: readonly LibraryGroup[]) =>
  groups
    .map(({ title, key, items }) => {
      // The p keeps podcast 7 apart from book 7.
      const ids = items.map(({ id, type }) => (type === 'Podcast' ? `p${id}` : id));
      return `${title === ' ' ? 'blank' : (title ?? key)}: ${ids.join(' ')}`;
    })
    .join(' · ');

/** How many items each filter would show, in the order of the sheet. */
const counts = ({ state }: OpenApp) => state.library.filter.sections[0]?.options.map(({ count }) => count);

/**
 * The clock moves to noon UTC of the given day before shop and app are made, so that the date
 * headings do not hang on the day of the run. It is moved by a span, hence the subtraction.
 */
async function openTwelve(day = '2031-12-31'): Promise<OpenApp> {
  const phone = createMemoryPhone();
  await phone.test.advance(Date.parse(`${day}T12:00:00Z`) - phone.clock.now());
  const shop = createShop(phone);
  await shop.control('POST', 'reset', { scenario: 'twelve' });
  const app = await openApp({ phone, shop });
  await app.do(signIn());
  await app.advance(1000);
  return app;
}

let app: OpenApp;
beforeAll(async () => {
  app = await openTwelve();
});

/**
 * Twelve books and three podcasts. Order goes by character codes: blank first, digits before
 * letters, Ä after Z.
 */
const SORTED = [
  ['N', '1: 7 · D: 5 p12 · K: 9 1 · L: 10 · M: 6 · N: p8 3 · S: 2 · T: 11 12 · Z: p7 4 · Ä: 8'],
  [
    'P',
    'TODAY: p12 1 · YESTERDAY: 2 · THISWEEK: p7 3 · THISMONTH: 4 · THISYEAR: 5 6 · 2030: 7 p8 8 · 2029: 9 10 · 2028: 11 12',
  ],
  ['A', 'A: 1 · D: 9 10 · E: p7 · F: 4 · H: 3 p12 · O: 5 · Q: 7 · R: 6 · T: 2 11 12 p8 · W: 8'],
  ['T', 'blank: 6 · E: p7 · H: p12 · I: 1 7 · K: 2 9 10 · S: 3 5 11 12 · T: p8 · W: 4 8'],
  [
    'R',
    'LESSTHAN1H: 5 p7 p8 p12 1 2 10 12 9 6 · LESSTHAN2H: 11 · LESSTHAN5H: 7 3 · LESSTHAN10H: 8 · MORETHAN1D: 4',
  ],
  [
    'L',
    'LESSTHAN1H: 10 2 1 12 9 6 · LESSTHAN2H: 11 5 · LESSTHAN5H: 7 · LESSTHAN10H: 8 3 · MORETHAN1D: 4 p7 p8 p12',
  ],
] as const;

test('Right after the first synchronization each filter says how much it would show', () => {
  // In the order of libraryFilterOptions, not of the bits: 15 for FULL, 5 for LISTENED, 12 for
  // ALL.
  expect(counts(app)).toEqual([15, 5, 12, 2, 0, 1, 2, 1, 0]);
});

test.each(SORTED)('Sorted by %s the library stands under its headings', async (type, expected) => {
  await app.do(librarySortChange(type));
  expect(written(app.state.library.groups)).toBe(expected);
});

test('A second synchronization leaves every count and every order as it is', async () => {
  await app.do(synchronize());
  await app.advance(1000);
  expect(counts(app)).toEqual([15, 5, 12, 2, 0, 1, 2, 1, 0]);
  for (const [type, expected] of SORTED) {
    await app.do(librarySortChange(type));
    expect(written(app.state.library.groups)).toBe(expected);
  }
});

// 2 January is a Friday, so the week reaches back to Sunday, 28 December, and takes in books 1 and
// 2; books 4 to 6, before under THISMONTH and THISYEAR, fall under 2031.
test('In the new year what was bought at its end is of this week or of last year', async () => {
  const later = await openTwelve('2032-01-02');
  await later.do(librarySortChange('P'));
  expect(written(later.state.library.groups)).toBe(
    'TODAY: p12 · THISWEEK: 1 2 p7 3 · 2031: 4 5 6 · 2030: 7 p8 8 · 2029: 9 10 · 2028: 11 12',
  );
});

test('Sorted by remaining time, a book moves as it is listened to', async () => {
  // Hides the shared app, so that playing does not change what the other tests count.
  const app = await openUsed();
  const listAfter = async (seconds: number) => {
    await app.advance(seconds * 1000);
    await app.do(synchronize());
    await app.advance(1000);
    return written(app.state.library.groups);
  };
  await app.do(librarySortChange('R'), playerCommandStartBook(1, 1, 0));
  // Less time left comes first: 18 seconds of playing bring book 1 in front of book 2.
  expect(await listAfter(0)).toBe('LESSTHAN1H: 2 1');
  expect(await listAfter(18)).toBe('LESSTHAN1H: 1 2');
});

// Noon of 1 January is later than the given now, yet its key is still below that of today's
// midnight. The two musical signs share their first UTF-16 unit and must still get two headings.
test.each([
  [
    'bought tomorrow, by the clock of the store',
    'P',
    [-Date.parse('2032-01-01T12:00Z'), -Date.parse('2031-12-31T12:00Z')],
    'TODAY: 1 2',
  ],
  ['that begins with a rare character', 'N', ['𝄞 SONATE', '𝄢 BASS'], '𝄞: 1 · 𝄢: 2'],
] as const)('A book %s has the right heading', (_name, type, keys, expected) => {
  const items = [1, 2].map((id) => ({ id, type: 'Book' as const }));
  expect(written(groupBooks(items, keys, type, new Date('2031-12-31T12:00:00Z')))).toBe(expected);
});

// The empty query finds nothing rather than everything, and the blank in "am ter" counts.
describe('A search', () => {
  test.each([
    ['amter', [8]],
    ['uber brack', [3]],
    ['mirle quastenberg tilo', [7]],
    ['nummer 11', [11]],
    ['drostefurt', [9, 10]],
    ['am ter', []],
    ['', []],
  ])('for "%s" finds %j', async (query, found) => {
    await app.do(librarySetFoundBooks(query));
    expect(app.state.library.foundBooks).toEqual(found);
  });

  test('is filtered and counted like the library, which then stands again', async () => {
    await app.do(librarySortChange('N'), librarySetFoundBooks('drostefurt'));
    expect(counts(app)).toEqual([2, 0, 2, 0, 0, 0, 1, 0, 0]);
    await app.do(libraryFilterChange('S'));
    expect(written(app.state.library.foundGroups)).toBe('L: 10');
    // Clearing alone would leave the groups as they were. The S filter stays, which is why only
    // books 10 and 12 stand below.
    await app.do(libraryClearFoundBooks(), libraryUpdateFilterSortGroups());
    expect(written(app.state.library.groups)).toBe('L: 10 · T: 12');
  });

  test('that finds only a podcast is sorted and filtered too', async () => {
    // The S filter left by the test before lets no podcast pass, so the filter has to change as
    // well.
    await app.do(libraryFilterChange('U'), librarySetFoundBooks('nachtbus'), librarySortChange('A'));
    expect(written(app.state.library.foundGroups)).toBe('T: p8');
    expect(counts(app)?.[0]).toBe(1);
  });
});

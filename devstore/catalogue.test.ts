/*
 * Runs the catalogue, the purchases, the gift cards and the ratings through a whole store, asking
 * as a phone would. Each test starts a store of its own, so nothing carries over between tests,
 * but within one the requests build on each other and their order matters.
 */
import { expect, test } from 'vitest';
import { createDevStore } from './index.ts';
import { MARA, phone } from './testing.ts';
import type { BookCard, Page } from './types.ts';

/**
 * A fixed clock keeps replies that depend on time the same in each run. Months count from 0, so 4
 * is May.
 */
const now = () => Date.UTC(2031, 4, 14, 12);

/**
 * Gives the store itself for pages opened by their full address, ask for the raw reply with its
 * headers, and json for the body alone.
 */
function start(scenario?: 'no-subscription') {
  const store = createDevStore({ now, scenario });
  const ask = phone(store);
  return { store, ask, json: async (...request: Parameters<typeof ask>) => (await ask(...request)).json() };
}

test('a long list comes in pages without a gap or a double', async () => {
  const { json } = start();
  // The totals sit around the page size of 50: more than two pages, exactly two, one book over a
  // page, exactly one page, and none.
  const cases: [list: string, total: number][] = [
    ['PagedGenre/1', 120],
    ['PagedGenre/2', 100],
    ['PagedGenre/3', 51],
    ['PagedGenre/4', 50],
    ['PagedGenre/8', 0],
  ];
  for (const [list, total] of cases)
    for (const sortby of ['name', 'rating']) {
      const ids: number[] = [];
      // Runs one page past the end. For 51 books the starts are 0, 50 and 100, and the last must
      // come back empty yet still report its own start and the full total.
      for (let at = 0; at < total + 50; at += 50) {
        const { Books } = (await json('GET', `/${list}?count=50&start=${at}&sortby=${sortby}&language=`)) as {
          Books: Page<BookCard>;
        };
        expect([Books.StartIndex, Books.PageSize, Books.TotalCount]).toEqual([at, 50, total]);
        ids.push(...Books.Items.map(({ Id }) => Id));
      }
      // As many different ids as ids in all means no double, and both matching the total means no
      // gap. The list is included only so that a failure names it.
      expect([list, new Set(ids).size, ids.length]).toEqual([list, total, total]);
    }
});

test('search finds words without their accents and gives the question back unchanged', async () => {
  const { json } = start();
  // The odd spaces and the & must return exactly as typed, since Query is compared with the raw
  // text.
  const found = await json('GET', `/InstantSearch?query=${encodeURIComponent(' Uber  BRACK&')}`);
  expect(found).toMatchObject({ Query: ' Uber  BRACK&', Books: [] });
  expect((await json('GET', '/InstantSearch?query=uber%20BRACK')).Books[0]).toMatchObject({ Id: 3 });

  const Items = [
    { Param: 'genre', Value: 2 },
    { Param: 'genre', Value: 3 },
    { Param: 'narrator', Value: 'Runa Selkenbrandt' },
    { Param: 'length', Value: '60-300' },
  ];
  const { Books } = await json('POST', '/AdvancedSearch', { Start: 0, SortBy: 'Name', Items });
  const ids = Books.Items.map(({ Id }: BookCard) => Id);
  expect(ids).toContain(5); // history, 95 minutes
  expect(ids).not.toContain(17); // fantasy, 480 minutes
});

test('a credit buys a book once, however often it is asked for', async () => {
  const { ask, json } = start();
  // The second request for 12 succeeds without taking a credit. Book 17 is refused while one
  // credit is left, so a lack of credits is not the reason.
  for (const [bookId, Success, Credits] of [
    [12, true, 2],
    [12, true, 2],
    [19, true, 1],
    [17, false, 1],
  ] as const) {
    const reply = await ask('POST', '/Purchase', { bookId });
    expect(await reply.json()).toEqual({ Success, BookId: bookId });
    // The balance travels in a header of the same reply, so the app learns of it without asking
    // again.
    expect(JSON.parse(reply.headers.get('x-ksv-user-info')!)).toMatchObject({ Credits });
  }
  expect(await json('GET', '/Book/12')).toMatchObject({ Purchased: true, IsSample: false });
  expect(await start('no-subscription').json('POST', '/Purchase', { bookId: 19 })).toMatchObject({
    Success: false,
  });
});

test('a card payment buys at its success page, a free book at once', async () => {
  const { store, json } = start();
  const bought = async (id: number) => (await json('GET', `/Book/${id}`)).Purchased;
  const { StartUrl, SuccessUrl, FailureUrl } = await json('POST', '/MobilePurchase', { bookId: 17 });
  // The whole address has to survive being lowercased, so it may hold nothing that depends on
  // capitals.
  expect(SuccessUrl).toBe(SuccessUrl.toLowerCase());

  const page = await (await store.fetch(StartUrl)).text();
  expect(page).toContain(new URL(SuccessUrl).pathname);
  // The failure page comes first, to show that it buys nothing and does not spoil the success page
  // that follows.
  await store.fetch(FailureUrl);
  expect(await bought(17)).toBe(false);
  await store.fetch(SuccessUrl);
  expect(await bought(17)).toBe(true);

  const free = await json('POST', '/MobilePurchase', { bookId: 18 });
  // For a free book the start page skips the payment and redirects straight to the success page.
  expect((await store.fetch(free.StartUrl)).headers.get('location')).toBe(new URL(free.SuccessUrl).pathname);
  expect(await json('POST', '/MobilePurchase', { bookId: 23 })).toEqual({ Success: false }); // has no price
});

test('gift cards grant a book once, or say why not', async () => {
  const { store, json } = start();
  // The same phone headers with another login, which replaces Mara's because it is spread last.
  const other = phone(store, { ...MARA, 'x-ksv-login': 'leer@quellmoor.test' });
  const choice = { Books: [{ Id: 19 }, { Id: 21 }, { Id: 22 }] };
  const refused = (FailureReason: string) => ({ Success: false, FailureReason });
  // The order counts: the first card must be used before it can be registered already, and the
  // card with a choice is asked without a book before one is picked.
  const cases: [code: string, book: number | undefined, reply: object][] = [
    ['KARTE-EINS', undefined, { Success: true, Book: { Id: 21 } }],
    ['KARTE-EINS', undefined, refused('TokavelAlreadyRegistered')],
    ['KARTE-WAHL', undefined, { ...refused('BookMustBeSelected'), ...choice }],
    ['KARTE-WAHL', 22, { Success: true, Book: { Id: 22 } }],
    ['KARTE-LEER', undefined, refused('TokavelWithNoDownloadLeft')],
    ['KARTE-STUMM', undefined, { Success: false }],
    ['KARTE-NIE', undefined, refused('TokavelDoesNotExist')],
  ];
  for (const [Code, BookId, reply] of cases)
    expect(await json('POST', '/Tokavel', { Code, BookId })).toMatchObject(reply);
  // The same card gives another reason to another account than to the one that used it.
  const late = await other('POST', '/Tokavel', { Code: 'KARTE-EINS' });
  expect(await late.json()).toEqual(refused('TokavelRegisteredToSomeoneElse'));
});

test('stars and reviews count at once, and a vote only once', async () => {
  const { json } = start();
  const before = await json('GET', '/Book/17');
  // Only the performance stars carry a value; the empty ones must not count as votes, which the
  // unchanged overall count shows.
  await json('POST', '/Rate/17?overall=&performance=4&story=', { id: 17, section: 'performance' });
  expect(await json('GET', '/Book/17')).toMatchObject({
    UserPerformanceRating: 4,
    TotalPerformanceRatingCount: before.TotalPerformanceRatingCount + 1,
    TotalOverallRatingCount: before.TotalOverallRatingCount,
  });
  // The form for a review starts with the stars given before, and has no Overall or Story as none
  // were given.
  expect(await json('GET', '/AddReview/17')).toEqual({ BookId: 17, Nick: 'Mara', Performance: 4 });

  const review = { Nick: 'Mara', Title: 'Nass', Overall: 5, Performance: 4 };
  // Both faults are told at once: the text is too short and the Story stars are missing. Left out
  // altogether, as in the next request, the text is no fault.
  expect(await json('POST', '/AddReview/17', { ...review, Detail: 'Kurz.' })).toEqual({
    Errors: { DetailTooShort: true, InvalidStory: true },
  });
  expect(await json('POST', '/AddReview/17', { ...review, Story: 5 })).toEqual({});
  expect(await json('GET', '/Book/17')).toMatchObject({ HasUserReview: true, UserOverallRating: 5 });

  const [{ Id, UpVotes, DownVotes }] = (await json('GET', '/Rating/17')).Ratings;
  // Each pair is measured against the counts read before the first vote. Repeating a vote adds
  // nothing, and changing it moves the one vote from up to down.
  for (const [up, votes] of [
    [true, [1, 0]],
    [true, [1, 0]],
    [false, [0, 1]],
  ] as const)
    expect(await json('POST', `/Rating/${Id}?up=${up}`)).toMatchObject({
      UpVotes: UpVotes + votes[0],
      DownVotes: DownVotes + votes[1],
    });
});

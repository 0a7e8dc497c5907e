import { expect, test } from 'vitest';
import { userLogin } from '../session/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { playerCommandPause, playerCommandPlay } from './actions';
import { isValidListenData } from './stretches';
import { playerCommandBackward, playerCommandStartBook } from './creators';

const MARA = 'mara@quellmoor.test';
const books = [aBook(3, Array<number>(42).fill(720))];

/** Mara's phone with a book of hers; `saved` lies on it from before. */
async function openSignedIn(saved?: Record<string, unknown>): Promise<OpenApp> {
  const app = await openWithBooks(books, saved);
  await app.do(userLogin(MARA, 'hoeren123'));
  await app.advance(5000);
  return withTracks(app, books);
}

const told = async ({ shop }: OpenApp) => {
  const { records } = await shop.control<{ records: Record<string, { BookId: number; FileId: number }> }>(
    'GET',
    `accounts/${MARA}`,
  );
  return Object.values(records).filter(({ BookId, FileId }) => BookId === 3 && FileId === 1);
};

test.each<[string, (app: OpenApp) => Promise<void>, [start: number, stop: number][]]>([
  ['half a minute', (app) => app.advance(30_000), [[100, 130]]],
  ['nothing', (app) => app.advance(0), []],
  [
    'a jump back and a little more',
    async (app) => {
      await app.advance(10_000);
      await app.do(playerCommandBackward());
      await app.advance(5000);
    },
    [
      [100, 110],
      [80, 85],
    ],
  ],
])('the store is told of %s that was heard before a pause, and of nothing while it rests', async (...row) => {
  const [, listen, stretches] = row;
  const app = await openSignedIn();
  await app.do(playerCommandStartBook(3, 1, 100));
  await listen(app);
  await app.do(playerCommandPause());
  await app.advance(60_000);
  expect(await told(app)).toMatchObject(
    stretches.map(([StartPosition, StopPosition]) => ({ StartPosition, StopPosition })),
  );
  expect(app.state.player.listensData).toEqual([]);
});

test.each<[string, object]>([
  ['says nothing of it', {}],
  ['answers with something else', { Listens: 'no list' }],
  ['could not keep it', { Listens: [null, { Uid: 'another', Synced: true }] }],
])('what was heard stays on the phone while the store %s, and is told again', async (_what, reply) => {
  const app = await openSignedIn();
  await app.shop.rule('/Listen', { apply: false, body: reply });
  await app.do(playerCommandStartBook(3, 1, 100));
  await app.advance(10_000);
  await app.do(playerCommandPause());
  expect(app.state.player.listensData).toHaveLength(1);
  expect(await told(app)).toEqual([]);
  await app.do(playerCommandPlay());
  await app.advance(10_000);
  await app.do(playerCommandPause());
  expect(app.state.player.listensData).toEqual([]);
  expect(await told(app)).toMatchObject([{ StopPosition: 110 }, { StartPosition: 110, StopPosition: 120 }]);
});

test('what an older version has kept without a name for it reaches the store all the same, once', async () => {
  const heard = { BookId: 3, FileId: 1, StartPosition: 0, StopPosition: 9, Rate: 1, Plus: false };
  const times = { Start: '2031-06-17T20:00:00.000Z', Stop: '2031-06-17T20:00:09.000Z' };
  const app = await openSignedIn({ 'listen.json': [{ ...heard, ...times, Uid: 7 }, null] });
  await app.do(synchronize());
  await app.advance(1000);
  expect(await told(app)).toMatchObject([{ StartPosition: 0, StopPosition: 9 }]);
  expect(app.file('listen.json')).toEqual([]);
});

test.each([
  { case: 'at 1.5 times speed', rate: 1.5, moved: 145, length: 3000, plausible: true },
  { case: 'a little less than the clock says', rate: 1.5, moved: 144, length: 3000, plausible: false },
  { case: 'at the lowest speed', rate: 0.5, moved: 50, length: 3000, plausible: true },
  { case: 'slower than the app can play', rate: 0.49, moved: 49, length: 3000, plausible: false },
  { case: 'faster than the app can play', rate: 3.01, moved: 301, length: 3000, plausible: false },
  { case: 'longer than the track', rate: 1, moved: 100, length: 89, plausible: false },
])('100 seconds heard $case: $plausible', ({ rate, moved, length, plausible }) => {
  const start = new Date(0);
  expect(isValidListenData(start, new Date(100_000), 20, 20 + moved, rate, length)).toBe(plausible);
});

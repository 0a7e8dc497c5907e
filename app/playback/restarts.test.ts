import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import type { Dispatchable } from '../core/tools';
import type { HistoryRecord } from '../history/types';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { drawn } from '../testing/drawn';
import { listenForAnHour } from '../testing/hour';
import { withSlowMedia } from '../testing/slowMedia';
import {
  playerCommandEndListenDataWithHistory,
  playerCommandPause,
  playerCommandPlay,
  playerCommandResumeBook,
  playerCommandStop,
} from './actions';
import { playerPlayAfterSliding } from './afterSliding';
import {
  playerCommandBackward,
  playerCommandForward,
  playerCommandNext,
  playerCommandPrev,
  playerCommandStartBook,
} from './creators';

const books = [aBook(1, [600, 400, 500, 300]), aBook(2, [60, 70, 80, 900])];

const saved = (app: OpenApp) => app.file('history.json') as HistoryRecord;

test('killed at 100 moments of listening: never more than a second lost, never another track', async () => {
  for (let seed = 0; seed < 100; seed += 1) {
    const draw = drawn(seed);
    const app = await openWithBooks(books);
    const { media } = app.phone.test;
    let heard: [source?: string, position?: number] = [];
    const listen = async (ms: number) => {
      for (let passed = 0; passed < ms; passed += 25) {
        await app.phone.test.advance(25);
        const { source, position } = media.created.find(({ playing }) => playing) ?? {};
        if (source) heard = [source, position];
      }
    };
    const presses: (() => Dispatchable[])[] = [
      () => [playerCommandPrev()],
      () => [playerCommandNext()],
      () => [playerCommandBackward()],
      () => [playerCommandForward()],
      () => [playerCommandPause()],
      () => [playerCommandPlay()],
      () => [playerCommandPause(true), playerPlayAfterSliding(20 + draw(30))],
      () => [playerCommandStartBook(1 + draw(2), 1 + draw(4), draw(2) * 20)],
    ];
    await app.do(playerCommandStartBook(1 + draw(2), 1 + draw(4), draw(2) * 30));
    await listen(1200);
    for (let left = 1 + draw(5); left > 0; left -= 1) {
      await app.do(...(presses[draw(presses.length)]?.() ?? []));
      await listen(50 + draw(2000));
    }

    const again = await withTracks(await app.restart(), books);
    const { lastBookId, books: places } = again.state.history;
    const { fileId, position = 0 } = places[Number(lastBookId)]?.last ?? {};
    const [source, at = 0] = heard;
    expect([seed, `file:///persistent/${lastBookId}/${fileId}.mp3`]).toEqual([seed, source]);
    expect(position).toBeGreaterThan(Math.max(0, at - 1));
    expect(position).toBeLessThan(at + 0.6); // a place just sought
  }
});

test.each([
  ['this version', (saved: unknown) => saved],
  ['an older one', (saved: unknown) => JSON.parse(JSON.stringify(saved).replace(/,"order":\d+/g, ''))],
])(
  'killed after its clock was put back, the phone goes on where it was heard last, by files of %s',
  async (_by, asSaved) => {
    const before = await openWithBooks(books);
    await before.advance(3_600_000);
    await before.do(playerCommandStartBook(1, 1, 0));
    await before.advance(60_000);
    await before.do(playerCommandPause());
    const places = Object.fromEntries(
      ['history.json', 'places.json'].map((name) => [name, asSaved(before.file(name))]),
    );

    const app = await openWithBooks(books, places); // an hour earlier
    await app.do(playerCommandResumeBook(1));
    await app.advance(300_000);
    const again = await withTracks(await app.restart(), books);
    expect(again.state.history.books[1]?.last?.position).toBeGreaterThan(359);
    await again.do(playerCommandResumeBook(1));
    await again.advance(60_000);
    const third = await again.restart();
    expect(third.state.history.books[1]?.last).toMatchObject({
      fileId: 1,
      position: expect.closeTo(420, -0.3),
    });
  },
);

test('an open stretch is closed at the next start, counted once, and the row tells what is left', async () => {
  const app = await openWithBooks(books, { 'history.json': { version: 3, books: {} } });
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(400_000);
  const again = await withTracks(await app.restart(), books);
  await again.do(playerCommandEndListenDataWithHistory());
  const [book] = again.state.library.books;
  expect(again.state.player.listensData).toMatchObject([{ StopPosition: 400, Corrected: true }]);
  expect(book).toMatchObject({ RemainingLength: 1400, ListenedLength: 400 });
});

test('200 quick changes between two books: no place at which a book did not sound, no record too long', async () => {
  const draw = drawn(1);
  const phone = createMemoryPhone();
  const at = (bookId: number, fileId: number, position: number) => ({
    files: {},
    last: { bookId, fileId, position, time: new Date(phone.clock.now()) },
  });
  const history = { version: 3, lastBookId: 1, books: { 1: at(1, 2, 300), 2: at(2, 3, 30) } };
  const app = await openWithBooks(
    books,
    { 'history.json': history },
    withSlowMedia(phone, () => draw(250)),
  );
  const sounded: Record<string, number[]> = { '1/2': [300], '2/3': [30] };
  for (let change = 0; change < 200; change += 1) {
    const before = [playerCommandPrev(), playerCommandBackward(), playerCommandForward()][draw(6)];
    if (before) await app.do(before);
    await app.do(playerCommandResumeBook(1 + (change % 2)));
    for (let left = draw(300); left > 0; left -= 10) {
      await phone.test.advance(10);
      const { source = '', position = 0 } = phone.test.media.created.find(({ playing }) => playing) ?? {};
      (sounded[source.slice('file:///persistent/'.length, -'.mp3'.length)] ??= []).push(position);
      for (const [bookId, entry] of Object.entries(saved(app).books)) {
        const { fileId, position: kept = 0 } = entry.last ?? {};
        expect(kept).toBeGreaterThan(0);
        expect(sounded[`${bookId}/${fileId}`]?.some((place) => Math.abs(place - kept) < 0.3)).toBe(true);
      }
    }
  }
  await app.do(playerCommandStop());
  expect(app.state.player.listensData.length).toBeGreaterThan(10);
  for (const { Start, Stop, StartPosition, StopPosition = 0 } of app.state.player.listensData)
    expect(StopPosition - StartPosition).toBeLessThan((Number(Stop) - Number(Start)) / 1000 + 0.3);
});

test('an hour of listening writes little beside 2,000 books, and a pause writes their list at once', async () => {
  const { app, written } = await listenForAnHour();
  expect(app.state.player.fileId).toBe(6);
  expect(Object.values(written).reduce((sum, bytes) => sum + bytes)).toBeLessThan(20_000_000);
  await app.do(playerCommandPause());
  expect((app.file('books.json') as { rl: number; ll: number }[])[0]).toMatchObject({ rl: 310, ll: 3590 });
});

import { expect, test } from 'vitest';
import type { Dispatchable } from '../core/tools';
import { librarySetBookListened } from '../library/creators';
import { userLogin } from '../session/actions';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { playerCommandPause } from './actions';
import { playerPlayAfterSliding } from './afterSliding';
import { playerCommandBackward, playerCommandStartBook } from './creators';

const MARA = 'mara@quellmoor.test';
const start = (track: number, position: number) => playerCommandStartBook(3, track, position);

test.each<[string, number[], (Dispatchable | number)[], boolean]>([
  ['that ends in two short tracks', [600, 20, 20], [start(1, 570), 100_000], true],
  ['of three short tracks', [20, 20, 20], [start(1, 0), 100_000], true],
  [
    'with a jump back over the start of its last track',
    [600, 20],
    [start(2, 0), 10_000, playerCommandBackward(), 100_000],
    true,
  ],
  [
    'of which more was heard again after its end had been near',
    [600, 80],
    [start(2, 70), 5000, start(1, 590), 100_000],
    true,
  ],
  [
    'whose slider was drawn to the end',
    [600],
    [start(1, 0), 5000, playerCommandPause(true), playerPlayAfterSliding(600), 2000],
    true,
  ],
  [
    'that the listener calls unfinished in its last minute',
    [600, 20, 20],
    [start(2, 0), 5000, librarySetBookListened(3, false), 100_000],
    false,
  ],
])('a book %s is asked about once and stays as it is marked', async (_what, lengths, steps, Listened) => {
  const books = [aBook(3, lengths)];
  const app = await openWithBooks(books);
  await app.do(userLogin(MARA, 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, books);
  for (const step of steps) await (typeof step === 'number' ? app.advance(step) : app.do(step));
  const mark = ({ state }: OpenApp) => state.library.books.find(({ Id }) => Id === 3)?.Listened;
  const { library } = await app.shop.control<{ library: object[] }>('GET', `accounts/${MARA}`);
  expect(mark(app)).toBe(Listened);
  expect(library).toContainEqual(expect.objectContaining({ Id: 3, Listened }));
  expect(await app.shop.received('/Listened/3')).toHaveLength(1);
  expect(mark(await app.restart())).toBe(Listened);
});

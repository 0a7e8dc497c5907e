import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { librarySetFileState } from '../library/creators';
import { historySetLastPosition, historyUpdateStateFromPlaybackContext } from './actions';
import { getHistorySaveData, getListenedFilesCount } from './queries';
import { history } from './slice';

const now = new Date('2040-03-05T12:00:00.250Z');
const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof history> | undefined>(
    (slice, action) => history(slice, action, now),
    undefined,
  );

test('What has been heard stays heard, and the last place is the newest', () => {
  const heard = after(
    librarySetFileState(7, 1, { Listened: true }),
    historySetLastPosition(7, 2, 3.5),
    librarySetFileState(7, 1, { Listened: false }),
    librarySetFileState(8, 4, { Listened: true }),
    historyUpdateStateFromPlaybackContext(7, 3, 9, now, [2, 1]),
    historyUpdateStateFromPlaybackContext(undefined, 3, 9, now),
  );
  expect(getHistorySaveData(heard)).toEqual({
    version: 3,
    lastBookId: 7,
    order: 2,
    books: {
      7: { files: { 1: 1, 2: 1 }, last: { bookId: 7, fileId: 3, position: 9, time: now, order: 2 } },
      8: { files: { 4: 1 } },
    },
  });
});

test('Heard tracks are counted no further than asked', () => {
  const files = (count: number) => ({
    files: Object.fromEntries(Array.from({ length: count }, (_, id) => [id, true as const])),
  });
  const books = { 1: files(3), 2: files(4), 3: files(6) };
  expect(getListenedFilesCount({ books }, 5)).toBe(7);
  expect(getListenedFilesCount({ books }, 50)).toBe(13);
  expect(getListenedFilesCount({}, 5)).toBe(0);
});

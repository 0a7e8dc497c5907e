import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import {
  downloaderQueueAddBook,
  downloaderQueueMoveDownward,
  downloaderQueueMoveToTop,
  downloaderQueueMoveUpward,
  downloaderQueueRemoveBook,
} from './actions';
import { downloader } from './slice';

const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof downloader> | undefined>(
    (state, action) => downloader(state, action, new Date(0)),
    undefined,
  )!.bookQueue;
const waiting = [1, 2, 3].map((book) => downloaderQueueAddBook(book, 0));

test.each([
  ['a new book waits behind the others', downloaderQueueAddBook(4, 0), [1, 2, 3, 4]],
  ['a book that is wanted now goes first', downloaderQueueAddBook(4, 0, true), [4, 1, 2, 3]],
  ['a book that waits already keeps its place', downloaderQueueAddBook(2, 7, true), [1, 2, 3]],
  ['one place up', downloaderQueueMoveUpward(3), [1, 3, 2]],
  ['the first cannot go up', downloaderQueueMoveUpward(1), [1, 2, 3]],
  ['one place down', downloaderQueueMoveDownward(1), [2, 1, 3]],
  ['the last cannot go down', downloaderQueueMoveDownward(3), [1, 2, 3]],
  ['to the top', downloaderQueueMoveToTop(3), [3, 1, 2]],
  ['a book that does not wait moves nothing', downloaderQueueMoveDownward(9), [1, 2, 3]],
  ['taken out', downloaderQueueRemoveBook(2), [1, 3]],
])('%s', (_what, action, order) => {
  expect(after(...waiting, action).map(({ bookId }) => bookId)).toEqual(order);
});

test('a book asked for again begins at the new track', () => {
  expect(after(...waiting, downloaderQueueAddBook(2, 7))[1]).toMatchObject({ bookId: 2, fileId: 7 });
});

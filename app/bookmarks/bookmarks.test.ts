import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { texts } from '../words/texts/en';
import { getBookmarksData } from './export';
import { getBookmarksForFetch, getBookmarksForSync, sortBookmarks } from './queries';
import { bookmark } from './slice';
import type { BookmarkAnswer, BookmarkRecord, BookmarkState } from './types';

const at = (minute: number) => new Date(2040, 2, 5, 23, minute, 41);
const act = (type: string, payload?: unknown, meta?: unknown) => ({ type, payload, meta }) as Action;
const run = (state: BookmarkState | undefined, action: Action, minute: number) =>
  bookmark(state, action, at(minute));

const add = (uid: string, position = 125.9) =>
  act('ADD_BOOKMARK', { uid, bookId: 3, fileId: 7, position, note: 'here' });
const sentAt = (state: BookmarkState, minute: number) => getBookmarksForSync(state.bookmarks, at(minute));
const uploaded = (sent: unknown, ...answer: BookmarkAnswer[]) =>
  act('SYNC_BOOKMARKS_SUCCESS', answer, { body: sent });
const synchronized = (sent: unknown, Fetch: object, Sync: object = {}) =>
  act('SYNCHRONIZATION_SUCCESS', { Fetch, Sync }, { body: { Sync: { Bookmarks: sent } } });

const confirmed = (uids: string) => uids.split('').map((Uid) => ({ Uid, Synced: true }));

test('a place is marked by its whole second, and by nothing while no track is loaded', () => {
  const one = run(undefined, add('a'), 1);
  expect(one.bookmarks).toMatchObject([{ Uid: 'a', Position: 125, Created: at(1), Synced: false }]);
  expect(run(one, act('ADD_BOOKMARK', { uid: 'b', bookId: null, fileId: null, position: 1 }), 2)).toBe(one);
});

test('what is done while the upload is out is told with the next one', () => {
  const two = run(run(undefined, add('a'), 1), add('b'), 1);
  const sent = sentAt(two, 2);
  const meanwhile = run(run(two, act('DELETE_BOOKMARK', { uid: 'a' }), 3), add('c'), 3);
  for (const answer of [
    uploaded(sent, ...confirmed('ab')),
    synchronized(sent, { Bookmarks: [] }, { Bookmarks: confirmed('ab') }),
  ]) {
    const after = run(meanwhile, answer, 4);
    expect(sentAt(after, 5)).toMatchObject([{ Uid: 'a', Deleted: '2040-03-05 23:03' }, { Uid: 'c' }]);
    const done = run(after, uploaded(sentAt(after, 5), ...confirmed('ac')), 6);
    expect(sentAt(done, 7)).toEqual([]);
    expect(getBookmarksForFetch(done.bookmarks)).toEqual([
      { Uid: 'a', Deleted: '2040-03-05 23:03' },
      { Uid: 'b' },
      { Uid: 'c' },
    ]);
  }
});

test('bookmarks of other devices arrive, change and go', () => {
  const held = run(undefined, add('a'), 1);
  const synced = run(held, uploaded(sentAt(held, 1), ...confirmed('a')), 2);
  const told = (record: object, state = synced) => run(state, synchronized([], { Bookmarks: [record] }), 9);

  const grown = told({ Uid: 'b', BookId: 3, FileId: 8, Position: 4, Note: '', Deleted: '', Synced: true });
  expect(grown.bookmarks[1]).toMatchObject({ Uid: 'b', Created: at(9) });
  expect(grown.bookmarks[1]).not.toHaveProperty('Deleted');

  const gone = told({ Uid: 'a', Note: 'there', Deleted: '2040-03-05 23:08' });
  expect(gone.bookmarks).toMatchObject([
    { Note: 'there', Created: at(1), Deleted: new Date(2040, 2, 5, 23, 8) },
  ]);
  expect(told({ Uid: 'a', Deleted: '' }, gone).bookmarks[0]).not.toHaveProperty('Deleted');
});

test('a reply that tells nothing of bookmarks leaves them, and a restart brings them back', () => {
  const held = run(undefined, add('a'), 1);
  expect(run(held, act('SYNCHRONIZATION_SUCCESS', {}), 2).bookmarks).toEqual(held.bookmarks);
  const saved: unknown = JSON.parse(JSON.stringify(held.bookmarks));
  expect(run(undefined, act('APP_STARTED', { bookmarks: saved }), 3).bookmarks).toEqual(held.bookmarks);
  expect(run(undefined, act('APP_STARTED', { bookmarks: { a: 1 } }), 3).bookmarks).toEqual([]);
});

test('a book shows its bookmarks by track and place, the newest first, lost tracks before all', () => {
  const mark = (Uid: string, FileId: number, Position: number, Created: Date | null) =>
    ({ Uid, FileId, Position, Created }) as BookmarkRecord;
  const list = [
    mark('undated', 5, 9, null),
    mark('old', 5, 9, at(1)),
    mark('new', 5, 9, at(2)),
    mark('early', 5, 2, at(1)),
    mark('first track', 6, 99, at(1)),
    mark('lost', 1, 0, at(1)),
  ];
  expect(list.sort(sortBookmarks([6, 5])).map(({ Uid }) => Uid)).toEqual([
    'lost',
    'first track',
    'early',
    'new',
    'old',
    'undated',
  ]);
});

test('the bookmarks of a book leave the app as a text', () => {
  const marks = [
    { FileId: 1, Position: 59, Note: '' },
    { FileId: 2, Position: 3723, Note: 'a\nb' },
  ] as BookmarkRecord[];
  const book = { Id: 3, Name: 'Quiet / Days', Files: [{ Id: 1, Name: 'Track one', Size: 1, Length: 1 }] };
  expect(getBookmarksData(book, marks, texts)).toEqual({
    fileName: 'Audiobook-Quiet---Days--Bookmarks.txt',
    data: [
      'Audiobook Quiet / Days ',
      '    ',
      'File: Track one',
      'Time: 00:59',
      'Note: (without notes)',
      '    ',
      'File: ',
      'Time: 1:02:03',
      'Note: a\nb',
    ].join('\n'),
  });
});

import { beforeEach, expect, test, vi } from 'vitest';
import { FileErrorCode } from '../../phone';
import { createMemoryPhone } from '../../phone/memory';
import type { Action } from '../core/actions';
import { createDisk } from '../core/disk';
import { createSaving } from '../core/saving';
import type { RootState } from '../core/state';
import type { Tools } from '../core/tools';
import type { SavedLibrary } from '../library/types';
import { deleteRemovedBooksFiles, removeFilesBeforeLogout } from './actions';
import { storageMiddleware } from './handler';

const mine = [
  'book7.json',
  'books.json.damaged',
  'Images/7.jpg',
  'Images/P7.jpg',
  'Bookmarks/Crime.txt',
  '7/1.mp3',
  '7/2.mp3',
  '8/1.mp3',
];
const library = {
  books: [{ Id: 7, DownloadedLength: 60 }],
  removedBooks: [{ id: 8, downloadedImage: false, downloadedFiles: [{ id: 1 }] }],
  removedFilesFromBooks: [{ bookId: 7, downloadedFiles: [{ id: 2 }, { id: 3 }] }],
};

beforeEach(() => {
  for (const kind of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, kind).mockImplementation(() => undefined);
});

function open(state: Partial<SavedLibrary> = library) {
  const phone = createMemoryPhone();
  const fail = vi.fn();
  const disk = createDisk(phone, () => undefined);
  const tools = { phone, disk, saving: createSaving(disk, fail), fail } as unknown as Tools;
  const root = phone.files.dataDirectory;
  for (const name of ['settings.json', ...mine]) phone.test.files.put(root + name, '{}');
  phone.test.files.put(`${root}book7.json`, '[{"i":1,"d":true},{"i":2,"d":true}]');
  const actions: Action[] = [];
  const dispatch = (action: unknown) => void actions.push(action as Action);
  const getState = () => ({ library: state }) as unknown as RootState;
  const handle = storageMiddleware({ dispatch, getState }, tools)(dispatch);
  const left = () =>
    phone.test.files
      .all()
      .filter((address) => address.startsWith(root) && !address.endsWith('/'))
      .map((address) => address.slice(root.length));
  return { phone, handle, actions, left, fail };
}

test('signing out leaves nothing of the listener on the phone', async () => {
  const { phone, handle, actions, left } = open();
  handle(removeFilesBeforeLogout());
  await phone.test.advance(0);
  expect(left()).toEqual(['settings.json']);
  expect(actions.at(-1)).toEqual({ type: 'USER_LOGOUT_SUCCESS' });
});

test.each(['openRoot', 'find', 'list', 'read', 'remove'] as const)(
  'a logout ends once although every "%s" fails',
  async (step) => {
    const { phone, handle, actions, fail } = open();
    phone.test.files.fail(step, FileErrorCode.NOT_READABLE, 1000);
    handle(removeFilesBeforeLogout());
    await phone.test.advance(0);
    expect(actions.filter(({ type }) => type === 'USER_LOGOUT_SUCCESS')).toHaveLength(1);
    expect(fail).not.toHaveBeenCalled();
  },
);

test('what the store has withdrawn goes, and nothing waits for a track that had gone before', async () => {
  const { phone, handle, actions, left } = open();
  handle(deleteRemovedBooksFiles(library.removedBooks, library.removedFilesFromBooks));
  await phone.test.advance(0);
  expect(left()).toContain('7/1.mp3');
  expect(left()).not.toContain('7/2.mp3');
  expect(left()).not.toContain('8/1.mp3');
  expect(actions.map(({ type, payload }) => [type, payload])).toEqual([
    ['LIBRARY_REMOVED_FILES_DELETE_BOOK', { bookId: 7 }],
    ['LIBRARY_REMOVED_BOOKS_UPDATE_BOOK', { bookId: 8, update: { removedFiles: true } }],
    ['LIBRARY_REMOVED_BOOKS_UPDATE_BOOK', { bookId: 8, update: { removedJson: true } }],
    ['LIBRARY_REMOVED_BOOKS_DELETE_BOOK', { bookId: 8 }],
  ]);
});

test('a book that has come back meanwhile keeps its new downloads', async () => {
  const { phone, handle, actions, left } = open({ removedBooks: [], removedFilesFromBooks: [] });
  const before = left();
  handle(deleteRemovedBooksFiles(library.removedBooks, library.removedFilesFromBooks));
  await phone.test.advance(0);
  expect(left()).toEqual(before);
  expect(actions).toEqual([]);
});

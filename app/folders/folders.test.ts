/*
 * Feeds hand-made actions straight to the folders reducer and compares the states it returns, with
 * no store or network in between. Most cases begin with `APP_STARTED` and some saved folders, then
 * pass the resulting state on to the next action. They pin down what an answer may change, and
 * when it may change nothing.
 */
import { expect, test } from 'vitest';
import type { Action } from '../core/actions';
import { folders } from './slice';
import type { FolderRecord, FoldersState } from './types';

/**
 * An undefined state makes the reducer begin with its initial one, and the fixed date keeps the
 * clock out of the results.
 */
const run = (state: FoldersState | undefined, type: string, payload?: unknown) =>
  folders(state, { type, payload } as Action, new Date(0));
/**
 * The name doubles as `Uid`, so lists of uids in the expectations read as names.
 */
const folder = (Name: string, ...BookIds: number[]): FolderRecord => ({ Uid: Name, Name, BookIds });
const started = (...saved: unknown[]) => run(undefined, 'APP_STARTED', { folders: saved, settings: {} });
const names = ({ folders }: FoldersState) => folders.map(({ Name }) => Name);

test('a book moves into the chosen folders and out of the others', () => {
  const holidays = { ...folder('Holidays', 1, 2), FilteredBookIds: [1] };
  // Holidays loses book 1 from both of its lists, Crime has it already and Sleep gains it, so only
  // Holidays and Sleep need a new length.
  const state = run(started(holidays, folder('Crime', 1), folder('Sleep')), 'SET_BOOK_FOLDERS_SUCCESS', {
    BookId: 1,
    FolderUids: ['Crime', 'Sleep'],
    Synced: true,
  });
  expect(state.folders).toEqual([
    { ...holidays, BookIds: [2], FilteredBookIds: [] },
    folder('Crime', 1),
    folder('Sleep', 1),
  ]);
  expect(state.updateLengths).toEqual(['Holidays', 'Sleep']);
});

test('folders stand by name, and one that came twice stands once', () => {
  const state = started(folder('#a'), folder('c'));
  const added = run(state, 'ADD_FOLDER_SUCCESS', { ...folder('b', 3), Synced: true });
  expect(names(added)).toEqual(['#a', 'b', 'c']);
  // `Synced` belongs to the answer and must not be kept in the folder's record.
  expect(added.folders[1]).toEqual(folder('b', 3));
  expect(names(run(added, 'ADD_FOLDER_SUCCESS', { ...folder('b'), Synced: true }))).toEqual(['#a', 'b', 'c']);
});

test.each([
  ['ADD_FOLDER_SUCCESS', { Uid: 'x', Name: 'x' }],
  ['UPDATE_FOLDER_SUCCESS', { Uid: 'a', Name: 'x' }],
  ['DELETE_FOLDER_SUCCESS', { Uid: 'a' }],
  ['ADD_BOOKS_TO_FOLDER_SUCCESS', { Uid: 'a', BookIds: [9] }],
  ['DELETE_BOOKS_FROM_FOLDER_SUCCESS', { Uid: 'a', BookIds: [1] }],
  ['SET_BOOK_FOLDERS_SUCCESS', { BookId: 1, FolderUids: [] }],
])('%s changes the folders only when the store has taken it', (type, reply) => {
  const state = started(folder('a', 1));
  // A missing `Synced` has to count as a refusal, just as false does.
  for (const Synced of [false, undefined])
    expect(run(state, type, { ...reply, Synced }).folders).toEqual(state.folders);
  expect(run(state, type, { ...reply, Synced: true }).folders).not.toEqual(state.folders);
});

test('a list that the store does not tell is not an empty one', () => {
  const told = (state: FoldersState, Fetch?: object) =>
    run(state, 'SYNCHRONIZATION_SUCCESS', { Fetch }).serverFolders;
  // The null among the saved folders has to be dropped on the way in, as the names further down
  // show.
  const state = started(folder('a', 1), null);
  expect([told(state), told(state, {}), told(state, { Folders: [] })]).toEqual([undefined, undefined, []]);
  expect(names(run(state, 'SYNCHRONIZATION_SUCCESS', {}))).toEqual(['a']);
  // An unknown action on no state yields the initial state, and logging out must lead back to
  // exactly that.
  expect(run(state, 'USER_PRE_LOGOUT_COMPLETED')).toEqual(run(undefined, 'NOTHING'));
});

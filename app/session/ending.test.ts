import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import type { BookmarkRecord } from '../bookmarks/types';
import type { BookRecord } from '../library/types';
import type { Action } from '../core/actions';
import { followUpHandler } from '../core/followUps';
import type { RootState } from '../core/state';
import type { Dispatchable, FunctionAction, Handler, Tools } from '../core/tools';
import { sessionRules } from '../rules/session';
import { synchronizationRules } from '../rules/synchronization';
import { callApiMiddleware } from '../server/requests';
import { synchronize } from '../synchronization/actions';
import { synchronization } from '../synchronization/slice';
import { userDeleteRequest, userLogout } from './creators';
import { user } from './slice';

const unsent: BookmarkRecord = {
  Uid: 'a',
  BookId: 1,
  FileId: 1,
  Position: 5,
  Note: '',
  Created: new Date(0),
};

/** Session and synchronization with their rules; each request waits for the test. */
function open({ bookmarks = [] as BookmarkRecord[], books = [] as BookRecord[], credentials = true } = {}) {
  const phone = createMemoryPhone();
  const seen: string[] = [];
  const sent: {
    path: string;
    body: { Sync?: { Bookmarks: unknown[] } };
    answer: (status?: number) => void;
  }[] = [];
  const fetch = (address: string, { body }: { body: string }) =>
    new Promise<Response>((resolve) => {
      sent.push({
        path: new URL(address).pathname,
        body: JSON.parse(body),
        answer: (status = 200) => resolve(new Response('{}', { status })),
      });
    });
  const fail = vi.fn();
  const tools = { phone, fetch, fail } as unknown as Tools;

  const signedIn = { login: 'mara@quellmoor.test', password: credentials ? 'geheim' : '', name: 'Mara' };
  const now = new Date(phone.clock.now());
  const nothing = { type: 'NOTHING' } as unknown as Action;
  let state = {
    app: { failedToLoad: {}, booksJsonIsEmpty: false },
    bookmark: { bookmarks, bookmarksSyncing: true }, // an upload of its own never keeps a bookmark back here
    catalog: { purchasing: {} },
    library: { books, expected: [], isRefreshing: false },
    message: { messages: [] },
    notification: { current: null },
    player: { listensData: [], episodePlaces: [] },
    plus: { listenedSeconds: 0, syncedSeconds: 0, currentPeriod: {}, previousPeriod: {} },
    settings: { app: { apiEndpoint: 'https://store.test' }, user: { language: 'de' } },
    synchronization: synchronization(undefined, nothing, now),
    user: { ...user(undefined, nothing, now), ...signedIn },
  } as unknown as RootState;

  const reduce = (action: Action) => {
    seen.push(action.type);
    state = {
      ...state,
      synchronization: synchronization(state.synchronization, action, now),
      user: user(state.user, action, now),
    };
  };
  const functions: Handler =
    ({ dispatch, getState }) =>
    (next) =>
    (action) =>
      typeof action === 'function' ? (action as FunctionAction)(dispatch, getState, tools) : next(action);
  const access = { dispatch: (action: Dispatchable) => chain(action), getState: () => state };
  const chain = [
    callApiMiddleware,
    followUpHandler([sessionRules, synchronizationRules]),
    functions,
  ].reduceRight<(action: unknown) => void>(
    (next, handler) => handler(access, tools)(next),
    reduce as (action: unknown) => void,
  );

  return {
    ...access,
    sent,
    fail,
    get user() {
      return state.user;
    },
    paths: () => sent.map(({ path }) => path),
    count: (type: string) => seen.filter((other) => other === type).length,
    advance: phone.test.advance,
    async answer(index: number, status?: number) {
      sent[index]!.answer(status);
      await phone.test.advance(0);
    },
  };
}

beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

describe('A listener who signs out', () => {
  it('is signed out at once when the store knows everything', () => {
    const app = open();
    app.dispatch(userLogout());
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
    expect(app.sent).toHaveLength(0);
  });

  it.each([200, 500])('tells the store what it does not know, and leaves after status %i', async (status) => {
    const app = open({ bookmarks: [unsent] });
    app.dispatch(userLogout());
    expect(app.user.logoutInProgress).toBe(true);
    expect(app.sent[0]!.body.Sync?.Bookmarks).toHaveLength(1);
    await app.answer(0, status);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
  });

  it.each([{ ListenedDate: new Date(0) }, { ArchivedDate: new Date(0) }])('%s counts as well', (mark) => {
    const app = open({ books: [{ Id: 1, Name: 'Komma', ...mark }] });
    app.dispatch(userLogout());
    expect(app.paths()).toEqual(['/Synchronization']);
  });

  it.each([200, 500])('waits for a running synchronization, which ends with %i', async (status) => {
    const app = open({ bookmarks: [unsent] });
    app.dispatch(synchronize());
    app.dispatch(synchronize());
    app.dispatch(userLogout());
    expect(app.user.logoutInProgress).toBe(true);
    expect(app.paths()).toEqual(['/Synchronization']);
    await app.answer(0, status);
    expect(app.paths()).toEqual(['/Synchronization', '/Synchronization']);
    app.dispatch(synchronize());
    await app.answer(1);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
    app.dispatch(synchronize());
    expect(app.sent, 'none follows the listener who leaves').toHaveLength(2);
  });

  it('leaves all the same when the store never answers', async () => {
    const app = open({ bookmarks: [unsent] });
    app.dispatch(synchronize());
    app.dispatch(userLogout());
    await app.advance(29_000);
    expect(app.count('SYNCHRONIZATION_FAILURE')).toBe(0);
    await app.advance(1000);
    expect(app.count('SYNCHRONIZATION_FAILURE')).toBe(1);
    await app.advance(30_000);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
    await app.answer(0);
    await app.answer(1);
    await app.advance(60_000);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
    expect(app.count('SYNCHRONIZATION_SUCCESS')).toBe(0);
  });
});

describe('A listener who deletes the account', () => {
  it('waits as for a logout; the account is deleted once', async () => {
    const app = open({ bookmarks: [unsent] });
    app.dispatch(synchronize());
    app.dispatch(userDeleteRequest());
    await app.answer(0);
    await app.answer(1);
    expect(app.paths()).toEqual(['/Synchronization', '/Synchronization', '/Unregister']);
    await app.answer(2);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(1);
    expect(app.sent).toHaveLength(3);
  });

  it('stays signed in when the store refuses', async () => {
    const app = open();
    app.dispatch(userDeleteRequest());
    await app.answer(0, 500);
    expect(app.count('USER_PRE_LOGOUT_COMPLETED')).toBe(0);
    expect(app.user).toMatchObject({ login: 'mara@quellmoor.test', deleteInProgress: false });
  });

  it('is not kept waiting for ever without credentials', () => {
    const app = open({ credentials: false });
    app.dispatch(userDeleteRequest());
    expect(app.count('CREDENTIALS_MISSING')).toBe(1);
    expect(app.user.deleteInProgress).toBe(false);
  });
});

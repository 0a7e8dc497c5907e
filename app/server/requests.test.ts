import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { request, type Action, type RequestMeta } from '../core/actions';
import { aList, aRecord } from '../core/reading';
import type { RootState } from '../core/state';
import type { Tools } from '../core/tools';
import { userPreLogoutCompleted } from '../session/actions';
import { userLogoutSuccess } from '../session/creators';
import type { UserState } from '../session/types';
import { callApiMiddleware } from './requests';

const STORE = 'https://store.test/api';
const actions = {
  start: 'SYNCHRONIZATION_START',
  success: 'SYNCHRONIZATION_SUCCESS',
  failure: 'SYNCHRONIZATION_FAILURE',
} as const;

interface Sent {
  readonly address: string;
  readonly init: RequestInit & { readonly headers: Record<string, string> };
  readonly answer: (reply: Response) => void;
  readonly lose: () => void;
}

/** The request handler alone: what it sends waits for the test's answer, what it reports is written down. */
function open(listener = { login: 'mara@quellmoor.test', password: 'pä ss' }) {
  let user: Partial<UserState> = listener;
  const phone = createMemoryPhone();
  const sent: Sent[] = [];
  const seen: { type: string; payload?: unknown; meta?: Record<string, unknown>; error?: true }[] = [];
  const fetch = (address: string, init: Sent['init']) =>
    new Promise<Response>((answer, lose) => {
      sent.push({ address, init, answer, lose: () => lose(new TypeError('Failed to fetch')) });
    });
  const fail = vi.fn();
  const settings = {
    app: { apiEndpoint: STORE, applicationId: 'app', instanceId: 'phone', appVersion: '1.0' },
    user: { language: 'de' },
  };
  const getState = () => ({ settings, user, kidsMode: {} }) as unknown as RootState;
  const dispatch = (action: unknown) => handle(action);
  const handle = callApiMiddleware({ dispatch, getState }, { phone, fetch, fail } as unknown as Tools)((
    action,
  ) => {
    const { type } = action as Action;
    if (type === 'USER_PRE_LOGOUT_COMPLETED') user = { ...user, leaving: user.login };
    if (type === 'USER_LOGOUT_SUCCESS') user = { login: '', password: '' };
    seen.push(action as (typeof seen)[number]);
  });
  return {
    sent,
    seen,
    fail,
    types: () => seen.map(({ type }) => type),
    send: (meta: Partial<RequestMeta> = {}) => dispatch(request('ASK', { url: '/Player', actions, ...meta })),
    dispatch,
    settle: () => phone.test.advance(0),
    advance: phone.test.advance,
    now: phone.clock.now(),
  };
}

const reply = (body: unknown = {}, init: ResponseInit = {}) =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), init);

beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

describe('What is sent', () => {
  const withLogin = { 'x-ksv-login': 'mara@quellmoor.test', 'x-ksv-password-ext': 'cCVDMyVBNCUyMHNz' };

  it.each<[string, Partial<RequestMeta>, string, boolean]>([
    ['a path goes to the store', { url: '/Messages' }, `${STORE}/Messages?_=`, true],
    ['a query is continued', { url: '/Player?ids=1' }, `${STORE}/Player?ids=1&_=`, true],
    ['the login goes along unasked', { url: '/Genre', loginNeeded: false }, `${STORE}/Genre?_=`, true],
    ['its own origin in full', { url: 'https://store.test/x' }, 'https://store.test/x?_=', true],
    ['no login to other hosts', { url: 'https://store.test.evil/x' }, 'https://store.test.evil/x?_=', false],
  ])('%s', (_, meta, address, login) => {
    const { send, sent, now } = open();
    send(meta);
    expect(sent[0]!.address).toBe(address + now);
    expect(sent[0]!.init.headers).toMatchObject({
      Accept: 'application/json',
      'x-ksv-instance': 'phone',
      'x-ksv-language': 'de',
      ...(login && withLogin),
    });
    expect('x-ksv-password-ext' in sent[0]!.init.headers).toBe(login);
  });

  it('keeps the body of a GET at home, where its answer is read with it', async () => {
    const { send, sent, seen, settle } = open();
    send({ body: { page: 2 } });
    sent[0]!.answer(reply());
    await settle();
    expect(sent[0]!.init.body).toBeUndefined();
    expect(seen.map(({ meta }) => meta?.body)).toEqual([{ page: 2 }, { page: 2 }]);
  });

  it.each([
    ['neither login nor password', { login: '', password: '' }, {}, false],
    ['no password', { login: 'mara', password: '' }, {}, false],
    [
      'no login where one is needed',
      { login: '', password: '' },
      { loginNeeded: false, emailNeeded: true },
      false,
    ],
    [
      'the login alone where that is enough',
      { login: 'mara', password: '' },
      { loginNeeded: false, emailNeeded: true },
      true,
    ],
  ])('with %s', (_, user, meta, goes) => {
    const { send, sent, types } = open(user);
    send(meta);
    expect(sent).toHaveLength(goes ? 1 : 0);
    expect(types()).toEqual([goes ? actions.start : 'CREDENTIALS_MISSING']);
  });
});

describe('How a request ends', () => {
  const info = { 'x-ksv-user-info': '{"Credits":3}', 'x-ksv-plus-info': '{"PeriodId":7,"Seconds":5}' };

  it.each<[string, Partial<RequestMeta>, Response | null, string[]]>([
    [
      'a reply',
      {},
      reply({}, { headers: info }),
      ['USER_INFO_RECEIVED', 'PLUS_INFO_RECEIVED', actions.success],
    ],
    [
      'a header that is no record',
      {},
      reply({}, { headers: { ...info, 'x-ksv-user-info': 'null' } }),
      ['PLUS_INFO_RECEIVED', actions.success],
    ],
    [
      'refused login',
      {},
      reply({}, { status: 401, headers: info }),
      ['AUTHENTICATION_FAILED', actions.failure],
    ],
    [
      'a reply of another host',
      { url: 'https://banner.test/list' },
      reply({}, { headers: info }),
      [actions.success],
    ],
    [
      'a refusal of another host',
      { url: 'https://banner.test/list' },
      reply({}, { status: 401 }),
      [actions.failure],
    ],
    ['a status', {}, reply({}, { status: 500, headers: info }), [actions.failure]],
    ['no JSON', {}, reply('<html>'), [actions.failure]],
    ['no JSON where none is needed', { noResponse: true }, reply(''), [actions.success]],
    ['a record instead of a list', { read: aList(aRecord()) }, reply({}), [actions.failure]],
    ['no connection', {}, null, [actions.failure]],
  ])('%s', async (_, meta, answer, expected) => {
    const { send, sent, types, settle, fail } = open();
    send(meta);
    if (answer) sent[0]!.answer(answer);
    else sent[0]!.lose();
    await settle();
    expect(types()).toEqual([actions.start, ...expected]);
    expect(fail).not.toHaveBeenCalled();
  });

  it.each([
    ['is read in pieces like any other', (text: string) => text, actions.success],
    ['that is cut off counts as none', (text: string) => text.slice(0, -9), actions.failure],
  ])('a long reply %s', async (_, changed, end) => {
    const { send, sent, seen, advance } = open();
    const book = { Name: 'Füße, [“Wände”] \\ {"Dach"}', Files: [[1], [{ Id: 2 }, []]], Info: null };
    const body = {
      Fetch: {
        Books: Array.from({ length: 9000 }, (_entry, Id) => ({ Id, ...book })),
        Empty: [],
        One: [[7]],
      },
      Sync: null,
      Rest: [[[1, 2]], 'x'],
    };
    send({ readAhead: () => {} });
    sent[0]!.answer(reply(changed(JSON.stringify(body))));
    for (let turns = 0; turns < 1000 && seen.length < 2; turns += 1) await advance(0);
    expect(seen[1]?.type).toBe(end);
    if (end === actions.success) expect(seen[1]?.payload).toEqual(body);
  });

  it('reports only the newest request of a key', async () => {
    const { send, sent, seen, settle } = open();
    send({ key: 'search', body: 'old' });
    send({ key: 'search', body: 'new' });
    sent[1]!.answer(reply());
    await settle();
    sent[0]!.answer(reply({}, { status: 401 }));
    await settle();
    expect(seen.slice(2).map(({ type, meta }) => [type, meta?.body])).toEqual([[actions.success, 'new']]);
  });

  it('ends at once when it is cancelled, and only once', async () => {
    const { send, sent, seen, types, settle } = open();
    send({ abortable: true });
    (seen[0]!.meta!.abort as AbortController).abort();
    await settle();
    expect(types()).toEqual([actions.start, actions.failure]);
    sent[0]!.answer(reply());
    await settle();
    expect(seen).toHaveLength(2);
  });
});

describe('A session that ends', () => {
  const answered = reply({}, { headers: { 'x-ksv-user-info': '{"Credits":3}' } });
  const taken = [actions.start, 'USER_INFO_RECEIVED', actions.success];

  it.each<[string, string[], string[]]>([
    ['answered during the clean-up', ['ask', 'completed', 'answer', 'success'], [actions.start]],
    ['answered afterwards', ['ask', 'completed', 'success', 'answer'], [actions.start]],
    ['lost afterwards', ['ask', 'completed', 'success', 'lose'], [actions.start]],
    ['for the listener, during the clean-up', ['completed', 'ask', 'success'], ['CREDENTIALS_MISSING']],
    ['for anybody, during the clean-up', ['completed', 'look', 'success', 'answer'], taken],
    ['for anybody, afterwards', ['completed', 'success', 'look', 'answer'], taken],
  ])('tells the next one nothing of hers. Asked %s', async (_, steps, expected) => {
    const { send, sent, dispatch, types, settle } = open();
    const does: Record<string, () => void> = {
      ask: send,
      look: () => send({ loginNeeded: false }),
      completed: () => dispatch(userPreLogoutCompleted()),
      success: () => dispatch(userLogoutSuccess()),
      answer: () => sent[0]!.answer(answered.clone()),
      lose: () => sent[0]!.lose(),
    };
    for (const step of steps) {
      does[step]!();
      await settle();
    }
    const ends = ['USER_PRE_LOGOUT_COMPLETED', 'USER_LOGOUT_SUCCESS'];
    expect(types().filter((type) => !ends.includes(type))).toEqual(expected);
    if (steps.includes('look')) expect(sent[0]!.init.headers).not.toHaveProperty('x-ksv-login');
  });

  it('never hears of its last synchronization again', async () => {
    const { send, sent, dispatch, types, settle } = open();
    const completed = 'USER_PRE_LOGOUT_COMPLETED';
    send({ actions: { start: 'USER_PRE_LOGOUT_START', success: completed, failure: completed } });
    dispatch(userPreLogoutCompleted());
    sent[0]!.answer(reply());
    await settle();
    expect(types()).toEqual(['USER_PRE_LOGOUT_START', completed]);
  });
});

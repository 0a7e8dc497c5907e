import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import { kestrovaDeAndroid } from '../config/kestrova-de-android';
import type { ActionLog } from '../core/actions';
import type { ErrorReport } from '../core/reports';
import type { RootState } from '../core/state';
import { createErrorReporting } from './errors';

const config = kestrovaDeAndroid({ store: 'https://store.test', credentialKey: [] });

function open({ online = true, actionLog = [] as ActionLog } = {}) {
  const phone = createMemoryPhone();
  const posts: { address: string; headers: Record<string, string>; report: ErrorReport }[] = [];
  const fetch = async (
    address: string,
    { headers, body }: { headers: Record<string, string>; body: string },
  ) => {
    posts.push({ address, headers, report: JSON.parse(body) });
    if (!online) throw new TypeError('Failed to fetch');
    return new Response();
  };
  const reporting = createErrorReporting({ phone, fetch: fetch as never, config, actionLog });
  return {
    reporting,
    posts,
    raise: (message: string) => reporting.errorHttpLogger(message, 'app.js', 1, 2, new Error(message)),
    causes: () => posts.map(({ report }) => report.cause),
    details: (): Record<string, unknown> => JSON.parse(posts[0]!.report.exceptionJson),
    advance: phone.test.advance,
  };
}

beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}));

describe('An error that nobody caught', () => {
  it.each([
    ['the newest first', ['a', 'b', 'c'], ['c', 'b', 'a']],
    ['a run of the same once', ['a', 'a', 'b', 'a'], ['a', 'b', 'a']],
    ['those without a message all', ['', ''], ['', '']],
  ])('reaches the store once it is quiet: %s', async (_, raised, expected) => {
    const { raise, causes, advance } = open();
    for (const message of raised) {
      raise(message);
      await advance(349);
    }
    expect(causes()).toEqual([]);
    await advance(1);
    expect(causes()).toEqual(expected);
  });

  it('leaves the newest 50 of a flood', async () => {
    const { raise, causes, advance } = open();
    for (let number = 1; number <= 60; number += 1) raise(`${number}`);
    await advance(350);
    expect(causes()).toHaveLength(50);
    expect(causes().at(-1)).toBe('11');
  });

  it('is tried once without a connection', async () => {
    const { raise, posts, advance } = open({ online: false });
    raise('a');
    await advance(60_000);
    expect(posts).toHaveLength(1);
  });

  it('is reported before there is a state, then with the listener it happened to', async () => {
    const { raise, posts, reporting, details, advance } = open();
    raise('early');
    await advance(350);
    expect(posts[0]).toMatchObject({
      address: 'https://store.test/de/api/audioplayer/v1/Error',
      headers: { 'x-ksv-instance': '00000000-0000-0000-0000-000000000000', 'x-ksv-language': 'en' },
      report: { exceptionString: 'Error: early' },
    });
    expect(posts[0]!.headers).not.toHaveProperty('x-ksv-login');
    expect(details()).toMatchObject({
      message: 'early',
      source: { script: 'app.js', lineNumber: 1, columnNumber: 2 },
      state: {},
    });

    const state = {
      downloader: {},
      player: {},
      settings: { app: { ...config, instanceId: 'phone' }, user: { language: 'de' } },
      user: { login: 'mara@quellmoor.test', password: 'geheim' },
    };
    reporting.configureErrorHandlerWithStore({ getState: () => state as unknown as RootState });
    raise('later');
    await advance(350);
    expect(posts[1]!.headers).toMatchObject({
      'x-ksv-instance': 'phone',
      'x-ksv-login': 'mara@quellmoor.test',
    });
    expect(JSON.stringify(posts[1]!.report)).not.toMatch(/geheim|Z2VoZWlt|credentialKey/);
  });

  it('tells what happened before, of failed requests no more than the message', async () => {
    const circle: Record<string, unknown> = {};
    circle.itself = circle;
    const error = Object.assign(new TypeError('lost'), { headers: { 'x-ksv-password-ext': 'Z2VoZWlt' } });
    const time = new Date(0);
    const { raise, details, advance } = open({
      actionLog: [
        { type: 'USER_LOGIN_FAILURE', time, payload: { error } },
        { type: 'ODD', time, payload: circle },
      ],
    });
    raise('a');
    await advance(350);
    expect(details().actions).toEqual([
      {
        type: 'USER_LOGIN_FAILURE',
        time: '1970-01-01T00:00:00.000Z',
        payload: { error: { name: 'TypeError', message: 'lost' } },
      },
      { type: 'ODD', time: '1970-01-01T00:00:00.000Z', payload: '' },
    ]);
  });
});

const given = new Error('given');

it.each<[unknown, string]>([
  [undefined, 'Unhandled rejection without a reason'],
  [given, 'given'],
  ['text', 'Unhandled rejection with a string reason: text'],
  [{ a: 1 }, 'Unhandled rejection of unknown type: {"a":1}'],
  [
    Object.assign(new Error('cut'), { code: 19, httpStatus: null }),
    'Unhandled file transfer rejection: {"message":"cut","code":19,"httpStatus":null}',
  ],
])('A failure that nobody waited for becomes an error: %s', (reason, message) => {
  expect(() => open().reporting.throwErrorFromUnhandlerRejection({ reason })).toThrow(message);
});

/*
 * Drives a store through requests as a phone sends them, and through `control` for what no phone
 * can do: resetting a scenario, setting rules, reading the mail and the log. Each test makes its
 * own store, so state passes on only within a test, where the order of requests counts. Two tests
 * also put a store behind a real port and expect the same behaviour there as in process.
 */
import { afterEach, expect, test } from 'vitest';
import { createDevStore } from './index.ts';
import { openPort } from './server.ts';
import { MARA, phone, syncRequest, type Line } from './testing.ts';
import type { Track } from './types.ts';

/**
 * Noon UTC on 14 May 2031, as months count from zero. It never advances, so two stores, or one
 * before and after a reset, cannot differ by the time.
 */
const now = () => Date.UTC(2031, 4, 14, 12);

const closing: (() => void)[] = [];
// `splice(0)` empties the list while handing it out, so a port is closed once and not again after
// the next test.
afterEach(() => closing.splice(0).forEach((close) => close()));

async function onPort(store: ReturnType<typeof createDevStore>) {
  // Port 0 lets the system choose a free one; the real number comes back in `address`.
  const { address, close } = await openPort(store, 0, 'devstore');
  closing.push(close);
  return { address, fetch: (path: string, init?: RequestInit) => fetch(address + path, init) };
}

test('the same requests get the same answers in process, over a port, and again after a reset', async () => {
  // Two stores, because the requests write: with a shared one, the second run would meet the
  // podcast, folder and listening changes of the first.
  const [inside, behindPort] = [createDevStore({ now }), createDevStore({ now })];
  const port = await onPort(behindPort);
  // The store in process is asked under the origin of the port. Addresses in replies are built
  // from the request's origin, so bodies would differ otherwise.
  const sameOrigin = { fetch: (path: string, init?: RequestInit) => inside.fetch(port.address + path, init) };

  const requests: [method: string, path: string, body?: unknown][] = [
    ['POST', '/Login', { login: ' Mara@Quellmoor.test ', password: 'hoeren123' }],
    ['POST', '/Login', { login: 'mara@quellmoor.test', password: 'falsch' }],
    ['POST', '/Password', { login: 'mara@quellmoor.test' }],
    ['DELETE', '/Folders', { Uid: 'zoo'.padEnd(21, '_'), Date: '2031-05-14 12:00' }],
    ['POST', '/Podcast/9?add=true'],
    ['POST', '/Synchronization', syncRequest()],
    ['POST', '/Synchronization', 'no request'],
    ['GET', '/Book/17?_=1'],
    ['GET', '/PagedPodcast/7'],
    ['GET', '/File/2?bookId=1'],
    ['GET', '/media/covers/1.webp'],
    ['GET', '/media/covers/1001.jpg'],
    ['GET', '/Nothing'],
  ];
  // One request after the other: sent together, they could change the state in another order on
  // each line.
  const answers = async (store: Line) => {
    const all = [];
    for (const request of requests) {
      const reply = await phone(store)(...request);
      const headers = ['content-type', 'x-ksv-user-info', 'x-ksv-plus-info'].map((name) =>
        reply.headers.get(name),
      );
      // Latin-1 turns each byte into one character, so pictures are compared exactly. Decoding
      // them as UTF-8 would make different invalid bytes look the same.
      all.push([
        request[1],
        reply.status,
        headers,
        Buffer.from(await reply.arrayBuffer()).toString('latin1'),
      ]);
    }
    return all;
  };
  const first = await answers(sameOrigin);
  // Pins the statuses too, since the comparisons below would also pass if all runs failed alike.
  // The 403 is the wrong password, the 400 the malformed synchronization, the 404 the unknown
  // path.
  expect(first.map(([, status]) => status)).toEqual([
    200, 403, 200, 200, 200, 200, 400, 200, 200, 200, 200, 200, 404,
  ]);
  expect(await answers(port)).toEqual(first);

  // The reset has to restore the counter behind `nextCode` as well as the records, or codes made
  // afterwards would differ from those of a new store.
  await inside.control('POST', '/reset', { scenario: 'standard' });
  await behindPort.control('POST', '/reset', { scenario: 'standard' });
  expect(await answers(sameOrigin)).toEqual(first);
  expect(await answers(port)).toEqual(first);
});

test('a track has exactly the size that the library tells, a sample its own', async () => {
  const ask = phone(createDevStore({ now }));
  const { Fetch } = await (await ask('POST', '/Synchronization', syncRequest())).json();
  // The last two tracks of each book stand for the rest; a book with fewer gives what it has, one
  // without `Files` nothing.
  for (const book of Fetch.Books as { Id: number; Files?: Track[] }[])
    for (const { Id, Size } of (book.Files ?? []).slice(-2)) {
      const file = await ask('GET', `/File/${Id}?bookId=${book.Id}`);
      // Both ids stand on both sides only so that a failure names the track.
      expect([book.Id, Id, (await file.arrayBuffer()).byteLength]).toEqual([book.Id, Id, Size]);
    }
});

test('a stream can be entered anywhere', async () => {
  const store = createDevStore({ now });
  const whole = new Uint8Array(await (await store.fetch('/media/streams/sample-17.mp3')).arrayBuffer());
  const { length } = whole;
  // `to` is exclusive, while a range header names its last byte: `bytes=100-299` is 200 bytes,
  // from 100 up to 300. An end beyond the stream is clipped, a start at its length gets 416, and
  // an unknown unit is ignored, which gives the whole stream with 200.
  const cases: [range: string, status: number, from: number, to: number][] = [
    ['bytes=0-', 206, 0, length],
    ['bytes=100-299', 206, 100, 300],
    ['bytes=29990-99999', 206, 29990, length],
    ['bytes=-50', 206, length - 50, length],
    [`bytes=${length}-`, 416, 0, 0],
    ['pages=1-2', 200, 0, length],
  ];
  for (const [range, status, from, to] of cases) {
    const reply = await store.fetch('/media/streams/sample-17.mp3', { headers: { range } });
    expect([range, reply.status]).toEqual([range, status]);
    expect(new Uint8Array(await reply.arrayBuffer())).toEqual(whole.subarray(from, to));
    // Back to the inclusive end of the header, so 100 to 300 reads `bytes 100-299`.
    if (status === 206) expect(reply.headers.get('content-range')).toBe(`bytes ${from}-${to - 1}/${length}`);
  }
});

test('login headers open only what is theirs', async () => {
  const store = createDevStore({ now });
  // Her real login with a wrong password, in Base64 as the header carries it.
  const wrong = phone(store, { ...MARA, 'x-ksv-password-ext': btoa('falsch') });
  const cases: [ask: typeof wrong, method: string, path: string, status: number][] = [
    [wrong, 'POST', '/Messages', 401],
    [phone(store, {}), 'GET', '/File/1?bookId=1', 401],
    [wrong, 'GET', '/Book/11', 200], // answered as to a visitor
    [phone(store), 'GET', '/File/1?bookId=17', 403], // not in her library
    [phone(store), 'GET', '/File/9?bookId=1', 404],
  ];
  for (const [ask, method, path, status] of cases)
    expect([path, (await ask(method, path)).status]).toEqual([path, status]);
  // The status is 200 either way; only `IsPlus` shows whether the login counted.
  expect(await (await wrong('GET', '/Book/11')).json()).toMatchObject({ IsPlus: false });
  expect(await (await phone(store)('GET', '/Book/11')).json()).toMatchObject({ IsPlus: true });
  // Looks for the encoded form, since that is what the requests above carried.
  expect(JSON.stringify(await store.control('GET', '/log'))).not.toContain(btoa('falsch'));
});

test('a new address and a new password replace the old ones', async () => {
  const store = createDevStore({ now });
  const headers = (login: string, password: string) => ({
    'x-ksv-login': login,
    'x-ksv-password-ext': btoa(password),
  });
  const fresh = phone(store, headers('neu@quellmoor.test', 'hoeren123'));

  const change = { Email: 'nele@quellmoor.test', Password: 'hoeren123' };
  // The wrong password goes first, while the old address still signs in; a refusal must leave the
  // account as it was.
  expect(await (await fresh('POST', '/ChangeEmail', { ...change, Password: 'x' })).json()).toMatchObject({
    Success: false,
    AlreadyConfirmed: false,
    Errors: { Password: expect.any(String) },
  });
  expect(await (await fresh('POST', '/ChangeEmail', change)).json()).toEqual({ Success: true });
  // The headers still name the old address, which no account has any more.
  expect((await fresh('POST', '/Messages')).status).toBe(401);

  const moved = phone(store, headers('nele@quellmoor.test', 'hoeren123'));
  const [mail] = await store.control<{ code: string }[]>(
    'GET',
    '/mail?to=nele@quellmoor.test&kind=confirmation',
  );
  const confirmed = await moved('POST', '/ConfirmUser', { Code: mail!.code });
  expect(JSON.parse(confirmed.headers.get('x-ksv-user-info')!)).toMatchObject({ Confirmed: true });

  await moved('POST', '/Password', { login: 'nele@quellmoor.test' });
  const [{ link }] = await store.control<[{ link: string }]>('GET', '/mail?kind=password');
  // Posts the new password as a form to the mailed link, without login headers.
  await store.fetch(link, { method: 'POST', body: new URLSearchParams({ password: 'ganz neu' }) });
  expect((await moved('POST', '/Messages')).status).toBe(401);
  expect((await phone(store, headers('nele@quellmoor.test', 'ganz neu'))('POST', '/Messages')).status).toBe(
    200,
  );
});

test('rules delay, hold, cut and drop replies, and the work is done or not as asked', async () => {
  // Delays land here instead of in real timers, so the test sees the milliseconds asked for and
  // decides itself when they are over.
  const timers: { ms: number; run: () => void }[] = [];
  const store = createDevStore({ now, after: (ms, run) => timers.push({ ms, run }) });
  const port = await onPort(store);
  const rule = (fields: object) => store.control<{ id: number }>('POST', '/rules', fields);
  // Asks the account itself, because a reply that is dropped, replaced or held says nothing about
  // whether the work was done.
  const isArchived = async () => {
    const { library } = await store.control<{ library: { Id: number; Archived: boolean }[] }>(
      'GET',
      `/accounts/${MARA['x-ksv-login']}`,
    );
    return library.find(({ Id }) => Id === 2)!.Archived;
  };
  const archive = (ask: ReturnType<typeof phone>, Set: boolean) =>
    ask('PUT', '/ArchivedBook', [{ Id: 2, Set, Date: '2031-05-14T12:00:00.000Z' }]);

  // Each round must leave book 2 unarchived and `timers` empty, as the next one starts from there.
  for (const ask of [phone(store), phone(port)]) {
    await rule({ match: { path: '/ArchivedBook' }, drop: true });
    // `fetch` reports a lost connection as a `TypeError`. Over the port it comes from `onNetwork`
    // destroying the socket, and in process it has to look the same.
    await expect(archive(ask, true)).rejects.toThrow(TypeError);
    expect(await isArchived()).toBe(true); // done, but the phone never heard

    await rule({ match: { path: '/ArchivedBook' }, apply: false, status: 500 });
    // The request wants `false`, so a book that stays archived proves that `apply: false` kept the
    // work from being done.
    expect((await archive(ask, false)).status).toBe(500);
    expect(await isArchived()).toBe(true);

    await rule({ match: { path: '/File/*', query: 'bookId=1' }, skip: 1, cutAfter: 5000 });
    // `skip: 1` lets this first request through whole: 19,992 bytes are 833 frames of 24, which is
    // what `soundSize` gives for 20 seconds. The next one breaks while its body is read.
    expect((await (await ask('GET', '/File/1?bookId=1')).arrayBuffer()).byteLength).toBe(19_992);
    await expect(ask('GET', '/File/1?bookId=1').then((reply) => reply.arrayBuffer())).rejects.toThrow();

    const { id } = await rule({
      match: { path: '/ArchivedBook' },
      hold: true,
      merge: { Set: null, Synced: false },
    });
    let answered = false;
    // Not awaited here, as the reply comes only after the release below and waiting would block
    // the test.
    const held = archive(ask, false).then((reply) => ((answered = true), reply.json()));
    await expect.poll(isArchived).toBe(false);
    expect(answered).toBe(false);
    await store.control('POST', `/rules/${id}/release`);
    // Merging `null` removes `Set`, and `Synced` is overwritten.
    expect(await held).toEqual({ Id: 2, Synced: false });

    await rule({ match: { path: '/Catalog*' }, delayMs: 2500, apply: false, body: '<html>' });
    const late = ask('GET', '/Catalog').then((reply) => reply.text());
    await expect.poll(() => timers.length).toBe(1);
    expect(timers[0]!.ms).toBe(2500);
    // Taking the timer out as it runs leaves the list empty for the next round's wait for one
    // entry.
    timers.pop()!.run();
    expect(await late).toBe('<html>');
  }
});

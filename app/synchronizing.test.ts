import { afterAll, describe, expect, test } from 'vitest';
import { createMemoryPhone } from '../phone/memory';
import { librarySetBookArchived } from './library/creators';
import { addListenedSeconds } from './subscription/actions';
import { synchronize } from './synchronization/actions';
import type { SyncRequestBody } from './synchronization/types';
import { watchNotices } from './testing/notices';
import { openApp, phoneWith, type OpenApp } from './testing/openApp';
import { openUsed, signIn } from './testing/usedPhone';
import { addBookmark, deleteBookmark } from './bookmarks/creators';
import { podcastUnsubscription } from './library/requests';
import { markMessageAsRead, setBrowserDate } from './messages/creators';

/** What the newest synchronization has told the store. */
const told = async ({ shop }: OpenApp) =>
  ((await shop.received('/Synchronization')).at(-1)!.body as SyncRequestBody).Sync;

const heard = {
  Uid: 'heard',
  BookId: 1,
  FileId: 1,
  StartPosition: 0,
  StopPosition: 9,
  Start: '2031-06-17T20:00:00.000Z',
  Stop: '2031-06-17T20:00:09.000Z',
  Rate: 1,
  Sample: false,
  Plus: true,
};

test.each([
  ['nothing', {}],
  ['no list', { Fetch: {} }],
  ['the page of a hotspot', '<html>Welcome</html>'],
])('A reply that holds %s takes nothing away, and what is unsent is sent next time', async (_, body) => {
  const { shop, ...used } = await openUsed('standard');
  await shop.rule('*', { apply: false, drop: true, times: 0 });
  const phone = phoneWith({ ...used.files(), 'listen.json': JSON.stringify([heard]) });
  const app = await openApp({ phone, shop });
  await app.do(
    addBookmark(1, 1, 8, 'Neu'),
    markMessageAsRead(2),
    librarySetBookArchived(1, true),
    addListenedSeconds(0, 9),
  );
  await app.advance(1000);
  // of the app's own news the last answer counts
  const kept = () => ({ ...app.files(), 'settings.json': '' });
  const before = kept();

  await shop.control('DELETE', 'rules');
  await shop.rule('/Synchronization', { apply: false, status: 200, body });
  await app.do(synchronize());
  expect(kept()).toEqual(before);

  await app.do(synchronize());
  expect(await told(app)).toMatchObject({
    Listen: { Listens: [{ Uid: 'heard' }], PlusSeconds: [{ Seconds: 1839 }] },
    Messages: [{ Id: 2 }],
    Bookmarks: [{ Note: 'Neu' }],
    ArchivedBooks: [{ Id: 1 }],
  });
  await app.do(synchronize());
  expect(await told(app)).toMatchObject({
    Listen: { Listens: [], PlusSeconds: [] },
    Messages: [],
    Bookmarks: [],
  });
});

test.each([
  ['answered', {}],
  ['cut off', { drop: true }],
])('What is bought while a synchronization runs comes as soon as that one is %s', async (_, end) => {
  const app = await openUsed('standard');
  const { shop } = app;
  const asked = async () => (await shop.received('/Synchronization')).length;
  const before = await asked();
  const answer = await shop.rule('/Synchronization', { hold: true, ...end });
  await app.do(synchronize());
  await shop.control('PATCH', 'books/3', { Name: 'Gekauft' });
  await app.do(synchronize(), synchronize());
  expect(await asked()).toBe(before + 1);
  await answer();
  await app.advance(1000);
  expect(app.state.library.books.find(({ Id }) => Id === 3)?.Name).toBe('Gekauft');
  expect(await asked()).toBe(before + 2);
});

test('What the app asks for by itself shows no notice, until the listener asks too', async () => {
  const app = await openUsed('standard');
  const seen = watchNotices(app);
  const silently = synchronize({ isSilent: true });
  await app.do(silently);
  await app.shop.rule('/Synchronization', { status: 500 });
  await app.do(silently);
  await app.shop.rule('/Synchronization', { body: {} });
  await app.do(silently);
  // what the listener changes meanwhile has to be told anew, and is no reason for a notice either
  const told = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(silently, podcastUnsubscription(7));
  await told();
  await app.advance(1000);
  expect(seen).toEqual([]);

  const answer = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(silently, synchronize());
  expect(seen).toEqual(['messageSynchronizationProgress']);
  await answer();
  await app.advance(1000);
  expect(seen.at(-1)).toBe('messageSynchronizationSuccess');

  const second = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(synchronize(), silently);
  await second();
  await app.advance(1000);
  expect(seen.at(-1)).toBe('messageSynchronizationSuccess');
  seen.length = 0;
  await app.advance(10_000);
  expect(seen).toEqual([]);
});

test('A synchronization that is never answered makes way for the next', async () => {
  const app = await openUsed('standard');
  await app.shop.rule('/Synchronization', { hold: true });
  await app.do(synchronize());
  await app.shop.control('PATCH', 'books/3', { Name: 'Neu' });
  await app.do(synchronize());
  await app.advance(10 * 60_000);
  expect(app.state.library.books.find(({ Id }) => Id === 3)?.Name).toBe('Neu');
});

test('What the listener does while an upload is out is told next time', async () => {
  const app = await openUsed('standard');
  await app.advance(45_000);
  const answers = [
    await app.shop.rule('/bookmarks', { hold: true }),
    await app.shop.rule('/Messages', { hold: true }),
  ];
  await app.do(addBookmark(1, 1, 8, 'Neu'), markMessageAsRead(2));
  const { Uid } = app.state.bookmark.bookmarks.at(-1)!;
  await app.advance(20_000); // the next minute, and sooner than the phone gives up
  await app.do(deleteBookmark(Uid), setBrowserDate(2));
  for (const answer of answers) await answer();
  await app.advance(1000);
  await app.do(synchronize());
  expect(await told(app)).toMatchObject({
    Bookmarks: [{ Uid, Deleted: '2031-06-18 10:01' }],
    Messages: [{ Id: 2, ReadDate: '2031-06-18 10:00', BrowserDate: '2031-06-18 10:01' }],
  });
});

describe.each(['America/New_York', 'Asia/Kolkata'])('In %s', (zone) => {
  const home = process.env.TZ;
  afterAll(() => {
    process.env.TZ = home;
  });

  test('a bookmark made at 23:30 belongs to that day', async () => {
    process.env.TZ = zone;
    const phone = createMemoryPhone();
    const evening = new Date(2031, 5, 18, 23, 30, 15, 125);
    await phone.test.advance(evening.getTime() - phone.clock.now());
    const app = await openApp({ phone });
    await app.do(signIn());
    await app.do(addBookmark(1, 1, 8, 'Spät'));
    expect((await app.shop.received('/bookmarks')).at(-1)).toMatchObject({
      body: [{ Created: '2031-06-18 23:30' }],
    });

    const made = ({ state }: OpenApp) =>
      state.bookmark.bookmarks.find(({ Note }) => Note === 'Spät')?.Created;
    expect(JSON.stringify(app.file('bookmarks.json'))).toContain(evening.toISOString());
    expect(made(app)).toEqual(evening);
    expect(made(await app.restart())).toEqual(evening);
  });
});

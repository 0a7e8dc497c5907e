/*
 * Checks what a phone and the store tell each other, by whole synchronizations and by the smaller
 * requests for bookmarks, listening and the player. Each test gets a store of its own from
 * `start`, with a clock that moves only through `pass`. `sync` takes just the fields that matter
 * to a test and leaves the others to `syncRequest`.
 */
import { expect, test } from 'vitest';
import { createDevStore } from './index.ts';
import { phone, syncRequest } from './testing.ts';
import type { LibraryBook, Message, Position } from './types.ts';

const NOON = Date.UTC(2031, 4, 14, 12);

function start() {
  let now = NOON;
  // The clock reads the variable at each call, so `pass` also works on the store already made.
  const store = createDevStore({ now: () => now });
  const ask = phone(store);
  return {
    store,
    ask,
    pass: (seconds: number) => (now += seconds * 1000),
    sync: async (sync?: object, fetch?: object) =>
      (await ask('POST', '/Synchronization', syncRequest({ ...sync }, { ...fetch }))).json(),
  };
}

test('a synchronization brings the whole library, and tracks only where they are wanted', async () => {
  const { store, sync } = start();
  const withFiles = ({ Fetch }: { Fetch: { Books: LibraryBook[] } }) =>
    Fetch.Books.filter(({ Files }) => Files?.length).map(({ Id }) => Id);
  const all = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16];

  const first = await sync();
  expect(first.Fetch.Books.map(({ Id }: LibraryBook) => Id)).toEqual(all);
  expect(withFiles(first)).toEqual(all.filter((id) => id !== 8)); // archived
  // With nothing told, a synchronization changes nothing and can be repeated.
  expect(await sync()).toEqual(first);
  expect(withFiles(await sync({}, { IncludeFilesForArchived: true }))).toEqual(all);

  // Withdrawing hides the book but keeps its library entry, so it later returns at its old place
  // with the same marks.
  await store.control('PATCH', '/books/13', { withdrawn: true });
  expect((await sync()).Fetch.Books).toHaveLength(15);
  await store.control('PATCH', '/books/13', { withdrawn: false });
  expect(await sync()).toEqual(first);
});

test('everything that a phone tells is confirmed and kept once, also what is unknown', async () => {
  const { sync } = start();
  const told = {
    Bookmarks: [{ Uid: 'b1', BookId: 99, FileId: 1, Position: 3, Note: '', Created: '2031-05-14 11:00' }],
    Messages: [
      { Id: 1, ReadDate: '2031-05-14 11:00' },
      { Id: 77, ReadDate: '2031-05-14 11:00' },
    ],
    ListenedBooks: [{ Id: 1, Set: true, Date: '2031-05-14 11:00' }],
    ArchivedBooks: [{ Id: 99, Set: true, Date: '2031-05-14 11:00' }],
  };
  const reply = await sync(told);
  expect(reply.Sync).toEqual({
    Listen: [],
    PlusSeconds: [],
    Bookmarks: [{ Uid: 'b1', Synced: true }],
    Messages: [
      { Id: 1, Synced: true },
      { Id: 77, Synced: true },
    ],
    ListenedBooks: [{ Id: 1, Set: true, Synced: true }],
    ArchivedBooks: [{ Id: 99, Set: true, Synced: true }],
  });
  // The same report again gets the same reply: marks are set, not toggled, and a known `Uid` adds
  // no second bookmark.
  expect(await sync(told)).toEqual(reply);
  // `Messages` under `Fetch` names those already read on the phone, so message 1 is left out.
  const read = await sync({}, { Messages: [{ Id: 1 }] });
  expect(read.Fetch.Messages.map(({ Id }: Message) => Id)).toEqual([2, 3, 4, 5]);
});

test('a bookmark reaches the phones that miss it, and its deletion those that hold it', async () => {
  const { ask, sync } = start();
  const bookmark = { Uid: 'b1', BookId: 3, FileId: 1, Position: 3, Note: 'x', Created: '2031-05-14 11:00' };
  const deleted = { ...bookmark, Deleted: '2031-05-14 11:30' };
  const fetched = async (...request: Parameters<typeof sync>) =>
    (await sync(...request)).Fetch.Bookmarks.filter(({ Uid }: { Uid: string }) => Uid === 'b1');

  expect(await (await ask('PUT', '/bookmarks', [bookmark])).json()).toEqual([{ Uid: 'b1', Synced: true }]);
  expect(await fetched()).toEqual([{ ...bookmark, Synced: true }]);
  // Naming the `Uid` tells the store that the phone holds the bookmark, so it is not sent again.
  expect(await fetched({}, { Bookmarks: [{ Uid: 'b1' }] })).toEqual([]);

  await ask('PUT', '/bookmarks', [deleted]);
  // A phone that never held it has nothing to delete.
  expect(await fetched()).toEqual([]);
  expect(await fetched({}, { Bookmarks: [{ Uid: 'b1' }] })).toEqual([{ ...deleted, Synced: true }]);
  expect(await fetched({ Bookmarks: [bookmark] })).toEqual([{ ...deleted, Synced: true }]); // an older live copy
});

test('the place of a book follows its latest listening, in any time zone', async () => {
  const { ask } = start();
  let count = 0;
  const listen = async (Sync: string, stop: string, fields: object) => {
    // A new `Uid` each time, since a known one would pass for a repeat and be ignored.
    const record = {
      Uid: `r${++count}`,
      BookId: 1,
      FileId: 1,
      StartPosition: 0,
      Start: stop,
      Stop: stop,
      Rate: 1,
      Plus: false,
      ...fields,
    };
    await ask('POST', '/Listen', { Sync, DeviceName: `Phone ${count}`, Listens: [record], PlusSeconds: [] });
    const [place] = (await (await ask('GET', '/Player?ids=1')).json()) as Position[];
    return [place!.FileIndex, place!.FilePosition, place!.Device];
  };
  // `Sync` is the phone's own clock while the store's says 12:00 UTC, and the difference is its
  // offset. So 12:30 with `Sync` 14:00 is really 10:30, before the 11:30 already known, and 05:45
  // with `Sync` 06:00 is 11:45, which wins. `TrackEnd` moves the place from track 1 to the start
  // of track 2, but in track 3 it stays at 19.9.
  const steps: [sync: string, stop: string, fields: object, place: unknown[]][] = [
    ['2031-05-14 12:00', '2031-05-14 11:30:00.000', { StopPosition: 7.5 }, [1, 7.5, 'Phone 1']],
    // Later on its own clock, but that is two hours ahead of the first one.
    ['2031-05-14 14:00', '2031-05-14 12:30:00.000', { StopPosition: 3 }, [1, 7.5, 'Phone 1']],
    ['2031-05-14 06:00', '2031-05-14 05:45:00.000', { StopPosition: 20, TrackEnd: true }, [2, 0, 'Phone 3']],
    [
      '2031-05-14 12:00',
      '2031-05-14 11:50:00.000',
      { FileId: 3, StopPosition: 19.9, TrackEnd: true },
      [3, 19.9, 'Phone 4'],
    ],
  ];
  for (const [sync, stop, fields, place] of steps) expect(await listen(sync, stop, fields)).toEqual(place);
});

test('seconds of a subscription period add up over devices and never twice', async () => {
  const { store, ask, pass } = start();
  await store.control('POST', '/reset', { scenario: 'period-end' }); // 1830 s heard, 60 s to go
  const record = (Uid: string, StopPosition: number, at = '2031-05-14 11:00:00.000') => ({
    Uid,
    BookId: 11,
    FileId: 1,
    StartPosition: 10,
    StopPosition,
    Start: at,
    Stop: at,
    Rate: 1,
    Plus: true,
  });
  const listen = async (Listens: object[], PlusSeconds: object[] = []) => {
    const Sync = '2031-05-14 12:00';
    const reply = await ask('POST', '/Listen', { Sync, DeviceName: 'Phone', Listens, PlusSeconds });
    return JSON.parse(reply.headers.get('x-ksv-plus-info') ?? 'null');
  };
  // From 10 to 40.7 are 30.7 s, and 1830 + 30.7 is cut to 1860.
  expect(await listen([record('r1', 40.7)])).toEqual({ PeriodId: 7, Seconds: 1860 });
  expect(await listen([record('r1', 40.7)])).toEqual({ PeriodId: 7, Seconds: 1860 }); // a repeat
  // The fractions are kept: 30.7 + 10.5 = 41.2 gives 1871, where cutting each record first would
  // give 1870. `r3` is no subscription listening and adds nothing.
  expect(await listen([record('r2', 20.5), { ...record('r3', 99), Plus: false }])).toEqual({
    PeriodId: 7,
    Seconds: 1871,
  });
  // A total told by a phone counts when it is higher than the sum of the records; a lower one, as
  // below, takes nothing back.
  expect(await listen([], [{ PeriodId: 7, Seconds: 1900 }])).toEqual({ PeriodId: 7, Seconds: 1900 });
  expect(await listen([], [{ PeriodId: 7, Seconds: 5 }])).toEqual({ PeriodId: 7, Seconds: 1900 });

  // One second past the end of period 7, so the next one starts from zero.
  pass(61);
  expect(await listen([])).toEqual({ PeriodId: 8, Seconds: 0 });
  expect((await ask('POST', '/Messages')).headers.get('x-ksv-plus-info')).toBeNull();
});

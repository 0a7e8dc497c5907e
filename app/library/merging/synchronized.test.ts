/*
 * Drives the whole app on a phone held in memory against a simulated shop, and checks both the
 * store's state and the files that are left on the phone. Most tests sign in, change something in
 * the shop, on the phone or in the app, then synchronize again and compare. Time moves when a test
 * advances the clock, so delayed work such as saving or fetching covers has to be given its time
 * before a check. Replies can be held, dropped or altered, and file steps can fail or trigger an
 * action, to hit a certain moment of the merge.
 */
import { describe, expect, test } from 'vitest';
import { FileErrorCode } from '../../../phone';
import { createMemoryPhone } from '../../../phone/memory';
import { exchangeForCredit } from '../../catalog/requests';
import type { FunctionAction } from '../../core/tools';
import { hideModal } from '../../dialogs/actions';
import { downloaderQueueAddBook } from '../../downloads/creators';
import { historySetLastPosition } from '../../history/actions';
import { playerCommandPause, playerCommandResumeBook } from '../../playback/actions';
import type { FileRecord } from '../../server/types';
import { userLogout } from '../../session/creators';
import { synchronize } from '../../synchronization/actions';
import type { SyncRequestBody } from '../../synchronization/types';
import { until } from '../../testing/downloads';
import { createShop, openApp, type OpenApp } from '../../testing/openApp';
import { withStorageSteps } from '../../testing/storageSteps';
import { signIn } from '../../testing/usedPhone';
import { libraryCommandLoadBooksFiles, librarySetFoundBooks, librarySetSearchQuery } from '../actions';
import {
  libraryDeleteBookFiles,
  librarySetBookArchived,
  librarySetBookListened,
  librarySetFileState,
  libraryUpdateBookDownloadedInfo,
  libraryCommandLoadBookFiles,
} from '../creators';

const COVERS = 'http://localhost/media/covers';

/** Signed in, with the library as the store has it. */
async function openSynchronized(login?: string, phone = createMemoryPhone()): Promise<OpenApp> {
  const app = await openApp({ phone, shop: createShop(phone) });
  // Sixteen book covers here and three podcast covers below make the 19 downloads that later tests
  // count.
  for (let id = 1; id <= 16; id += 1)
    phone.test.downloads.serve(`${COVERS}/${id}.jpg`, { body: 'a cover\0' });
  for (const id of [7, 8, 12])
    phone.test.downloads.serve(`http://localhost/media/podcast-covers/${id}.jpg`, { body: 'a cover\0' });
  await app.do(signIn(login));
  // Work that goes on after signing in, such as fetching covers, has to be done before a test
  // starts to count or compare.
  await app.advance(1000);
  return app;
}

/**
 * One synchronization together with what follows it. Checks right after the action alone could
 * come before the delayed part.
 */
async function pull(app: OpenApp) {
  await app.do(synchronize());
  await app.advance(1000);
}

const bookOf = ({ state }: OpenApp, id: number) => state.library.books.find(({ Id }) => Id === id);
/**
 * Reads the saved list, not the one in memory, so a check on it also proves that the change was
 * written.
 */
const savedTracks = (app: OpenApp, bookId: number) =>
  app.file(`book${bookId}.json`) as readonly { i: number; d?: boolean; ls?: boolean }[];
const downloadedOf = (app: OpenApp, bookId: number) =>
  savedTracks(app, bookId).flatMap(({ i, d }) => (d ? [i] : []));
/**
 * The slash matters: without it the sounds of book 13 would count for book 1 as well.
 */
const soundsOf = (app: OpenApp, bookId: number) =>
  Object.keys(app.files()).filter((name) => name.startsWith(`${bookId}/`));

/** Puts tracks on the phone as the downloads do. */
async function download(app: OpenApp, bookId: number, ...trackIds: number[]) {
  const { phone } = app;
  // The track list has to be in memory first, because the loop looks up the size and length of
  // each track in it.
  await app.do(libraryCommandLoadBookFiles(bookId));
  for (const id of trackIds) {
    const LocalPath = `${phone.files.dataDirectory}${bookId}/${id}.mp3`;
    const { Size, Length } = bookOf(app, bookId)!.Files!.find(({ Id }) => Id === id)!;
    // The file gets as many bytes as the track's size, and the next line gives it the track's
    // length as a sound.
    phone.test.files.put(LocalPath, new Uint8Array(Size));
    phone.test.media.length(LocalPath, Length);
    await app.do(librarySetFileState(bookId, id, { Downloaded: true, LocalPath }));
  }
  // The counted lengths are brought up to date before the list leaves memory. From then on the
  // list is on disk only, so a later merge has to read it to find the downloads.
  await app.do(libraryUpdateBookDownloadedInfo(bookId), libraryDeleteBookFiles(bookId));
}

// The columns are the name, the book, the mark to set and whether the store accepts it. The mark
// is set while an answer is under way, so that answer cannot know of it yet and must not undo it.
test.each([
  ['put into the archive', 2, true, true],
  ['put into the archive while the store refuses that', 2, true, false],
  ['taken out of the archive while the store refuses that', 8, false, false],
])('A book %s during a synchronization stays so', async (_name, id, archived, accepted) => {
  const app = await openSynchronized();
  await download(app, id, 1, 2);
  // The marks sent with the latest synchronization, as the shop received them.
  const told = async () =>
    ((await app.shop.received('/Synchronization')).at(-1)!.body as SyncRequestBody).Sync.ArchivedBooks;
  // The shop keeps its reply back until the returned function is called, which opens the gap in
  // which the mark is set.
  const answer = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(synchronize());
  // The shop refuses the mark and does not take it over either, so the app has to tell it again.
  if (!accepted) await app.shop.rule('/ArchivedBook', { status: 500, apply: false });
  await app.do(librarySetBookArchived(id, archived));
  await answer();
  await app.advance(1000);
  expect(bookOf(app, id)).toMatchObject({ Archived: archived });

  await pull(app);
  // An accepted mark needs no telling. A refused one must be part of the next request.
  expect(await told()).toMatchObject(accepted ? [] : [{ Id: id, Set: archived }]);
  await pull(app);
  // By the third synchronization the mark is confirmed, so it is not sent again and its date is
  // cleared.
  expect(await told()).toEqual([]);
  expect(bookOf(app, id)).toMatchObject({ Archived: archived, ArchivedDate: null });
  // The downloads outlast the archive, although the store's tracks of an archived book are not
  // taken over.
  expect(downloadedOf(app, id)).toEqual([1, 2]);
  expect(bookOf(app, id)?.DownloadedLength).toBeGreaterThan(0);
});

test('A mark that the store could not hear of at once it is told once, though nothing else has changed', async () => {
  const app = await openSynchronized();
  await app.shop.rule('/ListenedBook', { apply: false, drop: true });
  await app.do(librarySetBookListened(2, true));
  await pull(app);
  await pull(app);
  const told = (await app.shop.received('/Synchronization')).map(
    ({ body }) => (body as SyncRequestBody).Sync.ListenedBooks.length,
  );
  // Signing in sends no mark, the first pull sends the one that got lost, and the second has
  // nothing left to send.
  expect(told).toEqual([0, 1, 0]);
});

/** An app that hears when a file is read, once. */
async function openListening(): Promise<{ app: OpenApp; onceRead: (name: string, run: () => void) => void }> {
  let awaited = { name: '', run: () => {} };
  const phone = withStorageSteps(createMemoryPhone(), ({ step, name }) => {
    if (step !== 'read' || name !== awaited.name) return;
    // Cleared before the callback runs, so a read of the same file that the callback sets off does
    // not call it again.
    awaited.name = '';
    awaited.run();
  });
  const app = await openSynchronized('viel@quellmoor.test', phone);
  return { app, onceRead: (name, run) => (awaited = { name, run }) };
}

test('What happens to a book while the library is taken over is not lost', async () => {
  const { app, onceRead } = await openListening();
  const [first, , third] = app.state.library.books.map(({ Id }) => Id) as [number, number, number];
  // The first book has its list in memory and a track in the queue, which makes its list newer
  // than the file on disk.
  await app.do(libraryCommandLoadBookFiles(first), downloaderQueueAddBook(first, 3));
  const { dispatch, subscribe } = app.application.store;
  let wasWithout = false;
  // Watches after every change of the state, because a list that vanished for a moment and came
  // back would not show at the end.
  subscribe(() => (wasWithout ||= !bookOf(app, first)?.Files));
  // The third book's list is read in the middle of the merge, so these two changes fall between
  // the start of the reading and the takeover.
  onceRead(`book${third}.json`, () => {
    dispatch(librarySetFileState(first, 3, { Downloaded: true, LocalPath: '/3.mp3' }));
    dispatch(librarySetFileState(first, 2, { Listened: true }));
  });
  // A renamed track makes the store's tracks differ from the known ones, so the merge has to read
  // this book's list.
  await app.shop.control('PATCH', `books/${third}/tracks/1`, { Name: 'Neuer Anfang' });
  await pull(app);

  const track = (id: number) => bookOf(app, first)?.Files?.find((file: FileRecord) => file.Id === id);
  expect([track(3)?.Downloaded, track(2)?.Listened, wasWithout]).toEqual([true, true, false]);
  // The file must agree with memory; otherwise the changes would be gone after a restart.
  expect(downloadedOf(app, first)).toEqual([3]);
  expect(savedTracks(app, first)[1]).toMatchObject({ i: 2, ls: true });
});

describe('While a long list of books is taken over portion by portion', () => {
  // 900 books are more than the portion of 200 in prepareMerge, so it does not return early and
  // also prepares the merge as a whole.
  const ids = Array.from({ length: 900 }, (_, at) => at + 1001);
  const tell = ({ shop }: OpenApp, Name: string) =>
    shop.rule('/Synchronization', {
      merge: { Fetch: { Books: ids.map((Id) => ({ Id, Name, Files: [{ Id: 1, Size: 9, Length: 9 }] })) } },
    });

  /** The library is told anew, and `act` comes when the first portion has been worked out. */
  async function openInterrupted(act: (app: OpenApp) => void) {
    const app = await openApp();
    await tell(app, 'Alt');
    await app.do(signIn());
    await until(app, () => app.state.library.books.length > 0 && !app.state.library.merging);
    await tell(app, 'Neu');
    const { subscribe } = app.application.store;
    // The distinct names shown at any moment, noted when they change. A half-merged library would
    // add the entry "Alt,Neu".
    const names: string[] = [];
    let hasActed = false;
    subscribe(() => {
      const { books, merging } = app.state.library;
      const shown = [...new Set(books.map(({ Name }) => Name))].join();
      if (names.at(-1) !== shown) names.push(shown);
      if (!merging || hasActed) return;
      // Set before the action is scheduled, so later changes of the state during the same merge do
      // not repeat it.
      hasActed = true;
      // Put off to the clock, so the action runs between two steps of the merge and not inside the
      // store's notification.
      app.phone.clock.after(0, () => act(app));
    });
    await app.do(synchronize());
    // Waiting for both conditions keeps the loop from ending before the merge has even begun.
    await until(app, () => hasActed && !app.state.library.merging);
    return { app, names };
  }

  test('what the listener marks counts, and no half of it is ever seen', async () => {
    const { app, names } = await openInterrupted(({ state, application }) => {
      // Makes sure that the action really falls into the merge, with the answer still waiting to
      // be taken over.
      expect(state.library).toMatchObject({ merging: true, savedServerBooksAfterSync: true });
      application.store.dispatch(librarySetBookArchived(ids[0]!, true));
    });
    expect(names).toEqual(['Alt', 'Neu']);
    expect(bookOf(app, ids[0]!)).toMatchObject({ Name: 'Neu', Archived: true });
    await app.advance(1000);
    // The new name comes from the store and the mark from the listener, and the saved book has to
    // hold both.
    expect(app.file('books.json')).toContainEqual(expect.objectContaining({ i: ids[0], n: 'Neu', ac: true }));
  });

  test('a listener who signs out leaves nothing behind', async () => {
    const { app } = await openInterrupted(({ application }) => application.store.dispatch(userLogout()));
    // Long enough for work that was already under way to write something, which would then show up
    // below.
    await app.advance(10_000);
    expect(app.state.library.books).toEqual([]);
    expect([app.file('books.json'), Object.keys(app.files()).filter((name) => /^book\d/.test(name))]).toEqual(
      [[], []],
    );
  });
});

test.each([
  ['still in use', false],
  ['left again', true],
])('A list that changes after it was read and is %s is in memory as it is now', async (_name, left) => {
  const { app, onceRead } = await openListening();
  const [first, , , , last] = app.state.library.books.map(({ Id }) => Id) as number[];
  // The changes come while the fifth book's list is read, when the first book's list has already
  // been read as it was before.
  onceRead(`book${last}.json`, () => {
    const change = (): FunctionAction => (dispatch) => {
      dispatch(librarySetFileState(first!, 1, { Listened: true }));
      // Leaving drops the list from memory again, so there is no newer one to prefer. readLists
      // must notice that the book's record has changed and read its file again.
      if (left) dispatch(libraryDeleteBookFiles(first!));
    };
    // The change is passed along to run once the list is loaded, since it needs the track in
    // memory.
    app.application.store.dispatch(libraryCommandLoadBookFiles(first!, change));
  });
  await app.do(libraryCommandLoadBooksFiles());
  expect(bookOf(app, first!)?.Files?.[0]).toMatchObject({ Id: 1, Listened: true });
});

describe('A book that the store withdraws', () => {
  const withdraw = ({ shop }: OpenApp, withdrawn: boolean) =>
    shop.control('PATCH', 'books/13', { withdrawn });

  test('stops and leaves the phone, over a restart too, and the others stay', async () => {
    let app = await openSynchronized();
    await download(app, 13, 1, 2);
    // Book 2 is the control: its sound must still be there when those of book 13 are gone.
    await download(app, 2, 1);
    await app.do(playerCommandResumeBook(13));
    await app.advance(2000);
    expect(app.state.player.bookId).toBe(13);

    await withdraw(app, true);
    // Deleting fails from here on, so what is to be deleted has to be remembered instead of being
    // done at once.
    app.phone.test.files.fail('remove', FileErrorCode.NOT_ALLOWED, 99);
    await pull(app);
    expect(bookOf(app, 13)).toBeUndefined();
    expect(app.phone.test.media.created.at(-1)).toMatchObject({ released: true });
    // The pending deletion is in the saved library, which is what lets it outlive the restart.
    expect(app.file('library.json')).toMatchObject({ removedBooks: [{ id: 13 }] });

    app = await app.restart();
    // Zero failures lets files be removed again, and the next synchronization can catch up on the
    // deletion.
    app.phone.test.files.fail('remove', FileErrorCode.NOT_ALLOWED, 0);
    await pull(app);
    expect(app.file('library.json')).toMatchObject({ removedBooks: [] });
    expect(soundsOf(app, 13)).toEqual([]);
    expect(Object.keys(app.files())).not.toContain('book13.json');
    expect(soundsOf(app, 2)).toEqual(['2/1.mp3']);
  });

  test('and lists again is back, and nothing of it is deleted any more', async () => {
    const app = await openSynchronized();
    const track = (withdrawn: boolean) => app.shop.control('PATCH', 'books/16/tracks/70', { withdrawn });
    await download(app, 13, 1);
    await download(app, 16, 69, 70);
    await withdraw(app, true);
    await track(true);
    // With deleting blocked, both the withdrawn book and the withdrawn track end up in the saved
    // lists of pending deletions.
    app.phone.test.files.fail('remove', FileErrorCode.NOT_ALLOWED, 99);
    await pull(app);
    expect(app.file('library.json')).toMatchObject({
      removedBooks: [{ id: 13 }],
      removedFilesFromBooks: [{ bookId: 16, downloadedFiles: [{ id: 70 }] }],
    });

    await withdraw(app, false);
    await track(false);
    await pull(app);
    // Once the store lists them again, mergeRemovals drops both entries although nothing was ever
    // deleted.
    expect(app.file('library.json')).toMatchObject({ removedBooks: [], removedFilesFromBooks: [] });
    app.phone.test.files.fail('remove', FileErrorCode.NOT_ALLOWED, 0);
    // Downloads both anew while files can be removed again. An entry left over would delete them
    // with the next pull.
    await download(app, 13, 1);
    await download(app, 16, 70);
    await pull(app);
    // Track 69 was never withdrawn and stays from the first download, while 70 is there from the
    // second.
    expect([downloadedOf(app, 13), downloadedOf(app, 16)]).toEqual([[1], [69, 70]]);
    expect([soundsOf(app, 13), soundsOf(app, 16)]).toEqual([['13/1.mp3'], ['16/69.mp3', '16/70.mp3']]);
  });
});

describe('The library stays', () => {
  // Each reply must count as a failure, even with status 200: an empty object, a web page, or a
  // book whose name is a number.
  test.each([
    ['nothing', { status: 200, body: {} }],
    ['a page of the network', { status: 200, body: '<html>Welcome</html>' }],
    ['an error', { status: 500 }],
    ['never', { drop: true }],
    ['a book that cannot be one', { status: 200, body: { Fetch: { Books: [{ Id: 1, Name: 7 }] } } }],
  ])('when the store answers with %s', async (_name, reply) => {
    const app = await openSynchronized();
    await download(app, 2, 1);
    const { library, folders } = app.state;
    // The settings and the messages are given the same content on both sides, so changes in these
    // two files do not count.
    const files = () => ({ ...app.files(), 'settings.json': '', 'messages.json': '' });
    const before = files();
    await app.shop.rule('/Synchronization', { apply: false, ...reply });
    await app.do(synchronize());
    expect(app.state.notification.current?.translation).toBe('messageSynchronizationFailure');
    await app.advance(1000);
    // The books are those from before, and merging has ended, so nothing keeps the next
    // synchronization waiting.
    expect(app.state.library).toMatchObject({ books: library.books, merging: false });
    expect(app.state.folders.folders).toEqual(folders.folders);
    expect(app.state.synchronization.synchronized).toBe(false);
    expect(files()).toEqual(before);

    // A failed attempt must not block the next one: a change in the shop still arrives with the
    // following pull.
    await app.shop.control('PATCH', 'books/3', { Name: 'Neu' });
    await pull(app);
    expect(bookOf(app, 3)?.Name).toBe('Neu');
  });

  test('but an empty list of books is a real one', async () => {
    const app = await openSynchronized();
    // An empty array is truthy and passes the check for a missing list in SYNCHRONIZATION_SUCCESS,
    // so it removes the books, unlike an answer without the field.
    await app.shop.rule('/Synchronization', { merge: { Fetch: { Books: [] } } });
    await pull(app);
    expect(app.state.library.books).toEqual([]);
  });

  test.each(['books.json', 'book2.json'])('with its downloads when %s is damaged', async (name) => {
    const used = await openSynchronized();
    await download(used, 2, 1, 3);
    await download(used, 9, 1, 2, 3);
    const { DownloadedLength } = bookOf(used, 2)!;
    // JSON that breaks off in the middle, as after a write that was cut short.
    used.phone.test.files.put(`${used.phone.files.dataDirectory}${name}`, '[{"i":2,');

    const app = await used.restart();
    await app.advance(1000);
    expect(downloadedOf(app, 2)).toEqual([1, 3]);
    // Book 9 has an intact list in both rows and shows that damage elsewhere does not touch it.
    expect(downloadedOf(app, 9)).toEqual([1, 2, 3]);
    expect(bookOf(app, 2)).toMatchObject({ DownloadedLength });
    // No book may be left marked as failed once its downloads have been found again.
    expect(app.state.app.failedToLoadBookIds).toEqual([]);
  });
});

describe('Of an answer with holes', () => {
  // Entries that cannot be read stand beside good ones. Just two books are readable, so taking
  // this list for complete would remove nearly the whole library.
  const holes = {
    Books: [
      null,
      { Id: 3, Name: 'Neu', Authors: [null, { First: 'Ada', Last: 'Lenz' }] },
      { Id: 99, Name: 'Mehr' },
    ],
    Podcasts: [{}, { Id: 7, Name: 'Auch neu' }],
    Folders: [{ Name: 'Wohin?' }, { Uid: 'neu', Name: 'Neu' }],
    Bookmarks: [{ BookId: 1, FileId: 1, Position: 1, Note: 'Wessen?' }],
  };

  test('what can be read is taken over, and nothing is missed that may have been in them', async () => {
    const app = await openSynchronized();
    await download(app, 2, 1);
    const { library, folders, bookmark } = app.state;
    await app.shop.rule('/Synchronization', { merge: { Fetch: holes } });
    await pull(app);
    const now = app.state;
    // Book 99 is added and none is withdrawn, since an absent book may have been one of the
    // unreadable entries.
    expect(now.library.books).toHaveLength(library.books.length + 1);
    expect(bookOf(app, 3)).toMatchObject({ Name: 'Neu', Authors: [{ First: 'Ada', Last: 'Lenz' }] });
    expect(now.library.podcasts).toHaveLength(library.podcasts.length);
    expect(now.folders.folders).toHaveLength(folders.folders.length + 1);
    expect(now.bookmark.bookmarks).toEqual(bookmark.bookmarks);
    expect(downloadedOf(app, 2)).toEqual([1]);

    // The next answer is whole again, so book 99 and the additional folder, which it does not
    // list, may now go.
    await pull(app);
    expect(bookOf(app, 99)).toBeUndefined();
    expect(app.state.folders.folders).toEqual(folders.folders);
  });

  test('what an earlier version has saved does no harm any more', async () => {
    const used = await openSynchronized();
    // Writes straight into the phone's files, past the app, so the content can have shapes the app
    // itself would not accept.
    const put = (name: string, content: unknown) =>
      used.phone.test.files.put(`${used.phone.files.dataDirectory}${name}`, JSON.stringify(content));
    const books = used.file('books.json') as readonly object[];
    put('books.json', [{}, ...books.map((book) => ({ ...book, a: [null], dr: [null] }))]);
    put('library.json', { removedBooks: [{}], removedFilesFromBooks: [{}], updateBooksLengths: {} });
    put('plus.json', { previousPeriod: null });
    put('bookmarks.json', [{ BookId: 1, FileId: 1, Position: 1, Note: 'Wessen?', Synced: true }]);

    const app = await used.restart();
    // The search goes over the books that were restored from these files and must not stumble over
    // the null entries.
    await app.do(librarySetFoundBooks('komma'));
    expect(app.state.library.foundBooks).toHaveLength(1);
    await app.shop.control('PATCH', 'books/3', { Name: 'Neu' });
    await pull(app);
    expect(bookOf(app, 3)).toMatchObject({ Name: 'Neu' });
    // The count is that of the real books, so the empty object put in front of them was left out.
    expect(app.state.library.books).toHaveLength(books.length);
    const { Fetch } = (await app.shop.received('/Synchronization')).at(-1)!.body as SyncRequestBody;
    // Holds whether the bookmark was given an id or dropped, because every is also true for an
    // empty list.
    expect(Fetch.Bookmarks.every(({ Uid }) => Uid)).toBe(true);
  });
});

test('A search that has found nothing finds what a synchronization brings', async () => {
  const app = await openSynchronized();
  await app.do(librarySetSearchQuery('gezeiten'), librarySetFoundBooks('gezeiten'));
  expect(app.state.library.foundBooks).toEqual([]);
  await app.shop.control('PATCH', 'books/3', { Name: 'Gezeiten' });
  await pull(app);
  // The merge renews the found books itself; the query is not entered a second time.
  expect(app.state.library.foundBooks).toEqual([3]);
});

test('When nothing has changed no list of tracks is written and no cover is fetched', async () => {
  const app = await openSynchronized();
  await pull(app);
  const { files, downloads } = app.phone.test;
  // The pattern asks for a digit after "book", so writes of books.json are not counted.
  const lists = () => files.writes.filter((address) => /book\d+\.json$/.test(address)).length;
  const [written, fetched, { books }] = [lists(), downloads.log.length, app.state.library];
  // One list for each of the 16 books, and 16 + 3 = 19 covers. The pull before these counts added
  // to neither.
  expect([written, fetched]).toEqual([16, 19]);
  await pull(app);
  expect([lists(), downloads.log.length]).toEqual([written, fetched]);
  expect(app.state.library.books).toEqual(books);

  await app.shop.control('PATCH', 'books/3', { ImageUrl: `${COVERS}/4.jpg` });
  await pull(app);
  // A changed address fetches that one cover and no other.
  expect(downloads.log.slice(fetched)).toMatchObject([{ source: `${COVERS}/4.jpg`, outcome: 'done' }]);
});

test('Of tracks that are told as they were no list is read, unless it has downloads or is lost', async () => {
  const read: string[] = [];
  const phone = withStorageSteps(createMemoryPhone(), ({ step, name }) => {
    if (step === 'read' && /^book\d+\.json$/.test(name)) read.push(name);
  });
  const app = await openSynchronized(undefined, phone);
  await download(app, 2, 1);
  // This pull settles the changes of the download, so the next one meets tracks that are told as
  // before.
  await pull(app);
  // Emptied in place, because the phone's callback goes on pushing to this same array.
  read.length = 0;
  await pull(app);
  // Book 2 has a download and its list is read again; the other fifteen are taken as unchanged.
  expect(read).toEqual(['book2.json']);

  // The shortcut must not hide a real change: one renamed track has to reach the saved list.
  await app.shop.control('PATCH', 'books/3/tracks/1', { Name: 'Neuer Anfang' });
  await pull(app);
  expect(savedTracks(app, 3)[0]).toMatchObject({ n: 'Neuer Anfang' });

  const lost = savedTracks(app, 4);
  phone.test.files.put(`${phone.files.dataDirectory}book4.json`, '[{');
  await app.do(libraryCommandLoadBookFiles(4));
  await app.advance(1000);
  // Loading the damaged list sets off its recovery, and the file ends up as it was before.
  expect(savedTracks(app, 4)).toEqual(lost);
});

test('After the first synchronization the next start reads no list of tracks', async () => {
  const { phone, shop, ...before } = await openApp(); // no cover arrives, with which the list would be written again
  await before.do(signIn());
  await before.advance(1000);
  const read: string[] = [];
  // The second app starts on the files that the first one left and talks to the same shop, so its
  // answer brings the same tracks.
  const watched = withStorageSteps(phone.test.restart(), ({ step, name }) => {
    if (step === 'read' && /^book\d+\.json$/.test(name)) read.push(name);
  });
  const app = await openApp({ phone: watched, shop });
  await app.advance(1000);
  // A merge still under way could read lists later, so it has to be over before the reads are
  // judged.
  expect(app.state.library).toMatchObject({ merging: false, canFetchEmptyLibrary: true });
  expect(read).toEqual([]);
});

test('On a new phone half-heard books go on where another device has left them, or this one since', async () => {
  const phone = createMemoryPhone();
  const app = await openApp({ phone, shop: createShop(phone) });
  const answer = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(signIn());
  // Heard while the answer is held back, so this place is newer than what the store knows of book
  // 3.
  await app.do(historySetLastPosition(3, 5, 10));
  await answer();
  await app.advance(1000);

  // Book 3 stays where it was heard here, while book 4 takes over the place from the store.
  expect(app.state.history.books).toMatchObject({
    3: { last: { fileId: 5, position: 10 } },
    4: { last: { fileId: 3, position: 3725.4 } },
  });
  expect(app.file('history.json')).toMatchObject({ lastBookId: 3 });
  expect(bookOf(app, 3)?.ListenedLength).toBeGreaterThan(0);
  // More than 3 * 3725 = 11175, so the tracks before the third count as heard too, not just the
  // place within it.
  expect(bookOf(app, 4)?.ListenedLength).toBeGreaterThan(3 * 3725);
});

test('A place heard here stays when another device is further by the next synchronization', async () => {
  const phone = createMemoryPhone();
  const app = await openApp({ phone, shop: createShop(phone) });
  const places = (LastPositions: readonly object[]) =>
    app.shop.rule('/Synchronization', { merge: { Fetch: { LastPositions } } });
  // Without positions in the first answer, the place set below is the one known for book 3.
  await places([]);
  await app.do(signIn());
  await app.advance(1000);
  await app.do(historySetLastPosition(3, 5, 10));
  await places([{ BookId: 3, FileIndex: 7, FilePosition: 90, Date: '2031-06-19', Device: 'Tablet' }]);
  await pull(app);
  // The tablet is further and carries its own date, yet the history on this phone does not jump.
  // Its place is just kept beside it in booksPosition.
  expect(app.state.history.books[3]?.last).toMatchObject({ fileId: 5, position: 10 });
  expect(app.state.library.booksPosition).toMatchObject([{ FileIndex: 7 }]);
});

test('The list of books is not written anew for each cover that arrives', async () => {
  const { phone } = await openSynchronized();
  const { downloads, files } = phone.test;
  expect(downloads.log).toHaveLength(19);
  // Nineteen covers arrive, so fewer than eight writes prove that several are saved together.
  expect(files.writes.filter((address) => address.endsWith('/books.json')).length).toBeLessThan(8);
});

test('A cover that arrives while its listener signs out does not stay', async () => {
  const app = await openSynchronized();
  // The cover takes 3000 ms and pull waits 1000, so it is still on its way when the listener signs
  // out.
  app.phone.test.downloads.serve(`${COVERS}/5.jpg`, { body: 'a cover', ms: 3000 });
  await app.shop.control('PATCH', 'books/3', { ImageUrl: `${COVERS}/5.jpg` });
  await pull(app);
  await app.do(userLogout());
  // Goes well past the arrival of the cover, which would otherwise be missed by the check.
  await app.advance(10_000);
  expect(app.state.user.login).toBe('');
  expect(Object.keys(app.files()).filter((name) => name.startsWith('Images/'))).toEqual([]);
});

// The columns are how long the preview plays before it is bought and where the bought book must go
// on. Playback runs 5.5 seconds more after the purchase: 30 becomes about 35 and 60 about 65,
// while 90 ends at 80.
test.each([
  ['after it was heard', 90, 80],
  ['while its second track plays', 60, 65],
  ['while its first track plays', 30, 35],
])('A preview that is bought %s goes on where it was left', async (_when, seconds, heard) => {
  let app = await openSynchronized();
  await download(app, 12, 1, 2);
  await app.do(playerCommandResumeBook(12));
  await app.advance(seconds * 1000);
  await app.do(exchangeForCredit(12));
  await app.advance(5500);
  await app.do(playerCommandPause());
  // The same checks run in the running app and after a restart, so the place has to be saved and
  // not just remembered.
  for (const isRestarted of [false, true]) {
    if (isRestarted) app = await app.restart();
    await app.advance(1000);
    await app.do(hideModal(), playerCommandResumeBook(12));
    await app.advance(0);
    // The bought book's own first track is not on the phone, so resuming asks to download it and
    // names the position to go on from.
    expect(app.state.modal).toMatchObject({ currentModal: 'MODAL_DOWNLOAD_FILE', data: { fileId: 1 } });
    const { position = 0 } = app.state.modal.data as { position?: number };
    const { LastListenedFile, ListenedLength = 0 } = bookOf(app, 12)!;
    expect(LastListenedFile).toBe(1);
    // Time heard in the preview's second track counts within the first track of the bought book,
    // whose second track must not appear as heard.
    expect(savedTracks(app, 12)[1]?.ls).toBeFalsy();
    // One second of tolerance takes up the half second in 5.5 and any rounding.
    for (const place of [position, ListenedLength]) expect(Math.abs(place - heard)).toBeLessThanOrEqual(1);
  }
});

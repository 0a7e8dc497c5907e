/*
 * Runs the whole app on a phone held in memory against a test shop, and checks that sound files,
 * records, queue and player agree after downloads that succeed, fail, are stopped or are killed.
 * Most tests hold back or spoil the reply to one track, dispatch commands while it is on its way,
 * wait with until and then compare. expectAgreement compares the stored tracks with the recorded
 * ones, and expectRest looks for traces of a download that is over. Tracks are written as
 * book/track, so 7/2 is track 2 of book 7.
 */
import { describe, expect, test } from 'vitest';
import { FileErrorCode, type NetworkType } from '../../phone';
import type { MemoryPhone } from '../../phone/controls';
import { createMemoryPhone } from '../../phone/memory';
import { hideModal } from '../dialogs/actions';
import { libraryCommandLoadBookFiles, libraryCommandDeleteBook } from '../library/creators';
import { playerCommandResumeBook } from '../playback/actions';
import { playerCommandStartBook, playerCommandStartFromDownload } from '../playback/creators';
import { userLogin } from '../session/actions';
import { settingsSetValue } from '../settings/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, putLibrary, without } from '../testing/books';
import { askedTracks, openSignedIn, tracksOnPhone, until, withLateAborts } from '../testing/downloads';
import { filesOf, openApp, phoneWith, type OpenApp } from '../testing/openApp';
import { withStorageSteps } from '../testing/storageSteps';
import { PASSWORD } from '../testing/usedPhone';
import {
  downloaderCommandStartBook,
  downloaderCommandStopBook,
  downloaderCommandStopDownload,
} from './actions';

const MARA = 'mara@quellmoor.test';
const start = downloaderCommandStartBook;

/**
 * Reads the state at the moment of the call, so it has to be called again after each change.
 */
const bookOf = ({ state }: OpenApp, id: number) => state.library.books.find(({ Id }) => Id === id)!;
/**
 * Gives back a function so that until can ask repeatedly; each call reads the state afresh.
 */
const isIdle = (app: OpenApp) => () => !app.state.downloader.downloading;

/** The reply to a track that the test describes or holds back. */
const track = ({ shop }: OpenApp, bookId: number, fileId: number, reply: object) =>
  shop.rule('', { match: { path: `/File/${fileId}`, query: `bookId=${bookId}` }, ...reply });

/** Every track that is called downloaded is there whole, and no other sound is. */
async function expectAgreement(app: OpenApp, when?: string): Promise<readonly string[]> {
  // The lines look like '2/4: 9000', so what follows the colon has to agree too; the returned list
  // keeps only '2/4'.
  const { recorded, stored } = await tracksOnPhone(app);
  expect(stored, when).toEqual(recorded);
  return stored.map((line) => line.split(':')[0]!);
}

/** Nothing loads, waits or looks as if it did. */
function expectRest({ state }: OpenApp, when?: string) {
  const { downloader, library } = state;
  expect(downloader, when).toMatchObject({
    downloading: false,
    isFileDownloading: false,
    bookQueue: [],
    bookId: null,
  });
  // The queue alone does not tell enough, as each book carries marks of its own: a request, a
  // range drawn as current and tracks marked as arriving.
  for (const { DownloadRequested, DownloadedRanges, Files } of library.books) {
    // A request that was never made and one that was set back to null both count as none.
    expect(DownloadRequested ?? null, when).toBeNull();
    expect(DownloadedRanges?.some(({ current }) => current) ?? false, when).toBe(false);
    // A book whose track list is not loaded passes here, so a test that is after these marks has
    // to load the list first.
    expect(Files?.some(({ Downloading }) => Downloading) ?? false, when).toBe(false);
  }
}

test('Tracks come one at a time; the one the listener waits for goes first and sounds at once', async () => {
  const app = await openSignedIn();
  const { media } = app.phone.test;
  media.length('file:///persistent/7/1.mp3', 1080);
  // Track 1/1 stays on its way while the other books are queued, which fixes the moment at which
  // book 7 pushes in.
  const release = await track(app, 1, 1, { hold: true });
  // Holding 7/2 shows that 7/1 sounds as soon as it is there, while the rest of its book is still
  // to come.
  const next = await track(app, 7, 2, { hold: true });
  await app.do(start(1), start(2), playerCommandResumeBook(7));
  // Book 7 has no track on the phone yet, so resuming it opens a dialog with the place instead of
  // playing.
  expect(app.state.modal.data).toEqual({ bookId: 7, fileId: 1, position: 0 });
  await app.do(hideModal(), playerCommandStartFromDownload(7, 1, 0));
  await release();
  await until(app, () => app.state.player.playing);
  expect(app.state.player).toMatchObject({ bookId: 7, fileId: 1 });
  expect(app.state.downloader).toMatchObject({ bookId: 7, fileId: 2 });
  await next();
  await until(app, isIdle(app));
  // The running 1/1 is finished first, then all nine tracks of book 7 come before the rest of book
  // 1. That makes 1 + 9 + 2 + 4 = 16 tracks.
  const first = ['1/1', ...[1, 2, 3, 4, 5, 6, 7, 8, 9].map((id) => `7/${id}`)];
  expect(await askedTracks(app)).toEqual([...first, '1/2', '1/3', '2/1', '2/2', '2/3', '2/4']);
  expect(await expectAgreement(app)).toHaveLength(16);
  // The lock that keeps the phone awake must be let go once the queue is empty.
  expect(app.phone.test.seen.powerLock).toBe(false);
});

test('A half-heard book that must be loaded first sounds from its old place', async () => {
  const app = await openSignedIn();
  app.phone.test.media.length('file:///persistent/3/21.mp3', 720);
  // Keeps the download going after 3/21, so the sound has to begin before the book is complete.
  await track(app, 3, 22, { hold: true });
  await app.do(playerCommandResumeBook(3));
  expect(app.state.modal.data).toEqual({ bookId: 3, fileId: 21, position: 431.5 });
  await app.do(hideModal(), playerCommandStartFromDownload(3, 21, 431.5));
  await until(app, () => app.state.player.playing);
  await app.advance(1000);
  // One second of play from 431.5 gives 432.5; a start from the beginning would give about 1.
  expect(app.phone.test.media.created.at(-1)!.position).toBeCloseTo(432.5);
});

// sounds is the length the file plays, from the place asked for and place the one that must be
// offered again. A file that ends at 8 is offered from 7.5, half a second earlier. A start at 12
// lies beyond that end, so 12 is kept and not pulled back to it.
test.each<[string, { sounds?: number; from: number; place: number }]>([
  ['does not begin', { from: 5, place: 5 }],
  ['ends early', { sounds: 8, from: 5, place: 7.5 }],
  ['ends before the place that is wanted', { sounds: 8, from: 12, place: 12 }],
])('A track that %s, since its file is not the track, is offered again from its place', async (_, told) => {
  const app = await openSignedIn();
  const { files, media } = app.phone.test;
  const address = 'file:///persistent/7/2.mp3';
  await app.do(start(7));
  await until(app, isIdle(app));
  // Replaces the sound with a web page behind the app's back, so the record still calls the track
  // downloaded.
  files.put(address, '<h1>Hotel Seeblick</h1>');
  if (told.sounds) media.length(address, told.sounds);
  await app.do(playerCommandStartBook(7, 2, told.from));
  // Ample time for the file of length 8, which started from 5 ends after three seconds.
  await app.advance(10_000);
  const { modal, player } = app.state;
  expect(modal.data).toEqual({ bookId: 7, fileId: 2, position: told.place });
  expect(player).toMatchObject({ playing: false, fileId: 2, position: told.place });
  // The track has to lose its record and its file alike; otherwise the next start would take the
  // page for the track again.
  expect(await expectAgreement(app)).not.toContain('7/2');

  // Gives the address the length of the real track, so that the place is reachable once the file
  // has been loaded anew.
  media.length(address, 1080);
  await app.do(hideModal(), playerCommandStartFromDownload(7, 2, told.place));
  await until(app, () => app.state.player.playing);
  await app.advance(1000);
  expect(media.created.at(-1)!.position).toBeCloseTo(told.place + 1);
  expect(await expectAgreement(app)).toHaveLength(9);
});

// The sample and the bought book share the address of track 1, so the file of the sample has to
// give way to the whole track.
test('A preview that is bought while it plays goes on as the book, which can then be finished', async () => {
  const app = await openSignedIn();
  const { media } = app.phone.test;
  const first = 'file:///persistent/10/1.mp3';
  media.length(first, 45);
  await app.do(start(10));
  await until(app, isIdle(app));
  await app.do(playerCommandStartBook(10, 1, 0));
  // The purchase falls into the middle of play: 20 of the 45 seconds have passed.
  await app.advance(20_000);
  await app.shop.control('PUT', `accounts/${MARA}/books/10`, {});
  await app.do(synchronize());
  await until(app, () => !bookOf(app, 10).IsSample);
  // Together with the 20 seconds before, this goes past the end at 45. The offer then names 44.5,
  // again half a second before the end.
  await app.advance(30_000);
  const { waiting } = app.state.modal; // for the dialog after the preview
  expect(waiting).toMatchObject([{ data: { bookId: 10, fileId: 1, position: 44.5 } }]);

  // The same address now stands for the whole track, which is longer than the sample, so play can
  // go on from 44.5.
  media.length(first, 300);
  await app.do(hideModal(), playerCommandStartFromDownload(10, 1, 44.5));
  await until(app, isIdle(app));
  expect(app.state.player).toMatchObject({ bookId: 10, fileId: 1, playing: true });
  media.length('file:///persistent/10/4.mp3', 300);
  await app.do(playerCommandStartBook(10, 4, 200));
  // From 200 in a file of 300, sixty seconds lead to about 260, so the book has to count as
  // finished before its sound has ended.
  await app.advance(60_000);
  expect(bookOf(app, 10).Listened).toBe(true);
});

test('Stopped books go on later with what is missing, the one in transfer remembered as the last', async () => {
  const app = await openSignedIn();
  // Stops the queue at a known point: 1/1 is there, 1/2 is in transfer, and books 2 and 9 have not
  // begun.
  await track(app, 1, 2, { hold: true });
  await app.do(start(1), start(2), start(9));
  await until(app, () => app.state.downloader.fileId === 2);
  await app.advance(60_000);
  await app.do(downloaderCommandStopDownload());
  expectRest(app);
  const stopped = [1, 2, 9].map((id) => bookOf(app, id).LastDownloaded!.getTime());
  // Strictly later than both others: book 1 was in transfer when all was stopped, while books 2
  // and 9 only waited.
  expect(stopped[0]).toBeGreaterThan(Math.max(stopped[1]!, stopped[2]!));

  // Remembers how many requests there were, so that the slice below holds only those made after
  // the stop.
  const asked = (await askedTracks(app)).length;
  for (const id of [1, 2, 9]) await app.do(start(id));
  await until(app, isIdle(app));
  const since = (await askedTracks(app)).slice(asked);
  // 1/1 is not fetched again, but 1/2 is, since its transfer was broken off.
  expect(since).toEqual(['1/2', '1/3', '2/1', '2/2', '2/3', '2/4', '9/1', '9/2', '9/3']);
  await expectAgreement(app);
});

test.each([
  ['the book', downloaderCommandStopBook],
  ['everything', downloaderCommandStopDownload],
])('Whoever stops %s and goes on as fast as he can never loads two tracks at once', async (_, stop) => {
  // This phone ends a stopped transfer only after a delay of 50, so a new start can come while the
  // old transfer is still there. It also notes in seen.most how many ran at once.
  const { phone, seen } = withLateAborts(createMemoryPhone(), 50);
  const app = await openSignedIn(MARA, phone);
  await app.shop.rule('/File/*', { delayMs: 100, times: 0 });
  for (let times = 0; times < 10; times += 1) {
    await app.do(start(1));
    // The stops come 0, 10, 20 and so on up to 90 ms after the start. All fall before the reply,
    // which takes 100 ms, and they lie on both sides of the 50 that an abort needs.
    await app.advance(10 * times);
    await app.do(stop(1));
  }
  await app.do(start(1));
  // One second in ten turns, in which the last start has to outlive the late ends of the earlier
  // transfers and fetch all three tracks.
  for (let turns = 0; turns < 10; turns += 1) await app.advance(100);
  expectRest(app);
  expect(await expectAgreement(app)).toEqual(['1/1', '1/2', '1/3']);
  expect(seen.most).toBe(1);

  // Loads the track list beforehand, so the start below has no need to wait for it and gets as far
  // as the folder.
  await app.do(libraryCommandLoadBookFiles(2));
  // Dispatched straight to the store, without waiting in between as app.do would, so that the stop
  // overtakes the start.
  app.application.store.dispatch(start(2));
  app.application.store.dispatch(stop(2)); // its folder on the phone is still being opened
  await app.advance(1000);
  expectRest(app);
  expect(await askedTracks(app)).not.toContain('2/1');
});

test('What was on its way when the app ended looks so no longer, and waits for the listener', async () => {
  const used = await openSignedIn();
  // The app is ended while 1/2 is still in transfer.
  await track(used, 1, 2, { hold: true });
  await used.do(start(1));
  await until(used, () => used.state.downloader.fileId === 2);
  await used.do(start(2)); // writes the list of books once more
  const app = await used.restart();
  // Without the track list expectRest would find no Files and could not see a track that is still
  // marked as arriving.
  await app.do(libraryCommandLoadBookFiles(1));
  await app.advance(1000);
  expectRest(app);
  // Only what was complete has stayed, and nothing has been loaded without the listener asking.
  expect(await expectAgreement(app)).toEqual(['1/1']);
});

// Each case lets 1/1 through and spoils what follows. The queue has to end there, with book 2 not
// begun, no notification shown and the finished track kept.
describe('One track that cannot be had stops all books, without a word:', () => {
  test.each<[string, (app: OpenApp) => Promise<unknown>, string?]>([
    ['the store fails', (app) => track(app, 1, 2, { status: 500 })],
    ['the connection breaks', (app) => track(app, 1, 2, { cutAfter: 5000 })],
    [
      'a network answers with its sign-in page',
      (app) => track(app, 1, 2, { body: '<h1>Hotel Seeblick</h1>' }),
    ],
    [
      'the password has changed',
      ({ shop }) => shop.control('PATCH', `accounts/${MARA}`, { password: 'neu12345' }),
      'neu12345',
    ],
  ])('%s', async (_, spoil, password = PASSWORD) => {
    const app = await openSignedIn();
    // Held until the fault is in place, so that 1/1 still arrives and 1/2 is the first to meet it.
    const release = await track(app, 1, 1, { hold: true });
    await app.do(start(1), start(2));
    await until(app, () => app.state.downloader.fileId === 1);
    await spoil(app);
    await app.advance(5000);
    await release();
    await until(app, isIdle(app));
    expectRest(app);
    expect(app.state.notification.current).toBeNull();
    expect(await expectAgreement(app)).toEqual(['1/1']);
    expect(bookOf(app, 1).LastDownloaded).toBeDefined();

    // Signs in anew with the password that now holds: the case that changes it gives the new one,
    // the others fall back to PASSWORD.
    await app.do(userLogin(MARA, password));
    await until(app, () => !app.state.library.merging);
    await app.do(start(1), start(2));
    await until(app, isIdle(app));
    // The three tracks of book 1 and the four of book 2: after a failure the same books can be
    // started again and come through.
    expect(await expectAgreement(app)).toHaveLength(7);
  });

  // Differs from the cases above in one point: here a notification of type ERROR is expected,
  // where those expect none.
  test('only a full phone is told of', async () => {
    const app = await openSignedIn();
    const release = await track(app, 1, 2, { hold: true });
    await app.do(start(1), start(2));
    await until(app, () => app.state.downloader.fileId === 2);
    await app.advance(5000); // the track before is noted
    app.phone.test.files.fail('write', FileErrorCode.NO_SPACE, Infinity); // for covers and lists too
    await release();
    await until(app, isIdle(app));
    expect(app.state.notification.current).toMatchObject({ type: 'ERROR', translation: 'downloaderNoSpace' });
    expectRest(app);
    // 1/2 came from the shop but found no room, so neither a record nor a part of its file may be
    // left.
    expect(await expectAgreement(app)).toEqual(['1/1']);
  });
});

// Repeats the same download and kills the phone one storage step later each time. A round in which
// fewer steps are taken than its number was not killed; it sets steps and so ends the loop. If a
// download takes 12 steps, round 13 counts only 12 and is the last.
test('Killed at any moment of a download, the phone calls nothing downloaded that is not there', async () => {
  let app = await openSignedIn();
  const { shop } = app;
  // Starts at the last track, so exactly 2/4 is on the phone; each round checks that it survives.
  await app.do(start(2, 4)); // leaves something that must stay
  await until(app, isIdle(app));
  let steps = Infinity;
  for (let moment = 1; moment <= steps; moment += 1) {
    const phone = app.phone.test.restart();
    let taken = 0;
    // Opening the app touches the storage as well; only the steps after the start of book 9 are to
    // count.
    let counts = false;
    const watched = withStorageSteps(phone, () => {
      if (!counts) return;
      taken += 1;
      // Restarting the phone in the middle of a step cuts off the app that is still running on it.
      if (taken === moment) phone.test.restart();
    });
    const killed = await openApp({ phone: watched, shop });
    counts = true;
    await killed.do(start(9));
    // Lets pending work run without moving the clock. Waiting for an idle app would not do, as a
    // killed one may never get there.
    for (let turns = 0; turns < 30; turns += 1) await killed.advance(0);
    if (taken < moment) steps = taken;

    app = await openApp({ phone: phone.test.restart(), shop });
    const when = `after step ${moment}`;
    expectRest(app, when);
    const { recorded, stored } = await tracksOnPhone(app); // a track can have arrived just before its record
    expect(recorded, when).toContain('2/4: 9000');
    // After a kill the phone may hold more than the records say, but each recorded track must be
    // there.
    expect(stored, when).toEqual(expect.arrayContaining(recorded));
    // A new start has to mend whatever the kill left: afterwards files and records agree exactly
    // again.
    await app.do(start(9));
    await until(app, isIdle(app));
    expect(await expectAgreement(app, when)).toEqual(['2/4', '9/1', '9/2', '9/3']);
    // Brings the phone back to 2/4 alone, so that each round begins from the same state.
    await app.do(libraryCommandDeleteBook(9));
    await until(app, () => !app.state.library.deleting);
  }
  // Guards the test itself: if no steps were counted, the loop would end after one round and have
  // shown next to nothing.
  expect(steps).toBeGreaterThan(10);
});

test('Downloads hardly write the list of books, yet what has come counts after a kill, even of the start that looks for it', async () => {
  const asked: string[] = [];
  const loadIn = ({ test }: MemoryPhone, ms: number) =>
    test.downloads.connect(async (source) => {
      // The address names the track before the book, so the two are turned round for the list.
      const [, fileId, bookId] = /(\d+)\?bookId=(\d+)/.exec(source)!;
      asked.push(`${bookId}/${fileId}`);
      return { body: '.'.repeat(10), ms };
    });
  const used = createMemoryPhone();
  const Info = 'Klappentext '.repeat(10_000); // so that the list is long
  // Two books of four tracks, each 10 long, so that DownloadedLength grows by 10 with each track
  // that counts.
  const books = [1, 2].map((id) => without(aBook(id, [10, 10, 10, 10], { Info }), 1, 2, 3, 4));
  // A user who has not confirmed the address would be asked to do so and load nothing.
  putLibrary(used, books, { 'app.json': { isUserConfirmed: true } });
  loadIn(used, 1000);
  const app = await openApp({ phone: used });
  const isList = (address: string) => address.endsWith('/books.json');
  const before = used.test.files.writes.filter(isList).length;
  await app.do(start(1));
  // At 1000 ms a track, 1/1 and 1/2 are there by now and 1/3 is half way.
  await app.advance(2500);
  // Book 2 goes to the front, so it follows as soon as 1/3 has ended at 3000 ms.
  await app.do(start(2, undefined, true));
  await app.advance(1000);
  // Taken at 3500 ms, while 2/1 is on its way: this copy of the book's records does not know the
  // track yet.
  const tracks = app.files()['book2.json']!;
  await app.advance(1000);
  expect(asked).toEqual(['1/1', '1/2', '1/3', '2/1', '2/2']);
  // Four tracks have come by 4500 ms, but the list was written only twice, as often as a book was
  // started.
  expect(used.test.files.writes.filter(isList).length - before).toBe(2);

  // the last track has come just before its record
  const left = { ...app.files(), 'book2.json': tracks };
  let steps = Infinity;
  // The same search for the last step as in the test before, but each round sets up a fresh phone
  // from left, and counting begins with the opening of the app, so the kill hits the start itself.
  for (let moment = 1; moment <= steps; moment += 1) {
    const phone = phoneWith(left);
    let taken = 0;
    const watched = withStorageSteps(phone, () => {
      taken += 1;
      if (taken === moment) phone.test.restart();
    });
    await openApp({ phone: watched }).catch(() => {}); // killed before it was there
    if (taken < moment) steps = taken;

    // A further start on whatever files the killed one has left behind.
    const next = await openApp({ phone: phoneWith(filesOf(phone)) });
    const when = `after step ${moment}`;
    const counted = next.state.library.books.map(({ DownloadedLength }) => DownloadedLength);
    // Three tracks of book 1 give 30 and one of book 2 gives 10, so 2/1 is counted though its
    // record was lost.
    expect(counted, when).toEqual([30, 10]);
    asked.length = 0;
    loadIn(next.phone, 0);
    await next.do(start(1), start(2));
    await until(next, isIdle(next));
    // What was found is not fetched again; 2/2, which was broken off, is.
    expect(asked, when).toEqual(['1/4', '2/2', '2/3', '2/4']);
  }
  expect(steps).toBeGreaterThan(20);
});

test.each([
  { when: 'at the next start', isRequested: true },
  { when: 'at the next tap', isRequested: false },
])('A book that came whole just before a kill counts as downloaded $when', async ({ isRequested }) => {
  const app = await openSignedIn();
  const list = `${app.phone.files.dataDirectory}books.json`;
  const { files } = app.phone.test;
  await app.do(synchronize());
  await until(app, () => !app.state.library.merging && files.text(list)!.includes('"tt"'));
  // The list as it was before the start, thus without a request for book 10.
  let saved = files.text(list)!;
  const release = await track(app, 10, 1, { hold: true });
  await app.do(start(10));
  // Taken after the start, the list holds the request, and the next run of the app knows by itself
  // that it has to look.
  if (isRequested) saved = files.text(list)!;
  await release();
  await until(app, isIdle(app));
  files.put(list, saved); // its newest version had not been written

  const next = await app.restart();
  const isWhole = () => bookOf(next, 10).DownloadedLength === 45;
  if (!isRequested) {
    await next.advance(1000);
    // Without a saved request nobody looks for the file, so the book stays incomplete until it is
    // started again.
    expect(isWhole()).toBe(false);
    await next.do(start(10));
  }
  await until(next, isWhole);
  // The single request is the one from before the kill: the file that was found is used and not
  // loaded twice.
  expect((await askedTracks(next)).filter((one) => one === '10/1')).toHaveLength(1);
  expectRest(next);
});

// The columns are the network, whether useGprs allows mobile data, the notice and the number of
// tracks that arrive. An unknown line is refused like mobile data when useGprs is off, and without
// a network the permission does not help.
test.each<[string, NetworkType, boolean, string, number]>([
  ['over mobile data', 'cellular', false, 'mobileNotAllowed', 0],
  ['over a line that the phone cannot name', 'unknown', false, 'mobileNotAllowed', 0],
  ['over mobile data that is allowed', 'cellular', true, 'downloadEnded', 3],
  ['without a network', 'none', true, 'mobileNoNetwork', 0],
])('A download %s', async (_, network, useGprs, notice, tracks) => {
  const app = await openSignedIn();
  app.phone.test.set.network = network;
  await app.do(settingsSetValue('useGprs', useGprs), start(1));
  await until(app, isIdle(app));
  expect(app.state.notification.current?.translation).toBe(notice);
  // Three tracks are the whole of book 1; a refused download leaves none.
  expect(await expectAgreement(app)).toHaveLength(tracks);
});

test('Who has not confirmed the address is asked to do so and loads nothing', async () => {
  const app = await openSignedIn('neu@quellmoor.test');
  // Takes whichever book this account has first, since only the refusal matters.
  await app.do(start(app.state.library.books[0]!.Id));
  expect(app.state.modal.currentModal).toBe('MODAL_USER_CONFIRM');
  expect(await askedTracks(app)).toEqual([]);
});

test('New tracks go to the chosen card; without the card they go to the phone again', async () => {
  const phone = createMemoryPhone();
  phone.test.set.externalRoots = [{ name: 'Karte', path: '/card/' }];
  const app = await openSignedIn(MARA, phone);
  // The card is chosen while 1/1 is in transfer, which shows that a running track keeps the place
  // it began with.
  const release = await track(app, 1, 1, { hold: true });
  await app.do(start(1));
  await until(app, () => app.state.downloader.fileId === 1);
  const card = app.state.settings.user.storages[1]!.path;
  await app.do(settingsSetValue('selectedStoragePath', card));
  await release();
  await until(app, isIdle(app));
  expect(await expectAgreement(app)).toEqual(['1/1', '1/2', '1/3']);
  const addresses = () =>
    phone.test.files
      .all()
      .filter((address) => address.endsWith('.mp3'))
      .sort();
  // Only 1/2 and 1/3, begun after the choice, lie on the card. Sorting makes the result
  // independent of the order in which the phone lists its files.
  expect(addresses()).toEqual([
    `file://${card}1/2.mp3`,
    `file://${card}1/3.mp3`,
    'file:///persistent/1/1.mp3',
  ]);

  // The card is gone while the setting was last set to it, so book 2 has to fall back to the
  // phone's own storage.
  phone.test.set.externalRoots = [];
  const later = await app.restart();
  await later.do(start(2));
  await until(later, isIdle(later));
  expect(later.phone.test.files.all()).toContain('file:///persistent/2/1.mp3');
});

test('A start further on counts only the tracks from there', async () => {
  const app = await openSignedIn();
  const release = await track(app, 2, 1, { hold: true });
  const last = await track(app, 2, 4, { hold: true });
  await app.do(start(2));
  await until(app, () => app.state.downloader.fileId === 1);
  // Asks for the book again from track 3 while 2/1 is still arriving; 2/2 is thereby left out.
  await app.do(start(2, 3));
  await release();
  await until(app, () => app.state.downloader.fileId === 4);
  // Tracks 3 and 4 make two to load. With 4 on its way one of them is done, hence 50 percent; 2/1
  // arrived too but is not counted.
  expect(bookOf(app, 2)).toMatchObject({ FilesToDownload: 2, LastDownloadedFiles: 1, DownloadProgress: 50 });
  await last();
  await until(app, isIdle(app));
  expect(await expectAgreement(app)).toEqual(['2/1', '2/3', '2/4']);
  expect(app.state.notification.current).toMatchObject({ translation: 'downloadEnded', invisible: true });
  // The track list must not be left in the state once the download is over.
  expect(bookOf(app, 2).Files).toBeUndefined();
});

test('A deleted book that waits is asked for no longer, and the others load on', async () => {
  const app = await openSignedIn();
  const release = await track(app, 1, 1, { hold: true });
  await app.do(start(1), start(2), start(9));
  // Book 2 is deleted while it waits behind the held 1/1, so its request has to go before its turn
  // comes.
  await app.do(libraryCommandDeleteBook(2));
  expect(bookOf(app, 2).DownloadRequested).toBeNull();
  await release();
  await until(app, isIdle(app));
  // Book 9 follows straight after book 1: the gap in the queue does not stop the rest.
  expect(await expectAgreement(app)).toEqual(['1/1', '1/2', '1/3', '9/1', '9/2', '9/3']);
});

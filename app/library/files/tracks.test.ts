/*
 * Runs deletions and scans in an app on an in-memory phone and checks that the stored track lists
 * and the sound files agree. `onPhone` reads what the app has written down, `sounds` what really
 * lies in the folder, so most deletion tests compare the two. Failures, held writes and restarts
 * are set on the phone to stop the work halfway. The scans are judged by the stored lists and by
 * the notice shown to the listener.
 */
import { describe, expect, test } from 'vitest';
import { FileErrorCode } from '../../../phone';
import { createMemoryPhone } from '../../../phone/memory';
import { playerCommandPause, playerCommandResumeBook } from '../../playback/actions';
import { aBook, openWithBooks, without } from '../../testing/books';
import { tracksOnPhone } from '../../testing/downloads';
import type { OpenApp } from '../../testing/openApp';
import { withStorageSteps } from '../../testing/storageSteps';
import { libraryCommandLoadBooksFiles, libraryCommandRescanBook } from '../actions';
import {
  libraryCommandDeleteBooks,
  libraryCommandDeleteFile,
  libraryCommandDeleteFileUpTo,
  libraryCommandRescanLibrary,
  libraryCommandDeleteBook,
} from '../creators';

const CARD = '/external-0';
/**
 * Four tracks of 20 each, so a book with track 2 deleted must come to a `DownloadedLength` of 3 *
 * 20 = 60.
 */
const LENGTHS = [20, 20, 20, 20];
/**
 * Reads the stored JSON instead of the state, so a change that was never written makes the test
 * fail.
 */
const onPhone = (app: OpenApp, bookId = 1) =>
  (app.file(`book${bookId}.json`) as readonly { i: number; d?: boolean }[]).flatMap(({ i, d }) =>
    d ? [i] : [],
  );
/**
 * A file in the folder that is not named like `3.mp3` gives NaN, so a stray file spoils the
 * comparison instead of being overlooked.
 */
const sounds = ({ phone }: OpenApp, folder = '/persistent/1/') =>
  phone.test.files
    .all()
    .filter((address) => address.includes(folder))
    .map((address) => Number(/(\d+)\.mp3/.exec(address)?.[1]));
const notice = ({ state }: OpenApp) => state.notification.current?.translation ?? null;
/**
 * The scan is passed as the follow-up, so it starts only once the track lists are in memory.
 */
const scan = (app: OpenApp) => app.do(libraryCommandLoadBooksFiles(libraryCommandRescanLibrary));

describe('Deleting downloads', () => {
  test.each([
    ['all of a book', libraryCommandDeleteBook(1), []],
    ['one track', libraryCommandDeleteFile(1, 2), [1, 3, 4]],
    ['the tracks up to one', libraryCommandDeleteFileUpTo(1, 3), [4]],
    ['nothing', libraryCommandDeleteBooks([]), [1, 2, 3, 4]],
  ])('takes %s from the phone', async (_name, deletion, left) => {
    const app = await openWithBooks([aBook(1, LENGTHS), aBook(2, LENGTHS)]);
    await app.do(deletion);
    expect([onPhone(app), sounds(app)]).toEqual([left, left]);
    expect(app.state.library.books[0]).toMatchObject({ DownloadedLength: left.length * 20 });
    // The second book has the same track ids; it shows that a deletion keeps to its own book.
    expect(onPhone(app, 2)).toEqual([1, 2, 3, 4]);
    expect(app.state.library).toMatchObject({ deleting: false, deleteQueue: [] });
  });

  test('keeps what the phone does not give up, and what lies on a card that was taken out', async () => {
    const app = await openWithBooks([aBook(1, LENGTHS)]);
    // The refusal strikes one removal: track 1 keeps both its entry and its sound while 2 to 4 go,
    // and the next deletion takes it too.
    app.phone.test.files.fail('remove', FileErrorCode.NOT_ALLOWED);
    await app.do(libraryCommandDeleteBook(1));
    expect([onPhone(app), sounds(app)]).toEqual([[1], [1]]);
    await app.do(libraryCommandDeleteBook(1));
    expect([onPhone(app), sounds(app)]).toEqual([[], []]);

    const elsewhere = aBook(1, [20]);
    // The entry points to a card for which this test sets no root. Not finding the file there
    // proves nothing, so the entry has to stay.
    const Files = elsewhere.Files!.map((file) => ({
      ...file,
      IsOnSdCard: true,
      LocalPath: `${CARD}/1/1.mp3`,
    }));
    const other = await openWithBooks([aBook(1, [], { Files })]);
    await other.do(libraryCommandDeleteBook(1));
    expect(onPhone(other)).toEqual([1]);
  });

  test('never leaves a track without its sound, at whatever moment the app is killed', async () => {
    // Each round restarts the phone one storage step later. The round that ends before its moment
    // comes sets `steps`: with 10 steps in a deletion, round 11 counts only 10 and the loop stops.
    let [steps, moment] = [Infinity, 0];
    while (moment < steps) {
      moment += 1;
      const phone = createMemoryPhone();
      let [taken, counts] = [0, false];
      const watched = withStorageSteps(phone, () => {
        if (!counts) return;
        taken += 1;
        if (taken === moment) phone.test.restart();
      });
      const app = await openWithBooks([aBook(1, LENGTHS)], {}, watched);
      // Counting starts after the app has opened, so that only the steps of the deletion are
      // tried.
      counts = true;
      await app.do(libraryCommandDeleteBook(1));
      if (taken < moment) steps = taken;

      // Every recorded track must have its sound. The reverse is allowed: a sound without an entry
      // may be left over by a restart.
      const { recorded, stored } = await tracksOnPhone(await app.restart());
      expect(stored, `after step ${moment}`).toEqual(expect.arrayContaining(recorded));
    }
    // Guards against a loop that proves nothing: four tracks must take more than 8 steps.
    expect(steps).toBeGreaterThan(LENGTHS.length * 2);
  });

  test('takes no sound while a slow storage still calls it downloaded', async () => {
    const app = await openWithBooks([aBook(1, LENGTHS)]);
    // Holds back the write of the track list until `written()` is called. The command returns
    // before that, yet no sound may go while the list on disk still names it.
    const written = app.phone.test.files.hold('file:///persistent/book1.json');
    await app.do(libraryCommandDeleteBook(1));
    expect(sounds(app)).toEqual([1, 2, 3, 4]);
    written();
    await app.advance(0);
    expect([onPhone(app), sounds(app)]).toEqual([[], []]);
  });

  test.each([
    ['the track that plays ends it', 1, false, true],
    ['another track leaves it playing', 2, false, false],
    ['the track at which it is paused leaves it there', 1, true, false],
  ])('%s', async (_name, fileId, paused, ends) => {
    const app = await openWithBooks([aBook(1, LENGTHS)]);
    await app.do(playerCommandResumeBook(1));
    await app.advance(1000);
    if (paused) await app.do(playerCommandPause());
    await app.do(libraryCommandDeleteFile(1, fileId));
    // The player created last shows the outcome: it is released only if the deleted track was
    // playing.
    expect(app.phone.test.media.created.at(-1)?.released).toBe(ends);
  });
});

describe('Scanning the storage', () => {
  test('finds what is there, misses what is gone and leaves the rest as it is', async () => {
    const phone = createMemoryPhone();
    phone.test.set.externalRoots = [{ name: 'Karte', path: CARD }];
    // Track 1 is recorded but its file is removed, 2 lies there whole, 3 has only 5 of its 20
    // bytes, and 4 is left as it was. The scan must therefore end with 2 and 4.
    const [gone, found, shorter] = [1, 2, 3];
    const book = without(aBook(1, LENGTHS), found, shorter);
    const card = aBook(2, [20, 20]);
    const Files = card.Files!.map((file) => ({
      ...file,
      IsOnSdCard: true,
      LocalPath: `file://${CARD}/2/${file.Id}.mp3`,
    }));
    const app = await openWithBooks([book, aBook(2, [], { Files })], {}, phone);
    const { files } = phone.test;
    const at = (id: number) => `${phone.files.dataDirectory}1/${id}.mp3`;
    files.put(at(found), new Uint8Array(20));
    files.put(at(shorter), new Uint8Array(5));
    for (const address of [at(gone), `${CARD}/2/2.mp3`])
      void phone.files.resolve(address).then((file) => file.remove());
    // The removals above are not awaited; this lets them finish before the scan looks.
    await app.advance(0);

    await scan(app);
    expect([onPhone(app), onPhone(app, 2)]).toEqual([[2, 4], [1]]);
    expect(notice(app)).toBe('messageRecanningSuccess');

    // With the card taken out its track stays recorded, whereas `2.mp3`, missing from a card that
    // was present, has been dropped.
    phone.test.set.externalRoots = [];
    await scan(app);
    expect(onPhone(app, 2)).toEqual([1]);
  });

  test('says so when the storage does not answer, and changes nothing', async () => {
    const app = await openWithBooks([aBook(1, LENGTHS)]);
    // Loads the lists before the failure is set, so that it strikes the scan and not the loading.
    await app.do(libraryCommandLoadBooksFiles());
    app.phone.test.files.fail('openRoot', FileErrorCode.NO_STORAGE);
    await app.do(libraryCommandRescanLibrary());
    expect(notice(app)).toBe('messageRecanningFailure');
    expect(onPhone(app)).toEqual([1, 2, 3, 4]);
  });

  test('for one book in silence does not silence the scan that the listener has asked for', async () => {
    const app = await openWithBooks([aBook(1, LENGTHS), aBook(2, LENGTHS)]);
    await app.do(libraryCommandRescanBook(1, true));
    expect(notice(app)).toBeNull();
    // Both commands are given together; the silent one must not swallow the notice of the other.
    await app.do(
      libraryCommandLoadBooksFiles(() => libraryCommandRescanLibrary()),
      libraryCommandRescanBook(1, true),
    );
    expect(notice(app)).toBe('messageRecanningSuccess');
  });
});

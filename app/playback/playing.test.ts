import { expect, test } from 'vitest';
import { addBookmark } from '../bookmarks/creators';
import type { Dispatchable } from '../core/tools';
import { hideModal } from '../dialogs/actions';
import { librarySetState } from '../library/actions';
import { markMessageAsRead } from '../messages/creators';
import { userLogin } from '../session/actions';
import { settingsSetState } from '../settings/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, openWithBooks, putTracks, without, withTracks } from '../testing/books';
import type { OpenApp, Received } from '../testing/openApp';
import {
  playerCommandPause,
  playerCommandPlay,
  playerCommandResumeBook,
  playerCommandSetRate,
} from './actions';
import {
  playerSetSleepTimer,
  playerCommandBackward,
  playerCommandForward,
  playerCommandNext,
  playerCommandPrev,
  playerCommandSetupSleepTimer,
  playerCommandStartBook,
  playerCommandStartFromBookmark,
} from './creators';
import { playerPlayAfterSliding } from './afterSliding';
import { TIMER_TIME } from './types';

const MARA = 'mara@quellmoor.test';

const sounding = ({ phone }: OpenApp) => phone.test.media.created.find(({ playing }) => playing);
const place = ({ state: { player } }: OpenApp) => [player.bookId, player.fileId, player.position];
const last = ({ state: { history } }: OpenApp, bookId: number) => {
  const { fileId, position } = history.books[bookId]?.last ?? {};
  return [fileId, position];
};

test('a drag and a new speed give three records, which the store counts once though its answer is lost', async () => {
  const book = aBook(3, Array<number>(42).fill(720));
  const app = await openWithBooks([book]);
  await app.do(userLogin(MARA, 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, [book]);
  await app.shop.control('POST', 'rules', {
    match: { path: '/Listen' },
    apply: true,
    drop: true,
  });

  await app.do(playerCommandStartBook(3, 1, 0));
  await app.advance(10_000);
  await app.do(playerCommandPause(true), playerPlayAfterSliding(300));
  await app.advance(10_500);
  await app.do(settingsSetState({ speed: 1.5 }), playerCommandSetRate(1.5));
  await app.advance(10_000);
  await app.do(playerCommandPause());
  await app.advance(1000);

  const { records } = await app.shop.control<{ records: Record<string, unknown>[] }>(
    'GET',
    `accounts/${MARA}`,
  );
  const heard = Object.values(records).filter((record) => record.BookId === 3 && record.FileId === 1);
  expect(heard.slice(-3)).toMatchObject([
    { StartPosition: 0, StopPosition: 10, Rate: 1 },
    { StartPosition: 300, StopPosition: 310, Rate: 1 },
    { StartPosition: 310, StopPosition: 325, Rate: 1.5 },
  ]);
  const sent = ((await app.shop.received('/Listen')) as Received[]).flatMap(
    ({ body }) => (body as { Listens: { Uid: string }[] }).Listens,
  );
  expect(sent.length).toBeGreaterThan(new Set(sent.map(({ Uid }) => Uid)).size);
  expect(app.file('listen.json')).toEqual([]);
});

test('one track follows the other, and after the last one everything rests', async () => {
  const book = aBook(2, [12, 12, 12]);
  const app = await openWithBooks([book]);
  const { test: phone } = app.phone;
  phone.media.length('file:///persistent/2/3.mp3', 9); // it states 12
  await app.do(playerCommandStartBook(2, 1, 9));
  await app.advance(3100);
  expect(app.state.player).toMatchObject({ fileId: 2, playing: true });
  expect(phone.seen).toMatchObject({
    powerLock: true,
    audioInfo: { songTitle: 'Track 2', playing: true, captionPause: 'Pause' },
  });
  await app.advance(25_000);
  expect(app.state.player).toMatchObject({ loaded: false, playing: false, bookId: null });
  expect(app.state.player.listensData).toMatchObject([
    { FileId: 1, StartPosition: 9, StopPosition: 12, TrackEnd: true },
    { FileId: 2, StartPosition: 0, StopPosition: 12, TrackEnd: true },
    { FileId: 3, StartPosition: 0, StopPosition: 9, TrackEnd: true },
  ]);
  expect(phone.seen).toMatchObject({ powerLock: false, audioInfo: null });
  await withTracks(app, [book]);
  await app.do(playerCommandResumeBook(2));
  expect(app.state.modal).toMatchObject({
    currentModal: 'MODAL_PLAYER_PLAY_FROM_START',
    data: { bookId: 2 },
  });
});

test.each([
  { store: 'a little further', at: { FileIndex: 2, FilePosition: 104 }, asks: false },
  { store: 'further', at: { FileIndex: 2, FilePosition: 104.5 }, asks: true },
  { store: 'in an earlier track', at: { FileIndex: 1, FilePosition: 590 }, asks: false },
  { store: 'in a later track', at: { FileIndex: 3, FilePosition: 1 }, asks: true },
])('another device was $store: asks $asks', async ({ at, asks }) => {
  const book = aBook(3, [600, 600, 600]);
  const history = { version: 3, books: { 3: { files: {}, last: { bookId: 3, fileId: 2, position: 100 } } } };
  const app = await openWithBooks([book], { 'history.json': history });
  const Device = '<b>Annas</b> Tablet';
  await app.do(
    librarySetState({ booksPosition: [{ BookId: 3, ...at, Device }] }),
    playerCommandResumeBook(3),
  );
  expect(app.state.modal).toMatchObject(
    asks
      ? {
          currentModal: 'MODAL_PLAYER_CONTINUE',
          data: { bookId: 3, fileId: at.FileIndex, position: at.FilePosition, device: Device },
        }
      : { currentModal: null },
  );
  expect(place(app)).toEqual(asks ? [null, null, undefined] : [3, 2, 100]);
});

test.each<[string, number, Dispatchable, number | 'the start' | 'nothing']>([
  ['the track heard last', 2, playerCommandResumeBook(3), 3],
  ['the last track, heard last', 4, playerCommandResumeBook(3), 'the start'],
  ['the track at which another device stands', 2, playerCommandStartBook(3, 2, 50), 3],
  ['the first track, and the start is wanted', 1, playerCommandStartBook(3, 1, 0), 2],
  ['a track with a bookmark', 2, playerCommandStartFromBookmark(aBook(3, []), 3, 2, 50), 'nothing'],
])('the store has withdrawn %s (%d)', async (_what, gone, wish, expected) => {
  const Files = aBook(3, [600, 600, 600, 600]).Files?.filter(({ Id }) => Id !== gone);
  const heard = { files: {}, last: { bookId: 3, fileId: gone, position: 100, time: new Date(0) } };
  const app = await openWithBooks([aBook(3, [], { Files })], {
    'history.json': { version: 3, books: { 3: heard } },
  });
  await app.do(wish);
  expect(app.state.modal.currentModal).toBe(expected === 'the start' ? 'MODAL_PLAYER_PLAY_FROM_START' : null);
  expect(place(app)).toEqual(typeof expected === 'number' ? [3, expected, 0] : [null, null, undefined]);
});

test('its own older place is not offered as that of another device, with or without the store', async () => {
  const book = aBook(3, Array<number>(42).fill(720));
  const app = await openWithBooks([book]);
  await app.do(userLogin(MARA, 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, [book]);
  await app.do(playerCommandStartBook(3, 22, 300));
  await app.advance(60_000);
  await app.do(playerCommandPause());
  await app.do(synchronize());
  await app.advance(1000);
  await withTracks(app, [book]);
  for (const isReached of [true, false]) {
    if (!isReached) await app.shop.rule('*', { times: 0, apply: false, drop: true });
    await app.do(playerCommandBackward());
    await app.advance(1000);
    await app.do(playerCommandPause());
    await app.do(playerCommandResumeBook(3));
    expect(app.state.modal.currentModal).toBeNull();
    expect(app.state.player.playing).toBe(true);
  }
});

const thrice = (press: Dispatchable) => [press, press, press];

test.each<[string, [file: number, position: number], Dispatchable[], [file: number, position: number]]>([
  ['back 30 across the beginning', [3, 12], [playerCommandBackward()], [2, 582]],
  ['back 30 in the first track', [1, 12], [playerCommandBackward()], [1, 0]],
  ['back 30 into a very short track', [5, 2], [playerCommandBackward()], [4, 0]],
  ['three presses at once', [2, 300], thrice(playerCommandForward()), [2, 330]],
  ['ahead 30 across the end', [1, 590], [playerCommandForward()], [2, 20]],
  ['ahead 30 at the end of the book', [5, 590], [playerCommandForward()], [5, 590]],
  ['back to the previous track', [2, 5], [playerCommandPrev()], [1, 0]],
  ['back to the beginning', [2, 5.5], [playerCommandPrev()], [2, 0.1]],
  ['on to the next track', [2, 300], [playerCommandNext()], [3, 0]],
])('%s, playing or paused, and the next press works', async (_what, from, presses, to) => {
  const book = aBook(3, [600, 600, 600, 10, 600]);
  for (const paused of [false, true]) {
    const app = await openWithBooks([book]);
    await app.do(playerCommandStartBook(3, ...from));
    if (paused) await app.do(playerCommandPause());
    await app.do(...presses);
    await app.advance(0);
    const nothing = String(from) === String(to);
    expect([place(app)[1], sounding(app)?.position ?? app.state.player.position]).toEqual(to);
    expect(Boolean(sounding(app))).toBe(!(paused && nothing));
    if (paused && nothing) continue;
    await app.advance(to[1] > 500 ? 5000 : 60_000);
    const before = place(app)[2] as number;
    await app.do(playerCommandBackward());
    expect(place(app)[2]).toBe(before - 30);
  }
});

test('the next track is missing: its download is offered at every try, and it plays once it is there', async () => {
  const whole = aBook(3, [100, 100, 100]);
  const book = without(whole, 2);
  let app = await openWithBooks([book]);
  await app.do(
    playerCommandStartBook(3, 1, 90),
    playerSetSleepTimer(TIMER_TIME, 30),
    playerCommandSetupSleepTimer(),
  );
  await app.advance(11_000);
  const offered = { currentModal: 'MODAL_DOWNLOAD_FILE', data: { bookId: 3, fileId: 2, position: 0 } };
  const secondsLeft = app.state.player.timer?.secondsLeft;
  for (const press of [() => app.do(playerCommandPlay()), async () => app.phone.test.remote('PLAY')]) {
    expect(app.state.modal).toMatchObject(offered);
    await app.do(playerCommandPlay()); // nothing, while the dialog is open
    await app.do(hideModal());
    expect(app.state.player).toMatchObject({ playing: false, fileId: 1, seeking: false });
    expect(app.phone.test.seen.audioInfo).toMatchObject({ playing: false });
    await press();
  }
  await app.advance(600_000);
  expect(app.state.player.timer?.secondsLeft).toBe(secondsLeft);
  expect(app.phone.test.media.created).toHaveLength(1);

  app = await withTracks(await app.restart(), [book]);
  await app.do(playerCommandResumeBook(3));
  expect(app.state.modal).toMatchObject(offered);
  await app.do(hideModal());
  await withTracks(app, [whole]);
  putTracks(app.phone, whole);
  await app.do(playerCommandResumeBook(3));
  await app.advance(1000);
  expect([last(app, 3), sounding(app)?.source]).toEqual([[2, 1], 'file:///persistent/3/2.mp3']);
});

test.each([
  ['PLAY', 'file:///persistent/3/2.mp3'],
  ['NEXT', 'file:///persistent/3/2.mp3'],
  ['UNDO', undefined],
] as const)(
  'the missing track arrives while its question stands: %s on the headset plays %s',
  async (key, source) => {
    const whole = aBook(3, [100, 100, 100]);
    const app = await openWithBooks([without(whole, 2)]);
    await app.do(playerCommandStartBook(3, 1, 90));
    await app.advance(11_000);
    expect(app.state.modal.currentModal).toBe('MODAL_DOWNLOAD_FILE');
    await withTracks(app, [whole]);
    putTracks(app.phone, whole);
    app.phone.test.remote(key);
    await app.advance(1000);
    expect(sounding(app)?.source).toBe(source);
    expect(app.state.modal.currentModal).toBe(source ? null : 'MODAL_DOWNLOAD_FILE');
  },
);

test('the store has withdrawn the track that rests: next and previous lead to those beside it', async () => {
  const book = aBook(3, [100, 100, 100, 100]);
  for (const [press, fileId] of [
    [playerCommandNext(), 4],
    [playerCommandPrev(), 2],
  ] as const) {
    const app = await openWithBooks([book]);
    await app.do(playerCommandStartBook(3, 3, 0), playerCommandPause());
    await withTracks(app, [{ ...book, Files: book.Files?.filter(({ Id }) => Id !== 3) }]);
    await app.do(press);
    expect(place(app)).toEqual([3, fileId, 0]);
  }
});

test('back into a deleted track: its download is offered, and the sound goes on', async () => {
  const app = await openWithBooks([without(aBook(3, [100, 100]), 1)]);
  await app.do(playerCommandStartBook(3, 2, 10));
  await app.do(playerCommandBackward());
  expect(app.state.modal).toMatchObject({
    currentModal: 'MODAL_DOWNLOAD_FILE',
    data: { fileId: 1, position: 80 },
  });
  await app.do(hideModal());
  await app.advance(40_000);
  await app.do(playerCommandBackward());
  expect(place(app)).toEqual([3, 2, 20]);
  await app.do(playerCommandPause());
  expect(app.state.player.listensData).toMatchObject([{ StartPosition: 10, StopPosition: 50 }]);
});

test('a broken file: paused, the place kept, and play tries again', async () => {
  const book = aBook(3, [600, 600]);
  const app = await openWithBooks([book]);
  const { test: phone } = app.phone;
  await app.do(playerCommandStartBook(3, 2, 100));
  await app.advance(5000);
  phone.media.fail();
  await app.advance(60_000);
  expect(app.state.player).toMatchObject({ playing: false, position: 105, currentListenData: null });
  expect(phone.seen).toMatchObject({ powerLock: false, audioInfo: null });
  const written = phone.files.writes.length;
  await app.advance(600_000);
  expect(phone.files.writes).toHaveLength(written);
  await app.do(playerCommandPlay());
  await app.advance(1000);
  expect(last(app, 3)).toEqual([2, 106]);
});

test('a press on play with nothing loaded does nothing and keeps no phone awake', async () => {
  const app = await openWithBooks([]);
  await app.do(playerCommandPlay());
  app.phone.test.remote('TOGGLE');
  app.phone.test.remote('PLAY');
  await app.advance(1000);
  expect(app.phone.test.seen.powerLock).toBe(false);
  expect(app.state.player.playing).toBe(false);
});

test('when the phone itself pauses the sound, the player shows it and nothing is written while it rests', async () => {
  const app = await openWithBooks([aBook(3, [600])]);
  const { test: phone } = app.phone;
  await app.do(playerCommandStartBook(3, 1, 100));
  await app.advance(5200);
  phone.media.pauseFromOutside();
  await app.advance(1000);
  expect(app.state.player).toMatchObject({ playing: false, position: 105.2, currentListenData: null });
  expect(phone.seen.audioInfo).toMatchObject({ playing: false });
  const written = phone.files.writes.length;
  await app.advance(3_600_000);
  expect(phone.files.writes).toHaveLength(written);
});

test('each title at its own speed', async () => {
  const app = await openWithBooks([aBook(1, [600]), aBook(2, [600])]);
  await app.do(settingsSetState({ speedType: 'SPEED_TYPE_PRIVATE', speeds: { 1: 1.5 } }));
  const speeds: (number | undefined)[] = [];
  for (const bookId of [1, 2, 1]) {
    await app.do(playerCommandStartBook(bookId, 1, 0));
    speeds.push(sounding(app)?.rate, app.state.settings.user.speed);
  }
  expect(speeds).toEqual([1.5, 1.5, 1, 1, 1.5, 1.5]);
});

test('The store is told what is new, though it has never answered what it was told before', async () => {
  const book = aBook(3, [720]);
  const app = await openWithBooks([book]);
  await app.do(userLogin(MARA, 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, [book]);
  for (const path of ['/Listen', '/bookmarks', '/Messages'])
    await app.shop.rule(path, { hold: true, apply: false });
  for (const id of [1, 2]) {
    await app.do(addBookmark(3, 1, id, ''), markMessageAsRead(id), playerCommandStartBook(3, 1, 100 * id));
    await app.advance(10_000);
    await app.do(playerCommandPause());
    await app.advance(60_000);
  }
  const { bookmark, message, player } = app.state;
  const unsent = [...bookmark.bookmarks, ...message.messages].filter(({ Synced }) => !Synced);
  expect([player.listensData, unsent]).toEqual([[], []]);
});

import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../phone/memory';
import type { Dispatchable } from '../core/tools';
import { downloaderCommandStartBook } from '../downloads/actions';
import { getPodcastPlaylist, playerCommandPause } from '../playback/actions';
import { playerSetEpisodeData, playerCommandStartBook } from '../playback/creators';
import { getEpisodePlayUrl } from '../playback/requests';
import { libraryUpdateBookDownloadedInfo } from '../library/creators';
import { userLogin } from '../session/actions';
import { settingsSetState } from '../settings/actions';
import type { UserSettings } from '../settings/types';
import { aBook, openWithBooks, putLibrary, without, withTracks } from '../testing/books';
import { openSignedIn, until } from '../testing/downloads';
import { filesOf, openApp, phoneWith, type OpenApp } from '../testing/openApp';
import { withStorageSteps } from '../testing/storageSteps';
import { kidsModeSetPinRequired, setupKidsModePin } from './creators';
import { enterKidsMode, exitKidsMode } from './switching';

const forChildren = { ChildSuitable: true };
const books = [
  aBook(1, [600], forChildren),
  aBook(2, [600], { ...forChildren, IsSample: true }),
  without(aBook(3, [600, 600], forChildren), 2),
  aBook(4, [600]),
];
const EPISODE = 'http://localhost/media/streams/episode-12002.mp3';

const sounding = ({ phone }: OpenApp) => phone.test.media.created.find(({ playing }) => playing);
const shown = ({ state }: OpenApp) => state.library.groups.flatMap(({ items }) => items.map(({ id }) => id));

test.each<[Partial<UserSettings>]>([
  [{ viewType: 'LIST_VIEW', speed: 1.5, bookFilter: 'D' }],
  [{ viewType: 'GRID_VIEW', speed: 1, bookFilter: 'U' }],
  [{ viewType: 'LIST_VIEW', speed: 1, bookFilter: 'U', speedType: 'SPEED_TYPE_PRIVATE' }],
])(
  'a child gets the grid with its own books, and the parent gets back %o, also after a restart',
  async (own) => {
    const app = await openWithBooks(books, { 'settings.json': own });
    await app.do(enterKidsMode());
    const child = await app.restart();
    expect(child.state.kidsMode.isActive).toBe(true);
    expect(child.state.settings.user).toMatchObject({ viewType: 'GRID_VIEW', speed: 1, bookFilter: 'KIDS' });
    expect(shown(child)).toEqual([1]);
    await child.do(exitKidsMode());
    const parent = await child.restart();
    expect(parent.state.kidsMode.isActive).toBe(false);
    expect(parent.state.settings.user).toMatchObject(own);
  },
);

test.each<[string, Dispatchable[], boolean]>([
  ['a book for children plays on', [playerCommandStartBook(1, 1, 0)], true],
  ['a preview stops', [playerCommandStartBook(2, 1, 0)], false],
  ['a book with a missing track stops', [playerCommandStartBook(3, 1, 0)], false],
  ['a book for adults stops', [playerCommandStartBook(4, 1, 0)], false],
  [
    'a podcast stops',
    [playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 40), getEpisodePlayUrl(12002, 12)],
    false,
  ],
])('when kids mode begins, %s', async (_what, start, playsOn) => {
  const app = await openWithBooks(books);
  app.phone.test.media.length(EPISODE, 40);
  await app.do(...start);
  await app.advance(1000);
  expect(sounding(app)).toBeDefined();
  await app.do(enterKidsMode());
  await app.advance(1000);
  expect([Boolean(sounding(app)), app.state.player.loaded]).toEqual([playsOn, playsOn]);
});

test.each([
  ['the playlist of a podcast', '/PodcastPlaylist/12', 9],
  ['the address of an episode', '/PodcastPlay/*', null],
])('%s (%s) that comes when kids mode has begun starts nothing; book %o plays on', async (...row) => {
  const [, path, bookId] = row;
  const own = [aBook(9, [30, 30, 30], forChildren)];
  const app = await openWithBooks(own);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, own);
  await app.do(libraryUpdateBookDownloadedInfo(9));
  for (const id of [12001, 12002, 12003])
    app.phone.test.media.length(`http://localhost/media/streams/episode-${id}.mp3`, 40);
  const release = await app.shop.rule(path, { hold: true });
  await app.do(playerCommandStartBook(9, 1, 0), getPodcastPlaylist(12));
  await app.advance(1000);
  await app.do(enterKidsMode());
  await release();
  await app.advance(1000);
  expect([app.state.player.bookId, app.state.player.podcastId ?? null]).toEqual([bookId, null]);
});

test('when kids mode begins, downloads stop', async () => {
  const app = await openSignedIn();
  await app.shop.rule('/File/*', { hold: true });
  await app.do(downloaderCommandStartBook(1));
  await until(app, () => app.state.downloader.isFileDownloading);
  await app.do(enterKidsMode());
  expect(app.state.downloader).toMatchObject({ downloading: false, bookQueue: [] });
});

test.each<[string, Partial<UserSettings>, number]>([
  ['one speed for all', {}, 1.5],
  ['a speed for each title', { speedType: 'SPEED_TYPE_PRIVATE', speeds: { 1: 2, 4: 1.5 } }, 2],
])('with %s a child hears at normal speed, and after it each book has its own', async (...row) => {
  const [, own, speed] = row;
  const app = await openWithBooks(books);
  await app.do(settingsSetState({ speed: 1.5, ...own }), playerCommandStartBook(4, 1, 0));
  await app.do(enterKidsMode());
  await withTracks(app, books);
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(10_000);
  expect([sounding(app)?.rate, app.phone.test.seen.audioInfo?.speed]).toEqual([1, 1]);
  await app.do(exitKidsMode());
  expect(sounding(app)?.rate).toBe(speed);
  await app.advance(10_000);
  await app.do(playerCommandPause());
  expect(app.state.player.listensData).toMatchObject([
    { BookId: 1, Rate: 1, StartPosition: 0, StopPosition: 10 },
    { BookId: 1, Rate: speed, StartPosition: 10, StopPosition: 10 + 10 * speed },
  ]);
  expect(app.state.settings.user.speed).toBe(speed);
});

test.each([
  ['begins', false],
  ['ends', true],
])(
  'the app is killed while kids mode %s: a child finds its own books, a parent all as it was',
  async (...row) => {
    const [, isEnding] = row;
    const own = { viewType: 'LIST_VIEW', speed: 1.5, bookFilter: 'D' };
    for (const written of [0, 1, 2, 3]) {
      let left = Infinity; // files that can still be written
      const phone = createMemoryPhone();
      putLibrary(phone, books, { 'settings.json': own });
      const killed = withStorageSteps(phone, ({ step }) => {
        if (step === 'write' && --left < 0) return new Promise(() => {});
      });
      const app = await openApp({ phone: killed });
      await withTracks(app, books);
      if (isEnding) await app.do(enterKidsMode());
      await app.advance(1000);
      left = written;
      await app.do(isEnding ? exitKidsMode() : enterKidsMode());
      await app.advance(1000);

      const next = await openApp({ phone: phoneWith(filesOf(phone)) });
      if (next.state.kidsMode.isActive) {
        expect(shown(next)).toEqual([1]);
        await next.do(exitKidsMode());
      }
      expect(next.state.settings.user).toMatchObject(own);
      expect(next.state.library.view).toBe(own.viewType);
    }
  },
);

test('a PIN guards kids mode also when the app is killed while it is being saved', async () => {
  let left = Infinity; // files that can still be written
  const phone = createMemoryPhone();
  const killed = withStorageSteps(phone, ({ step }) => {
    if (step === 'write' && --left < 0) return new Promise(() => {});
  });
  const app = await openApp({ phone: killed });
  await app.advance(1000);
  left = 1;
  await app.do(setupKidsModePin('1234'), kidsModeSetPinRequired(true));
  const next = await openApp({ phone: phoneWith(filesOf(phone)) });
  expect(next.state.kidsMode).toMatchObject({ pin: '1234', pinRequired: true });
});

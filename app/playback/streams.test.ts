import { beforeEach, expect, test } from 'vitest';
import { hideModal } from '../dialogs/actions';
import { librarySetPodcastState } from '../library/creators';
import { getPlaylistControl } from '../screens/library/tiles';
import { userLogin } from '../session/actions';
import { settingsSetState } from '../settings/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import {
  getPodcastPlaylist,
  playerCommandEndListenDataWithHistory,
  playerCommandPause,
  playerCommandPlay,
} from './actions';
import {
  playerSetEpisodeData,
  playerSetSleepTimer,
  playerCommandSetupPlusTimer,
  playerCommandSetupSleepTimer,
  playerCommandStartBook,
  playerCommandStartSample,
} from './creators';
import { getEpisodePlayUrl } from './requests';
import { playerPlaySampleAfterSliding } from './afterSliding';
import { TIMER_CURRENT_FILE, TIMER_TIME } from './types';

const MINUTE = 60_000;
const SAMPLE = 'http://localhost/media/streams/sample-17.mp3';
const books = [aBook(3, [600, 600]), aBook(11, Array<number>(6).fill(7200), { IsPlus: true })];
let app: OpenApp;

beforeEach(async () => {
  app = await openWithBooks(books);
  const { media } = app.phone.test;
  for (const id of [12001, 12002, 12003])
    media.length(`http://localhost/media/streams/episode-${id}.mp3`, 40);
  media.length(SAMPLE, 30);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, books);
});

const sounding = () => app.phone.test.media.created.filter(({ playing }) => playing);
const asked = async (path: string) => (await app.shop.received()).filter((sent) => sent.path.includes(path));

test('the new episodes of a podcast play in turn, and a pause tells the place in whole seconds', async () => {
  await app.do(getPodcastPlaylist(12));
  await app.advance(12_300);
  await app.do(playerCommandPause());
  const first = app.state.player.episodeId;
  expect((await asked('/PodcastPlayer')).map(({ body }) => body)).toEqual([
    { episodeId: first, position: 12 },
  ]);
  await app.do(playerCommandPlay());
  const heard = new Set<unknown>();
  for (let left = 12; left > 0; left -= 1) {
    heard.add(app.state.player.episodeId);
    await app.advance(10_000);
  }
  expect([...heard].sort()).toEqual([12001, 12002, 12003, null]);
  expect(app.state.player).toMatchObject({ loaded: false, podcastPlaylist: { episodes: [] } });
});

test('the new episodes of all podcasts are only offered, those of one podcast start at once', async () => {
  await app.do(getPodcastPlaylist());
  expect(app.state.player.podcastPlaylist.episodes.length).toBeGreaterThan(3);
  expect(app.state.player.loaded).toBe(false);
  await app.do(playerCommandStartBook(3, 1, 100), getPodcastPlaylist());
  expect(app.state.player).toMatchObject({ bookId: 3, playing: true, podcastPlaylist: { episodes: [] } });
  await app.do(getPodcastPlaylist(12));
  expect(app.state.player).toMatchObject({ bookId: null, podcastId: 12, playing: true });
});

test('to sleep with this episode: no second one is asked for, a new one is offered, a book plays past its first track', async () => {
  const offered = () =>
    getPlaylistControl(
      app.state.library.podcasts.find(({ Id }) => Id === 12)!,
      app.state,
    );
  expect(offered()).toBe('start');
  await app.do(getPodcastPlaylist(12), playerSetSleepTimer(TIMER_CURRENT_FILE));
  expect(offered()).toBe('pause');
  await app.advance(5 * MINUTE);
  expect(await asked('/PodcastPlay/')).toHaveLength(1);
  expect(app.state.player).toMatchObject({ loaded: false, timer: null });
  await app.do(librarySetPodcastState(12, { NewEpisodeCount: 1 }));
  expect(offered()).toBe('start');
  await app.do(playerCommandStartBook(3, 1, 595));
  await app.advance(10_000);
  expect(app.state.player).toMatchObject({ fileId: 2, playing: true });
});

test.each([
  ['an episode', '/PodcastPlay/*', getEpisodePlayUrl(12002, 12)],
  ['a playlist', '/PodcastPlaylist/*', getPodcastPlaylist(12)],
])('%s that answers late does not play instead of a book started meanwhile', async (_what, path, request) => {
  await app.shop.control('POST', 'rules', { match: { path }, delayMs: 5000 });
  await app.do(playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 40), request);
  await app.do(playerCommandStartBook(3, 1, 100));
  await app.advance(20_000);
  expect(app.state.player).toMatchObject({ bookId: 3, playing: true, position: 120, fetching: {} });
});

test.each([
  ['cellular', 'mobileNotAllowed'],
  ['none', 'mobileNoNetwork'],
] as const)('over %s no episode starts, and the book plays on', async (network, translation) => {
  await app.do(settingsSetState({ useGprs: false }), playerCommandStartBook(3, 1, 100));
  app.phone.test.set.network = network;
  await app.do(playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 40), getEpisodePlayUrl(12002, 12));
  expect(app.state.notification.current).toMatchObject({ translation });
  if (network === 'none') {
    await app.advance(3000);
    await app.shop.rule('*', { apply: false, drop: true });
    await app.do(getPodcastPlaylist(12));
    expect(app.state.notification.current).toMatchObject({ translation });
  }
  await app.advance(3000);
  expect(app.state.notification.current).toBeNull();
  expect(app.state.player).toMatchObject({ bookId: 3, playing: true });
});

test.each([
  [
    'an episode',
    '/PodcastPlay/*',
    [playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 40), getEpisodePlayUrl(12002, 12)],
  ],
  ['a playlist', '/PodcastPlaylist*', [getPodcastPlaylist(12)]],
  ['every episode of a playlist', '/PodcastPlay/*', [getPodcastPlaylist(12)]],
])(
  'the store fails to tell %s: who tapped hears of it, who has tapped something else does not',
  async (_what, path, wish) => {
    await app.shop.control('POST', 'rules', { match: { path }, times: 0, status: 500, apply: false });
    await app.do(...wish);
    await app.advance(100);
    expect(app.state.notification.current).toMatchObject({ translation: 'accountFailureUnknownError' });
    await app.advance(3000);
    expect(app.state.player).toMatchObject({ loaded: false, episodeData: {}, fetching: {} });

    await app.do(getPodcastPlaylist());
    await app.do(...wish, playerCommandStartBook(3, 1, 100));
    await app.advance(100);
    expect(app.state.notification.current).toBeNull();
  },
);

test('a sample beside a book: one sound, and the book goes on where it was', async () => {
  await app.do(settingsSetState({ speed: 1.5 }), playerCommandStartBook(3, 1, 185));
  await app.do(playerSetSleepTimer(TIMER_TIME, 30), playerCommandSetupSleepTimer());
  await app.advance(10_000);
  await app.do(playerCommandStartSample(SAMPLE, 17));
  await app.advance(5000);
  expect(sounding()).toMatchObject([{ source: SAMPLE, position: 5, rate: 1 }]);
  expect(app.state.player).toMatchObject({
    playing: false,
    currentListenData: null,
    timer: { secondsLeft: 1790 },
  });
  expect((await asked('/Listen')).at(-1)?.body).toMatchObject({ Listens: [{ StopPosition: 200 }] });
  expect(app.phone.test.seen.audioInfo).toBeNull();

  app.phone.test.raise('beginInterruption');
  await app.advance(1000);
  expect(sounding()).toEqual([]);
  app.phone.test.raise('endInterruption', true);
  await app.advance(0);
  expect(sounding()).toMatchObject([{ source: SAMPLE, position: 5 }]);

  await app.do(playerCommandPause(), playerPlaySampleAfterSliding(20));
  await app.advance(300);
  await app.do(playerCommandPlay());
  await app.advance(1000);
  expect(sounding()).toMatchObject([{ source: 'file:///persistent/3/1.mp3', position: 201.5, rate: 1.5 }]);
  expect(app.state.history.books[3]?.last?.position).toBe(201.5);
});

test('a book of the subscription pauses after 30 minutes, and its seconds count', async () => {
  const seconds = () => app.state.plus.listenedSeconds;
  await app.do(settingsSetState({ speed: 2, usePlusTimer: true }));
  const before = seconds();
  await app.do(playerCommandStartBook(11, 1, 0));
  await app.advance(MINUTE);
  await app.do(playerCommandPause());
  expect(seconds()).toBe(before + 120);
  await app.do(playerCommandPlay());
  for (let round = 0; round < 2; round += 1) {
    await app.advance(29 * MINUTE);
    expect(app.state.player.playing).toBe(true);
    await app.advance(MINUTE);
    expect(app.state.player.playing).toBe(false);
    expect(app.state.modal).toMatchObject({ currentModal: 'MODAL_PLUS_TIMER' });
    expect(app.phone.test.seen.vibrations).toHaveLength(round + 1);
    await app.do(playerCommandSetupPlusTimer(), playerCommandPlay(), hideModal());
  }
});

test('nobody is asked whether he still listens to a book of his own, also after one of the subscription', async () => {
  await app.do(settingsSetState({ usePlusTimer: true }), playerCommandStartBook(11, 1, 0));
  await app.advance(25 * MINUTE);
  await app.do(playerCommandStartBook(3, 1, 0));
  await app.advance(10 * MINUTE);
  expect(app.state.player).toMatchObject({ bookId: 3, playing: true });
  expect(app.state.modal.currentModal).toBeNull();
});

test('a stretch cut off by a kill counts once, however often the app starts before it reaches the store', async () => {
  const offline = { match: { path: '*' }, times: 0, apply: false, drop: true };
  const before = app.state.plus.listenedSeconds;
  await app.do(playerCommandStartBook(11, 1, 0));
  await app.advance(MINUTE);
  const { id } = await app.shop.control<{ id: number }>('POST', 'rules', offline);
  for (let start = 0; start < 3; start += 1) {
    app = await withTracks(await app.restart(), books);
    await app.do(playerCommandEndListenDataWithHistory());
    expect(app.state.player.listensData).toHaveLength(1);
    expect(app.state.plus.listenedSeconds).toBe(before + 60);
  }
  await app.shop.control('DELETE', `rules/${id}`);
  app = await app.restart();
  await app.advance(5000);
  expect(app.state.player.listensData).toEqual([]);
  expect(app.state.plus.listenedSeconds).toBe(before + 60);
});

test('a stretch of which nothing was heard before a kill never counts, whatever is heard later', async () => {
  const before = app.state.plus.listenedSeconds;
  await app.do(playerCommandStartBook(11, 1, 0));
  await app.advance(20);
  app = await withTracks(await app.restart(), books);
  await app.do(playerCommandStartBook(11, 1, 0));
  await app.advance(27_000);
  app = await app.restart();
  await app.advance(5000);
  app = await app.restart();
  expect(app.state.plus.listenedSeconds).toBe(before + 27);
  expect(app.state.player.listensData).toEqual([]);
});

test('what is played after the subscription has renewed itself counts for the new period', async () => {
  await app.shop.control('POST', 'reset', { scenario: 'period-end', now: app.phone.clock.now() });
  await app.do(synchronize());
  await app.advance(1000);
  const { id } = app.state.plus.nextPeriod;
  await app.advance(2 * MINUTE);
  await withTracks(app, books);
  await app.do(playerCommandStartBook(11, 1, 0));
  await app.advance(MINUTE);
  await app.do(playerCommandPause());
  expect(app.state.plus).toMatchObject({ listenedSecondsId: id, listenedSeconds: 60 });
});

import { beforeEach, expect, test } from 'vitest';
import { MARA, phone } from '../../devstore/testing';
import { action } from '../core/actions';
import { getPodcastEpisodes } from '../library/actions';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { signIn } from '../testing/usedPhone';
import { getPodcastPlaylist, playerCommandPause, playerCommandPlay, playerCommandStop } from './actions';
import {
  playerSetEpisodeData,
  playerCommandNext,
  playerCommandPrev,
  playerCommandStartBook,
  playerCommandStartSample,
} from './creators';
import { getEpisodePlace } from './queries';
import { getEpisodePlayUrl } from './requests';

const SAMPLE = 'http://localhost/media/streams/sample-17.mp3';
const books = [aBook(3, [600, 600])];
const offline = { times: 0, apply: false, drop: true };
let app: OpenApp;

function prepare({ phone }: OpenApp) {
  for (const id of [12001, 12002, 12003])
    phone.test.media.length(`http://localhost/media/streams/episode-${id}.mp3`, 3000);
  phone.test.media.length(SAMPLE, 30);
}

beforeEach(async () => {
  app = await openWithBooks(books);
  prepare(app);
  await app.do(signIn());
  await app.advance(5000);
  await withTracks(app, books);
});

const listen = async (id: number, position: number, seconds: number) => {
  await app.do(
    playerSetEpisodeData(12, 'Moos', '', id, 'Zwei', '', 3000, position),
    getEpisodePlayUrl(id, 12),
  );
  await app.advance(seconds * 1000);
};
const tablet = phone({ fetch: (path, init) => app.shop.fetch(`http://localhost${path}`, init) });
/** What this phone has sent. */
const told = async () =>
  (await app.shop.received('/PodcastPlayer'))
    .filter(({ headers }) => headers['x-ksv-instance'] !== MARA['x-ksv-instance'])
    .map(({ body }) => Object.values(body as object) as number[]);
/** What the store knows of this episode, and where its page offers to go on. */
const places = async (id: number) => {
  await app.do(getPodcastEpisodes(12));
  await app.advance(100);
  const { episodes } = await app.shop.control<{ episodes: { Id: number; position?: number }[] }>(
    'GET',
    `accounts/${MARA['x-ksv-login']}`,
  );
  const podcast = app.state.library.podcasts.find(({ Id }) => Id === 12);
  const episode = podcast?.Episodes?.find(({ Id }) => Id === id);
  return [episodes.find(({ Id }) => Id === id)?.position, Math.floor(getEpisodePlace(app.state, episode!))];
};

test.each([
  ['a pause', () => app.do(playerCommandPause())],
  ['a pause, then a stop', () => app.do(playerCommandPause(), playerCommandStop(false))],
  ['a pause by the phone', async () => app.phone.test.media.pauseFromOutside()],
  ['a book', () => app.do(playerCommandStartBook(3, 1, 100))],
  ['a sample', () => app.do(playerCommandStartSample(SAMPLE, 17))],
  ['another episode', () => listen(12003, 0, 0.5)],
  [
    'a sound that is gone',
    async () => {
      app.phone.test.media.length('http://localhost/media/streams/episode-12002.mp3', 0);
      app.phone.test.media.fail();
    },
  ],
])('%s ends an episode: the store is told its place once, and it goes on there', async (_what, leave) => {
  await listen(12002, 0, 120.3);
  await leave();
  await app.advance(60_000);
  expect(await told()).toEqual([[12002, 120]]);
  expect(await places(12002)).toEqual([120, 120]);
  expect(app.file('episodes.json')).not.toContainEqual(expect.objectContaining({ Id: 12002 }));
});

test('next and previous in a row keep the place of each episode', async () => {
  await app.do(getPodcastPlaylist(12));
  const first = app.state.player.episodeId!;
  await app.advance(61_200);
  await app.do(playerCommandNext(false));
  const second = app.state.player.episodeId!;
  await app.advance(3200);
  expect(await places(first)).toEqual([61, 61]);
  await app.do(playerCommandPrev());
  await app.advance(100);
  expect(app.state.player.episodeId).toBe(first);
  expect(await places(second)).toEqual([3, 3]);
});

test('what the store could not hear it is told once, as soon as there is a network again', async () => {
  await listen(12002, 0, 50);
  app.phone.test.set.network = 'none';
  await app.shop.rule('/PodcastPlayer', offline);
  await app.do(playerCommandPause());
  await app.advance(20_000);
  expect(app.file('episodes.json')).toMatchObject([{ Id: 12002, position: 50 }]);
  await app.shop.control('DELETE', 'rules');
  app.phone.test.set.network = 'wifi';
  await app.advance(3000);
  expect(app.file('episodes.json')).toEqual([]);
  await app.advance(600_000);
  expect(await told()).toHaveLength(2); // in vain and with success
  expect(await places(12002)).toEqual([50, 50]);
});

test.each([
  ['nowhere else', undefined, 77, 1],
  ['further on a tablet', 900, 900, 0],
  ['less far on a tablet', 10, 10, 0],
])('killed at 77 seconds, then heard %s: that place counts', async (_where, elsewhere, right, tells) => {
  await listen(12002, 0, 30);
  await app.do(playerCommandPause(), playerCommandPlay());
  await app.advance(47_400);
  app = await app.restart();
  await app.advance(5000);
  const before = await told();
  if (elsewhere) await tablet('POST', '/PodcastPlayer', { episodeId: 12002, position: elsewhere });
  await places(12002);
  expect(await places(12002)).toEqual([right, right]);
  await app.advance(600_000);
  expect(await told()).toHaveLength(before.length + tells);
  expect(app.file('episodes.json')).toEqual(tells ? [] : expect.anything());
});

test('a logout tells every place first and leaves none behind, nor does it wait for the network', async () => {
  for (const isReached of [true, false]) {
    await app.shop.rule('/PodcastPlayer', { ...offline, times: isReached ? 1 : 0 });
    await listen(12001, 0, 20);
    await listen(12002, 0, 10);
    const before = await told();
    await app.do(action('USER_LOGOUT'));
    await app.advance(1000);
    expect((await told()).slice(before.length)).toEqual([
      [12002, 10],
      [12001, 20],
    ]);
    expect(app.state.player.episodePlaces).toEqual([]);
    expect(app.file('episodes.json')).toEqual([]);
    await app.do(signIn());
    await app.advance(5000);
  }
});

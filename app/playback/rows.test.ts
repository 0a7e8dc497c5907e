import { beforeEach, expect, test } from 'vitest';
import { openWithBooks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { signIn } from '../testing/usedPhone';
import { getPodcastPlaylist, playerCommandPause, playerCommandPlay } from './actions';
import {
  playerSetEpisodeData,
  playerCommandBackward,
  playerCommandNext,
  playerCommandPrev,
  playerCommandStartSample,
} from './creators';
import { getEpisodePlayUrl } from './requests';

const stream = (name: string) => `http://localhost/media/streams/${name}.mp3`;
let app: OpenApp;

beforeEach(async () => {
  app = await openWithBooks([]);
  for (const id of [12001, 12002, 12003]) app.phone.test.media.length(stream(`episode-${id}`), 40);
  app.phone.test.media.length(stream('sample-17'), 30);
  await app.do(signIn());
  await app.advance(5000);
});

const sounding = () => app.phone.test.media.created.filter(({ playing }) => playing);
/** All new episodes in turn; gives their ids. */
async function playRow(): Promise<readonly number[]> {
  await app.do(getPodcastPlaylist(12));
  return app.state.player.podcastPlaylist.episodes.map(({ Id }) => Id);
}
async function cut() {
  app.phone.test.set.network = 'none';
  await app.shop.rule('*', { times: 0, apply: false, drop: true });
}
async function connect() {
  app.phone.test.set.network = 'wifi';
  await app.shop.control('DELETE', 'rules');
}

test.each([
  ['ten seconds', 10],
  ['five minutes', 300],
])(
  'no network for %s between two episodes: the row goes on, by itself within a minute',
  async (_time, seconds) => {
    const [first, second] = await playRow();
    await app.advance(35_000);
    await cut();
    await app.advance(seconds * 1000);
    expect(app.state.player).toMatchObject({
      episodeId: first,
      podcastPlaylist: { episodes: { length: 3 } },
    });
    expect(app.state.player.playing).toBe(seconds < 60);
    await connect();
    await app.advance(3500);
    if (seconds > 60) {
      expect(sounding()).toEqual([]);
      await app.do(playerCommandPlay());
    }
    await app.advance(100);
    expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
    expect(app.state.player).toMatchObject({ episodeId: second, playing: true });
  },
);

test.each([
  ['gets lost on its way', { hold: true }],
  ['comes while the store cannot answer', { apply: false, status: 503, times: 2 }],
])('the request for the next episode %s: it is asked for again', async (_what, reply) => {
  const [, second] = await playRow();
  await app.shop.control('POST', 'rules', { match: { path: '/PodcastPlay/*' }, ...reply });
  await app.advance(40_000 + 30_000 + 4000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
});

test('headphones are pulled while an episode that cannot be had is passed over: the next one waits', async () => {
  const [, second, third] = await playRow();
  app.phone.test.media.length(stream(`episode-${second}`), 0);
  await app.shop.control('POST', 'rules', { match: { path: `/PodcastPlay/${third}` }, delayMs: 3000 });
  await app.do(playerCommandNext());
  await app.advance(500);
  app.phone.test.remote('HEADPHONESOFF');
  await app.advance(5000);
  expect(sounding()).toEqual([]);
  await app.do(playerCommandPlay());
  await app.advance(100);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${third}`) }]);
});

test('the sound breaks off: the episode goes on where it was, also when the phone has noticed nothing', async () => {
  const [first] = await playRow();
  await app.advance(20_000);
  await cut();
  app.phone.test.media.fail();
  await app.advance(20_000);
  expect(sounding()).toEqual([]);
  await connect();
  await app.advance(4000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${first}`) }]);
  const { position } = app.state.player;
  expect(position).toBeGreaterThan(20);
  app.phone.test.media.fail();
  await app.advance(1000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${first}`), position: position! + 1 }]);
});

test.each([
  ['the phone has slept meanwhile', async () => app.phone.test.sleep(8 * 3_600_000)],
  [
    '"next" was tapped in vain shortly before',
    async () => {
      await app.advance(45_000);
      await app.do(playerCommandNext());
      await app.advance(20 * 60_000);
      expect(app.state.player.playing).toBe(false);
    },
  ],
])('once the minute of trying is over nothing sounds by itself: %s', async (_what, pass) => {
  const [first] = await playRow();
  await app.advance(20_000);
  await app.shop.rule('/PodcastPlay/*', { hold: true });
  await cut();
  app.phone.test.media.fail();
  await app.advance(4000);
  await pass();
  await connect();
  await app.advance(20_000);
  expect(sounding()).toEqual([]);
  expect(app.state.player).toMatchObject({ episodeId: first, playing: false });
});

test.each([
  ['waits for the network', 10_000],
  ['rests', 100_000],
])('another episode is tapped in vain while a row %s between two: its next one plays', async (_how, ms) => {
  const [, second] = await playRow();
  await app.advance(35_000);
  await cut();
  await app.advance(ms);
  await app.do(playerSetEpisodeData(7, 'P', 'A', 7001, 'E', '', 90), getEpisodePlayUrl(7001, 7));
  await app.advance(4000);
  await connect();
  await app.advance(4000);
  expect(sounding()).toHaveLength(ms < 60_000 ? 1 : 0);
  await app.do(playerCommandPlay());
  await app.advance(100);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
});

test.each([
  ['cannot be had', []],
  ['is given up with "previous"', [playerCommandPrev()]],
  ['is given up with a step back', [playerCommandBackward()]],
])('"next", "pause" and "play", and the next episode %s: the one before goes on', async (_how, presses) => {
  const [first] = await playRow();
  await app.advance(20_000);
  await app.shop.rule('/PodcastPlay/*', { delayMs: 1000, apply: false, status: 503 });
  for (const tap of [playerCommandNext(), playerCommandPause(), playerCommandPlay(), ...presses])
    await app.do(tap);
  await app.advance(5000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${first}`) }]);
});

test('the phone silences an episode for a moment while the next one is on its way: that one follows', async () => {
  const [, second] = await playRow();
  await app.advance(35_000);
  await app.shop.rule('/PodcastPlay/*', { delayMs: 1000 });
  await app.do(playerCommandNext());
  app.phone.test.media.pauseFromOutside();
  await app.advance(500);
  app.phone.test.media.playFromOutside();
  await app.advance(10_000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
});

test('a sound that is gone rests after a minute of trying, and goes on at its place once it is back', async () => {
  const [first] = await playRow();
  await app.advance(20_000);
  app.phone.test.media.length(stream(`episode-${first}`), 0);
  app.phone.test.media.fail();
  await app.advance(300_000);
  expect(app.state.player).toMatchObject({ episodeId: first, playing: false, position: 20 });
  await app.do(playerCommandPlay());
  await app.advance(1000);
  app.phone.test.media.length(stream(`episode-${first}`), 40);
  await app.do(playerCommandPause(), playerCommandPlay());
  await app.advance(1000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${first}`), position: 21 }]);
});

test('no episode of a row can be had: one at most is passed over, and the next one plays once it is there', async () => {
  const [, second, third] = await playRow();
  for (const id of [second, third]) app.phone.test.media.length(stream(`episode-${id}`), 0);
  await app.do(playerCommandNext());
  await app.advance(300_000);
  expect(app.state.player).toMatchObject({ episodeId: third, playing: false });
  app.phone.test.media.length(stream(`episode-${third}`), 40);
  await app.do(playerCommandPlay());
  await app.advance(1000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${third}`) }]);
});

test('a sound that breaks off at the same place each time is tried a few times, and rests after a minute', async () => {
  const [first] = await playRow();
  await app.advance(20_000);
  let breaks = 0;
  for (let tenths = 0; tenths < 1200; tenths += 1) {
    if (sounding().length) {
      app.phone.test.media.fail();
      breaks += 1;
    }
    await app.advance(100);
  }
  expect(breaks).toBeLessThan(8);
  expect(app.state.player).toMatchObject({ episodeId: first, playing: false });
});

test.each([
  ['at once', 0, 0],
  ['after a while', 10_000, 0],
  ['after a night', 10_000, 8 * 3_600_000],
])(
  'mobile data take over %s, which the listener has not allowed: what breaks off rests, and play asks',
  async (_when, ms, asleep) => {
    await playRow();
    await app.advance(20_000);
    app.phone.test.set.network = ms ? 'none' : '4g';
    app.phone.test.media.fail();
    await app.advance(ms);
    app.phone.test.sleep(asleep);
    app.phone.test.set.network = '4g';
    await app.advance(4000);
    expect([sounding(), app.state.player.playing]).toEqual([[], false]);
    await app.do(playerCommandPlay());
    await app.advance(1000);
    expect(sounding()).toEqual([]);
  },
);

test.each(['none', 'wifi'] as const)(
  'a paused episode whose sound breaks off rests until play, network: %s',
  async (network) => {
    const [first] = await playRow();
    await app.advance(20_000);
    await app.do(playerCommandPause());
    app.phone.test.set.network = network;
    app.phone.test.media.fail();
    await app.advance(5000);
    await connect();
    await app.advance(5000);
    expect(sounding()).toEqual([]);
    await app.do(playerCommandPlay());
    await app.advance(1000);
    expect(sounding()).toMatchObject([{ source: stream(`episode-${first}`), position: 21 }]);
  },
);

test.each([
  ['next, next', [playerCommandNext(), playerCommandNext()], 2, 3],
  ['next, previous', [playerCommandNext(), playerCommandPrev()], 1, 7],
])('%s while the store is slow: the last press counts', async (_presses, presses, at, position) => {
  const row = await playRow();
  await app.do(playerCommandNext());
  await app.advance(3000);
  await app.shop.control('POST', 'rules', { match: { path: '/PodcastPlay/*' }, delayMs: 1000, times: 0 });
  await app.do(...presses);
  await app.advance(4000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${row[at]}`), position }]);
});

test.each([
  ['the pause button', () => app.do(playerCommandPause()), () => app.do(playerCommandPlay())],
  [
    'pulled headphones',
    async () => app.phone.test.remote('HEADPHONESOFF'),
    async () => app.phone.test.remote('PLAY'),
  ],
  [
    'a call',
    async () => app.phone.test.raise('beginInterruption'),
    async () => app.phone.test.raise('endInterruption', true),
  ],
])('%s between two episodes holds the next one back until play', async (_what, pause, play) => {
  const [, second] = await playRow();
  await app.shop.control('POST', 'rules', { match: { path: '/PodcastPlay/*' }, delayMs: 3000, times: 0 });
  await app.advance(41_000);
  await pause();
  await app.advance(10_000);
  expect(sounding()).toEqual([]);
  expect(app.state.player.playing).toBe(false);
  await play();
  await app.advance(100);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
  const told = await app.shop.received('/PodcastPlayer');
  expect(told.map(({ body }) => (body as { position: number }).position)).toEqual([39]);
});

test('between two episodes play waits for the next one, and a step back stays with the one before', async () => {
  const [, second] = await playRow();
  await app.shop.control('POST', 'rules', { match: { path: '/PodcastPlay/*' }, delayMs: 3000, times: 0 });
  await app.advance(41_000);
  await app.do(playerCommandPause(), playerCommandPlay());
  expect(sounding()).toEqual([]);
  await app.advance(3000);
  expect(app.state.player).toMatchObject({ episodeId: second, playing: true });
  await app.advance(41_000);
  await app.do(playerCommandBackward());
  await app.advance(5000);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`), position: 15 }]);
});

test('an episode that arrives late does not cut off a sample tapped after it, and a row goes on after it', async () => {
  await app.shop.control('POST', 'rules', { match: { path: '/PodcastPlay/*' }, delayMs: 3000, times: 0 });
  await app.do(playerSetEpisodeData(12, 'Moos', '', 12001, 'Eins', '', 40), getEpisodePlayUrl(12001, 12));
  await app.do(playerCommandStartSample(stream('sample-17'), 17));
  await app.advance(5000);
  expect(sounding()).toMatchObject([{ source: stream('sample-17') }]);

  const [, second] = await playRow();
  await app.advance(44_000);
  await app.do(playerCommandStartSample(stream('sample-17'), 17));
  await app.advance(5000);
  expect(sounding()).toMatchObject([{ source: stream('sample-17') }]);
  await app.do(playerCommandPlay());
  await app.advance(100);
  expect(sounding()).toMatchObject([{ source: stream(`episode-${second}`) }]);
});

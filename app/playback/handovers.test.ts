import { expect, test } from 'vitest';
import type { Dispatchable } from '../core/tools';
import { hideModal } from '../dialogs/actions';
import { userLogin, userPreLogoutCompleted } from '../session/actions';
import { userLogout } from '../session/creators';
import { settingsSetState } from '../settings/actions';
import { aBook, openWithBooks, without, withTracks } from '../testing/books';
import { until } from '../testing/downloads';
import type { OpenApp } from '../testing/openApp';
import { playerPlayAfterSliding, playerPlaySampleAfterSliding, playerStartSliding } from './afterSliding';
import { playerCommandPause, playerCommandPlay } from './actions';
import {
  playerSetEpisodeData,
  playerSetSleepTimer,
  playerSetState,
  playerCommandForward,
  playerCommandNext,
  playerCommandPrev,
  playerCommandSetupSleepTimer,
  playerCommandStartBook,
  playerCommandStartSample,
  playerCommandStopSample,
} from './creators';
import { getEpisodePlayUrl } from './requests';
import { TIMER_TIME } from './types';

const SAMPLE = 'http://localhost/sample.mp3';
const books = [aBook(3, [600, 600, 600]), aBook(4, [600], { IsPlus: true })];

async function open(): Promise<OpenApp> {
  const app = await openWithBooks(books);
  app.phone.test.media.length(SAMPLE, 30);
  app.phone.test.media.length('http://localhost/media/streams/episode-12002.mp3', 600);
  return app;
}

const sounding = ({ phone }: OpenApp) =>
  phone.test.media.created.filter(({ playing }) => playing).map(({ source }) => source.split('/').at(-1));

test('what is started while a slow store holds up the logout is silent after it', async () => {
  const app = await open();
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, books);
  const answer = await app.shop.rule('/Synchronization', { hold: true });
  await app.do(playerCommandStartBook(3, 1, 100));
  await app.advance(1000);
  await app.do(userLogout(), playerCommandStartBook(3, 1, 100));
  expect(sounding(app)).toEqual(['1.mp3']);
  await answer();
  await until(app, () => !app.state.user.login);
  expect(sounding(app)).toEqual([]);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, books);
  await app.do(userPreLogoutCompleted(), playerCommandStartBook(3, 1, 100));
  expect(sounding(app)).toEqual([]);
});

test.each([
  { title: 'the next track', start: playerCommandStartBook(3, 2, 0), volume: 0.5 },
  { title: 'another book', start: playerCommandStartBook(4, 1, 0), volume: 1 },
])('falling asleep, $title begins at volume $volume', async ({ start, volume }) => {
  const app = await open();
  await app.do(settingsSetState({ timerFadeOutSeconds: 10 }), playerCommandStartBook(3, 1, 0));
  await app.do(playerSetSleepTimer(TIMER_TIME, 5), playerCommandSetupSleepTimer());
  await app.advance(295_000);
  await app.do(start);
  const begun = app.phone.test.media.created.at(-1)!;
  expect(Math.abs(begun.volume - volume)).toBeLessThan(0.1);
  await app.advance(3000);
  if (volume < 1) expect(begun.volume).toBeLessThan(0.3);
  await app.advance(3000);
  expect(sounding(app)).toEqual(volume < 1 ? [] : ['1.mp3']);
});

test('a sample that cannot be had leaves the book that plays', async () => {
  const app = await open();
  await app.do(playerCommandStartBook(3, 1, 100));
  app.phone.test.set.network = 'none';
  await app.do(playerCommandStartSample(SAMPLE, 17));
  await app.advance(1000);
  expect(app.state.notification.current).toMatchObject({ translation: 'mobileNoNetwork' });
  expect(sounding(app)).toEqual(['1.mp3']);
  expect(app.state.player).toMatchObject({ playing: true, position: 101 });
});

test.each<[string, Dispatchable, number, [number, number]]>([
  ['the previous track', playerCommandPrev(), 3, [1, 1]],
  ['the beginning', playerCommandPrev(), 100, [2, 1]],
  ['the next track', playerCommandNext(), 100, [3, 1]],
])('after a sample a press leads to %s', async (_what, press, from, to) => {
  const app = await open();
  await app.do(playerCommandStartBook(3, 2, from), playerCommandStartSample(SAMPLE, 17));
  await app.advance(40_000);
  await app.do(press);
  await app.advance(1000);
  const { fileId, position = 0 } = app.state.player;
  expect([fileId, Math.round(position)]).toEqual(to);
  expect(sounding(app)).toEqual([`${to[0]}.mp3`]);
});

const episode = [
  playerSetEpisodeData(12, 'Moos', '', 12002, 'Zwei', '', 600, 590),
  getEpisodePlayUrl(12002, 12),
];

test.each<[string, Dispatchable[]]>([
  ['in the last track', [playerCommandStartBook(3, 3, 590)]],
  ['before a track that is not on the phone', [playerCommandStartBook(3, 1, 590)]],
  ['in an episode', episode],
])('after a sample "forward" leads nowhere %s: the next play goes on there', async (_where, start) => {
  const app = await open();
  await withTracks(app, [without(books[0]!, 2)]);
  await app.do(...start);
  await app.advance(1000);
  await app.do(playerCommandPause(), playerCommandStartSample(SAMPLE, 17));
  await app.do(playerCommandForward(), playerCommandForward(), hideModal());
  expect(app.state.player).toMatchObject({ playing: false, position: 591 });
  await app.do(playerCommandPlay());
  await app.advance(1000);
  expect(app.phone.test.media.created.at(-1)).toMatchObject({ playing: true, position: 592 });
});

test.each<[string, string[], Dispatchable, string[], string[], [number, number]]>([
  ['a call ends later', ['RINGING'], playerPlayAfterSliding(300), ['IDLE'], ['1.mp3'], [1, 301]],
  ['a call ends before', ['RINGING', 'IDLE'], playerPlayAfterSliding(300), [], ['1.mp3'], [1, 302]],
  ['the headphones are gone', ['HEADPHONESOFF'], playerPlayAfterSliding(300), [], [], [1, 300]],
])('a slide during which %s', async (_what, meanwhile, release, later, expected, place) => {
  const app = await open();
  const { remote } = app.phone.test;
  await app.do(playerCommandStartBook(3, 1, 100));
  await app.advance(1000);
  await app.do(playerStartSliding(), playerCommandPause(true));
  meanwhile.forEach(remote);
  await app.do(playerSetState({ sliding: false }), release);
  expect(sounding(app)).toEqual([]);
  await app.advance(1500);
  expect(sounding(app)).toEqual(later.length ? [] : expected);
  later.forEach(remote);
  await app.advance(1000);
  expect(sounding(app)).toEqual(expected);
  const { fileId, position = 0 } = app.state.player;
  expect([fileId, Math.round(position)]).toEqual(place);
});

test('a call during a sample: a slide of it stays silent, and a paused book does not start instead', async () => {
  const app = await open();
  const { remote } = app.phone.test;
  await app.do(playerCommandStartBook(3, 1, 100), playerCommandPause());
  await app.do(playerCommandStartSample(SAMPLE, 17));
  await app.advance(1000);
  await app.do(playerStartSliding(), playerCommandPause());
  remote('RINGING');
  await app.do(playerSetState({ sliding: false }), playerPlaySampleAfterSliding(20));
  await app.advance(1000);
  expect(sounding(app)).toEqual([]);
  remote('IDLE');
  await app.advance(1000);
  expect(sounding(app)).toEqual(['sample.mp3']);
  expect(Math.round(app.state.player.samplePosition)).toBe(21);
  remote('RINGING');
  await app.do(playerCommandStopSample());
  remote('IDLE');
  await app.advance(1000);
  expect(sounding(app)).toEqual([]);
});

test('the lock screen rests with a track that is no longer on the phone when it ends', async () => {
  const app = await open();
  await app.do(playerCommandStartBook(3, 1, 590));
  const [book] = books;
  const gone = book!.Files!.map((file) => ({ ...file, Downloaded: false }));
  await withTracks(app, [{ ...book!, Files: gone }]);
  await app.advance(20_000);
  expect(app.state.modal.currentModal).toBe('MODAL_DOWNLOAD_FILE');
  expect(app.phone.test.seen.audioInfo).toMatchObject({ playing: false });
});

test('a key of the headset answers whether somebody still listens', async () => {
  const app = await open();
  await app.do(
    settingsSetState({ usePlusTimer: true, plusTimerMinutes: 5 }),
    playerCommandStartBook(4, 1, 0),
  );
  await app.advance(300_000);
  expect(app.state.modal.currentModal).toBe('MODAL_PLUS_TIMER');
  app.phone.test.remote('PLAY');
  await app.advance(1000);
  expect(sounding(app)).toEqual(['1.mp3']);
  expect(app.state.modal.currentModal).toBeNull();
});

import { expect, test } from 'vitest';
import type { Dispatchable } from '../core/tools';
import { settingsSetState } from '../settings/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, openWithBooks, without, withTracks } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { playerCommandPause, playerCommandPlay } from './actions';
import {
  playerSetSleepTimer,
  playerCommandForward,
  playerCommandNext,
  playerCommandSetupSleepTimer,
  playerCommandStartBook,
  playerCommandStartFromDownload,
} from './creators';
import { TIMER_CURRENT_FILE, TIMER_NEXT_FILE, TIMER_TIME, type SleepTimerType } from './types';

const HOUR = 3_600_000;
const TRACK = 1200; // seconds
const book = aBook(3, [TRACK, TRACK, TRACK]);

const media = ({ phone }: OpenApp) => phone.test.media.created;
const plays = (app: OpenApp) =>
  media(app).flatMap(({ calls }) => calls.filter((call) => call === 'play')).length;

/** Seconds until nothing sounds any more. */
async function silence(app: OpenApp): Promise<number> {
  const start = app.phone.clock.now();
  while (media(app).some(({ playing }) => playing)) await app.advance(500);
  return (app.phone.clock.now() - start) / 1000;
}

const timer = (type: SleepTimerType, minutes?: number): Dispatchable[] => [
  playerSetSleepTimer(type, minutes),
  playerCommandSetupSleepTimer(),
];

async function pauseForAnHour(app: OpenApp) {
  await app.do(playerCommandPause());
  await app.advance(HOUR);
  await app.do(playerCommandPlay());
}

async function shake(app: OpenApp) {
  for (const x of [0, 20]) {
    app.phone.test.move({ x, y: x, z: 9.8 });
    await app.advance(400);
  }
}

test.each<[string, SleepTimerType, number, string, number, (app: OpenApp) => unknown]>([
  ['in 5 minutes', TIMER_TIME, 0.5, 'nothing', 240, () => {}],
  ['in 5 minutes', TIMER_TIME, 1, 'an hour of pause', 240, pauseForAnHour],
  ['in 5 minutes', TIMER_TIME, 3, 'the next track', 240, (app) => app.do(playerCommandNext())],
  [
    'in 5 minutes',
    TIMER_TIME,
    1,
    'a shake 3 s before',
    300,
    async (app) => {
      await app.advance(237_000);
      expect(media(app)[0]?.volume).toBeLessThan(1);
      await shake(app);
    },
  ],
  [
    'in 5 minutes',
    TIMER_TIME,
    3,
    'a new timer 3 s before',
    300,
    async (app) => {
      await app.advance(237_000);
      await app.do(...timer(TIMER_TIME, 5));
    },
  ],
  ['with this track', TIMER_CURRENT_FILE, 0.5, 'an hour of pause', TRACK / 0.5 - 60, pauseForAnHour],
  [
    'with this track',
    TIMER_CURRENT_FILE,
    3,
    'a skip across its end',
    0,
    async (app) => {
      await app.advance((TRACK / 3 - 65) * 1000);
      await app.do(playerCommandForward());
    },
  ],
  ['with the next track', TIMER_NEXT_FILE, 1, 'nothing', 2 * TRACK - 60, () => {}],
  [
    'with the next track',
    TIMER_NEXT_FILE,
    3,
    'the next track',
    TRACK / 3,
    (app) => app.do(playerCommandNext()),
  ],
])('to sleep %s (%s) at speed %d, after a minute %s: one stop after %d s', async (...row) => {
  const [, type, speed, , seconds, meanwhile] = row;
  const app = await openWithBooks([book]);
  await app.do(settingsSetState({ speed }), playerCommandStartBook(3, 1, 0), ...timer(type, 5));
  await app.advance(60_000);
  await meanwhile(app);
  await app.advance(0);
  expect(media(app).find(({ playing }) => playing)?.volume ?? 1).toBe(1);
  expect(Math.abs((await silence(app)) - seconds)).toBeLessThanOrEqual(1);

  const played = plays(app);
  await app.advance(8 * HOUR);
  expect(plays(app)).toBe(played);
  await withTracks(app, [book]);
  await app.do(playerCommandStartBook(3, 2, 10));
  await app.advance(1000);
  expect(media(app).at(-1)).toMatchObject({ playing: true, volume: 1 });
});

test.each<[string, Dispatchable[], number]>([
  ['the sleep timer has ended', timer(TIMER_TIME, 5), 300_000],
  ['the listener has paused', [playerCommandPause()], 1000],
])('nothing starts by itself after %s', async (_what, actions, ms) => {
  const app = await openWithBooks([book]);
  const { test: phone } = app.phone;
  await app.do(playerCommandStartBook(3, 1, 100), ...actions);
  await app.advance(ms);
  const played = plays(app);
  phone.raise('beginInterruption');
  phone.raise('endInterruption');
  for (const command of ['RINGING', 'OFFHOOK', 'IDLE', 'HEADPHONESOFF', 'INTERRUPTED', 'INTERRUPTIONENDED'])
    phone.remote(command);
  phone.raise('pause');
  phone.raise('resume');
  phone.set.network = 'none';
  await app.advance(1000);
  phone.set.network = 'wifi';
  await app.do(synchronize());
  await app.advance(8 * HOUR);
  expect(plays(app)).toBe(played);
  expect(media(app).some(({ playing }) => playing)).toBe(false);
});

test('a pause that is pressed during a call holds after it', async () => {
  const app = await openWithBooks([book]);
  await app.do(playerCommandStartBook(3, 1, 100));
  for (const command of ['RINGING', 'PAUSE', 'IDLE']) app.phone.test.remote(command);
  await app.advance(1000);
  expect(media(app).some(({ playing }) => playing)).toBe(false);
});

test('a call pauses, its end plays on; a track that was waited for stays silent after the sleep timer', async () => {
  const missing = without(book, 3);
  const app = await openWithBooks([missing]);
  const { test: phone } = app.phone;
  await app.do(playerCommandStartBook(3, 1, 100), ...timer(TIMER_TIME, 5));
  phone.remote('RINGING');
  await app.advance(HOUR);
  expect(app.state.player).toMatchObject({ playing: false, interrupted: true });
  phone.remote('IDLE');
  await app.do(playerCommandStartFromDownload(3, 3, 0));
  expect(app.state.player).toMatchObject({ playing: true, waitingFor: { bookId: 3, fileId: 3 } });
  expect(Math.abs((await silence(app)) - 300)).toBeLessThanOrEqual(1);
  expect(app.state.player.waitingFor).toBeNull();
});

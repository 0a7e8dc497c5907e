import { expect, test } from 'vitest';
import { createMemoryPhone } from '../../../../phone/memory';
import { IOS } from '../../../core/edition';
import { userLogin } from '../../../session/actions';
import { aBook, putLibrary, withTracks } from '../../../testing/books';
import { openApp, type OpenApp } from '../../../testing/openApp';
import { playerCommandPause, playerCommandResumeBook } from '../../actions';
import { playerSetSleepTimer, playerCommandSetupSleepTimer, playerCommandStartBook } from '../../creators';
import { TIMER_TIME, type PlaybackContext } from '../../types';

const book = aBook(3, [600, 1200]);
const MINUTE = 60_000;

/** An edition whose phone plays on by itself, with book 3 at 100 s and a sleep timer. */
async function openPlaying(): Promise<OpenApp> {
  const phone = createMemoryPhone();
  putLibrary(phone, [book]);
  const app = await openApp({ phone, edition: { operatingSystem: IOS, useNativeAudioControl: true } });
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  await withTracks(app, [book]);
  await app.do(
    playerCommandStartBook(3, 1, 90),
    playerSetSleepTimer(TIMER_TIME, 30),
    playerCommandSetupSleepTimer(),
  );
  await app.advance(10_000);
  return app;
}

/** The app leaves the screen, and the phone plays ten minutes, into the next track. Gives the two stretches' names. */
async function playWithoutApp(app: OpenApp): Promise<readonly string[]> {
  const { test, ...phone } = app.phone;
  test.answerBridge('RemoteControls', 'takeNativeControl', {
    adopted: true,
    jsMediaId: '1',
    nativeMediaId: 'n1',
  });
  test.raise('pause');
  await app.advance(0);
  const [, context] = test.seen.calls.findLast(({ action }) => action === 'takeNativeControl')!.args as [
    string,
    Required<PlaybackContext>,
  ];
  const [first] = context.history;
  await app.advance(10 * MINUTE);
  const now = phone.clock.now();
  const ended = new Date(now - 100_000);
  const written: PlaybackContext = {
    ...context,
    current: {
      ...context.current,
      nativeAudioControl: true,
      nativeMediaId: 'n1',
      playing: true,
      uid: 'second',
      fileId: 2,
      position: 100,
      duration: 1200,
      time: new Date(now),
    },
    history: [
      { ...first!, stop: ended, stopPosition: 600, trackEnd: true },
      { uid: 'second', fileId: 2, startPosition: 0, start: ended },
    ],
    timer: { ...context.timer!, secondsLeft: 1190 },
  };
  test.files.put(`${phone.files.dataDirectory}playback.json`, JSON.stringify(written));
  test.media.playNatively('n1', 100);
  return [first!.uid, 'second'];
}

/** What the store has been told of listening, each stretch once. */
async function told(app: OpenApp) {
  const sent = await app.shop.received();
  const bodies = sent
    .filter(({ path }) => /Listen|Synchronization/.test(path))
    .map(({ body }) => JSON.stringify(body));
  return (uid: string) =>
    bodies.filter((body) => body.includes(`"${uid}"`) && body.includes('StopPosition')).length;
}

test('what the phone has played without the app is taken over when the app comes back', async () => {
  const app = await openPlaying();
  const stretches = await playWithoutApp(app);
  app.phone.test.raise('resume');
  await app.advance(1000);
  const { player } = app.state;
  expect([player.bookId, player.fileId, player.playing]).toEqual([3, 2, true]);
  expect(Math.floor(player.position!)).toBe(101);
  expect(player.timer?.secondsLeft).toBeLessThanOrEqual(1190);
  expect(app.file('playback.json')).toEqual({});

  await app.advance(9000);
  await app.do(playerCommandPause());
  await app.advance(1000);
  expect(stretches.map(await told(app))).toEqual([1, 1]);
  expect(app.state.player.listensData).toEqual([]);
});

test('after a kill the book goes on where the phone has played it to', async () => {
  const app = await openPlaying();
  const stretches = await playWithoutApp(app);
  const next = await app.restart();
  await next.advance(5000);
  expect(next.file('playback.json')).toEqual({});
  expect(next.state.player.listensData).toEqual([]);
  expect(stretches.map(await told(next))).toEqual([1, 1]);
  await withTracks(next, [book]);
  await next.do(playerCommandResumeBook(3));
  await next.advance(1000);
  expect(next.state.player).toMatchObject({ fileId: 2, playing: true });
  expect(Math.floor(next.state.player.position!)).toBe(101);
});

test('a phone that refuses leaves the stretch being heard to the app', async () => {
  const app = await openPlaying();
  app.phone.test.refuseBridge('RemoteControls', 'takeNativeControl', 'busy');
  const { currentListenData } = app.state.player;
  app.phone.test.raise('pause');
  await app.advance(1000);
  expect(app.state.player.currentListenData?.Uid).toBe(currentListenData?.Uid);
  expect(app.state.player).toMatchObject({ isNativePlaybackActive: false, playbackContext: {} });
});

test('a command that the phone has carried out is not carried out again, nor does it silence the app', async () => {
  const app = await openPlaying();
  const address = `${app.phone.files.dataDirectory}playback.json`;
  app.phone.test.files.put(address, JSON.stringify({ current: { lastNativeActionRequestId: 'r1' } }));
  app.phone.test.remote({ command: 'PAUSE', requestId: 'r1' });
  await app.advance(0);
  expect(app.state.player).toMatchObject({ playing: true, isNativePlaybackActive: false });
  app.phone.test.remote({ command: 'PAUSE', requestId: 'r2' });
  await app.advance(0);
  expect(app.state.player.playing).toBe(false);
});

/*
 * Calls the phone's native plugins by service, action and arguments, and checks what they answer
 * and what the user notices of them. `ask` turns the pair of callbacks into a promise that
 * resolves either way, so refusals can stand in a list beside answers. The sound check measures
 * the volume at set times, so its waits and its expected numbers belong together and must be
 * changed together.
 */
import type { Phone } from '../index';
import type { Check } from './stage';

/** What became of an operation of the native plugins: its answer, or "error". */
const ask = (phone: Phone, service: string, action: string, ...args: unknown[]) =>
  new Promise((resolve) => {
    // An answer of null or undefined becomes "done", while an empty list stays one. The first
    // callback to come decides; later ones change nothing.
    phone.bridge.exec<unknown>(
      (answer) => resolve(answer ?? 'done'),
      () => resolve('error'),
      service,
      action,
      args,
    );
  });

const nothing = () => {};
const LOG = 'NativeAudioDebugLog.txt';
/**
 * Without callbacks, so nobody learns whether the line was written.
 */
const log = (phone: Phone, line: string) =>
  phone.bridge.exec(null, null, 'RemoteControls', 'logFromJS', [line]);
const readLog = async (phone: Phone) => (await (await phone.files.openRoot()).file(LOG)).open();

export const bridgeChecks: readonly Check[] = [
  {
    name: 'The sound fades evenly, holds, and comes back only for whoever still listens',
    parts: [
      async ({ phone, address, serve, user, wait }) => {
        await serve('track', { sound: 60 });
        const fade = (deed: string, ...args: unknown[]) =>
          ask(phone, 'RemoteControls', `${deed}VolumeFadeOut`, ...args);
        // Wide enough for timers that run late: 0.83 accepts anything between 0.71 and 0.95.
        const near = async (volume: number) => Math.abs((await user.volume()) - volume) < 0.12;
        const play = () => {
          const media = phone.media.create(address('track'), nothing, nothing, nothing);
          media.play({ playWhileLocked: true });
          return media;
        };
        // Nothing plays yet, so there is nothing to fade and the answer is "error".
        const seen: unknown[] = [await fade('start', 1)];
        play();
        await wait(300);

        seen.push(await fade('start', 3));
        await wait(500);
        // Half a second into a fade of three leaves 1 - 0.5/3 = 0.83. The new start is answered
        // with "done" but does not hurry the running fade: after another half second it is at 1 -
        // 1/3 = 0.67.
        seen.push(await fade('start', 1), await near(0.83));
        await wait(500);
        await fade('pause');
        const held = await user.volume();
        await wait(500);
        seen.push(await near(0.67), (await user.volume()) === held);
        // The fade goes on from where it was held: one more second makes two of three, which
        // leaves 0.33, and the 1.5 seconds after that take it to 0.
        await fade('reset');
        await wait(1000);
        seen.push(await near(0.33));
        await wait(1500);
        seen.push(await user.volume());

        const next = play(); // a new sound begins loud
        await wait(300);
        seen.push(await user.volume());
        await fade('start', 0.3);
        await wait(500);
        next.pause();
        seen.push(await user.volume());
        // The sound is paused but still there, so the volume returns to 1.
        await fade('cancel');
        await wait(100);
        seen.push(await user.volume());

        await fade('start', 0.3);
        await wait(500);
        const last = play(); // but not one that goes on where the listener has fallen asleep
        await fade('reset');
        await wait(300);
        seen.push(await user.volume());
        // Not awaited, so that the release follows at once. The volume has to stay 0 here,
        // although the same call brought it back to 1 above.
        void fade('cancel');
        last.release();
        await wait(300);
        return [...seen, await user.volume()];
      },
    ],
    see: ['error', 'done', 'done', true, true, true, true, 0, 1, 0, 1, 0, 0],
  },
  {
    name: 'The debug log stays short and whole, keeps no secrets and goes on after a restart',
    parts: [
      async ({ phone }) => {
        // At some 70 bytes a line these come to well over a million bytes, so the oldest must go
        // for the log to keep within 512 KiB.
        for (let line = 1; line <= 20_000; line += 1)
          log(phone, `${line} plays https://store.test/stream/7.mp3?key=secret&user='me' now`);
        const content = await readLog(phone);
        const lines = (await content.text()).trimEnd().split('\n');
        // The address has to end before its question mark, with the words after it kept. A line
        // cut in two by the shortening would fail here too.
        const whole = /^\d{4}-\d\d-\d\dT[\d:.]+Z \d+ plays https:\/\/store\.test\/stream\/7\.mp3 now$/;
        const last = Number(lines.at(-1)?.split(' ')[1]);
        return {
          kept: content.size > 200_000 && content.size <= 512 * 1024,
          wrong: lines.filter((line) => !whole.test(line)),
          last,
        };
      },
      async ({ phone }, before: object) => {
        // Runs with the first part's result in `before`. The new line must follow number 20000, so
        // the old log is continued and not begun anew.
        log(phone, 'Started again');
        const lines = (await (await readLog(phone)).text()).trimEnd().split('\n');
        return { ...before, now: lines.slice(-2).map((line) => line.split(' ')[1]) };
      },
    ],
    see: { kept: true, wrong: [], last: 20_000, now: ['20000', 'Started'] },
  },
  {
    name: 'One release frees the power lock, however often it was taken',
    parts: [
      async ({ phone, user }) => {
        const seen: unknown[] = [];
        // Each deed adds its answer and the lock's state. A lock that counted would still be held
        // after two acquires and one release.
        for (const deed of ['acquire', 'acquire', 'release'])
          seen.push(await ask(phone, 'PowerManagement', deed, false), await user.keepsWorking());
        return seen;
      },
    ],
    see: ['done', true, 'done', true, 'done', false],
  },
  {
    name: 'Native plugins answer later and once, refuse what they do not know, and bear any length',
    parts: [
      async ({ phone, wait }) => {
        const seen: unknown[] = [];
        phone.bridge.exec(() => seen.push('answer'), nothing, 'BackgroundJS', 'lockBackgroundTime', []);
        // Comes before "answer" in `see`, so the callback must not run within the call itself.
        seen.push('asked');
        phone.bridge.exec(null, null, 'BackgroundJS', 'unlockBackgroundTime', []);
        // An unknown action without callbacks must not throw either.
        phone.bridge.exec(null, null, 'BackgroundJS', 'sing', []);
        await wait(100);
        const show = (place: number, length: number) =>
          ask(
            phone,
            'RemoteControls',
            'setAudioInfo',
            'Album',
            'Artist',
            'Song',
            '',
            place,
            length,
            30,
            true,
          );
        // `seen` is copied before the questions below are asked, one after the other.
        // "constructor" is a name that plain objects inherit, so a careless lookup could find it.
        // The three calls of `show` give a length of zero, one shorter than the place, and values
        // that are no finite numbers.
        return [
          ...seen,
          await ask(phone, 'BackgroundJS', 'sing'),
          await ask(phone, 'Singer', 'constructor'),
          await ask(phone, 'AppVersion', 'getCarrier'),
          await ask(phone, 'RootFolder', 'getRootFolders'),
          await show(10, 0),
          await show(10, 5),
          await show(NaN, Infinity),
          await ask(phone, 'RemoteControls', 'cancelAudioInfo'),
        ];
      },
    ],
    see: ['asked', 'answer', 'error', 'error', 'error', [], 'done', 'done', 'done', 'done'],
  },
];

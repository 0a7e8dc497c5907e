/*
 * Kills the browser again and again while a book is open, and checks that the next start goes on
 * at the right second. The rounds share one profile folder, which is all that outlives a kill.
 * `kill` returns the span in which the next round's first stretch of listening must begin, so each
 * round is measured against the one before it.
 */
import { chromium, type Page, type TestInfo } from '@playwright/test';
import type { RootState } from '../app/core/state';
import { openWithBooks, playFrom, resume } from './downloaded';
import { expect, openSection, savedFile, test, type Shop } from './shop';

const KILLS = 10;
const SECONDS_OFF = 1; // at most: lost, or heard before a busy machine notes that a stretch has begun

function isRunning(pid: number): boolean {
  try {
    // Signal 0 ends nothing and only asks whether the process exists; for one that is gone it
    // throws.
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}

/** A browser with a profile that outlives it. */
async function openBrowser(shop: Shop, info: TestInfo) {
  const context = await chromium.launchPersistentContext(info.outputPath('profile'), {
    ...info.project.use.launchOptions,
    baseURL: shop.address,
    locale: 'de-DE',
  });
  await context.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
      // Keeps the element that played last, so that `placeHeard` can ask the sound itself and not
      // the app's state.
      Object.assign(window, { sound: this });
      return play.call(this);
    };
  });
  const page = await context.newPage();
  const processes = await (await context.browser()!.newBrowserCDPSession()).send('SystemInfo.getProcessInfo');
  const pid = processes.processInfo.find(({ type }) => type === 'browser')!.id;
  /** Gives the track and between which seconds of it the next start may go on. */
  const kill = async () => {
    // Measured before the place is read, so that next to no time passes between reading the place
    // and the kill.
    const slowness = await writingTime(page);
    const begun = Date.now();
    const { track, second } = await placeHeard(page);
    process.kill(pid, 'SIGKILL');
    // The next browser uses the same profile, so this one must be gone first.
    await expect.poll(() => isRunning(pid)).toBe(false);
    const since = (Date.now() - begun) / 1000;
    // If the sound was at 100, writing took 0.2 seconds and the kill 0.5, the next start may lie
    // between 98.8 and 101.5.
    return { track, earliest: second - SECONDS_OFF - slowness, latest: second + since + SECONDS_OFF };
  };
  return { page, kill };
}

/** Seconds that it takes to write a few small files: next to nothing, but for a busy machine. */
const writingTime = (page: Page) =>
  page.evaluate(async () => {
    const begun = performance.now();
    const file = await (await navigator.storage.getDirectory()).getFileHandle('test', { create: true });
    for (let count = 0; count < 5; count += 1) {
      const writer = await file.createWritable();
      await writer.write('text');
      await writer.close();
    }
    return (performance.now() - begun) / 1000;
  });

/** The track and the second at which the sound itself is. */
const placeHeard = (page: Page) =>
  page.evaluate(() => {
    const { currentTime, src } = Reflect.get(window, 'sound') as HTMLMediaElement;
    return { track: Number(/(\d+)\.mp3/.exec(src)?.[1]), second: currentTime };
  });

/** Where the first stretch of listening began. */
const begun = async (page: Page) => {
  const stretch = await page.waitForFunction(
    () => (Reflect.get(window, 'appStore').getState() as RootState).player.currentListenData,
  );
  const { FileId, StartPosition } = (await stretch.jsonValue())!;
  return { track: FileId, second: StartPosition };
};

const controls = (page: Page) => page.getByRole('main');
const moves: readonly ((page: Page) => Promise<void>)[] = [
  (page) => controls(page).getByRole('button', { name: '30 Sekunden vorspringen' }).click(),
  (page) => controls(page).getByRole('slider').fill('9000'),
  (page) => controls(page).getByRole('button', { name: '30 Sekunden zurückspringen' }).click(),
];

for (const isPaused of [false, true])
  test(`a book goes on where it was ${isPaused ? 'moved to while it rested' : 'heard last'}, kill after kill`, async ({
    shop,
  }, info) => {
    test.setTimeout(600_000); // each kill starts a browser anew
    const first = await openBrowser(shop, info);
    await openWithBooks(first.page, shop, { 16: 'all' });
    await playFrom(first.page, 16, 30, 100);
    // The first kill must not come before a place has been saved, or there would be nothing to go
    // on from.
    await expect.poll(() => savedFile(first.page, 'places.json').catch(() => '')).not.toBe('');
    let heard = await first.kill();

    for (let count = 0; count < KILLS; count++) {
      const { page, kill } = await openBrowser(shop, info);
      await page.goto('/');
      await page.waitForFunction(() => 'appStore' in window);
      await openSection(page, 'Player');
      await resume(page, 16);
      const { track, second } = await begun(page);
      expect(track).toBe(heard.track);
      expect(second).toBeGreaterThanOrEqual(heard.earliest);
      expect(second).toBeLessThanOrEqual(heard.latest);

      // From 700 to 2230 milliseconds, so that the kills hit different moments of playing and
      // saving.
      await page.waitForTimeout(700 + 170 * count);
      if (isPaused) await controls(page).getByRole('button', { name: 'Anhalten' }).click();
      // A paused book is moved in each round, by the three moves in turn. A playing one is moved
      // in rounds 2, 5 and 8, which is the third move each time.
      if (isPaused || count % 3 === 2) {
        await moves[count % 3]!(page);
        await page.waitForTimeout(1500);
      }
      heard = await kill();
    }
  });

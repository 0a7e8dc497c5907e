/*
 * Runs the phone's shared checks in these browsers, and adds tests for the back button, for a page
 * restored from the history and for the files kept by the service worker. A check runs inside a
 * page of the shop, which first has to report that it is ready and then gets a real tap. The other
 * tests drive history, locks and caches directly and compare what the page reports.
 */
import { downloadChecks } from '../../phone/checks/downloads';
import { fileChecks } from '../../phone/checks/files';
import { mediaChecks } from '../../phone/checks/media';
import { startStore } from '../phone/store';
import { isKept } from '../shop';
import { expect, test } from './test';

/** Each browser has its own way of getting a sound to its place. */
const placeChecks = mediaChecks.filter(({ name }) => /\bplace\b/.test(name));

for (const { name, parts, see } of [...fileChecks, ...downloadChecks, ...placeChecks])
  test(name, async ({ tab, shop }) => {
    const store = await startStore();
    let result: unknown;
    // Each part runs in a newly loaded page and is handed what the part before returned,
    // `undefined` for the first. Nothing held in the page's memory lasts from one part to the
    // next, and only the last result is compared with `see`.
    for (const part of parts.keys()) {
      await tab.goto(`${shop.address}/phone/checks/page.html?store=${store.address}`);
      await expect.poll(() => tab.evaluate(() => 'ready' in document.body.dataset)).toBe(true);
      await tab.tap(50, 50);
      result = await tab.evaluate(([name, part, before]) => window.runCheck(name, part, before), [
        name,
        part,
        result,
      ] as const);
    }
    expect(result).toEqual(see);
    store.close();
  });

test('After one tap, four back presses in a row reach the app', async ({ tab, shop }) => {
  // Gives the history an entry before the page, so that a back press which the app missed would
  // leave the page and its title behind.
  await tab.goto(`${shop.address}/icons/app.svg`);
  await tab.goto(`${shop.address}/phone/checks/page.html`);
  await expect.poll(() => tab.evaluate(() => 'ready' in document.body.dataset)).toBe(true);
  await tab.evaluate(() => {
    // Adds one sign for each event, so the title counts them: after the third press it has to be
    // '<<<'. A lost or doubled event shows at once.
    window.phone.events.on('backButton', () => (document.title += '<'));
    document.title = '';
  });
  await tab.tap(50, 50);
  for (const presses of ['<', '<<', '<<<', '<<<<']) {
    await tab.pressBack();
    await expect.poll(() => tab.evaluate(() => document.title)).toBe(presses);
  }
});

test('A page that the browser had kept for the way back holds the phone again', async ({ tab, shop }) => {
  // Locks are listed for the whole origin, so the icon's page can also tell whether the app's page
  // still holds one.
  const holders = () => tab.evaluate(async () => (await navigator.locks.query()).held?.length);
  await tab.goto(shop.address);
  await expect.poll(holders).toBe(1);
  await tab.goto(`${shop.address}/icons/app.svg`);
  await expect.poll(holders).toBe(0);
  await tab.pressBack();
  await expect.poll(holders).toBe(1);
});

test('What the browser has thrown away of the app is kept again, however often it is asked for', async ({
  tab,
  shop,
}) => {
  await tab.goto(shop.address);
  await isKept(tab);
  const count = () =>
    tab.evaluate(async () => {
      // The answer stored under '/newest' has the name of the cache to be counted as its text.
      const cache = await caches.open((await (await caches.match('/newest'))?.text()) ?? '');
      // An address counts once, even if it is stored in several variants.
      return new Set((await cache.keys()).map(({ url }) => url)).size;
    });
  const files = await count();
  for (let round = 0; round < 3; round += 1) {
    await tab.evaluate(async () => {
      const { active, waiting } = (await navigator.serviceWorker.getRegistration())!;
      for (const name of await caches.keys()) await caches.delete(name);
      // The waits come after the messages, so the four go out at about 0, 0, 15 and 45 ms: some
      // meet a worker that is still busy with the one before.
      for (const ms of [0, 15, 30, 45]) {
        (waiting ?? active)!.postMessage('keep', []);
        await new Promise((resolve) => setTimeout(resolve, ms));
      }
    });
    await isKept(tab);
    expect(await count()).toBe(files);
  }
});

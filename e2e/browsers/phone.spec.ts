import { downloadChecks } from '../../phone/checks/downloads';
import { fileChecks } from '../../phone/checks/files';
import { mediaChecks } from '../../phone/checks/media';
import { startStore } from '../phone/store';
import { expect, test } from './test';

/** Each browser has its own way of getting a sound to its place. */
const placeChecks = mediaChecks.filter(({ name }) => /\bplace\b/.test(name));

for (const { name, parts, see } of [...fileChecks, ...downloadChecks, ...placeChecks])
  test(name, async ({ tab, shop }) => {
    const store = await startStore();
    let result: unknown;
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
  await tab.goto(`${shop.address}/icons/app.svg`);
  await tab.goto(`${shop.address}/phone/checks/page.html`);
  await expect.poll(() => tab.evaluate(() => 'ready' in document.body.dataset)).toBe(true);
  await tab.evaluate(() => {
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
  const holders = () => tab.evaluate(async () => (await navigator.locks.query()).held?.length);
  await tab.goto(shop.address);
  await expect.poll(holders).toBe(1);
  await tab.goto(`${shop.address}/icons/app.svg`);
  await expect.poll(holders).toBe(0);
  await tab.pressBack();
  await expect.poll(holders).toBe(1);
});

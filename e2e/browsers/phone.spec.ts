import { downloadChecks } from '../../phone/checks/downloads';
import { fileChecks } from '../../phone/checks/files';
import { startStore } from '../phone/store';
import { expect, test } from './test';

for (const { name, parts, see } of [...fileChecks, ...downloadChecks])
  test(name, async ({ tab, shop }) => {
    const store = await startStore();
    let result: unknown;
    for (const part of parts.keys()) {
      await tab.goto(`${shop.address}/phone/checks/page.html?store=${store.address}`);
      await expect.poll(() => tab.evaluate(() => 'ready' in document.body.dataset)).toBe(true);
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

test('A sound begins where it was told to, and moves on', async ({ tab, shop }) => {
  await tab.goto(`${shop.address}/phone/checks/page.html`);
  await expect.poll(() => tab.evaluate(() => 'ready' in document.body.dataset)).toBe(true);
  await tab.tap(50, 50);
  for (const second of [300, 600, 900, 1200]) {
    await tab.evaluate(
      ([source, second]) => {
        const nothing = () => {};
        const media = window.phone.media.create(source, nothing, nothing, nothing);
        media.play({ playWhileLocked: true, initialSeekMs: second * 1000 });
        Object.assign(window, { heard: () => media._position - second });
      },
      [`${shop.address}/media/streams/episode-8002.mp3`, second] as const,
    );
    const heard = () => tab.evaluate(() => (Reflect.get(window, 'heard') as () => number)());
    await expect.poll(heard).toBeGreaterThan(1);
    expect(await heard()).toBeLessThan(60);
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

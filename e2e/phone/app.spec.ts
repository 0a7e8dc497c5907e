import type { Page } from '@playwright/test';
import { expect, ready, test } from './test';

test('Both who wait for a back press are called before anything is drawn anew', async ({
  page,
  openPhone,
}) => {
  await openPhone(page);
  await page.evaluate(() => {
    const { dataset } = document.body;
    window.phone.events.on('backButton', () => queueMicrotask(() => (dataset.drawn = 'yes'))); // as a toolkit does
    window.phone.events.on('backButton', () => (dataset.second = dataset.drawn ?? 'not drawn'));
  });
  await page.goBack();
  await expect(page.locator('body')).toHaveAttribute('data-second', 'not drawn');
  await expect(page.locator('body')).toHaveAttribute('data-drawn', 'yes');
});

test('Two quick back presses both reach a page that is busy', async ({ page, context, openPhone }) => {
  await openPhone(page);
  await page.evaluate(() => {
    window.phone.events.on('backButton', () => (document.title += '<'));
    document.title = '';
  });
  await page.mouse.click(50, 50);
  const browser = await context.newCDPSession(page);
  const { currentIndex, entries } = await browser.send('Page.getNavigationHistory');
  const busy = page.evaluate(() => {
    for (const begun = performance.now(); performance.now() - begun < 300;);
  });
  for (const steps of [1, 2])
    await browser.send('Page.navigateToHistoryEntry', { entryId: entries[currentIndex - steps]!.id });
  await busy;
  await expect(page).toHaveTitle('<<');
});

test('A store that answers counts more than what the browser says of the net', async ({
  page,
  context,
  openPhone,
}) => {
  await openPhone(page);
  const type = () => page.evaluate(() => window.phone.network.type);
  expect(await type()).toBe('wifi');
  await context.setOffline(true);
  await expect.poll(type).toBe('none');
  await context.setOffline(false);
  await expect.poll(type).toBe('wifi');

  // as on a computer with nothing but its own loopback
  const browser = await context.newCDPSession(page);
  const state = { offline: true, latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
  await browser.send('Network.overrideNetworkState', state);
  expect(await page.evaluate(() => navigator.onLine)).toBe(false);
  await expect.poll(type).toBe('wifi');
});

test('A shortcut on the home screen is followed once, not again after a reload', async ({
  page,
  openPhone,
}) => {
  const presses = (page: Page) =>
    page.evaluate(async () => {
      const types: string[] = [];
      window.phone.quickActions.onPress((type) => types.push(type));
      await new Promise((resolve) => setTimeout(resolve, 200));
      return types;
    });
  await openPhone(page, { action: 'play' });
  expect(await presses(page)).toEqual(['play']);
  await page.reload();
  await ready(page);
  expect(await presses(page)).toEqual([]);
});

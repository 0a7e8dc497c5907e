import type { Page } from '@playwright/test';
import { bookOf, button, enter } from './listener';
import { expect, isKept, openSection, savedFile, send, test } from './shop';

test.use({ locale: 'de-DE' });

const isDrawn = (page: Page, name: string) =>
  bookOf(page, name)
    .locator('img')
    .evaluate((cover: HTMLImageElement) => cover.complete && cover.naturalWidth > 0);

test('covers are there without a network, and only a new one is fetched', async ({ page, shop }) => {
  await enter(page);
  await openSection(page, 'Bibliothek');
  const stored = async () => (await savedFile(page, 'books.json')).match(/"ilp":/g)?.length;
  await expect.poll(stored, { timeout: 20_000 }).toBe(15); // the store has none for one of the 16

  await isKept(page);
  shop.stop();
  await page.reload();
  await openSection(page, 'Bibliothek');
  for (const name of ['1001 Brotkrumen', 'Die Tochter des Glockengießers'])
    await expect.poll(() => isDrawn(page, name)).toBe(true);
  await bookOf(page, '1001 Brotkrumen').getByRole('button').first().click();
  const tint = () =>
    page.evaluate(() => document.documentElement.style.getPropertyValue('--detail-bg-color'));
  await expect.poll(tint).toMatch(/^rgb/);
  await button(page, 'Zurück').click();

  await shop.restart();
  const fetched: string[] = [];
  page.on('request', (request) => {
    const { pathname } = new URL(request.url());
    const isMissing = pathname.startsWith('/media/covers/14.');
    if (pathname.startsWith('/media/covers/') && !isMissing) fetched.push(pathname);
  });
  const refresh = async () => {
    await send(page, 'NOTIFICATION_UNSET');
    await button(page, 'Menü').click();
    await button(page, 'Bibliothek aktualisieren').click();
    await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  };
  await refresh();
  const source = () => bookOf(page, '1001 Brotkrumen').locator('img').getAttribute('src');
  const before = await source();
  await shop.control('PATCH', 'books/7', { ImageUrl: '/media/covers/1.jpg' });
  await refresh();
  await expect.poll(source).not.toBe(before);
  await expect.poll(() => isDrawn(page, '1001 Brotkrumen')).toBe(true);
  expect(fetched).toEqual(['/media/covers/1.jpg']);
});

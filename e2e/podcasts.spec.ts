/*
 * A podcast is followed from the catalogue and left again, with the page, the requests the shop
 * received and podcasts.json as witnesses. The synchronization is held in between, which makes the
 * moment visible when the library does not know the podcast yet. At the end the shop is stopped
 * and the page reloaded, so the library shown then has to come from what the page kept.
 */
import type { Page } from '@playwright/test';
import { button, enter } from './listener';
import { expect, isKept, openSection, savedFile, test } from './shop';

test.use({ locale: 'de-DE', viewport: { width: 390, height: 844 } });

/** The podcasts of the library, by their ids. */
const followed = (page: Page): Promise<readonly number[]> =>
  page.evaluate(() => {
    // The ids are sorted as numbers, since a plain sort() compares text and would put 12 before 7.
    const { library } = Reflect.get(window, 'appStore').getState();
    return library.podcasts
      .map((podcast: { readonly Id: number }) => podcast.Id)
      .sort((one: number, other: number) => one - other);
  });

const areSaved = (page: Page, count: number) =>
  expect(async () => {
    // Reading and parsing sit inside the retried block, so a file that is not written yet is
    // simply read again.
    expect(JSON.parse(await savedFile(page, 'podcasts.json'))).toHaveLength(count);
  }).toPass();

test('a podcast found in the catalogue is followed at once, and is gone for good when it was left', async ({
  page,
  shop,
}) => {
  await enter(page);
  await openSection(page, 'Katalog');
  await button(page, 'Podcasts').click();
  await expect(page.locator('.shelf-title')).toHaveText(['Wissen', 'Alltag', 'Natur']);
  await page
    .getByRole('listitem')
    .filter({ hasText: /^Natur$/ })
    .click();
  let isCut = true;
  // The handler looks at isCut at the moment of a request, so setting it to false later lets the
  // next request for the cover through.
  await page.route('**/podcast-covers/9.jpg', (route) => (isCut ? route.abort() : route.continue()));
  await button(page, /Slow Weather Gazette/).click();
  const cover = page.locator('.podcast-top img');
  await expect(cover).toHaveClass('missing');
  isCut = false;

  // The rule has to stand before the podcast is followed, or the synchronization could be over
  // before the waiting state is seen.
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await button(page, 'Podcast abonnieren').click();
  await expect(page.getByText('38 neue Episoden')).toBeVisible();
  expect(await shop.received('/Podcast/9', 'POST')).toHaveLength(1);
  await expect(cover).not.toHaveClass('missing');
  await button(page, 'Zu deiner Bibliothek').click();
  await expect(page.getByRole('main').getByRole('status')).toBeVisible(); // the library has not heard of it yet
  await shop.control('POST', `rules/${id}/release`, {});
  const title = page.getByRole('main').getByRole('heading', { level: 1 });
  await expect(title).toHaveText('Slow Weather Gazette');
  await expect(button(page, /^Detail der Episode öffnen 50\./)).toBeVisible();
  await areSaved(page, 4);

  await button(page, 'Menü').click();
  await button(page, 'Podcast abbestellen').click();
  await button(page, /^Podcast abbestellen/).click();
  const section = page.getByRole('banner').getByRole('heading');
  await expect(section).toHaveText('Bibliothek');
  await areSaved(page, 3);
  await isKept(page);
  shop.stop();
  await page.reload();
  await expect(section).toHaveText('Bibliothek');
  await expect.poll(() => followed(page)).toEqual([7, 8, 12]);
});

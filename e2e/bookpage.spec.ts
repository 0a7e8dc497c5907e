/*
 * Tests a title's page in the catalogue: stepping between titles, paying by card, spending a
 * credit and playing the sample. Each test enters the shop and opens a title by sending the action
 * that selects it. From there it works through the page, the payment frame or further actions, and
 * checks the outcome in alerts, focus, scroll position or app state. Counting the requests at the
 * store shows that nothing was bought or loaded twice.
 */
import type { Page } from '@playwright/test';
import { button, enter } from './listener';
import { doubleTap, expect, openSection, send, test, type Shop } from './shop';

test.use({ locale: 'de-DE' });

/** Opens a title's page as any list of the catalogue does. */
async function openOffer(page: Page, bookId: number, name: string) {
  await send(page, 'CATALOG_SET_SELECTED_BOOK', { bookId, name });
  await expect(page.getByRole('heading', { name, level: 1 })).toBeVisible();
  await expect(button(page, 'Mit Freunden teilen')).toBeVisible();
}
const back = (page: Page) => button(page, 'Zurück').click();
/**
 * The article scrolls, not the window, so its own scrollTop tells the place.
 */
const place = (page: Page) => page.locator('main > article').evaluate(({ scrollTop }) => scrollTop);
const sampleOf = (page: Page) =>
  page.evaluate(() => {
    const { player } = Reflect.get(window, 'appStore').getState();
    return { id: player.sampleId, position: player.samplePosition };
  });
/**
 * Counts the requests for book 17, its reviews and book 11, in that order. Three ones mean that
 * stepping back loaded nothing again.
 */
const asked = async (shop: Shop) =>
  (await Promise.all(['/Book/17', '/Review/17', '/Book/11'].map((path) => shop.received(path)))).map(
    ({ length }) => length,
  );

test('a step back shows the page of a book at its place, without asking for it again', async ({
  page,
  shop,
}) => {
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  await page.getByRole('heading', { name: 'Kunden kaufen auch' }).scrollIntoViewIfNeeded();
  const cover = button(page, /Tangwald: Erstes Licht$/);
  await cover.scrollIntoViewIfNeeded();
  // Taken only after the last scrolling, since this is the place that the step back has to
  // restore.
  const left = await place(page);
  await expect(page.locator('.header-title')).toHaveText('Tangwald: Dritter Ruf');
  await cover.click();
  await expect(page.getByRole('heading', { name: 'Tangwald: Erstes Licht', level: 1 })).toBeVisible();
  await expect.poll(() => place(page)).toBe(0);
  await expect(button(page, 'Zurück')).toBeFocused(); // here too, where one page of a book follows another
  await back(page);
  // A precision of -1 allows a difference of less than 5 pixels, for instance 1204 where 1200 was
  // left.
  await expect.poll(() => place(page)).toBeCloseTo(left, -1);
  await expect(page.locator('.header-title')).toHaveText('Tangwald: Dritter Ruf');
  expect(await asked(shop)).toEqual([1, 1, 1]);
});

test('a title that is paid by card stands in the library soon', async ({ page, shop }) => {
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  // The second tap must not start another order; the count of one purchase request below proves
  // it.
  await doubleTap(button(page, /9,99/));
  await expect(page.getByRole('dialog', { name: 'Tangwald: Dritter Ruf' })).toBeVisible();
  await page.frameLocator('iframe').getByText('Bezahlen').click();
  await expect(page.getByRole('alert')).toHaveText('Bestellung erfolgreich');
  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(page.locator('.offer-links').getByRole('button')).toHaveText(['Mit Freunden teilen']);
  expect(await shop.received('/MobilePurchase')).toHaveLength(1);
  await button(page, 'Zu deiner Bibliothek').click();
  await expect(page.locator('.book-play')).toBeVisible();
  await expect(button(page, 'Zurück')).toBeFocused();
});

test('who pays with the keyboard stands at the way to the title afterwards', async ({ page }) => {
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  await button(page, /9,99/).press('Enter');
  await page.frameLocator('iframe').getByText('Bezahlen').press('Enter');
  // The focus was inside the frame, which goes away after the payment, so the app has to place it
  // anew or keyboard users would lose their position.
  await expect(button(page, 'Zu deiner Bibliothek')).toBeFocused();
});

test('a payment that the app never heard of is not asked for twice, and the library tells how it ended', async ({
  page,
  shop,
}) => {
  // Loses the page that follows the payment, so the app cannot learn the outcome from the frame.
  await shop.control('POST', 'rules', { match: { path: '/pay/done*' }, drop: true, times: 0 });
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  await button(page, /9,99/).click();
  await page.frameLocator('iframe').getByText('Bezahlen').click();
  // Goes back only after the payment has tried to report its end; leaving earlier would test an
  // abandoned payment instead.
  await expect.poll(() => shop.received('/pay/done*')).not.toHaveLength(0);
  await button(page, 'Zurück zur App').click();
  await expect(page.getByRole('alert')).toHaveText(/^Unterbrochen/);
  // While the outcome is open the price button stays disabled, so the title cannot be ordered a
  // second time.
  await expect(button(page, /9,99/)).toBeDisabled();
  await expect(button(page, 'Zu deiner Bibliothek')).toBeVisible();
  // The alert changes without another tap; the success has to come from elsewhere than the lost
  // page.
  await expect(page.getByRole('alert')).toHaveText('Bestellung erfolgreich');
  expect(await shop.received('/MobilePurchase')).toHaveLength(1);
});

test('a payment at another host ends as soon as it has led back', async ({ page, context }) => {
  const bank = 'https://bank.test/';
  // Stands in for the bank with a page that goes straight to the address behind the # of its own.
  // The route is set on the context and so also covers a further window.
  await context.route(`${bank}**`, (route) =>
    route.fulfill({ contentType: 'text/html', body: '<script>location = location.hash.slice(1)</script>' }),
  );
  // Lets the store create a real order and swaps only its StartUrl. The store's SuccessUrl travels
  // behind the # and leads the bank's page back.
  await page.route('**/MobilePurchase*', async (route) => {
    const response = await route.fetch();
    const order = await response.json();
    await route.fulfill({ response, json: { ...order, StartUrl: `${bank}#${order.SuccessUrl}` } });
  });
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  await button(page, /9,99/).click();
  await expect(page.getByRole('alert')).toHaveText('Bestellung erfolgreich');
  // Any window that the payment may have opened must be closed again, leaving the app's own page.
  await expect.poll(() => context.pages()).toHaveLength(1);
});

test('no credit is spent on another title than the one that was asked about', async ({ page, shop }) => {
  await enter(page);
  await openOffer(page, 19, 'Grundkurs Gelassenheit für Ungeduldige');
  // Asks about book 12 while the page shows book 19, so a mix-up of the two would become visible.
  await send(page, 'OPEN_EXCHANGE_FOR_CREDIT', { bookId: 12 });
  await expect(page.getByRole('dialog')).toContainText('Tangwald: Zweite Flut');
  // Feeds the app an answer without books. The question then no longer holds, and the dialog has
  // to go without a purchase.
  await send(page, 'SYNCHRONIZATION_SUCCESS', { Fetch: { Books: [] } }); // the store has taken it back
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await shop.received('/Purchase')).toHaveLength(0);
});

test('a double tap spends one credit and does not reach what lies behind the dialog', async ({
  page,
  shop,
}) => {
  await enter(page);
  await openOffer(page, 19, 'Grundkurs Gelassenheit für Ungeduldige');
  await send(page, 'OPEN_EXCHANGE_FOR_CREDIT', { bookId: 19 });
  // Returns a handle and not a copy: the listener goes on filling the same array in the page, and
  // `jsonValue` reads it after the taps.
  const reached = await page.evaluateHandle(() => {
    const taps: number[] = [];
    document.body.addEventListener('click', ({ detail, target }) => {
      // Notes only clicks that land outside a dialog, such as a second tap that falls through once
      // the dialog has closed.
      if (target instanceof Element && !target.closest('dialog')) taps.push(detail);
    });
    return taps;
  });
  await doubleTap(page.getByRole('dialog').locator('.dialog-body').getByRole('button'));
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(page.getByRole('alert')).toHaveText('Erfolgreich eingetauscht');
  expect(await reached.jsonValue()).toEqual([]);
  expect(await shop.received('/Purchase')).toHaveLength(1);
});

test('a sample goes on where its slider was let go, and ends with the page', async ({ page }) => {
  await enter(page);
  await openOffer(page, 17, 'Tangwald: Dritter Ruf');
  await button(page, 'Hörprobe abspielen').click();
  const times = page.locator('.slider-times');
  await expect(times).toContainText('00:30');
  const { x, y, width, height } = (await page.locator('.slider-line').boundingBox())!;
  // Two thirds of a sample of 30 seconds is second 20. The position must then pass 20, which shows
  // that it plays on and has not merely jumped.
  await page.mouse.click(x + width * (2 / 3), y + height / 2);
  await expect.poll(async () => (await sampleOf(page)).position).toBeGreaterThan(20);
  await expect(times).toContainText(/^00:2\d/);
  await openSection(page, 'Bibliothek');
  // Leaving the page has to clear the sample as well as its position, not just pause it.
  await expect.poll(() => sampleOf(page)).toEqual({ id: null, position: 0 });
});

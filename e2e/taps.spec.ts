/*
 * Checks what the second of two quick taps or key presses does once the first has changed the page
 * beneath it. `tapTwice` sends both taps to one point of the screen, so the second hits whatever
 * lies there by then. Some tests want the second tap to do nothing, as where it would buy, stop or
 * delete; others want both to count. `isHurried` keeps the fixture from adding `takeTime`, so the
 * taps come as quickly as they are sent here.
 */
import type { Locator, Page } from '@playwright/test';
import type { AppStore } from '../app/store';
import { openWithBooks } from './downloaded';
import { book, bookOf, button, enter, openSettings, openStorage } from './listener';
import { expect, openSection, send, signIn, test } from './shop';

test.use({ locale: 'de-DE', hasTouch: true, isHurried: true });

type Hand = 'touchscreen' | 'mouse';
const hands: readonly Hand[] = ['touchscreen', 'mouse'];

/**
 * The source text of `read` is run in the page, so it can use its argument and the page's globals
 * but no variable of the test. Just its result is copied out.
 */
const stateOf = <T>(page: Page, read: (state: ReturnType<AppStore['getState']>) => T) =>
  page.evaluate(`(${String(read)})(appStore.getState())`) as Promise<T>;

/** Both taps are on their way before the page could answer the first. */
async function tapTwice(page: Page, hand: Hand, control: Locator) {
  await page.waitForTimeout(600); // whatever was tapped before has nothing to do with it
  // Measured once, before the first tap. A locator's own click would look for the control again
  // and wait for it, and so miss whatever has taken its place.
  const { x, y, width, height } = (await control.boundingBox())!;
  const place = [x + width / 2, y + height / 2] as const;
  const tap = () => (hand === 'mouse' ? page.mouse.click(...place) : page.touchscreen.tap(...place));
  // Not awaited here, so that the second tap starts 150 ms after the first was sent, even if the
  // first has not been dealt with yet.
  const first = tap();
  await page.waitForTimeout(150);
  await Promise.all([first, tap()]);
  await page.waitForTimeout(600);
}

for (const hand of hands)
  test(`a double tap presses nothing on the page that it opens (${hand})`, async ({ page, shop }) => {
    await enter(page);
    await openSection(page, 'Katalog');
    const cover = page.locator('.shelf-cover').filter({ hasText: 'Das goldene Uhrwerk' });
    await cover.click();
    const offer = button(page, /aufen für/).first();
    // The book is opened once just to learn where its purchase button lies; the cover is then
    // scrolled to that height, so that a second tap on it would land on the button.
    const target = (await offer.boundingBox())!;
    await button(page, 'Zurück').click();
    await expect(page.locator('main > article')).not.toHaveClass(/no-scroll/);
    // Whole pixels, since the two heights are compared exactly below.
    const middle = ({ y, height }: { y: number; height: number }) => Math.round(y + height / 2);
    await expect(async () => {
      await cover.hover(); // which may scroll
      // With the cover's middle at 500 and the button's at 320 the wheel turns by 180, which moves
      // the cover up to 320. The mouse has to be over the list for this, hence the hover.
      await page.mouse.wheel(0, middle((await cover.boundingBox())!) - middle(target));
      await page.waitForTimeout(200);
      expect(middle((await cover.boundingBox())!)).toBe(middle(target)); // it lies where the price will
    }).toPass();

    await tapTwice(page, hand, cover);
    await expect(offer).toBeEnabled();
    await expect(page.locator('iframe, dialog')).toHaveCount(0);
    expect(await shop.received('/MobilePurchase')).toEqual([]);
  });

for (const hand of hands)
  test(`two quick taps on one and the same button count twice (${hand})`, async ({ page, shop }) => {
    await openWithBooks(page, shop, { 3: 'all' });
    await send(page, 'OPEN_SPEED');
    await tapTwice(page, hand, button(page, 'Schneller'));
    await expect(page.getByRole('dialog')).toContainText('1.2');
    await send(page, 'HIDE_MODAL');

    // Two pages deep, so that it takes two steps back to have no subsection left; a single counted
    // tap would not get there.
    for (const subsection of ['CLUB_DETAIL', 'PLUS_DETAIL'])
      await send(page, 'NAVIGATE_TO_SUBSECTION', { section: 'CATALOG', subsection });
    await tapTwice(page, hand, button(page, 'Zurück'));
    expect(await stateOf(page, ({ navigation }) => navigation.subsection ?? null)).toBe(null);
  });

test('a key that is pressed twice or held does not leave the page that it has opened', async ({ page }) => {
  await enter(page);
  await openSection(page, 'Katalog');
  const cover = page.locator('.shelf-cover').first().getByRole('button').first();
  // With 0 the key is let go and pressed again at once. With 700 it stays down, so the second
  // `down` reaches the page as the repeat of a held key.
  for (const pause of [0, 700]) {
    await page.waitForTimeout(600);
    await cover.focus();
    await page.keyboard.down('Enter');
    await expect(button(page, 'Zurück')).toBeFocused();
    await page.waitForTimeout(pause);
    if (!pause) await page.keyboard.up('Enter');
    await page.keyboard.down('Enter');
    await page.keyboard.up('Enter');
    await page.waitForTimeout(600);
    await expect(button(page, 'Zurück')).toBeFocused();
    // After the pause a deliberate press does work. It also leads back to the covers for the next
    // round.
    await page.keyboard.press('Enter');
    await expect(button(page, 'Zurück')).toHaveCount(0);
  }
});

test('a double tap that begins a download does not offer to stop it', async ({ page, shop }) => {
  // The held answers keep the download unfinished, so its progress bar stays there to be tapped.
  await shop.control('POST', 'rules', { match: { path: '/File/*' }, hold: true });
  await enter(page);
  await bookOf(page, book.brot).getByRole('button', { name: 'Details' }).click();
  await tapTwice(page, 'touchscreen', button(page, 'Herunterladen'));
  await expect(page.getByRole('progressbar')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // A single later tap does offer to stop, so the button was not simply dead.
  await page.getByRole('progressbar').click();
  await expect(button(page, 'Download anhalten')).toBeVisible();
});

test('a double tap does not delete what a second tap has to confirm', async ({ page, shop }) => {
  await openWithBooks(page, shop, { 7: 'all' });
  await signIn(page);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await openSettings(page);
  await button(page, 'Wartung anzeigen').click();
  const reset = button(page, 'App zurücksetzen');
  // `tapTwice` works with bare coordinates and does not scroll, so the button has to be in view
  // already.
  await reset.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await tapTwice(page, 'touchscreen', reset);
  await expect(button(page, 'Zurücksetzen der App bestätigen')).toBeVisible();

  await openStorage(page);
  await tapTwice(page, 'touchscreen', button(page, 'Hörbuch löschen'));
  await expect(button(page, 'Bestätigen')).toBeVisible();

  await openSection(page, 'Bibliothek');
  await button(page, `Anhören ${book.brot}`).click();
  await button(page, 'Zum Player').click();
  await button(page, 'Lesezeichenmenü öffnen').click();
  await button(page, 'Lesezeichen hinzufügen').click();
  await button(page, 'Lesezeichenmenü öffnen').click();
  await button(page, 'Lesezeichen (1)').click();
  await page.getByRole('radio').click();
  await tapTwice(page, 'touchscreen', button(page, 'Löschen'));
  // The bookmark's entry is still there, so the second tap has not confirmed its deletion.
  await expect(page.getByRole('radio')).toBeVisible();
  await button(page, 'Lesezeichenmenü schließen').click();

  await openSection(page, 'Bibliothek');
  await bookOf(page, book.brot).getByRole('button', { name: 'Details' }).click();
  await button(page, 'Menü zum Löschen der Titel öffnen').click();
  await tapTwice(page, 'touchscreen', button(page, /^Alles löschen/));
  await button(page, /noch einmal/).click();
  await expect(button(page, 'Herunterladen')).toBeVisible();
});

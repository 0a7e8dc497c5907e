/*
 * Checks the frame around the pages: the header, the foot with its sections, scrolling, the back
 * key, dialogs, focus, notices and the panel shown after a failure. Many steps send actions
 * straight to the app, so that a state can be reached without the taps that lead to it. Scrolling
 * tests first make the pages long and then compare the rounded scroll position of the article.
 * That position may be read only once the page has settled, so the helpers wait for it.
 */
import type { Page } from '@playwright/test';
import { expect, openSection, savedFile, send, test } from './shop';

test.use({ locale: 'de-DE' });

const footer = (page: Page) => page.getByRole('contentinfo');
const title = (page: Page) => page.locator('header').getByRole('heading');
/**
 * The scroll position can be a fraction, so it is rounded before the tests compare it with whole
 * numbers.
 */
const place = (page: Page) => page.locator('article').evaluate(({ scrollTop }) => Math.round(scrollTop));

async function open(page: Page) {
  await page.goto('/');
  await expect(title(page)).toBeVisible();
}
/** With pages long enough to scroll; a wheel does not move one on which nothing is written. */
async function openLong(page: Page) {
  await open(page);
  // The style is lost with a new document, so it is added after the page has opened, and a reload
  // would need it again.
  await page.addStyleTag({
    content: '.page { min-height: 4000px !important } .page::after { content: "…" }',
  });
}
/** As with a finger: a page that has just come does not move yet. */
async function scrollTo(page: Page, top: number) {
  await expect(page.locator('article')).not.toHaveClass(/no-scroll/);
  // The wheel acts on what lies under the mouse, which therefore has to be over the article first.
  await page.locator('article').hover();
  // The wheel takes a distance, not a target: going from 600 to 300 sends -300.
  await page.mouse.wheel(0, top - (await place(page)));
  await expect.poll(() => place(page)).toBe(top);
  await page.evaluate(() => new Promise(requestAnimationFrame)); // the page hears of it when it is drawn next
}
/**
 * Two steps: the first changes the tab, the second asks for the place that was kept for it.
 */
const openTab = async (page: Page, type: string) => {
  await send(page, 'ACCOUNT_SET_TAB', { type });
  await send(page, 'SCROLL_BACK_TO', { tabType: type });
};

test('the foot of the page leads to every section, and the app starts where it was killed', async ({
  page,
  context,
}) => {
  await open(page);
  const buttons = footer(page).getByRole('button');
  await expect(buttons).toHaveText(['Bibliothek', 'Katalog', 'Player', 'Downloader', 'Konto']);
  for (const name of ['Katalog', 'Downloader', 'Konto', 'Bibliothek', 'Player']) {
    await openSection(page, name);
    await expect(footer(page).locator('[aria-current]')).toHaveText(name);
    // The player is the one section whose heading differs from the text of its button.
    await expect(title(page)).toHaveText(name === 'Player' ? 'Hörbücher - Kestrova' : name);
    await expect(title(page)).toBeFocused();
  }
  // The section has to be written down before the page is closed, because closing it gives the app
  // no beforeunload event to save in.
  await expect.poll(() => savedFile(page, 'settings.json')).toContain('"lastSection":"PLAYER"');
  await page.close({ runBeforeUnload: false });

  const again = await context.newPage();
  await open(again);
  await expect(footer(again).locator('[aria-current]')).toHaveText('Player');

  await send(again, 'ENTER_KIDS_MODE');
  await send(again, 'NOTIFICATION_SET', { type: 'INFO', title: 'Hallo' });
  await expect(footer(again).getByRole('button')).toHaveText(['Bibliothek', 'Player', 'Konto']);
  // A notice was sent just before, so this shows that kids mode keeps it from being drawn.
  await expect(again.getByRole('alert')).toHaveCount(0);
});

test('the keyboard reaches the sections without a way through the page', async ({ page }) => {
  await open(page);
  await title(page).focus();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Zu den Bereichen' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(footer(page).getByRole('button', { name: 'Bibliothek' })).toBeFocused();

  // On a wide screen the foot comes before the title in the order of focus, so one step back
  // reaches its last button.
  await page.setViewportSize({ width: 1280, height: 800 });
  await title(page).focus();
  await page.keyboard.press('Shift+Tab');
  await expect(footer(page).getByRole('button', { name: 'Konto' })).toBeFocused();
});

// French stands for a language the app does not speak, and it is expected to fall back to German.
for (const [locale, library] of [
  ['fr-FR', 'Bibliothek'],
  ['en-GB', 'Library'],
])
  test.describe(`with a browser in ${locale}`, () => {
    // The locale is set inside a describe block so that it holds for this round of the loop only.
    test.use({ locale });
    test(`the first start speaks of the ${library}`, async ({ page }) => {
      await open(page);
      await expect(title(page)).toHaveText(library!);
    });
  });

test('titles stay centred beside one button and whole in large type', async ({ page }) => {
  await page.addInitScript(() =>
    document.addEventListener('readystatechange', () => {
      document.documentElement.style.fontSize = '130%';
    }),
  );
  await open(page);
  // 130% of the browser's usual 16 pixels is 20.8, which proves that the large type is really in
  // force before anything is measured.
  expect(await page.evaluate(() => getComputedStyle(document.documentElement).fontSize)).toBe('20.8px');
  await send(page, 'NAVIGATE_TO_SUBSECTION', { section: 'ACCOUNT', subsection: 'STORAGE' });
  await expect(page.locator('header').getByRole('button')).toHaveCount(1);
  const { x, width } = (await title(page).boundingBox())!;
  // 195 is the middle of a page 390 pixels wide. A precision of 0 allows less than half a pixel of
  // difference.
  expect(x + width / 2).toBeCloseTo(195, 0);

  const cut = await footer(page)
    .locator('.footer-button-title')
    .evaluateAll((titles) => {
      // A title counts as cut when it starts before its left neighbour ends or runs past the
      // window. If one ends at 80 and the next starts at 78, that is one. The first has no
      // neighbour and is measured against 0.
      const boxes = titles.map((title) => title.getBoundingClientRect());
      return boxes.filter(
        ({ left, right }, index) => left < (boxes[index - 1]?.right ?? 0) || right > innerWidth,
      ).length;
    });
  expect(cut).toBe(0);

  await send(page, 'KIDS_MODE_ASK_PIN_SETUP');
  const close = page.getByRole('dialog').getByRole('button', { name: /schließen/ });
  expect((await close.boundingBox())!.width).toBeGreaterThanOrEqual(44);
});

test('every page keeps its place until its button is tapped again', async ({ page }) => {
  await openLong(page);
  await openSection(page, 'Konto');
  await openTab(page, 'SETTINGS');
  await scrollTo(page, 600);

  await openTab(page, 'MESSAGES');
  // A tab opened for the first time starts at the top and does not take over the 600 of the one
  // before.
  await expect.poll(() => place(page)).toBe(0);
  await openTab(page, 'SETTINGS');
  await expect.poll(() => place(page)).toBe(600);
  await openSection(page, 'Katalog');
  await expect.poll(() => place(page)).toBe(0);
  await openSection(page, 'Konto');
  await expect.poll(() => place(page)).toBe(600);

  // what the library does meanwhile moves nothing here
  await expect(page.locator('article')).not.toHaveClass(/no-scroll/);
  await send(page, 'LIBRARY_FILTER_CHANGE', { type: 'D' });
  await send(page, 'SYNCHRONIZATION_SUCCESS', { Fetch: { Books: [] } });
  // This names the library while the account is shown, so the open page must stay where it is.
  await send(page, 'SCROLL_TO_TOP', { section: 'LIBRARY' });
  // Once the notice is there, the synchronization has been dealt with, and a single reading of the
  // place is enough.
  await expect(page.getByRole('alert')).toHaveText('Bibliothek synchronisiert');
  expect(await place(page)).toBe(600);

  // although the library is still being taken over, a tap counts
  await openSection(page, 'Konto');
  // The section was open already, so this tap sends the page to the top instead of bringing back
  // 600.
  await expect.poll(() => place(page)).toBe(0);
  await openSection(page, 'Katalog');
  await openSection(page, 'Konto');
  await expect(title(page)).toHaveText('Konto');
  // The top has replaced 600 as the kept place, even after a visit to another section.
  expect(await place(page)).toBe(0);
});

test('the back key closes a dialog first, then goes back, then to the top', async ({ page }) => {
  await openLong(page);
  await page.locator('article').click({ position: { x: 5, y: 5 } }); // a page that was never touched has no back key
  await send(page, 'NAVIGATE_TO_SECTION', { section: 'CATALOG' });
  await scrollTo(page, 600);
  await send(page, 'NAVIGATE_TO_SUBSECTION', { section: 'CATALOG', subsection: 'CLUB_DETAIL' });
  await expect.poll(() => place(page)).toBe(0);
  await scrollTo(page, 300);
  await send(page, 'OPEN_SPEED');
  await expect(page.getByRole('dialog')).toBeVisible();

  // The first step back is used up by the dialog, and the page under it stays at 300.
  await page.goBack();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(await place(page)).toBe(300);
  await page.goBack();
  // The second step leaves the subsection and brings back the place where the section was left.
  await expect.poll(() => place(page)).toBe(600);
  await page.goBack();
  await expect.poll(() => place(page)).toBe(0);
});

test('in every section the back key is for what lies above the page', async ({ page }) => {
  await openLong(page);
  await page.locator('article').click({ position: { x: 5, y: 5 } });
  for (const section of ['LIBRARY', 'CATALOG', 'PLAYER', 'DOWNLOADER', 'ACCOUNT']) {
    await send(page, 'NAVIGATE_TO_SECTION', { section });
    await scrollTo(page, 300);
    for (const opening of ['OPEN_SPEED', 'MENU_SET_IS_OPEN']) {
      await send(page, opening, { isOpen: true });
      await expect(page.getByRole('dialog')).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('dialog')).toHaveCount(0);
      // The message names the section and the action, as the same check runs ten times.
      expect(await place(page), `${section} ${opening}`).toBe(300);
    }
  }
});

test('a dialog holds the focus and gives it back', async ({ page }) => {
  await open(page);
  const opener = footer(page).getByRole('button', { name: 'Katalog' });
  await opener.focus();
  await send(page, 'OPEN_TIMER');
  const dialog = page.getByRole('dialog');
  await expect(dialog).toBeFocused();
  // Two steps forward and two back try the way out at both ends. The locator looks inside the
  // dialog, so focus on the page behind it would give a count of 0.
  for (const key of ['Tab', 'Tab', 'Shift+Tab', 'Shift+Tab']) {
    await page.keyboard.press(key);
    await expect(dialog.locator(':focus')).toHaveCount(1);
  }
  // A click beside the dialog must not close it.
  await page.mouse.click(5, 5);
  await expect(dialog).toBeVisible();

  await send(page, 'OPEN_SPEED'); // takes the place of the first
  await expect(dialog).toHaveCount(1);
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  // The focus returns to what had it before the first dialog, although a second one was closed
  // last.
  await expect(opener).toBeFocused();
});

test('only whoever goes by keyboard sees a ring around what has the focus', async ({ page }) => {
  await open(page);
  await openSection(page, 'Katalog');
  await expect(title(page)).toBeFocused();
  const button = footer(page).getByRole('button', { name: 'Konto' });
  // as Safari shows all that a script gives the focus to
  await button.evaluate((element) => element.focus({ focusVisible: true }));
  // No key has been pressed yet, so the ring stays away even though the script asked for it.
  await expect(button).toHaveCSS('outline-style', 'none');
  await page.keyboard.press('Shift+Tab');
  await expect(footer(page).getByRole('button', { name: 'Downloader' })).toHaveCSS('outline-style', 'solid');
});

test('notices and the panel of a selection lie in the open dialog, which covers all else', async ({
  page,
}) => {
  await open(page);
  const panel = page.getByText('0 / 0');
  const notice = page.getByRole('alert');
  await send(page, 'MENU_SET_IS_OPEN', { isOpen: true });
  await expect(page.getByRole('dialog')).toBeVisible();
  // Choosing several books closes the menu, and its panel stands on the page until the next dialog
  // opens.
  await send(page, 'SELECT_MENU_SET_IS_OPEN', { isOpen: true });
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect(panel).toBeVisible();

  await send(page, 'OPEN_SPEED');
  await send(page, 'NOTIFICATION_SET', { type: 'INFO', title: 'Hallo' });
  // Each must be a descendant of the dialog. Outside it, an element would be covered.
  for (const covered of [panel, notice])
    await expect(page.getByRole('dialog').filter({ has: covered })).toBeVisible();
  // Both have to outlive the dialog they were drawn in and appear on the page again.
  await send(page, 'HIDE_MODAL');
  await expect(panel).toBeVisible();
  await expect(notice).toBeVisible();
});

test('what cannot be drawn gives way to a panel with a way on', async ({ page, shop }) => {
  await open(page);
  await send(page, 'NOTIFICATION_SET', { type: null }); // nothing in the page's place can stand this
  const panel = page.getByRole('main');
  await expect(panel).toContainText('Ups, das ist peinlich.');
  // Only the main part has failed; the header still stands.
  await expect(title(page)).toHaveText('Bibliothek');
  // The failure is reported once, not with every new drawing.
  await expect.poll(() => shop.received('/Error')).toHaveLength(1);

  // The cause has to go first, or the retry would fail on the same notice again.
  await send(page, 'NOTIFICATION_UNSET');
  await panel.getByRole('button', { name: 'Nochmal versuchen' }).click();
  // The retry leads to another section: from the library to the catalogue here, and from there to
  // the player at the end.
  await expect(title(page)).toHaveText('Katalog');
  await expect(panel).not.toContainText('Ups');

  // An object where text is due breaks the header itself, and this time the foot goes as well.
  await send(page, 'NAVIGATION_SET_HEADER', { title: { title: {} } });
  await expect(footer(page)).toBeEmpty();
  await send(page, 'OPEN_SPEED');
  await panel.getByRole('button', { name: 'Nochmal versuchen' }).click();
  await expect(title(page)).toHaveText('Hörbücher - Kestrova');
  // The dialog asked for during the failure must not turn up after the retry.
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

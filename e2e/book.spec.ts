/*
 * Drives the page of a library book: its menus, removing and deleting, and what happens when the
 * store takes the book away while its page is open. Most tests sign in, wait for the synchronized
 * library and reach the book through the search. They then tap as a listener would or send an
 * action to the app, and compare the page with the requests that the store received. Steps that
 * delete something need two taps, and the tests count requests to prove it.
 */
import type { Page } from '@playwright/test';
import { doubleTap, expect, openSection, send, signIn, test } from './shop';

test.use({ locale: 'de-DE' });

/**
 * A string has to match the whole name, while a pattern may match part of it. Patterns are used
 * where a label carries more text, such as a size.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const armed = (page: Page) => page.getByText('Tippe noch einmal, um zu bestätigen.');
/**
 * Clicks near the top left corner, because Playwright would otherwise aim at the centre of the
 * element.
 */
const closeMenu = (page: Page) => button(page, 'Menü schließen').click({ position: { x: 5, y: 5 } });

/** Signs in and finds a book by its name. */
async function openBook(page: Page, name: string) {
  await page.goto('/');
  await signIn(page);
  // The search needs the books, so the library has to be synchronized before `find` runs.
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await openSection(page, 'Bibliothek');
  await find(page, name);
}

async function find(page: Page, name: string) {
  await button(page, 'Suche').click();
  await page.getByRole('search').getByRole('textbox').fill(name);
  await button(page, `Details des Hörbuchs öffnen ${name}`).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
}

test('a preview goes at the second tap, and its page goes with it', async ({ page, shop }) => {
  await openBook(page, 'Lulumuk sucht den Mond');
  await button(page, 'Menü').click();
  await button(page, 'Vorschau entfernen').click();
  await expect(armed(page)).toBeVisible();
  // Closing the menu has to disarm the button. After reopening, the next tap counts as a first one
  // again and sends nothing; only the one after it deletes.
  await closeMenu(page);
  // Closing by hand gives the focus back to the button that opened the menu.
  await expect(button(page, 'Menü')).toBeFocused();

  await button(page, 'Menü').click();
  await expect(button(page, 'Vorschau entfernen')).toBeVisible();
  await expect(armed(page)).toBeHidden();
  await button(page, 'Vorschau entfernen').click();
  expect(await shop.received('/Sample/10')).toEqual([]);
  await button(page, /^Vorschau entfernen/).click();

  await expect(page.getByRole('heading', { name: 'Bibliothek' })).toBeVisible();
  await expect(button(page, /1001 Brotkrumen/).first()).toBeVisible();
  expect(await shop.received('/Sample/10', 'DELETE')).toHaveLength(1);
});

test('a page that a shortcut opens while a menu is open has the focus', async ({ page }) => {
  await openBook(page, 'Lulumuk sucht den Mond');
  await button(page, 'Menü').click();
  await expect(button(page, 'Vorschau entfernen')).toBeVisible();
  // Here the menu closes because the page changes, so the focus must go to the new heading and not
  // back to the menu button.
  await send(page, 'NAVIGATE_TO_SECTION', { section: 'DOWNLOADER' });
  await expect(page.getByRole('heading', { name: 'Downloader' })).toBeFocused();
});

test('two quick taps count once, and deleting a download takes two', async ({ page, shop }) => {
  await openBook(page, 'Kurz vor dem Komma');
  await button(page, 'Menü').click();
  // The single PUT expected at the end shows that the second tap neither repeated nor undid the
  // first.
  await doubleTap(button(page, 'Als beendet markieren'));
  await expect(page.getByText('gehört', { exact: true })).toBeVisible();

  await button(page, 'Herunterladen').click();
  await button(page, 'Menü zum Löschen der Titel öffnen').click();
  await button(page, /^Alles löschen \(\d+ MB\)$/).click();
  await expect(armed(page)).toBeVisible();
  // The first tap only arms the button, so the downloaded tracks and their menu must still be
  // there.
  await expect(button(page, 'Menü zum Löschen der Titel öffnen')).toBeAttached();
  await button(page, /^Alles löschen/).click();
  await expect(button(page, 'Herunterladen')).toBeVisible();
  expect(await shop.received('/ListenedBook', 'PUT')).toHaveLength(1);
});

test('the open page of a book that the store withdraws leads back to the library', async ({ page, shop }) => {
  const name = 'Kurz vor dem Komma';
  await openBook(page, name);
  await button(page, 'Zurück').click();
  await shop.control('PATCH', 'books/1', { withdrawn: true });
  // Holds the answer so that the book's page can be opened from the old library first. Once
  // released, the answer withdraws a book whose page is on display.
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await button(page, 'Menü').first().click();
  await button(page, 'Bibliothek aktualisieren').click();
  await find(page, name);
  await shop.control('POST', `rules/${id}/release`);
  await expect(page.getByRole('heading', { name: 'Bibliothek' })).toBeVisible();
  // Waits until the notice has gone, which gives a late navigation time to show itself before the
  // heading is checked again.
  await expect(page.getByText('Bibliothek synchronisiert')).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Bibliothek' })).toBeVisible(); // and stays there
  await expect(button(page, /1001 Brotkrumen/).first()).toBeVisible();
  await expect(page.getByText(name)).toHaveCount(0);
});

test('a cover lights the wall behind its own page only', async ({ page }) => {
  const light = () =>
    page.evaluate(() => document.documentElement.style.getPropertyValue('--detail-bg-color'));
  await openBook(page, 'Nebel über Brackenfleet');
  await expect.poll(light).toMatch(/^rgb/);
  await button(page, 'Zurück').click();
  await expect.poll(light).toBe('');
  await find(page, 'Bold & <b>Brackish</b>'); // its cover cannot be fetched
  expect(await light()).toBe('');
});

test('the note about a new version leaves the header of a book page free', async ({ page, shop }) => {
  // Set before signing in, so that the app hears of the newer version while it starts.
  await shop.control('PATCH', 'accounts/mara@quellmoor.test', { IsNewer: true });
  await openBook(page, 'Nebel über Brackenfleet');
  await expect(page.getByText('Eine neue Version der App ist verfügbar.')).toBeVisible();
  // Playwright clicks only where the element itself would receive the tap. A note lying over the
  // header would therefore make these clicks time out.
  await button(page, 'Menü').click();
  await closeMenu(page);
  await button(page, 'Zurück').click();
  await expect(page.getByRole('banner').getByRole('heading')).toHaveText('Bibliothek');
});

test('the tracks of a book that the store withdraws go, and leave the room to other dialogs', async ({
  page,
  shop,
}) => {
  await openBook(page, '1001 Brotkrumen');
  await button(page, 'Titel').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  // The store has to drop the book before the next action, which synchronizes and can only then
  // find it missing.
  await shop.control('DELETE', 'accounts/mara@quellmoor.test/books/7');
  await send(page, 'LIBRARY_BOOK_FILES_LOST', { bookId: 7 }); // synchronizes
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await send(page, 'BOOK_LISTENED', { bookId: 6 });
  // The locator must resolve to a single heading, so a dialog of tracks that had stayed behind
  // would make this fail as well.
  await expect(page.getByRole('dialog').getByRole('heading')).toHaveText('Hat es dir gefallen?');
});

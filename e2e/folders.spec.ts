/*
 * Tests how folders are made and filled from the library, through the dialogs a user goes through.
 * Helpers lead to the folder tab or to the dialog for a single book, and each test then compares
 * what the page shows with the requests the shop received. Picks live in the open dialog, so the
 * tests also check that they neither leak into the next one nor outlive a book that is gone.
 */
import type { Page } from '@playwright/test';
import { book, button, enter, tapInLibrary } from './listener';
import { doubleTap, expect, isKept, openSection, savedFile, send, test } from './shop';

test.use({ locale: 'de-DE', viewport: { width: 390, height: 844 } });

/**
 * The markup characters must come out as plain text. Drawn as HTML, the heading would read "Regen
 * & Wind" and the comparisons would fail.
 */
const NAME = 'Regen & <b>Wind</b>';
const title = (page: Page) => page.getByRole('banner').getByRole('heading');
const dialog = (page: Page) => page.getByRole('dialog');
const picked = (page: Page) => dialog(page).getByRole('button', { pressed: true });

async function openFolders(page: Page) {
  await openSection(page, 'Bibliothek');
  await page.getByRole('tab', { name: 'Ordner' }).click();
}

/**
 * Leaves the dialog open with this one book chosen and, so the tests expect, no folder picked yet.
 */
async function addToFolder(page: Page, name: string) {
  await tapInLibrary(page, name, 'Menü des Hörbuchs öffnen');
  await button(page, 'Zu einem Ordner hinzufügen').click();
  await expect(dialog(page).getByText('1 ausgewähltes Hörbuch')).toBeVisible();
}

test('a new folder is made once, with the books picked for it, and its way back leads to the others', async ({
  page,
  shop,
}) => {
  await enter(page);
  await openFolders(page);
  await button(page, 'Dialog zum Hinzufügen eines neuen Ordners öffnen').click();
  // Typed without a click, so the dialog must have put the focus into its text field.
  await page.keyboard.type(NAME);
  await button(page, 'Hörbücher hinzufügen').click();
  await expect(dialog(page).getByRole('heading')).toHaveText(NAME);
  await page.getByPlaceholder('Hörbuch suchen').fill('tang');
  const found = dialog(page).getByRole('button', { name: /^Hörbuch auswählen/ });
  await expect(found).toHaveCount(2);
  // A picked book no longer answers to this button name, so the matches shrink from 2 to 1 to 0
  // and first() is another book in the second round.
  for (const left of [1, 0]) {
    await found.first().click();
    await expect(found).toHaveCount(left);
  }
  await doubleTap(button(page, 'Ordner erstellen'));
  await expect(title(page)).toHaveText(NAME);
  await expect(page.locator('.list .words-name')).toHaveText([/^Tangwald/, /^Tangwald/]);
  // A list of one matches only a list of one, so a second folder from the double tap would fail
  // here.
  expect(await shop.received('/Folders', 'POST')).toMatchObject([
    { body: { Name: NAME, BookIds: [11, 12] } },
  ]);

  await button(page, 'Zurück').click();
  const folders = page.locator('.folder-name');
  // The order goes by character code: '#' before capitals, and "Zoo" before "abc".
  await expect(folders).toHaveText(['#Krimi', NAME, 'Zoo', 'abc']);
  // The new folder must be on the phone before the shop stops, as the reload can get it from
  // nowhere else.
  await expect.poll(() => savedFile(page, 'folders.json')).toContain('Wind');
  await isKept(page);
  shop.stop();
  await page.reload();
  await openFolders(page);
  await expect(folders).toHaveText(['#Krimi', NAME, 'Zoo', 'abc']);
});

test('what was picked for one book is never done with the next', async ({ page, shop }) => {
  await enter(page);
  await addToFolder(page, book.komma);
  await dialog(page).getByRole('button', { name: 'Ordner auswählen Zoo' }).click();
  await send(page, 'BOOK_LISTENED', { bookId: 6 });
  await expect(picked(page)).toHaveCount(1); // what comes by itself waits
  // The first Escape closes the folder dialog and lets the waiting question appear; the second
  // closes that question.
  await page.keyboard.press('Escape');
  await expect(dialog(page).getByRole('heading')).toHaveText('Hat es dir gefallen?');
  await page.keyboard.press('Escape');

  await addToFolder(page, book.brot);
  await expect(picked(page)).toHaveCount(0);
  await dialog(page).getByRole('button', { name: 'Ordner auswählen abc' }).click();
  await button(page, 'Hörbuch hinzufügen').click();
  await expect(page.getByText('Hinzugefügt zu abc')).toBeVisible();
  // One request, for book 7 alone: the folder picked earlier for the other book was never sent.
  expect(await shop.received('/FolderBooks')).toMatchObject([{ method: 'PUT', body: { BookId: 7 } }]);

  await openFolders(page);
  await button(page, 'Dialog zum Hinzufügen eines neuen Ordners öffnen').click();
  await expect(dialog(page).getByRole('textbox')).toHaveValue('');
  await expect(button(page, 'Hörbücher hinzufügen')).toBeDisabled();
});

test('a picked book that the store withdraws is not picked any more', async ({ page, shop }) => {
  await enter(page);
  await openFolders(page);
  await button(page, 'Dialog zum Hinzufügen eines neuen Ordners öffnen').click();
  await page.keyboard.type(NAME);
  await button(page, 'Hörbücher hinzufügen').click();
  for (const name of [book.brot, book.komma])
    await dialog(page)
      .getByRole('button', { name: `Hörbuch auswählen ${name}` })
      .click();
  await shop.control('DELETE', 'accounts/mara@quellmoor.test/books/7');
  await send(page, 'LIBRARY_BOOK_FILES_LOST', { bookId: 7 }); // synchronizes
  // Two books were picked; with book 7 gone the count falls to 1 without a tap.
  await expect(dialog(page).getByText('1 / 15 ausgewählt')).toBeVisible();
  await button(page, 'Ordner erstellen').click();
  await expect(title(page)).toHaveText(NAME);
  expect(await shop.received('/Folders', 'POST')).toMatchObject([{ body: { BookIds: [1] } }]);
});

/*
 * Both tests give an opinion on a book and follow it through the page. The first fills in a
 * review, leaves it, loses the store and has a text refused, and the words must survive until the
 * review is taken. The second compares the counts before and after a vote and a rating, and checks
 * that going back shows the place it started from.
 */
import type { Page } from '@playwright/test';
import { button, enter } from './listener';
import { expect, openSection, send, test } from './shop';

test.use({ locale: 'de-DE' });

const stars = (page: Page, kind: string) => page.getByRole('group', { name: kind }).getByRole('button');
const field = (page: Page, name: string) => page.getByRole('textbox', { name });
const wrong = (page: Page) => page.locator('[aria-invalid]');

test('a review keeps its words until the store has taken it', async ({ page, shop }) => {
  await enter(page);
  await openSection(page, 'Bibliothek');
  await button(page, 'Suche').click();
  await page.getByRole('search').getByRole('textbox').fill('Ferry');
  await button(page, /^Details des Hörbuchs öffnen The Clockmender/).click();
  await button(page, 'Menü').click();
  await button(page, 'Rezension zum Hörbuch schreiben').click();

  const form = button(page, 'Bewertung hinzufügen');
  await expect(field(page, 'Spitzname')).toHaveValue('Mara');
  await form.click();
  await expect(wrong(page)).toHaveCount(4);
  await field(page, 'Überschrift der Rezension').fill('Eine Fähre');
  // The last section opened is the one the form belongs to, so the detour ends at the form again.
  for (const section of ['Katalog', 'Bibliothek']) await openSection(page, section);
  await expect(field(page, 'Überschrift der Rezension')).toHaveValue('Eine Fähre');

  // nth counts from 0, so this gives four stars to each kind.
  for (const kind of ['Insgesamt', 'Erzählung', 'Geschichte']) await stars(page, kind).nth(3).click();
  await page.getByRole('textbox', { name: 'Rezension', exact: true }).fill('Gut.');
  shop.stop();
  await form.click();
  await expect(page.getByRole('alert')).toHaveText('Unerwarteter Fehler aufgetreten');
  await expect(form).toBeEnabled();
  await shop.restart();
  // The first click after the restart may still fail, so click and check are repeated together.
  // The short timeout ends a vain attempt early enough for another click.
  await expect(async () => {
    await form.click();
    await expect(wrong(page)).toHaveCount(1, { timeout: 1000 });
  }).toPass();
  await expect(wrong(page)).toHaveValue('Gut.');

  // The refused text is removed and the form goes through, so the text of a review may be empty.
  await wrong(page).fill('');
  await form.click();
  await expect(page.getByText('Danke', { exact: true })).toBeVisible();
  await button(page, 'Zurück').click();
  await button(page, 'Menü').click();
  await expect(button(page, 'Hörbuch bewerten')).toBeVisible();
  await expect(button(page, 'Rezension zum Hörbuch schreiben')).toHaveCount(0);
});

test('votes and stars count at once, and the way back leads to where they were given', async ({ page }) => {
  await enter(page);
  await send(page, 'CATALOG_SET_SELECTED_BOOK', { bookId: 17, name: 'Tangwald: Dritter Ruf' });
  await expect(page.locator('main > article')).not.toHaveClass(/no-scroll/); // no finger moves it before
  await button(page, 'Lies die Rezensionen des Hörbuchs').click();
  const review = page.getByRole('article').filter({ hasText: 'Die beste Stimme unter Wasser' }).last();
  await button(page, 'Ja, diese Rezension war hilfreich. 12').click();
  await expect(review).toContainText('13');

  await button(page, 'Zurück').click();
  await expect(page.getByText('Erzählung (54):')).toBeInViewport();
  await button(page, 'Hörbuch bewerten').click();
  await stars(page, 'Erzählung').nth(2).click();
  // The third star was pressed, at index 2, and even the first star's name now tells the rating of
  // 3.
  await expect(stars(page, 'Erzählung').first()).toHaveAccessibleName(/^Du bewertest die Erzählung mit 3/);
  await button(page, 'Zurück').click();
  await expect(page.getByText('Erzählung (55):')).toBeInViewport();
});

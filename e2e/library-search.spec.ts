import type { Page } from '@playwright/test';
import { bookOf, button, enter } from './listener';
import { expect, openSection, savedFile, test } from './shop';

test.use({ locale: 'de-DE' });

const names = (page: Page) => page.locator('.list h3');

async function choose(page: Page, control: RegExp, option: RegExp) {
  await button(page, control).click();
  await page.getByRole('option', { name: option }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

test('a search is filtered and sorted by itself, and leaves the library as it was chosen', async ({
  page,
  shop,
}) => {
  await shop.control('POST', 'reset', { scenario: 'twelve' });
  await enter(page);
  await openSection(page, 'Bibliothek');
  await button(page, 'Suche').click();
  await page.keyboard.type('drostefurt');
  await expect(names(page)).toHaveCount(2);

  await button(page, /^Filter/).click();
  await expect(page.getByRole('option')).toHaveText([
    /Alle.*\(2\)/,
    /\(0\)/,
    /Unvollendet.*\(2\)/,
    /\(0\)/,
    /\(0\)/,
    /\(0\)/,
    /Vorschauen.*\(1\)/,
    /\(0\)/,
  ]);
  await expect(page.getByRole('option', { disabled: true })).toHaveCount(5);
  await page.getByRole('option', { name: /Vorschauen/ }).click();
  await expect(names(page)).toHaveCount(1);
  await button(page, 'Abbrechen').click();
  await expect(names(page)).toHaveCount(2); // all previews of the library

  await choose(page, /^Filter/, /^Alle/);
  await button(page, 'Suche').click();
  await page.keyboard.type('nachtbus');
  await expect(names(page)).toHaveCount(1);
  await bookOf(page, 'Nachtbus').getByRole('button').first().click();
  await button(page, 'Zurück').click();
  await choose(page, /^Sortieren/, /Autor/);
  await expect(page.locator('.list-group > .heading').first()).toHaveText('A');
  await expect(names(page).first()).toHaveText('Kurz vor dem Komma');
});

test('a filter that leaves nothing says so, after a restart too, and leads back to everything', async ({
  page,
}) => {
  await enter(page);
  await openSection(page, 'Bibliothek');
  await choose(page, /^Filter/, /Vorschauen/);
  await button(page, 'Suche').click();
  await page.keyboard.type('komma');
  await expect(page.getByText('Keine Ergebnisse für deine Suche.')).toBeVisible();
  await page.getByRole('main').getByRole('button', { name: 'Alle' }).click();
  await expect(names(page)).toHaveText(['Kurz vor dem Komma']);
  await button(page, 'Abbrechen').click();

  await choose(page, /^Filter/, /Archiviert/);
  await button(page, /^Details des Hörbuchs öffnen/).click();
  await button(page, 'Menü').click();
  await button(page, 'Aus dem Archiv holen').click();
  await button(page, 'Zurück').click();
  const none = page.getByText('Keine archivierte Hörbücher');
  await expect(none).toBeVisible();
  await expect.poll(() => savedFile(page, 'settings.json')).toContain('"bookFilter":"R"');
  await page.reload();
  await openSection(page, 'Bibliothek');
  await expect(none).toBeVisible();
});

test('a book that has just been archived is found by its filter', async ({ page, shop }) => {
  await shop.control('POST', 'reset', { scenario: 'small' });
  await enter(page);
  await openSection(page, 'Bibliothek');
  await button(page, /^Details des Hörbuchs öffnen Kurz/).click();
  await button(page, 'Menü').click();
  await button(page, 'Ins Archiv verschieben').click();
  await button(page, 'Zurück').click();
  await choose(page, /^Filter/, /Archiviert.*\(1\)/);
  await expect(names(page)).toHaveText(['Kurz vor dem Komma']);
});

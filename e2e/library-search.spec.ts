import type { Page } from '@playwright/test';
import { bookOf, button, enter } from './listener';
import { expect, openSection, test } from './shop';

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

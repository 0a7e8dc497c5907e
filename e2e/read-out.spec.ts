/*
 * These tests check what assistive technology gets from the page: status messages after a search
 * or filter, heading levels, accessible names and descriptions. The headings are examined again
 * after the content changes, because a new view can bring a gap of its own. Both helpers look at
 * the page as it is when called, so they come after the step that changes it.
 */
import type { Page } from '@playwright/test';
import { button, enter } from './listener';
import { expect, openSection, test } from './shop';

test.use({ locale: 'de-DE' });

/**
 * Status elements without visible text are left out, so an empty one does not get in the way of
 * the comparison.
 */
const told = (page: Page) => page.getByRole('status').filter({ hasText: /\S/ });

/** The levels of the page's headings, from top to bottom, must not leave one out on the way down. */
async function expectNoGap(page: Page, levels: readonly number[]) {
  await expect(async () => {
    const found = await page
      .getByRole('heading')
      .evaluateAll((all) => all.map(({ tagName }) => +tagName[1]!));
    // Before the first heading the level counts as 0, so the page has to start with 1. For 1, 3
    // the result is [3], because 3 > 1 + 1; for 3, 1 it is empty, as going up may skip levels.
    expect(found.filter((level, at) => level > (found[at - 1] ?? 0) + 1)).toEqual([]);
    expect([...new Set(found)]).toEqual(levels);
  }).toPass();
}

test('what a search has found is read out, and headings lead through what is shown', async ({ page }) => {
  await enter(page);
  await expectNoGap(page, [1, 2, 3]);
  const field = page.getByRole('search').getByRole('textbox');
  await button(page, 'Suche').click();
  await field.fill('winter');
  await expect(told(page)).toHaveText('Gefundene Hörbücher: 1');
  await expectNoGap(page, [1, 2, 3]);
  await field.fill('winterq');
  await expect(told(page)).toHaveText('Keine Ergebnisse für deine Suche');
  await button(page, 'Abbrechen').click();

  await openSection(page, 'Katalog');
  await field.fill('zwi');
  await expect(told(page)).toHaveText('Gefundene Podcasts: 1');
  await field.fill('zwiq');
  await expect(told(page)).toHaveText('Keine Ergebnisse für deine Suche');
  await field.fill('');
  await button(page, 'Erweiterte Suche verwenden').click();
  await button(page, 'Inhalt').click();
  await button(page, 'Krimi').click();
  await expect(told(page)).toHaveText('Dein Filter ergibt 120 Hörbücher.');
  await expectNoGap(page, [1, 2, 3]);
});

test('an episode is described by what its row shows, and each button of a message by its headline', async ({
  page,
}) => {
  await enter(page);
  await button(page, 'Suche').click();
  await page.getByRole('search').getByRole('textbox').fill('zwirn');
  await button(page, 'Details des Podcasts öffnen Zwirn und Zwieback').click();
  const episode = button(page, /^Detail der Episode öffnen 117/);
  await expect(episode).toHaveAccessibleDescription(/^\d\d\.\d\d\.\d{4}, 31:00, gehört$/);

  await openSection(page, /Konto/);
  await page.getByRole('tab', { name: 'Nachrichten' }).click();
  await expectNoGap(page, [1, 2, 3]);
  const names = await page
    .getByRole('main')
    .getByRole('button')
    .evaluateAll((all) => all.map((button) => button.ariaLabel ?? button.textContent));
  // A Set drops duplicates, so two buttons with the same name make it smaller than the list.
  expect(new Set(names).size).toBe(names.length);
});

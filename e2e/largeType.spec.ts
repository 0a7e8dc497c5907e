import type { Page } from '@playwright/test';
import { chromium } from '../tools/chromium.mjs';
import { openWithBooks, resume } from './downloaded';
import { button, enter } from './listener';
import { expect, openSection, send, signIn, test } from './shop';

// twice the ordinary size, as the browser's own setting makes it, on the smallest phone
test.use({
  locale: 'de-DE',
  viewport: { width: 320, height: 640 },
  launchOptions: { executablePath: chromium(), args: ['--blink-settings=defaultFontSize=32'] },
});

/** Words that reach out of the window or of what cuts them, and those that stand letter below letter. */
const getLostWords = (page: Page) =>
  page.evaluate(() => {
    const lost: string[] = [];
    const top = document.querySelector('dialog[open]') ?? document.body;
    const texts = document.createTreeWalker(top, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const { textContent, parentElement } = texts.currentNode;
      const words = textContent!.trim();
      if (!words || !parentElement!.checkVisibility({ visibilityProperty: true })) continue;
      const range = document.createRange();
      range.selectNodeContents(texts.currentNode);
      const { left, right, width, height } = range.getBoundingClientRect();
      const { fontSize, textOverflow } = getComputedStyle(parentElement!);
      const size = parseFloat(fontSize);
      // some words end in dots, or stand there to be scrolled to or only to be heard
      const isMeant =
        textOverflow === 'ellipsis' || parentElement!.closest('.shelf-row, .only-heard, .to-sections');
      if (!isMeant && (left < -1 || right > innerWidth + 1)) lost.push(`outside: ${words}`);
      if (words.length > 4 && width < 2 * size && height > 4 * size) lost.push(`letters: ${words}`);
    }
    return lost;
  });

test('in large type no word leaves the smallest window, and a whole book can be seen and picked', async ({
  page,
  shop,
}) => {
  await enter(page);
  const places: readonly (readonly [shown: string, type: string, payload?: object])[] = [
    [
      '.catalog-row',
      'CATALOG_SET_SELECTED_CATEGORY',
      { id: 1, name: 'Krimi', url: '/Genre/1', type: 'Category' },
    ],
    ['.podcast-top', 'CATALOG_SET_SELECTED_PODCAST', { id: 8, name: '' }],
    ['.shelf', 'CATALOG_SET_SELECTED_COLLECTION', { type: 'PodcastCategories' }],
    ['.settings', 'NAVIGATE_TO_SECTION', { section: 'ACCOUNT' }],
    ['dialog .check', 'OPEN_TIMER'],
  ];
  for (const [shown, type, payload] of places) {
    await send(page, type, payload);
    await expect(page.locator(shown).first()).toBeVisible();
    expect(await getLostWords(page), shown).toEqual([]);
  }
  await send(page, 'HIDE_MODAL');

  const request = {
    title: 'Regentage',
    closeTitle: 'Schließen',
    actionType: 'ADD_FOLDER',
    payload: 'Regentage',
  };
  await send(page, 'ADD_OR_REMOVE_FOLDER_BOOKS', request);
  const first = button(page, /^Hörbuch auswählen/).first();
  await expect(first).toBeInViewport({ ratio: 1 });
  expect(await getLostWords(page)).toEqual([]);
  await first.click();
  await button(page, 'Ordner erstellen').click();
  await expect.poll(() => shop.received('/Folders', 'POST')).toMatchObject([{ body: { Name: 'Regentage' } }]);
});

test('on a phone on its side the list keeps its room below large type while a book plays', async ({
  page,
  shop,
}) => {
  await page.setViewportSize({ width: 844, height: 390 });
  await openWithBooks(page, shop, { 1: 'all' });
  await signIn(page);
  await openSection(page, 'Bibliothek');
  await expect(page.getByRole('tab', { name: 'Ordner' })).toBeVisible();
  await resume(page, 1);
  const player = page.locator('.mini-player');
  await expect(player).toBeVisible();
  const list = (await page.getByRole('main').boundingBox())!;
  expect((await player.boundingBox())!.y - list.y).toBeGreaterThan(80);
});

/*
 * Walks through the catalog's lists and checks that they come back as they were left: place,
 * filter, order and loaded books. What is on screen is read from the page; the full list is read
 * from the app's store, because rows far from the window are not drawn. Rules set at the shop hold
 * answers back or make them fail, so that a test decides what arrives while which page is open.
 */
import type { Page } from '@playwright/test';
import { button, enter } from './listener';
import { expect, openSection, send, test, type Shop } from './shop';

test.use({ locale: 'de-DE' });

/**
 * Books are articles within the article of the page, so the page's own heading is not among them.
 */
const titles = (page: Page) => page.getByRole('article').getByRole('article').getByRole('heading');
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const goBack = (page: Page) => button(page, 'Zurück').click();
/**
 * The same book may have more than one such button; the last one is taken.
 */
const openTitle = (page: Page, name: string) =>
  button(page, `Details des Hörbuchs öffnen ${name}`).last().click();

const scroller = (page: Page) => page.getByRole('main').getByRole('article').first();
/**
 * `scrollTop` can be a fraction where pixels are scaled; rounded, two readings can be compared
 * exactly.
 */
const place = (page: Page) => scroller(page).evaluate(({ scrollTop }) => Math.round(scrollTop));
async function scrollTo(page: Page, top: number) {
  await page.waitForTimeout(350); // a page that has just come is brought to its own place first
  await scroller(page).evaluate(async (element, top) => {
    element.scrollTo(0, top);
    for (let frames = 2; frames; frames -= 1) await new Promise(requestAnimationFrame); // until the app has seen it
  }, top);
}

/** The books of the open list: all that have been loaded, as only those near the window are drawn. */
const loaded = (page: Page): Promise<number[]> =>
  page.evaluate(() => {
    // As long as no list is loaded there are no `Books`, and the result is an empty array, so
    // polls can start early.
    const { Books } = Reflect.get(window, 'appStore').getState().catalog.selectedCategory;
    return (Books?.Items ?? []).map(({ Id }: { Id: number }) => Id);
  });

async function openCatalog(page: Page) {
  await enter(page);
  await openSection(page, 'Katalog');
  await expect(button(page, 'Alle Genres')).toBeVisible();
}
async function openGenre(page: Page, name: string) {
  await button(page, 'Alle Genres').click();
  await button(page, name).last().click(); // a banner may lead there too
  await expect(titles(page).first()).toBeVisible();
}
async function choose(page: Page, list: RegExp, option: string) {
  await button(page, list).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

/** What the catalog's pages have asked the store for. */
async function asked(shop: Shop): Promise<string[]> {
  const log = await shop.control<{ path: string }[]>('GET', 'log');
  return log
    .map(({ path }) => path)
    .filter((path) => /^\/(Catalog|Collection|Paged|AdvancedSearch)/.test(path));
}
/**
 * Makes the shop keep back its answer to a matching request, and returns the function that lets it
 * go. It has to be awaited before the step that sends the request, or the answer may slip through.
 */
async function hold(shop: Shop, match: object): Promise<() => Promise<unknown>> {
  const { id } = await shop.control<{ id: number }>('POST', 'rules', { match, hold: true });
  return () => shop.control('POST', `rules/${id}/release`, {});
}

// The way is home page, genres, Krimi, book, and back by the same steps. The log of requests taken
// at the book has to be the same at the end, so the pages come back from memory and not from the
// shop.
test('a long way into the catalog leads back page by page to where each was left', async ({ page, shop }) => {
  await openCatalog(page);
  await scrollTo(page, 150);
  await openGenre(page, 'Krimi');
  await choose(page, /^Filter -/, 'Deutsch');
  await choose(page, /^Sortieren nach -/, 'Name');
  await expect(titles(page).first()).toHaveText('Ämter, Akten, Abendrot');
  await button(page, 'mehr Hörbücher laden').click();
  // Counts different books: a page loaded twice would add to the length of the list, but not to
  // the set.
  await expect.poll(async () => new Set(await loaded(page)).size).toBe(81);

  await scrollTo(page, 9000);
  const name = 'Das schlafende Fenster';
  const title = button(page, `Details des Hörbuchs öffnen ${name}`);
  await title.hover(); // which may scroll
  // Read after the hover, since that may have moved the list. A place read earlier could differ
  // from the one the click leaves behind.
  const left = await place(page);
  await title.click();
  await expect(heading(page, name)).toBeVisible();
  const before = await asked(shop);
  await goBack(page);
  await expect(title).toBeInViewport();
  expect(await place(page)).toBe(left);
  await expect(button(page, 'Filter - Deutsch')).toBeVisible();
  await goBack(page);
  await expect(button(page, 'Fantasy')).toBeVisible();
  await goBack(page);
  await expect(heading(page, 'Katalog')).toBeVisible();
  await expect.poll(() => place(page)).toBe(150);
  // Compares the whole logs, so even one repeated request for a list on the way back would show.
  expect(await asked(shop)).toEqual(before);

  // Filter and order were chosen in Krimi, yet they hold for the next genre as well.
  await openGenre(page, 'Fantasy');
  await expect(button(page, 'Filter - Deutsch')).toBeVisible();
  await expect(button(page, 'Sortieren nach - Name')).toBeVisible();
});

test('a list that leads to itself comes back as it was left', async ({ page }) => {
  await openCatalog(page);
  await openGenre(page, 'Krimi');
  await button(page, 'mehr anzeigen').click();
  await scrollTo(page, 900);
  await expect.poll(() => place(page)).toBe(900);
  // Opens the genre that is already open. It has to become a page of its own, starting at the top,
  // while the first one keeps its place of 900 beneath it.
  await send(page, 'CATALOG_SET_SELECTED_CATEGORY', {
    id: 1,
    name: 'Krimi',
    url: '/Genre/1',
    type: 'Category',
  });
  await expect.poll(() => place(page)).toBe(0);
  await choose(page, /^Filter -/, 'Deutsch');
  await expect(titles(page).first()).toBeVisible();
  // A place other than 900, so that the two pages of the same genre cannot be mistaken for each
  // other after going back.
  await scrollTo(page, 300);
  await expect.poll(() => place(page)).toBe(300);
  await goBack(page);
  await expect(button(page, 'Filter - Alle')).toBeVisible();
  // Attached rather than visible: with the list back at 900 the button may lie outside the window.
  await expect(button(page, 'weniger anzeigen')).toBeAttached();
  await expect.poll(() => place(page)).toBe(900);
});

// Two cases in one list: an answer to an earlier choice that arrives after the later one, and a
// further page that fails and is asked for again.
test('a list shows the last choice only, and a page that fails comes with the next try', async ({
  page,
  shop,
}) => {
  await openCatalog(page);
  await openGenre(page, 'Krimi');
  // Holds the English list only, so that the German one, chosen after it, overtakes it.
  const release = await hold(shop, { path: '/PagedGenre/1', query: 'language=en' });
  await choose(page, /^Filter -/, 'Englisch');
  await choose(page, /^Filter -/, 'Deutsch');
  await expect(titles(page).first()).toBeVisible();
  const german = await loaded(page);
  await release();
  await button(page, 'mehr Hörbücher laden').click();
  await expect.poll(async () => new Set(await loaded(page)).size).toBe(81);
  // The books shown before the late answer must still open the list, in the same order; English
  // ones mixed in or put in their place would break this.
  expect((await loaded(page)).slice(0, german.length)).toEqual(german);

  await choose(page, /^Filter -/, 'Alle');
  await expect.poll(async () => (await loaded(page)).length).toBe(50); // the new list, not the one before
  // Set only after the new list's first 50 books have come, so the failure meets the request for
  // more.
  await shop.control('POST', 'rules', { match: { path: '/PagedGenre/1' }, status: 500 });
  await button(page, 'mehr Hörbücher laden').press('Enter'); // a click so soon after the choice would belong to it
  await expect(page.getByText('Oh nein …')).toBeVisible();
  await button(page, 'Nochmal versuchen').click();
  // The retry brings the second 50 and makes 100; one more tap brings the last 20 and makes 120,
  // after which the button is gone.
  for (const count of [100, 120]) {
    await expect.poll(async () => new Set(await loaded(page)).size).toBe(count);
    // As many entries as different books: the failed page has left no duplicates behind.
    expect(await loaded(page)).toHaveLength(count);
    if (count === 100) await button(page, 'mehr Hörbücher laden').click();
  }
  await expect(button(page, 'mehr Hörbücher laden')).toHaveCount(0);
});

test('with the keyboard one goes on at the first of the books that were loaded', async ({ page }) => {
  await openCatalog(page);
  await openGenre(page, 'Krimi');
  // Reads the name from the store, where it can be found even while the row is not drawn.
  const nameOf = (index: number) =>
    page.evaluate(
      (index) => Reflect.get(window, 'appStore').getState().catalog.selectedCategory.Books.Items[index].Name,
      index,
    );
  const more = button(page, 'mehr Hörbücher laden');
  await more.focus();
  // Index 49 is the last of the first 50 books. Once its row is drawn, the next book will come
  // directly after it.
  await expect(titles(page).last()).toHaveText(await nameOf(49)); // rows are drawn when they come near
  await more.press('Enter');
  await expect(page.locator(':focus')).toHaveAccessibleName(/^Details des Hörbuchs öffnen/);
  // Index 50 is the first of the books just loaded: the focus moves there from the button, not to
  // the top of the list.
  await expect(page.locator(':focus')).toHaveAccessibleName(
    `Details des Hörbuchs öffnen ${await nameOf(50)}`,
  );
  await expect(page.locator(':focus')).toBeInViewport();
});

// A search is left twice without its result: once after a failure and once while the answer is
// still held back. Both times the page has to show, on return, what fits the ticks and the order
// chosen last.
test('a search that was left without its answer comes back with what is ticked now', async ({
  page,
  shop,
}) => {
  await openCatalog(page);
  await button(page, 'Erweiterte Suche verwenden').click();
  await button(page, 'Inhalt').click();
  await button(page, 'Krimi').click();
  await expect(page.getByText('Dein Filter ergibt 120 Hörbücher')).toBeVisible();
  const leaveAndComeBack = async () => {
    await send(page, 'CATALOG_SET_SELECTED_BOOK', { bookId: 17, name: 'Tangwald' }); // as the player's menu does
    await expect(heading(page, 'Tangwald: Dritter Ruf')).toBeVisible();
    await goBack(page);
  };

  await shop.control('POST', 'rules', { match: { path: '/AdvancedSearch' }, status: 500 });
  await button(page, 'Englisch').click();
  await expect(page.getByText('Oh nein …')).toBeVisible();
  await leaveAndComeBack();
  // With Englisch ticked as well, 39 of the 120 remain. The old count would mean that the result
  // from before the failure had been kept.
  await expect(page.getByText('Dein Filter ergibt 39 Hörbücher')).toBeVisible();

  // The release is not used: this answer stays out, and the page is left while still waiting for
  // it.
  await hold(shop, { path: '/AdvancedSearch' });
  await choose(page, /^Sortieren nach -/, 'Name');
  await expect(button(page, 'Sortieren nach - Name')).toBeVisible();
  await leaveAndComeBack();
  await expect(button(page, 'Sortieren nach - Name')).toBeVisible();
  await expect(titles(page).first()).toHaveText('The Borrowed Meadow');
});

test('answers that come late change no page but their own', async ({ page, shop }) => {
  await openCatalog(page);
  await button(page, 'Erweiterte Suche verwenden').click();
  await button(page, 'Inhalt').click();
  await button(page, 'Krimi').click();
  await expect(page.getByText('Dein Filter ergibt 120 Hörbücher')).toBeVisible();
  // The text in the body picks out the request for the second batch; the first search, already
  // answered, is not touched.
  const releaseHits = await hold(shop, { path: '/AdvancedSearch', body: '"Start":50' });
  await button(page, 'mehr Hörbücher laden').click();
  await expect(titles(page).last()).toBeInViewport(); // until then rows are drawn that are about to go
  const name = (await titles(page).last().textContent()) ?? '';
  await openTitle(page, name);
  await expect(heading(page, name)).toBeVisible();
  // Let go while the book's page is open: the hits must neither replace that page nor spoil the
  // list beneath it.
  await releaseHits();
  await goBack(page);
  await expect(page.getByText('Dein Filter ergibt 120 Hörbücher')).toBeVisible();
  await expect(button(page, 'mehr Hörbücher laden')).toBeVisible();
  await goBack(page);
  await expect(heading(page, 'Neu im Laden')).toBeVisible();

  const releaseHome = await hold(shop, { path: '/Catalog' });
  // Taken before the tap, so that one request more proves that the home page has asked again and
  // is now being held.
  const { length: loads } = await shop.received('/Catalog');
  await openSection(page, 'Katalog');
  await expect.poll(() => shop.received('/Catalog')).toHaveLength(loads + 1); // the tap empties the field, too
  const field = page.getByRole('search').getByRole('textbox');
  await field.pressSequentially('tang');
  await openTitle(page, 'Tangwald: Erstes Licht');
  await expect(heading(page, 'Tangwald: Erstes Licht')).toBeVisible();
  // By now the search and a book lie over the home page, whose late answer must not bring it to
  // the front.
  await releaseHome();
  await goBack(page);
  await expect(heading(page, 'Suche')).toBeVisible();
  // A list of texts demands exactly these three titles, in this order.
  await expect(titles(page)).toHaveText([
    'Tangwald: Dritter Ruf',
    'Tangwald: Erstes Licht',
    'Tangwald: Zweite Flut',
  ]);
  await field.click();
  // Deletes 'tang' letter by letter. The field must keep the focus throughout, also when the last
  // letter goes and the search gives way to the home page.
  for (const left of ['tan', 'ta', 't', '']) {
    await page.keyboard.press('Backspace');
    await expect(field).toHaveValue(left);
    await expect(field).toBeFocused();
  }
  await expect(heading(page, 'Katalog')).toBeVisible();
  await expect(heading(page, 'Neu im Laden')).toBeVisible();
});

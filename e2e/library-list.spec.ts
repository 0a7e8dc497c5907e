import type { Page } from '@playwright/test';
import { bookOf, button, enter } from './listener';
import { expect, isKept, openSection, savedFile, send, signIn, test } from './shop';

test.use({ locale: 'de-DE', hasTouch: true });

const list = (page: Page) => page.locator('main > article');
const rows = (page: Page) => list(page).locator('.book-item, .podcast-item');
const headings = (page: Page) => list(page).locator('.list-group > .heading');
const title = (page: Page) => page.getByRole('banner').getByRole('heading');
const place = (page: Page) => list(page).evaluate((list) => Math.round(list.scrollTop));
const scrollTo = (page: Page, top: number) => list(page).evaluate((list, top) => list.scrollTo(0, top), top);

/** The uppermost row that is wholly in sight, and where it stands. */
const firstInSight = (page: Page) =>
  list(page).evaluate((list) => {
    const edge = list.getBoundingClientRect().top;
    const places = [...list.querySelectorAll('.book-item, .podcast-item')].map((row) => ({
      name: row.querySelector('h3')?.textContent,
      top: Math.round(row.getBoundingClientRect().top),
    }));
    return places.filter(({ top }) => top >= edge).sort((a, b) => a.top - b.top)[0];
  });

/** Scrolls there and waits until the list's bar has made room. */
async function readFrom(page: Page, top: number) {
  await scrollTo(page, top);
  await expect(list(page)).toHaveClass(/shift-up/);
  await list(page).evaluate((list) => Promise.all(list.getAnimations().map(({ finished }) => finished)));
}

const nextFrame = (page: Page) =>
  page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));

/** Everything that the list names from its top to its end, in its order. */
async function readAll(page: Page): Promise<string[]> {
  const seen: string[] = [];
  for (let top = 0; ; top += 300) {
    await scrollTo(page, top);
    await expect.poll(() => rows(page).count()).toBeGreaterThan(0);
    await nextFrame(page);
    for (const name of await headings(page).allTextContents()) if (!seen.includes(name)) seen.push(name);
    if ((await place(page)) < top) return seen;
  }
}

/** Pulls the page down by a finger: so many px, then a little back. */
async function pull(page: Page, by: number) {
  const finger = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 200, y }] });
  await touch('touchStart', 300);
  for (let y = 310; y <= 300 + by; y += 10) await touch('touchMove', y);
  await touch('touchMove', 300 + by - 5);
  await touch('touchEnd');
}

test('a new phone waits for the library instead of calling it empty, then shows it whole', async ({
  page,
  shop,
}) => {
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await page.goto('/');
  await signIn(page);
  await expect(title(page)).toHaveText('Bibliothek');
  await expect(page.getByText('Bibliothek wird synchronisiert').first()).toBeVisible();
  await expect(page.getByText('Deine Bibliothek ist leer')).toHaveCount(0);
  await shop.control('POST', `rules/${id}/release`);

  await expect(bookOf(page, '1001 Brotkrumen')).toBeVisible();
  expect((await readAll(page)).join(' ')).toBe('1 B D K L M N S T U Z Ä');
  await scrollTo(page, 0);
  await expect(page.getByText('Bold & <b>Brackish</b>')).toBeVisible();

  // the next start shows the same before the store has said a word
  await shop.control('POST', 'rules', { match: { path: '/Synchronization' }, hold: true });
  await page.reload();
  await openSection(page, 'Bibliothek');
  await expect(bookOf(page, '1001 Brotkrumen')).toBeVisible();
});

test('a library of which the store could not tell is not called empty, but asked for again', async ({
  page,
  shop,
}) => {
  await shop.control('POST', 'rules', { match: { path: '/Synchronization' }, status: 500, apply: false });
  await page.goto('/');
  await signIn(page);
  await button(page, 'Nochmal versuchen').click();
  await expect(bookOf(page, '1001 Brotkrumen')).toBeVisible();
});

test('the list keeps its place, whatever is opened, switched or synchronized', async ({ page }) => {
  await enter(page, { login: 'viel@quellmoor.test' });
  await readFrom(page, 8000);
  const before = await firstInSight(page);
  for (const _ of ['once', 'twice']) {
    await bookOf(page, before!.name!).getByRole('button').first().click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(before!.name!);
    await button(page, 'Zurück').click();
    await expect.poll(() => firstInSight(page)).toEqual(before);
  }
  await openSection(page, /Konto/);
  await openSection(page, 'Bibliothek');
  await expect.poll(() => firstInSight(page)).toEqual(before);

  await send(page, 'LIBRARY_SET_BOOK_LISTENED', { bookId: 1001, listened: true });
  await expect.poll(() => firstInSight(page)).toEqual(before);
  await send(page, 'LIBRARY_SET_VIEW', { type: 'GRID_VIEW' });
  await expect(list(page).locator('.list-grid')).toBeVisible();
  await expect(bookOf(page, before!.name!)).toBeInViewport();
});

test('the keyboard goes on from book to book where it has moved the list', async ({ page }) => {
  await enter(page);
  await bookOf(page, '1001 Brotkrumen').getByRole('button').first().focus();
  while ((await place(page)) < 300) await page.keyboard.press('Tab');
  await nextFrame(page);
  await expect(list(page).locator('.list-row :focus')).toBeInViewport();
});

test('a library that is taken over at the start does not move what is being read', async ({ page, shop }) => {
  await enter(page, { login: 'viel@quellmoor.test' });
  await expect(async () => expect(await savedFile(page, 'books.json')).toContain('"i":')).toPass();
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await page.reload();
  await openSection(page, 'Bibliothek');
  await expect(rows(page).first()).toBeVisible();
  // a notice tells of it, not the sign above the list, which would push down what is about to be tapped
  await expect(page.getByRole('alert')).toHaveText('Die Bibliothek wird synchronisiert');
  await readFrom(page, 6000);
  const before = await firstInSight(page);
  await shop.control('POST', `rules/${id}/release`);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await expect(page.getByText('Bibliothek synchronisiert')).toBeHidden();
  expect(await firstInSight(page)).toEqual(before);
});

test('a pull asks the store once, and only when it goes far enough', async ({ page, shop }) => {
  await enter(page);
  const asked = async () => (await shop.received('/Synchronization')).length;
  const before = await asked();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await pull(page, 20);
  await pull(page, 260);
  await expect(page.getByRole('alert')).toHaveText('Bibliothek synchronisiert');
  expect(await asked()).toBe(before + 1);
  expect(await place(page)).toBe(0); // though the finger went a little back

  await shop.control('POST', 'rules', { match: { path: '/Synchronization' }, status: 500, apply: false });
  await expect(page.getByRole('alert')).toHaveCount(0);
  await pull(page, 260);
  await expect(page.getByRole('alert')).toContainText('nicht synchronisiert');
  await expect(bookOf(page, '1001 Brotkrumen')).toBeInViewport();
});

test('folders follow what another device does, and stay without a network', async ({ page, shop }) => {
  await enter(page);
  await page.getByRole('tab', { name: 'Ordner' }).click();
  const folders = page.locator('.folder-name');
  await expect(folders).toHaveText(['#Krimi', 'Zoo', 'abc']);

  const folder = (body: object) => shop.control('POST', 'accounts/mara@quellmoor.test/folders', body);
  const account = await shop.control<{ folders: { Uid: string; Name: string }[] }>(
    'GET',
    'accounts/mara@quellmoor.test',
  );
  const uidOf = (name: string) => account.folders.find(({ Name }) => Name === name)!.Uid;
  await folder({ Uid: 'aaaaaaaaaaaaaaaaaaaaa', Name: 'Baden', BookIds: [1] });
  await folder({ Uid: uidOf('Zoo'), Name: 'Tiere', BookIds: [9, 10] });
  await folder({ Uid: uidOf('abc'), Deleted: true });
  await page.getByRole('tab', { name: 'Alle' }).click();
  await pull(page, 260);
  await page.getByRole('tab', { name: 'Ordner' }).click();
  await expect(folders).toHaveText(['Baden', '#Krimi', 'Tiere']);
  await expect.poll(() => savedFile(page, 'folders.json')).toContain('Tiere');

  await isKept(page);
  shop.stop();
  await page.reload();
  await openSection(page, 'Bibliothek');
  await page.getByRole('tab', { name: 'Ordner' }).click();
  await expect(folders).toHaveText(['Baden', '#Krimi', 'Tiere']);
  await shop.restart();
});

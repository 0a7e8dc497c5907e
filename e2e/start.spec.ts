/*
 * Takes something away from the app, be it its store, the browser's storage or the browser
 * process, and checks what it still shows. The tests look into the page through `state` and
 * `sizeOf`, which read the app's state and its saved files. Saving ends some time after the deed
 * that caused it, so files are polled until they have content before a page is reloaded or a
 * browser killed.
 */
import { chromium, type Page } from '@playwright/test';
import { expect, isKept, signIn, test } from './shop';

test.use({ locale: 'de-DE' });

interface Seen {
  readonly user: { readonly login: string; readonly name: string; readonly Credits?: number };
  readonly bookmark: { readonly bookmarks: readonly { readonly Note: string }[] };
  readonly app: { readonly failedToLoad: Readonly<Record<string, string>> };
}
/** What the app holds; nothing before it has started. */
const state = (page: Page): Promise<Seen | undefined> =>
  page.evaluate(() => Reflect.get(window, 'appStore')?.getState());
const user = async (page: Page) => (await state(page))?.user;

/** The size of a saved file, 0 while there is none. */
const sizeOf = (page: Page, name: string) =>
  page.evaluate(async (name) => {
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
    const file = await folder.getFileHandle(name).catch(() => null);
    return file ? (await file.getFile()).size : 0;
  }, name);

const mara = { name: 'Mara Quellmoor', Credits: 3 };

test('Without its store the app opens, signed in, and says so; with it, it synchronizes', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  await signIn(page);
  await expect.poll(() => sizeOf(page, 'credentials.json')).toBeGreaterThan(0);
  await page.reload();
  await expect.poll(() => user(page)).toMatchObject(mara);

  // `stop` takes the app's own files off the net too, so the reload after it needs a build that
  // already lies in the cache.
  await isKept(page);
  shop.stop();
  await page.reload();
  await expect(page.getByText('Die Bibliothek konnte nicht synchronisiert werden')).toBeVisible();
  expect(await user(page)).toMatchObject({ name: mara.name });

  // The port stays the same, and with it the origin under which the browser has stored files and
  // build.
  await shop.restart();
  await page.reload();
  await expect.poll(() => user(page)).toMatchObject(mara);
});

test('A browser that may keep nothing for the page still shows the app', async ({ page }) => {
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException('', 'SecurityError');
    };
    // The getter throws on the mere mention of `localStorage`, while the `async` function below
    // turns the same error into a rejected promise.
    Object.defineProperty(window, 'localStorage', { get: refuse });
    StorageManager.prototype.getDirectory = async () => refuse();
  });
  await page.goto('/');
  await expect(page.getByText('Deine Bibliothek ist leer')).toBeVisible();
});

test('A browser that dies while the app saves has kept what was saved before', async ({ shop }, info) => {
  const open = async () => {
    // Both calls get the same profile folder, so the second browser finds what the first has left.
    const context = await chromium.launchPersistentContext(info.outputPath('profile'), {
      ...info.project.use.launchOptions,
      baseURL: shop.address,
      locale: 'de-DE',
    });
    const page = await context.newPage();
    await page.goto('/');
    return { context, page };
  };
  const first = await open();
  await signIn(first.page);
  for (const name of ['credentials.json', 'bookmarks.json'])
    await expect.poll(() => sizeOf(first.page, name)).toBeGreaterThan(0);
  await first.page.evaluate(async () => {
    const { dispatch } = Reflect.get(window, 'appStore');
    let count = 0;
    setInterval(() => {
      // Each note has 6 × 50,000 = 300,000 characters, so a file with four whole notes is past the
      // 1,000,000 bytes awaited below.
      const payload = {
        uid: `${count++}`,
        bookId: 3,
        fileId: 1,
        position: count,
        note: 'Lang. '.repeat(50_000),
      };
      dispatch({ type: 'ADD_BOOKMARK', payload });
    }, 100); // oftener a slow machine would do nothing else
    const top = await navigator.storage.getDirectory();
    const file = await (await top.getDirectoryHandle('persistent')).getFileHandle('bookmarks.json');
    const drafts = await top.getDirectoryHandle('drafts');
    // Ends when the file is large and `drafts` has an entry, taken as the sign of a write under
    // way; the crash is to fall into it.
    for (let writing = false; !writing;)
      if ((await file.getFile()).size > 1_000_000) for await (const _ of drafts.keys()) writing = true;
  });
  // Listened for before the crash, or the event could pass unheard. A dying browser may not answer
  // the command, so its failure is swallowed.
  const closed = first.context.waitForEvent('close');
  const browser = await first.context.newCDPSession(first.page);
  void browser.send('Browser.crash' as never).catch(() => {});
  await closed;

  const { context, page } = await open();
  await expect.poll(() => user(page)).toMatchObject({ login: 'mara@quellmoor.test' });
  const { app, bookmark } = (await state(page))!;
  await context.close();
  expect(app.failedToLoad).not.toHaveProperty('bookmarks.json');
  expect(bookmark.bookmarks.length).toBeGreaterThan(5);
});

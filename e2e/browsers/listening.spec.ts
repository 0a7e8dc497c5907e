/*
 * Signs in and listens to books in a browser driven through a bare `Tab`: first from downloaded
 * files with the shop stopped, then with a download that is slow to arrive. Taps go to names on
 * screen, while progress is read from the app's own state by polling, as the downloads and the
 * player run on after a tap has returned.
 */
import { isKept } from '../shop';
import { expectFilesAgree, stateOf } from '../tracks';
import type { Tab } from './tab';
import { expect, tap, test } from './test';

/** Fills memory with what is dropped at once: some browsers write late, when they clear up. */
const clearMemory = (tab: Tab) =>
  tab.evaluate(async () => {
    for (let round = 0; round < 20; round += 1) {
      // The pause after each round lets the page do other work between two fillings; the 20 rounds
      // last at least a second together.
      Array.from({ length: 200_000 }, (_, n) => ({ n }));
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
  });

async function signIn(tab: Tab) {
  await tap(tab, /^Konto/);
  await tap(tab, /^Einstellungen/);
  await expect.poll(() => tab.evaluate(() => Boolean(document.querySelector('form')))).toBe(true);
  await tab.evaluate(() => {
    const form = document.querySelector('form')!;
    const [login, password] = form.querySelectorAll('input');
    const write = (field: HTMLInputElement, text: string) => {
      field.focus();
      // Goes in as typed text does, with the input events that come with it; setting `value` from
      // a script fires none.
      document.execCommand('insertText', false, text);
    };
    write(login!, 'mara@quellmoor.test');
    write(password!, 'hoeren123');
    form.requestSubmit();
  });
  await expect.poll(() => stateOf(tab, ({ library }) => library.books.length)).toBeGreaterThan(0);
}

test('two books are loaded, stay whole and sound without a network', async ({ tab, shop }) => {
  await tab.goto(shop.address);
  await signIn(tab);
  await tap(tab, /^Downloader/);
  await tap(tab, /erunterladen Kurz vor/);
  await tap(tab, /erunterladen Nebel über/);
  const loading = () =>
    stateOf(tab, ({ downloader }) => downloader.downloading || downloader.bookQueue.length > 0);
  // Has to be seen first: asked straight after the taps, the wait for false could pass before a
  // download has begun.
  await expect.poll(loading).toBe(true);
  await expect.poll(loading, { timeout: 120_000 }).toBe(false);
  await clearMemory(tab);
  await expectFilesAgree(tab, { 1: 3, 3: 42 });

  await isKept(tab);
  // The app's page comes from this address too, so the `goto` that follows can be answered only by
  // what the browser has kept.
  shop.stop();
  await tab.goto(shop.address);
  await tap(tab, /^Bibliothek/);
  await tap(tab, /^Anhören Kurz vor/);
  await expect.poll(() => stateOf(tab, ({ player }) => player.position ?? 0)).toBeGreaterThan(2);
  await expectFilesAgree(tab, { 1: 3, 3: 42 });
});

test('a track that takes its time to arrive sounds as soon as it is there', async ({ tab, shop }) => {
  await shop.control('POST', 'rules', { match: { path: '/File/*' }, delayMs: 8000 });
  await tab.goto(shop.address);
  await signIn(tab);
  await tap(tab, /^Bibliothek/);
  await tap(tab, /^Anhören Kurz vor/);
  await tap(tab, /^Herunterladen und/);
  await expect.poll(() => stateOf(tab, ({ player }) => player.position ?? 0)).toBeGreaterThan(2);
});

/*
 * Drives the app's downloads in a real browser and checks the queue from two sides: the requests
 * that reached the shop, and the tracks kept on the phone. Rules set in the shop hold single
 * tracks back, so that a test can look at the queue while it stands still at a known point. A rule
 * has to be in place before the download that it is meant to catch. Player state is read from the
 * page in whole minutes, and sections are found by their German headings.
 */
import type { Page } from '@playwright/test';
import { book, bookOf, button, deleteBook, download, downloadsEnd, enter, tapInLibrary } from './listener';
import { expect, isKept, openSection, savedFile, type Shop, test } from './shop';
import { askedTracks, expectFilesAgree, expectWholeTracks, stateOf } from './tracks';

test.use({ locale: 'de-DE' });

/**
 * The exact match keeps out sections whose heading merely contains the same words.
 */
const part = (page: Page, heading: string) =>
  page.locator('section', { has: page.getByRole('heading', { name: heading, exact: true }) });
/**
 * Names come in page order, so comparing them with a list checks their order and number as well.
 */
const namesIn = (page: Page, heading: string) => part(page, heading).getByRole('heading', { level: 3 });

const LOADING = 'Wird gerade heruntergeladen';
const UNFINISHED = 'Weiter herunterladen';

/** Lets the store keep back a track until the returned function is called. */
async function hold({ control }: Shop, bookId: number, track: number) {
  // The book belongs in the match because track numbers start at 1 in every book used here:
  // /File/1 alone would fit books 1, 2 and 7.
  const match = { path: `/File/${track}`, query: `bookId=${bookId}` };
  const { id } = await control<{ id: number }>('POST', 'rules', { match, hold: true });
  return () => control('POST', `rules/${id}/release`);
}

/**
 * Rounding down to minutes keeps the result steady while the sound runs on: 425 and 470 seconds
 * both give minute 7. A missing position counts as 0.
 */
const playing = (page: Page) =>
  stateOf(page, ({ player: { bookId, fileId, playing, position = 0 } }) => ({
    bookId,
    fileId,
    playing,
    minute: Math.floor(position / 60),
  }));

/**
 * Works only while the named track is not on the phone, as it goes through the dialog that says
 * so.
 */
async function downloadAndPlay(page: Page, name: string, track: string) {
  await tapInLibrary(page, name, 'Anhören');
  await expect(page.getByRole('dialog')).toContainText(`Der Titel ${track} ist nicht heruntergeladen`);
  await button(page, 'Herunterladen und abspielen').click();
}

test('an iPhone with iOS 16 loads and plays, too', async ({ page }) => {
  // Init scripts run before the page's own, so this has to come before the page is first opened.
  await page.addInitScript(() => {
    for (const name of ['parse', 'canParse']) Reflect.deleteProperty(URL, name);
  });
  await enter(page);
  await downloadAndPlay(page, book.brot, 'Kapitel 1');
  await expect.poll(() => playing(page)).toMatchObject({ bookId: 7, playing: true });
});

test('what is to be heard now comes first and sounds at once, while the rest goes on loading', async ({
  page,
  shop,
}) => {
  await enter(page);
  const releaseFirst = await hold(shop, 1, 1);
  // With track 2 kept back until the player has been seen running, the sound must start from track
  // 1 alone.
  const releaseNext = await hold(shop, 7, 2);
  await download(page, book.komma, book.salz);
  await expect(namesIn(page, LOADING)).toHaveText([book.komma, book.salz]);

  await downloadAndPlay(page, book.brot, 'Kapitel 1');
  // Track 1/1 was already under way when book 7 was put first. It is finished, not dropped, which
  // is why it is asked for once only.
  await releaseFirst();
  await expect.poll(() => playing(page)).toEqual({ bookId: 7, fileId: 1, playing: true, minute: 0 });
  await releaseNext();
  await downloadsEnd(page);
  // For example, tracks(1, 2, 3) gives '1/2' and '1/3', as both ends count.
  const tracks = (book: number, from: number, to: number) =>
    Array.from({ length: to - from + 1 }, (_, at) => `${book}/${from + at}`);
  expect(await askedTracks(shop)).toEqual([
    ...tracks(1, 1, 1),
    ...tracks(7, 1, 9),
    ...tracks(1, 2, 3),
    ...tracks(2, 1, 4),
  ]);
  await expectFilesAgree(page, { 1: 3, 2: 4, 7: 9 });

  // a book half heard on another phone begins where it was left
  await downloadAndPlay(page, book.nebel, 'Kapitel 21');
  await expect.poll(() => playing(page)).toEqual({ bookId: 3, fileId: 21, playing: true, minute: 7 });
});

test('stopped downloads wait to be gone on with, and only what is missing is fetched', async ({
  page,
  shop,
}) => {
  await enter(page);
  // The release function is not kept, so this request for 2/3 can end only by the stop below. The
  // later request for the same track has to get through all the same.
  await hold(shop, 2, 3);
  await download(page, book.salz, book.komma, book.nebel);
  await expect.poll(() => askedTracks(shop)).toContain('2/3');
  // Tracks 1 and 2 of 4 are there, and the third is held.
  await expect(bookOf(page, book.salz)).toContainText('50%');
  await button(page, 'Download anhalten').click();
  await downloadsEnd(page);
  // This is not the order of the queue, in which the second book came before the third.
  await expect(namesIn(page, UNFINISHED)).toHaveText([book.salz, book.nebel, book.komma]);
  await expectFilesAgree(page, { 2: 2 });

  await download(page, book.salz);
  await expect(namesIn(page, LOADING)).toHaveText([book.salz]);
  await download(page, book.komma);
  await downloadsEnd(page);
  await expect(namesIn(page, UNFINISHED)).toHaveText([book.nebel]);
  // Only 2/3 appears twice, because its first request was cut off. Tracks 2/1 and 2/2 were whole
  // and are not fetched again.
  expect(await askedTracks(shop)).toEqual(['2/1', '2/2', '2/3', '2/3', '2/4', '1/1', '1/2', '1/3']);
  await expectFilesAgree(page, { 1: 3, 2: 4 });
});

test('an app killed at any moment of a download keeps whole tracks only, and goes on when asked', async ({
  page,
  context,
}) => {
  await enter(page);
  // A read that fails counts as nothing saved yet, so the poll goes on. The first kill must not
  // come before this file is written.
  await expect.poll(() => savedFile(page, 'book3.json').catch(() => '')).not.toBe('');
  await download(page, book.nebel);
  for (let point = 0; point < 10; point++) {
    // The waits grow from 0 to 225 milliseconds in steps of 25.
    await page.waitForTimeout(point * 25); // spread over one track and its end
    await page.close();
    // The new page belongs to the same context and so finds the same storage. Assigning it to the
    // parameter lets the next round close this one.
    page = await context.newPage();
    await page.goto('/');
    await openSection(page, 'Downloader');
    // Nothing goes on by itself after a start; the download has to be asked for again.
    await expect(part(page, LOADING)).toHaveCount(0);
    await expectWholeTracks(page);
    await download(page, book.nebel);
    await expect(namesIn(page, LOADING)).toHaveText([book.nebel]);
  }
  await downloadsEnd(page);
  await expectFilesAgree(page, { 3: 42 });

  await isKept(page);
  await context.setOffline(true);
  await page.reload();
  await tapInLibrary(page, book.nebel, 'Anhören');
  await expect.poll(() => playing(page)).toEqual({ bookId: 3, fileId: 21, playing: true, minute: 7 });
});

test('the section follows the queue: its menu stays open, and a book put first or deleted lets others load', async ({
  page,
  shop,
}) => {
  const errors: string[] = [];
  // Listening starts before the page opens, so that errors thrown at any later step end up in the
  // final comparison.
  page.on('pageerror', (error) => errors.push(String(error)));
  await enter(page);
  const releaseSalz = await hold(shop, 2, 2);
  const releaseNebel = await hold(shop, 3, 2);
  await download(page, book.salz);
  await page.setViewportSize({ width: 390, height: 500 });
  await button(page, `Hörbuch herunterladen ${book.nebel}`).click();
  await expect(page.getByRole('heading', { name: LOADING })).toBeInViewport();

  await button(page, `Menü des Hörbuchs öffnen ${book.nebel}`).click();
  await button(page, 'Dieses Hörbuch jetzt herunterladen').click();
  await expect(namesIn(page, LOADING)).toHaveText([book.nebel, book.salz]);
  await button(page, `Menü des Hörbuchs öffnen ${book.nebel}`).click();
  const menu = page.getByRole('dialog');
  await expect(menu).toContainText('Noch nichts heruntergeladen');
  await releaseSalz();
  // Releasing 2/2 lets the queue move on to the other book, whose first track passes and whose
  // second is held. The menu was not opened anew in between, so it must have followed.
  await expect(menu).toContainText('Titel 2 von 42 wird heruntergeladen');
  await menu.getByRole('button', { name: 'Menü schließen' }).click();

  await deleteBook(page, book.salz);
  await openSection(page, 'Downloader');
  await expect(namesIn(page, LOADING)).toHaveText([book.nebel]);
  await releaseNebel();
  await downloadsEnd(page);
  await expectFilesAgree(page, { 3: 42 });

  await tapInLibrary(page, book.nebel, 'Anhören');
  await expect.poll(() => playing(page)).toMatchObject({ bookId: 3, playing: true });
  await deleteBook(page, book.nebel);
  // Read once and not polled: the sound has to be off by the time the deletion is done.
  expect(await playing(page)).toMatchObject({ playing: false });
  await expectFilesAgree(page, {});
  expect(errors).toEqual([]);
});

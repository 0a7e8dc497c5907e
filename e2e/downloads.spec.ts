import type { Page } from '@playwright/test';
import { expect, openSection, savedFile, signIn, test } from './shop';
import { askedTracks, expectFilesAgree, expectWholeTracks, stateOf } from './tracks';

test.use({ locale: 'de-DE' });

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: typeof name === 'string' });
const bookOf = (page: Page, name: string) => page.getByRole('article').filter({ hasText: name }).last();
const part = (page: Page, heading: string) =>
  page.locator('section', { has: page.getByRole('heading', { name: heading, exact: true }) });
const namesIn = (page: Page, heading: string) => part(page, heading).getByRole('heading', { level: 3 });

const LOADING = 'Wird gerade heruntergeladen';
const UNFINISHED = 'Weiter herunterladen';
const [KOMMA, SALZ, NEBEL, BROT] = [
  'Kurz vor dem Komma',
  'Salz im Getriebe der Sterne',
  'Nebel über Brackenfleet',
  '1001 Brotkrumen',
];

/** Signs in and opens the downloads. */
async function enter(page: Page, login?: string) {
  await page.goto('/');
  await signIn(page, login);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await openSection(page, 'Downloader');
}

const begin = (page: Page, name: string) => button(page, `Hörbuch herunterladen ${name}`).click();
const isIdle = (page: Page) => expect(part(page, LOADING)).toHaveCount(0, { timeout: 30_000 });
const playing = (page: Page) =>
  stateOf(page, ({ player: { bookId, fileId, playing, position = 0 } }) => ({
    bookId,
    fileId,
    playing,
    minute: Math.floor(position / 60),
  }));

/** In the library, which draws only what is near the window. */
async function play(page: Page, name: string) {
  await openSection(page, 'Bibliothek');
  const book = bookOf(page, name).getByRole('button', { name: 'Anhören' });
  await page.getByRole('main').hover();
  await expect(async () => {
    if (!(await book.isVisible())) await page.mouse.wheel(0, 400);
    await book.click({ timeout: 500 });
  }).toPass();
}

async function downloadAndPlay(page: Page, name: string, track: string) {
  await play(page, name);
  await expect(page.getByRole('dialog')).toContainText(`Der Titel ${track} ist nicht heruntergeladen`);
  await button(page, 'Herunterladen und abspielen').click();
  await openSection(page, 'Downloader');
}

test('what is to be heard now comes first and sounds at once, while the rest goes on loading', async ({
  page,
  shop,
}) => {
  await enter(page);
  const hold = async (bookId: number, track: number) => {
    const match = { path: `/File/${track}`, query: `bookId=${bookId}` };
    const { id } = await shop.control<{ id: number }>('POST', 'rules', { match, hold: true });
    return () => shop.control('POST', `rules/${id}/release`);
  };
  const releaseFirst = await hold(1, 1);
  const releaseNext = await hold(7, 2);
  await begin(page, KOMMA);
  await begin(page, SALZ);
  await expect(namesIn(page, LOADING)).toHaveText([KOMMA, SALZ]);

  await downloadAndPlay(page, BROT, 'Kapitel 1');
  await releaseFirst();
  await expect.poll(() => playing(page)).toEqual({ bookId: 7, fileId: 1, playing: true, minute: 0 });
  await releaseNext();
  await isIdle(page);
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
  await downloadAndPlay(page, NEBEL, 'Kapitel 21');
  await expect.poll(() => playing(page)).toEqual({ bookId: 3, fileId: 21, playing: true, minute: 7 });
});

test('stopped downloads wait to be gone on with, and only what is missing is fetched', async ({
  page,
  shop,
}) => {
  await enter(page);
  await shop.control('POST', 'rules', { match: { path: '/File/3', query: 'bookId=2' }, hold: true });
  for (const name of [SALZ, KOMMA, NEBEL]) await begin(page, name);
  await expect.poll(() => askedTracks(shop)).toContain('2/3');
  await expect(bookOf(page, SALZ)).toContainText('50%');
  await button(page, 'Download anhalten').click();
  await isIdle(page);
  await expect(namesIn(page, UNFINISHED)).toHaveText([SALZ, NEBEL, KOMMA]);
  await expectFilesAgree(page, { 2: 2 });

  await button(page, `Weiter herunterladen ${SALZ}`).click();
  await expect(namesIn(page, LOADING)).toHaveText([SALZ]);
  await button(page, `Weiter herunterladen ${KOMMA}`).click();
  await isIdle(page);
  await expect(namesIn(page, UNFINISHED)).toHaveText([NEBEL]);
  expect(await askedTracks(shop)).toEqual(['2/1', '2/2', '2/3', '2/3', '2/4', '1/1', '1/2', '1/3']);
  await expectFilesAgree(page, { 1: 3, 2: 4 });
});

test('an app killed at any moment of a download keeps whole tracks only, and goes on when asked', async ({
  page,
  context,
}) => {
  await enter(page);
  await expect.poll(() => savedFile(page, 'book3.json').catch(() => '')).not.toBe('');
  await begin(page, NEBEL);
  for (let point = 0; point < 10; point++) {
    await page.waitForTimeout(point * 25); // spread over one track and its end
    await page.close();
    page = await context.newPage();
    await page.goto('/');
    await openSection(page, 'Downloader');
    await expect(part(page, LOADING)).toHaveCount(0);
    await expectWholeTracks(page);
    await button(page, new RegExp(`erunterladen ${NEBEL}`)).click();
  }
  await isIdle(page);
  await expectFilesAgree(page, { 3: 42 });

  await context.setOffline(true);
  await page.reload();
  await play(page, NEBEL);
  await expect.poll(() => playing(page)).toEqual({ bookId: 3, fileId: 21, playing: true, minute: 7 });
});

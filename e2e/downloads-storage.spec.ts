/*
 * Follows downloads from the tap to the files on the phone, and through deletion. The tests bring
 * about what gets in the way: no room, a mobile or missing network, an unconfirmed address, a
 * change of the storage place in mid-download. After most steps the files are compared with what
 * the app believes it has, in many places with the number of tracks expected for each book.
 */
import {
  book,
  button,
  deleteBook,
  download,
  downloadsEnd,
  enter,
  openSettings,
  openStorage,
  tapInLibrary,
} from './listener';
import { expect, openSection, savedFile, test } from './shop';
import { askedTracks, expectFilesAgree, stateOf } from './tracks';

test.use({ locale: 'de-DE' });

test('a full phone stops the downloads with a word; nothing else is lost, and new room is used', async ({
  page,
  context,
  baseURL,
}) => {
  await enter(page);
  const browser = await context.newCDPSession(page);
  // Room for 70 MiB, which is 73,400,320 bytes, for this origin. The order goes over the DevTools
  // protocol, so the test needs a Chromium browser.
  await browser.send('Storage.overrideQuotaForOrigin', { origin: baseURL!, quotaSize: 70 * 1024 ** 2 });
  const full = page.getByText('Kein Speicherplatz mehr. Lösche heruntergeladene Hörbücher.');
  const isLoaded = (bookId: number) =>
    stateOf(page, ({ library }) => library.books.map(({ Id, DownloadedSize }) => [Id, DownloadedSize])).then(
      (sizes) => Number(sizes.find(([Id]) => Id === bookId)?.[1]),
    );
  await download(page, book.nebel, book.winter);
  await expect(full).toBeVisible({ timeout: 120_000 });
  await downloadsEnd(page);
  await expectFilesAgree(page);
  // What had arrived of book 4 when the room ran out, to be compared once there is new room.
  const before = await isLoaded(4);

  await openSettings(page);
  await page.getByRole('option', { name: 'Dunkel' }).click();
  // The setting is changed while the phone is full: it must still reach its file and be there
  // after the reload.
  await expect.poll(() => savedFile(page, 'settings.json')).toContain('"DARK"');
  await page.reload();
  await expect(page.locator('body')).toHaveClass(/dark-theme/);

  await deleteBook(page, book.nebel);
  await download(page, book.winter);
  await expect(full).toBeVisible({ timeout: 120_000 });
  // Deleting the first book made room, so over 20 million bytes more must have come, even though
  // the phone is full again.
  expect(await isLoaded(4)).toBeGreaterThan(before + 20e6);
  await expectFilesAgree(page);
});

test('a download is refused with its reason, and goes through once that is gone', async ({
  page,
  context,
}) => {
  // Has to be set before the app is opened, as it runs ahead of the page's own scripts. It stands
  // in for the browser's connection, and as an `EventTarget` it can also be listened to.
  await page.addInitScript(() => {
    const connection = Object.assign(new EventTarget(), { type: 'cellular' });
    Object.defineProperty(navigator, 'connection', { value: connection });
  });
  await enter(page);
  await download(page, book.komma);
  await expect(page.getByText('Du hast kein mobiles Netzwerk aktiviert')).toBeVisible();
  await downloadsEnd(page);

  await openSettings(page);
  await page.getByRole('checkbox', { name: /^Mobiles Herunterladen/ }).click();
  // The same book again, with only the setting changed: this time its three tracks arrive.
  await download(page, book.komma);
  await expectFilesAgree(page, { 1: 3 });

  await context.setOffline(true);
  await download(page, book.salz);
  await expect(page.getByText('Keine Internetverbindung')).toBeVisible();
  await downloadsEnd(page);
});

test('a listener whose address is not confirmed is asked for that first', async ({ page, shop }) => {
  await enter(page, { login: 'neu@quellmoor.test' });
  await openSection(page, 'Downloader');
  await button(page, /^Hörbuch herunterladen/).click();
  await expect(page.getByRole('dialog')).toContainText('neu@quellmoor.test');
  // No track may have been requested before the question; a dialog shown over a running download
  // would not do.
  expect(await askedTracks(shop)).toEqual([]);
});

test('tracks go to the place chosen last, are heard from both and leave both', async ({ page, shop }) => {
  await enter(page, { address: '/?cards=1' });
  const match = { path: '/File/3', query: 'bookId=3' };
  // Holds back the third track, so the download stands still with two tracks stored while the
  // place is changed.
  const { id } = await shop.control<{ id: number }>('POST', 'rules', { match, hold: true });
  await download(page, book.nebel);
  await expectFilesAgree(page, { 3: 2 });
  await openSettings(page);
  await page.getByRole('option', { name: /^SD:/ }).click();
  await shop.control('POST', `rules/${id}/release`);
  await openSection(page, 'Downloader');
  await downloadsEnd(page);
  // The track already on its way still goes to the old place, which makes 3 there. The other 39 of
  // the 42 go to the card.
  await expectFilesAgree(page, { 3: 3, 'external-0/3': 39 });

  await deleteBook(page, book.nebel);
  await expectFilesAgree(page, {});
  // Opened without `cards=1`. The app's own place is still not marked as chosen, yet the next
  // download lands there.
  await page.goto('/');
  await openSettings(page);
  await expect(page.getByRole('option', { name: /^Die App/ })).toHaveAttribute('aria-selected', 'false');
  await download(page, book.komma);
  await expectFilesAgree(page, { 1: 3 });
});

test('three books can be deleted at once, at the second tap on the same button', async ({ page }) => {
  await enter(page);
  await download(page, book.komma, book.salz, book.nebel);
  await downloadsEnd(page);
  await openStorage(page);
  await button(page, 'Hörbuch löschen').first().click();
  await button(page, 'Alles löschen').click();
  // One tap is not enough: the button asks for confirmation, and the check below finds all 3, 4
  // and 42 tracks still there.
  await expect(button(page, 'Bestätigen')).toHaveCount(1);
  await expectFilesAgree(page, { 1: 3, 2: 4, 3: 42 });
  await button(page, 'Bestätigen').click();
  await expect(page.getByText('Du hast im Moment keine heruntergeladenen Hörbücher.')).toBeVisible();
  await expectFilesAgree(page, {});
});

test('a track goes only when that is confirmed, and names are read as they are written', async ({
  page,
  shop,
}) => {
  // Has markup and an ampersand in it, which must be found letter for letter both in the button's
  // name and in the question.
  const name = '<b>Ebbe</b> & Flut';
  // Renamed before the app is opened, so that the library it loads already has this name.
  await shop.control('PATCH', 'books/14/tracks/2', { Name: name });
  await enter(page);
  await tapInLibrary(page, book.bold, 'Anhören');
  await button(page, 'Herunterladen und abspielen').click();
  await expectFilesAgree(page, { 14: 4 });

  await tapInLibrary(page, book.bold, 'Details des Hörbuchs öffnen');
  const dialog = page.getByRole('dialog');
  // Goes as far as the question and leaves the answer open, so that one test can refuse it and
  // then confirm it.
  const ask = async () => {
    await button(page, 'Titel').click();
    await dialog.getByRole('button', { name }).click();
    await dialog.getByRole('button', { name: 'Nur diesen Titel löschen' }).click();
    await expect(dialog).toContainText(`Möchtest du wirklich den Titel ${name} löschen?`);
  };
  await ask();
  await button(page, 'Titel nicht löschen').click();
  await expect(dialog).toHaveCount(0);
  // Refused, so all four tracks are still there; after the confirmed second round there are three.
  await expectFilesAgree(page, { 14: 4 });
  await ask();
  await button(page, 'Titel löschen').click();
  await expect(dialog).toHaveCount(0);
  await expectFilesAgree(page, { 14: 3 });

  await button(page, /^Men/).click();
  await button(page, 'Ins Archiv verschieben').click();
  await expect(page.getByRole('dialog', { name: 'Heruntergeladene Titel löschen?' })).toContainText(
    `Das Hörbuch ${book.bold} wurde ins Archiv verschoben`,
  );
  await button(page, 'Titel nicht löschen').click();
  // The refusal concerns the tracks alone: the book is in the archive all the same, and its three
  // tracks stay on the phone.
  expect(await stateOf(page, ({ library }) => library.books.find(({ Id }) => Id === 14)?.Archived)).toBe(
    true,
  );
  await expectFilesAgree(page, { 14: 3 });
});

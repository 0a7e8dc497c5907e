/*
 * Takes the app through kids mode: switching it on with or without a PIN, what a child sees there,
 * and the ways back out. The helpers build on each other: one prepares a downloaded book and the
 * settings, the next signs in on top of that and sets the PIN 1234. Later tests rely on that PIN
 * and on the four boxes, whose content is read as one string. The last tests deal with typing,
 * pasting and the space a phone's keyboard leaves.
 */
import type { Page } from '@playwright/test';
import { openWithBooks } from './downloaded';
import { button, openSettings } from './listener';
import { doubleTap, expect, openSection, savedFile, signIn, test, type Shop } from './shop';

test.use({ locale: 'de-DE' });

/** What is said of the digits; notices are drawn in the dialog too. */
const wrong = (page: Page) => page.locator('.pin-wrong');
/**
 * An empty box leaves its place empty: three digits read "1-3-4-", and four empty boxes read
 * "---".
 */
const digits = (page: Page) =>
  page
    .getByRole('dialog')
    .getByRole('textbox')
    .evaluateAll((boxes: HTMLInputElement[]) => boxes.map(({ value }) => value).join('-'));

/** At the settings, with a whole book for children on the phone. */
async function openWithChildrensBook(page: Page, shop: Shop) {
  // The view and the filter are set to known values here, so that a test can check that they come
  // back after kids mode.
  await openWithBooks(
    page,
    shop,
    { 9: 'all' },
    { 'settings.json': { viewType: 'LIST_VIEW', bookFilter: 'A' } },
  );
  await signIn(page);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await openSettings(page);
}

/** In kids mode, which a PIN guards. */
async function openForChild(page: Page, shop: Shop) {
  await openWithChildrensBook(page, shop);
  await button(page, 'Kindermodus einschalten').click();
  await button(page, 'Ja, PIN-Code festlegen').click();
  // Typed without a click, so the focus must start in the first box and move on with each digit.
  await page.keyboard.type('1234');
  await page.keyboard.press('Enter');
  // The repetition is wrong on purpose. Backspace then takes away the 5 and the message with it,
  // and the 4 makes it 1234, so only the last digit has to be typed again.
  await page.keyboard.type('1235');
  await page.keyboard.press('Enter');
  await expect(wrong(page)).toHaveText('Die eingegebenen PIN-Codes stimmen nicht überein');
  await page.keyboard.press('Backspace');
  await expect(wrong(page)).toHaveCount(0);
  await page.keyboard.type('4');
  await button(page, 'PIN-Code speichern').click();
  await expect(button(page, 'Kindermodus beenden')).toBeVisible();
}

test('a child hears its own books alone, and the PIN gives the phone back as it was', async ({
  page,
  shop,
}) => {
  await shop.control('PATCH', 'accounts/mara@quellmoor.test', { IsNewer: true });
  await openForChild(page, shop);
  await openSection(page, 'Bibliothek');
  await expect(page.getByRole('main').getByRole('heading', { level: 3 })).toHaveText([
    'Kapitän Flunkerbart und die Marmeladeninsel',
  ]);
  await expect(button(page, 'Aktualisieren')).toHaveCount(0); // that leads out of the app
  // Kids mode has to be saved before the reload, which would otherwise not show that it survives a
  // new start.
  await expect.poll(() => savedFile(page, 'kids.json'), { timeout: 20_000 }).toContain('"isActive":true');
  await page.reload();
  await openSection(page, 'Konto');
  await button(page, 'Kindermodus beenden').click();
  await page.keyboard.type('1111');
  await button(page, 'Kindermodus verlassen').click();
  await expect(wrong(page)).toHaveText('Der eingegebene PIN-Code ist falsch');
  expect(await digits(page)).toBe('1-1-1-1');
  // The wrong digits are still in the boxes, so typing starts again at the first and writes over
  // them one by one.
  await page.getByRole('textbox', { name: '1 / 4' }).focus();
  await page.keyboard.type('1234');
  await button(page, 'Kindermodus verlassen').click();
  await expect(button(page, 'PIN-Code ändern')).toBeVisible();
  // The pattern expects the filter before the view, so it depends on the order of the keys in the
  // file as well as on their values.
  await expect
    .poll(() => savedFile(page, 'settings.json'))
    .toMatch(/"bookFilter":"A".*"viewType":"LIST_VIEW"/);
});

test('a child whose library has become empty is shown nothing to buy', async ({ page, shop }) => {
  const account = 'accounts/neu@quellmoor.test';
  await shop.control('PUT', `${account}/books/9`, {});
  await openWithBooks(page, shop, { 9: 'all' });
  await signIn(page, 'neu@quellmoor.test');
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await openSection(page, /Konto/);
  await button(page, 'Kindermodus einschalten').click();
  await button(page, 'Nein, ohne PIN-Code nutzen').click();
  await expect.poll(() => savedFile(page, 'kids.json')).toContain('"isActive":true');
  const { library } = await shop.control<{ library: readonly { Id: number }[] }>('GET', account);
  // The books are withdrawn one after another, and the reload follows only when the shop has taken
  // note of the last.
  for (const { Id } of library) await shop.control('PATCH', `books/${Id}`, { withdrawn: true });
  await page.reload();
  await openSection(page, 'Bibliothek');
  await expect(page.getByText('Deine Bibliothek ist leer')).toBeVisible();
  // No button at all may be left in the main part, so no way to the catalogue either.
  await expect(page.getByRole('main').getByRole('button')).toHaveCount(0);
});

test('a double tap does not answer the question about a PIN, which lies under the finger then', async ({
  page,
  shop,
}) => {
  await openWithChildrensBook(page, shop);
  await doubleTap(button(page, 'Kindermodus einschalten'));
  // Escape closes the question. Had the second tap answered it, kids mode or the PIN dialog would
  // have come up instead.
  await page.keyboard.press('Escape');
  await expect(button(page, 'Kindermodus einschalten')).toBeVisible();
});

test('a forgotten PIN is replaced by one that has really been mailed', async ({ page, shop }) => {
  await openForChild(page, shop);
  await button(page, 'Kindermodus beenden').click();
  await button(page, 'PIN-Code vergessen?').click();
  // The rule is not taken back, yet the second attempt below must succeed: the test relies on it
  // answering one request only.
  await shop.control('POST', 'rules', { match: { path: '/ForgottenPin' }, status: 500 });
  await button(page, 'PIN-Code per E-Mail senden').click();
  await expect(page.getByText('PIN-Code konnte nicht per E-Mail gesendet werden')).toBeVisible();
  await button(page, 'PIN-Code per E-Mail senden').click();
  await expect(page.getByText('PIN-Code wurde an deine E-Mail-Adresse gesendet')).toBeVisible();
  // The first entry is taken as the newest, so the list has to come with the latest mail at its
  // head.
  const [newest] = await shop.control<readonly { readonly code: string }[]>('GET', 'mail?kind=pin');
  await button(page, 'PIN-Code eingeben').click();
  // The boxes must be empty, ready for the mailed code.
  expect(await digits(page)).toBe('---');
  await page.keyboard.type(newest!.code);
  await page.keyboard.press('Enter');
  await expect(button(page, 'PIN-Code ändern')).toBeVisible();
});

test('four digits are typed, corrected and pasted as a phone and a keyboard do it', async ({
  page,
  shop,
}) => {
  await openForChild(page, shop);
  await button(page, 'Kindermodus beenden').click();
  const confirm = button(page, 'Kindermodus verlassen');
  // Letters are passed over and do not move the focus on, so the four digits fill the four boxes.
  await page.keyboard.type('a12b34');
  expect(await digits(page)).toBe('1-2-3-4');
  await page.getByRole('textbox', { name: '2 / 4' }).focus();
  await page.keyboard.press('Backspace');
  // Taking the 2 out of the second box moves the later digits up and leaves the last box empty.
  expect(await digits(page)).toBe('1-3-4-');
  await expect(confirm).toBeDisabled();

  // a phone's keyboard tells no keys, only the new text
  await page.getByRole('textbox', { name: '4 / 4' }).focus();
  await page.keyboard.insertText('7');
  // The last box keeps the focus, so the 8 takes the place of the 7.
  await page.keyboard.insertText('8');
  expect(await digits(page)).toBe('1-3-4-8');
  await page.getByRole('textbox', { name: '2 / 4' }).focus();
  // Several digits at once spread from the focused box onwards: 5, 6 and 7 go into boxes two to
  // four, and the 1 stays.
  await page.keyboard.insertText('567'); // what was copied, as the keyboard offers it
  expect(await digits(page)).toBe('1-5-6-7');

  await page.getByRole('textbox', { name: '1 / 4' }).evaluate((box) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text', 'a1-2 3x4');
    // An event made by a script inserts nothing by itself, so the digits can come only from the
    // page's own handling of it. It bubbles, so a listener further up hears it too.
    box.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  expect(await digits(page)).toBe('1-2-3-4');
  await expect(confirm).toBeEnabled();
});

test("a phone's keyboard covers neither the four boxes nor their button", async ({ page, shop }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await openForChild(page, shop);
  await button(page, 'Kindermodus beenden').click();
  // Of the 568 pixels of height, this is what the keyboard is taken to leave.
  const free = 290;
  await page.evaluate((height) => {
    // The property set here hides the browser's own value. The page learns of the change only
    // through the resize event sent after it.
    Object.defineProperty(visualViewport, 'height', { value: height });
    visualViewport!.dispatchEvent(new Event('resize'));
  }, free);
  for (const control of [page.getByRole('textbox').first(), button(page, 'Kindermodus verlassen')])
    await expect
      .poll(async () => {
        const { y, height } = (await control.boundingBox())!;
        // The control must lie wholly in the free part: one that starts at 250 and is 48 high ends
        // at 298 and fails. Polling gives the layout time to move.
        return y > 0 && y + height <= free;
      })
      .toBe(true);
});

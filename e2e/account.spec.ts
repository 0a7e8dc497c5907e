/*
 * Exercises the settings: language, theme, playing speed and their place beside the messages. The
 * tests change a setting through the page or by sending an action to the app's store, then look at
 * the page, the app's state, the saved settings file or the requests. Several steps first bring
 * about a state in which a wrong result would differ from the right one.
 */
import type { Page } from '@playwright/test';
import { expect, openSection, savedFile, send, signIn, test } from './shop';

test.use({ locale: 'de-DE' });

const toSettings = async (page: Page) => {
  await page.goto('/');
  await openSection(page, 'Konto');
  await page.getByRole('tab', { name: 'Einstellungen' }).click();
};

test('a chosen language is on the whole page at once, in the requests and after a kill', async ({
  page,
  shop,
}) => {
  await toSettings(page);
  // Puts a notice on the page before the switch, to show that text already on display changes its
  // language as well.
  await send(page, 'NOTIFICATION_SET', { type: 'INFO', translation: 'accountLoginProgress' });
  await expect(page.getByText('Anmeldung läuft...')).toBeVisible();

  const list = page.getByRole('combobox', { name: 'Sprache' });
  await list.focus();
  await list.selectOption('English language');
  await expect(page.getByRole('heading', { name: 'Theme' })).toBeVisible();
  await expect(page.getByRole('banner')).toHaveText('Account');
  await expect(page.getByRole('contentinfo')).toContainText('Library');
  await expect(page.getByText('Logging in progress...')).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'en');
  // `list` looks for the German label and no longer matches, so the same control is found by its
  // English name; it must have kept the focus.
  await expect(page.getByRole('combobox', { name: 'Language' })).toBeFocused();
  await expect
    .poll(async () => (await shop.received('/Message')).at(-1)?.headers['x-ksv-language'])
    .toBe('en');

  const saved = () => savedFile(page, 'settings.json');
  // The short timeout is part of the test: the choice has to be saved within a second, not just
  // when the page closes.
  await expect.poll(saved, { timeout: 1000 }).toContain('"language":"en"');
  // The new page shares the context and so its storage. The old one is then closed without its
  // beforeunload handlers, which leaves the app no last chance to save.
  const next = await page.context().newPage();
  await page.close({ runBeforeUnload: false });
  await next.goto('/');
  await expect(next.getByRole('contentinfo')).toContainText('Library');
});

test('the page is dark or light as the phone is, or as the listener wants it', async ({ page }) => {
  const dark = 'rgb(24, 23, 21)';
  const ground = () => page.evaluate(() => getComputedStyle(document.body).backgroundColor);
  const follows = page.getByRole('checkbox', { name: /Darstellung/ });
  const choice = (name: string) => page.getByRole('option', { name, exact: true });

  await page.emulateMedia({ colorScheme: 'dark' });
  // Runs before the page's own scripts and notes the background in every animation frame. The set
  // may hold nothing but the dark colour, so even one light frame at the start fails the test.
  await page.addInitScript(() => {
    const grounds: string[] = [];
    Object.assign(window, { grounds });
    const look = () => {
      if (document.body) grounds.push(getComputedStyle(document.body).backgroundColor);
      requestAnimationFrame(look);
    };
    look();
  });
  await toSettings(page);
  expect(new Set(await page.evaluate(() => Reflect.get(window, 'grounds')))).toEqual(new Set([dark]));

  await page.emulateMedia({ colorScheme: 'light' });
  await expect.poll(ground).not.toBe(dark);
  await expect(choice('Hell')).toHaveAttribute('aria-selected', 'true');
  // Light is already what the phone asks for, so this choice changes nothing and the page goes on
  // following the phone.
  await choice('Hell').click();
  await expect(follows).toBeChecked();

  await page.emulateMedia({ colorScheme: 'dark' });
  await expect.poll(ground).toBe(dark);
  // Now the choice differs from the phone's, which ends the following until the checkbox is ticked
  // again.
  await choice('Hell').click();
  await expect.poll(ground).not.toBe(dark);
  await expect(follows).not.toBeChecked();
  await follows.click();
  await expect.poll(ground).toBe(dark);

  await signIn(page);
  await expect(page.getByRole('banner')).toHaveText('Bibliothek');
  // Signing in and out must leave the theme as it was, on the page and in the saved file.
  await send(page, 'USER_LOGOUT');
  await expect(page.getByRole('banner')).toHaveText('Konto');
  await page.getByRole('tab', { name: 'Einstellungen' }).click();
  await expect(choice('Dunkel')).toHaveAttribute('aria-selected', 'true');
  await expect(follows).toBeChecked();
  expect(await ground()).toBe(dark);
  await expect
    .poll(async () => JSON.parse(await savedFile(page, 'settings.json')))
    .toMatchObject({ theme: 'DARK', useMobileTheme: true });
});

test('the title in the player keeps its speed when every title gets its own', async ({ page }) => {
  await page.goto('/');
  await signIn(page);
  await expect(page.getByRole('banner')).toHaveText('Bibliothek');
  await openSection(page, /Konto/);
  const speeds = () =>
    page.evaluate(() => Reflect.get(window, 'appStore').getState().settings.user.speeds as object);

  // Each row pairs a player state with the speeds that should be kept. With nothing loaded none is
  // kept; book 3 gets the key 3 and podcast 7 the key P7, so a podcast and a book with the same Id
  // do not share an entry.
  for (const [player, kept] of [
    [{ loaded: false, bookId: 3 }, {}],
    [{ loaded: true, bookId: 3 }, { 3: 1.5 }],
    [{ loaded: true, bookId: null, podcastId: 7 }, { P7: 1.5 }],
  ] as const) {
    // Clears what the previous round has kept; otherwise its entry would show up in the next
    // comparison.
    await send(page, 'SETTINGS_SET_STATE', { speed: 1.5, speeds: {} });
    await send(page, 'PLAYER_SET_STATE', player);
    await page.getByRole('option', { name: 'Für alle Titel gleichermaßen' }).click();
    expect(await speeds()).toEqual({});
    await page.getByRole('option', { name: 'Für jeden Titel getrennt' }).click();
    expect(await speeds()).toEqual(kept);
  }
});

test('the first message does not take the settings away', async ({ page, shop }) => {
  await page.goto('/');
  await signIn(page, 'neu@quellmoor.test');
  await expect(page.getByRole('banner')).toHaveText('Bibliothek');
  await openSection(page, /Konto/);
  const theme = page.getByRole('option', { name: 'Dunkel' });
  // Without messages there are no tabs and the settings stand alone. The push below brings the
  // tabs in, and the option must still be visible then.
  await expect(page.getByRole('tab')).toHaveCount(0);
  await shop.control('POST', 'accounts/neu@quellmoor.test/messages', { Headline: 'Hallo', push: true });
  await expect(page.getByRole('tab', { name: 'Nachrichten (1)' })).toBeVisible();
  await expect(theme).toBeVisible();
});

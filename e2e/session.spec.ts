/*
 * The tests take an account through registration, login, confirmation of the address, a changed
 * password, logout and deletion. They act on the page as a listener would, while shop.control
 * changes the store behind it and shop.received shows which requests arrived. Rules that refuse or
 * hold an answer are set before the step that triggers the request. What the page keeps is read
 * through saved, what the store knows through readMessages, and several tests compare the two
 * sides.
 */
import type { Page } from '@playwright/test';
import { expect, openSection, savedFile, send, signIn, test, type Shop } from './shop';

test.use({ locale: 'de-DE' });

const MARA = 'accounts/mara@quellmoor.test';

const title = (page: Page) => page.locator('header').getByRole('heading');
/**
 * Without exact, Playwright would accept a part of the name in any letter case, and a longer name
 * could match as well.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

const openSettings = async (page: Page) => {
  await openSection(page, /Konto/);
  await page.getByRole('tab', { name: 'Einstellungen' }).click();
};

/** Signs in and waits until the store's messages are there. */
async function enter(page: Page) {
  await page.goto('/');
  await signIn(page);
  // The logout test builds on this number: of five messages two are read, so reading one more
  // gives the title (2) and three read messages in the store.
  await expect(page).toHaveTitle(/^\(3\) /);
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
}

const readFirstMessage = async (page: Page) => {
  await openSection(page, /Konto/);
  await page.getByRole('tab', { name: /Nachrichten/ }).click();
  // Several messages can offer this button, and a click on more than one match would be an error,
  // hence first().
  await page
    .getByRole('button', { name: /^Als gelesen markieren/ })
    .first()
    .click();
};

/**
 * An empty file is parsed as 'null' and gives null, where JSON.parse would throw on the empty
 * text.
 */
const saved = async (page: Page, name: string) => JSON.parse((await savedFile(page, name)) || 'null');

/**
 * Counts on the store's side, so a message read on the page is included once the store has been
 * told.
 */
const readMessages = async (shop: Shop, account: string) => {
  const { messages } = await shop.control<{ messages: readonly { ReadDate?: string }[] }>('GET', account);
  return messages.filter(({ ReadDate }) => ReadDate).length;
};

test('a new listener registers, is told what is wrong, and is let in', async ({ page, shop }) => {
  await page.goto('/');
  await openSettings(page);
  await button(page, 'Neues Konto erstellen').click();
  await expect(title(page)).toHaveText('Registrierung');

  const register = button(page, 'Registrieren');
  const country = page.getByRole('combobox', { name: 'Land' });
  const voucher = field(page, 'Geschenkgutschein');
  // Asks the shop anew at each call, so the latest registration is the last entry.
  const sent = async () => (await shop.received('/Register')).map(({ body }) => body);
  await field(page, 'E-Mail-Adresse').fill('lina@quellmoor.test');
  await field(page, 'Passwort').fill('geheim');
  await field(page, 'Name').fill('Lina');
  await voucher.fill('GIBTSNICHT');
  await expect(register).toBeDisabled();
  await page.getByRole('group', { name: 'Nutzungsbedingungen' }).getByRole('checkbox').click();
  await expect(country.locator(':checked')).toHaveText('Österreich');

  // Shared by two rules with different bodies. A rule is used up by one request: the third press
  // of the button below meets none and goes through.
  const refusal = { match: { path: '/Register' }, apply: false };
  await shop.control('POST', 'rules', { ...refusal, body: { Success: false } });
  await register.click();
  await expect(page.getByText('Registrierung fehlgeschlagen, versuch es nochmal')).toBeInViewport();
  expect(await sent()).toEqual([
    {
      name: 'Lina',
      email: 'lina@quellmoor.test',
      password: '***',
      tacAgreed: true,
      newsletter: false,
      giftVoucher: 'GIBTSNICHT',
      country: 4,
    },
  ]);

  // If this answer were put into the page as markup, the image would fail to load and set the
  // title to 1. The checks want it as literal text, and the title is compared at the end of the
  // test.
  const script = '<img src=x onerror="document.title=1"> gilt nicht';
  await shop.control('POST', 'rules', {
    ...refusal,
    body: { Success: false, Errors: { giftvoucher: script } },
  });
  await register.click();
  await expect(voucher).toHaveAccessibleDescription(new RegExp(`${script}$`));
  await expect(page.getByRole('listitem')).toHaveText(script);
  await expect(register).toBeDisabled();

  // as it was left, with what the store has said
  await button(page, 'Zurück').click();
  await button(page, 'Neues Konto erstellen').click();
  await expect(voucher).toHaveAttribute('aria-invalid', 'true');
  await expect(register).toBeDisabled();
  // The button stays disabled while the refused voucher stands, and changing the field is what
  // frees it again.
  await voucher.fill('');
  await country.selectOption('Deutschland');
  await register.click();
  await expect(title(page)).toHaveText('Bibliothek');
  await expect(page.getByText('Registrierung und Anmeldung erfolgreich')).toBeVisible();
  await expect(page.getByText('Deine Bibliothek ist leer')).toBeVisible();
  expect((await sent()).at(-1)).toMatchObject({ giftVoucher: '', country: '3' });
  await expect.poll(async () => (await shop.received('/Messages', 'POST'))[0]?.body).toEqual([]);
  // Checked after the request to /Messages has been seen, since a check for something absent would
  // pass too easily right after the login.
  expect(await shop.received('/Synchronization')).toHaveLength(0);
  expect(await page.title()).toBe('Hörbücher');
});

test('who cannot be let in after registering finds the login form filled in', async ({ page, shop }) => {
  await page.goto('/');
  await expect(title(page)).toBeVisible();
  await send(page, 'NAVIGATE_TO_SUBSECTION', { section: 'ACCOUNT', subsection: 'REGISTRATION' });
  await field(page, 'E-Mail-Adresse').fill('lina@quellmoor.test');
  await field(page, 'Passwort').fill('geheim');
  await field(page, 'Name').fill('Lina');
  await page.getByRole('checkbox').last().click();
  // Holding the answer keeps the login pending, so the label of the busy button can be seen. The
  // failure with status 500 arrives on release.
  const login = { match: { path: '/Login' }, status: 500, hold: true };
  const { id } = await shop.control<{ id: number }>('POST', 'rules', login);
  await button(page, 'Registrieren').click();
  await expect.poll(() => shop.received('/Login')).toHaveLength(1);
  await expect(button(page, 'Wir registrieren dich')).toBeVisible();
  await shop.control('POST', `rules/${id}/release`);
  await expect(page.getByText('Login fehlgeschlagen, versuch es nochmal')).toBeVisible();
  // Nothing is typed before this click, so the login can succeed only with the name and password
  // taken over from the registration.
  await button(page, 'Anmelden').click();
  await expect(title(page)).toHaveText('Bibliothek');
});

test('the mailed code confirms the address, whatever the letter case, and no other does', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  await signIn(page, 'neu@quellmoor.test');
  await expect(page.getByText('Bibliothek synchronisiert')).toBeVisible();
  await send(page, 'CONFIRM_USER');
  const dialog = page.getByRole('dialog');
  const code = dialog.getByRole('textbox', { name: 'Bestätigungscode eingeben' });
  const confirm = dialog.getByRole('button', { name: 'Bestätigen', exact: true });
  await expect(code).toBeFocused();
  await code.pressSequentially('abcdefg');
  await expect(confirm).toBeDisabled();
  // The caret now stands between F and G, so typing xy gives ABCDEFXYG. If turning the text into
  // capitals sent the caret to the end after the x, the result would be ABCDEFXGY.
  await code.press('ArrowLeft');
  await code.pressSequentially('xy'); // where the caret stands
  await expect(code).toHaveValue('ABCDEFXYG');
  await confirm.click();
  await expect(code).toHaveAttribute('aria-invalid', 'true');
  await expect(code).toHaveValue('');
  await expect(confirm).toBeDisabled();
  expect((await shop.received('/ConfirmUser'))[0]?.body).toEqual({ Code: 'ABCDEFXYG' });

  await dialog.getByRole('button', { name: 'Den Bestätigungscode erneut senden' }).click();
  await expect(dialog.getByRole('status')).toContainText('(neu@quellmoor.test)');
  const [mail] = await shop.control<readonly { code: string }[]>('GET', 'mail?to=neu@quellmoor.test');
  // The mailed code is entered in small letters, which shows that the letter case does not matter.
  await code.fill(mail!.code.toLowerCase());
  await code.press('Enter');
  await expect(dialog).toHaveCount(0);
});

test('a password changed elsewhere is asked for, and what was done meanwhile reaches the store', async ({
  page,
  shop,
}) => {
  // The address doubles as markup without a space, because HTML also accepts a slash between tag
  // name and attribute. Inserted as HTML it would create an element with the id x, which is looked
  // for below.
  const address = '<i/id=x>a</i>@b.c';
  // The address contains slashes, which would split the path if they were not encoded.
  const account = `accounts/${encodeURIComponent(address)}`;
  await shop.control('PATCH', MARA, { Confirmed: false });
  await enter(page);
  await send(page, 'CONFIRM_USER');
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: 'E-mail', exact: true }).fill(address);
  await dialog.getByRole('textbox', { name: 'Passwort' }).fill('hoeren123');
  await dialog.getByRole('textbox', { name: 'Passwort' }).press('Enter');
  await expect(dialog.getByRole('status')).toHaveText(
    `Wir haben deine E-Mail-Adresse zu ${address} geändert.`,
  );
  expect(await dialog.getByText(address).count()).toBe(3);
  await expect(page.locator('#x')).toHaveCount(0);
  await dialog.getByRole('button', { name: 'E-Mail nicht bestätigen' }).click();
  await openSettings(page);

  // The page still holds the old password here, so the store turns down what it sends next and the
  // dialog has to ask for the new one.
  await shop.control('PATCH', account, { password: 'neues Wort' });
  // Taken before the message is read, so that read + 1 at the end proves that this one reading
  // arrived after the new login.
  const read = await readMessages(shop, account);
  await readFirstMessage(page);
  await expect(dialog).toHaveAccessibleName('Gib dein Passwort erneut ein');
  const password = dialog.getByRole('textbox', { name: 'Passwort' });
  const logIn = dialog.getByRole('button', { name: 'Anmelden', exact: true });
  await expect(password).toBeFocused();
  await password.fill('falsches');
  await password.press('Enter');
  await expect(password).toHaveAttribute('aria-invalid', 'true');
  await dialog.getByRole('button', { name: 'Passwort vergessen' }).click();
  await expect(dialog.getByRole('status')).toBeVisible();
  expect(await shop.control('GET', 'mail?kind=password')).toMatchObject([{ to: address }]);

  await password.fill('neues Wort');
  await logIn.click();
  await expect(dialog).toHaveCount(0);
  await expect(title(page)).toHaveText('Bibliothek');
  await expect.poll(() => readMessages(shop, account)).toBe(read + 1);
  // Three logins are expected: the first as Mara, then the wrong and the right password, both with
  // the changed address.
  expect((await shop.received('/Login')).map(({ body }) => body)).toMatchObject(
    ['mara@quellmoor.test', address, address].map((login) => ({ login })),
  );
  expect((await shop.received('/Synchronization')).at(-1)?.headers['x-ksv-login']).toBe(address);
  await expect.poll(() => saved(page, 'credentials.json')).toMatchObject({ login: address });
});

test('a logout tells the store what was done offline and leaves nothing behind', async ({ page, shop }) => {
  await enter(page);
  // Counted while still online, so the logout can be shown to cause exactly one more
  // synchronization.
  const before = (await shop.received('/Synchronization')).length;
  await page.context().setOffline(true);
  // Without a connection the title still goes from (3) to (2), so the page counts the reading
  // before the store knows of it.
  await readFirstMessage(page);
  await expect(page).toHaveTitle(/^\(2\) /);
  await page.context().setOffline(false);
  await page.getByRole('tab', { name: 'Einstellungen' }).click();
  // From here on the page speaks English, which is why the names below change.
  await page.getByRole('combobox', { name: 'Sprache' }).selectOption('English language');

  await button(page, 'Log out').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sign out', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Log in' })).toBeVisible({ timeout: 20_000 });
  await expect(page).toHaveTitle(/^[^(]/);
  expect(await shop.received('/Synchronization')).toHaveLength(before + 1);
  // Two messages were read at the start, and the third is the one read offline, so the logout has
  // delivered it.
  expect(await readMessages(shop, MARA)).toBe(3);
  await expect.poll(() => saved(page, 'messages.json')).toEqual([]);
  await expect.poll(() => saved(page, 'credentials.json')).toMatchObject({ login: '' });
  // Both a missing pass and an empty list count as nothing left behind.
  expect((await saved(page, 'credentials.json')).pass ?? []).toEqual([]);
  await expect
    .poll(async () => (await shop.received('/Message')).at(-1)?.headers)
    .not.toHaveProperty('x-ksv-login');
});

test('name and password are sent to the store and nowhere else, wherever an answer leads', async ({
  page,
  shop,
}) => {
  // Status 307 asks the browser to repeat the request with the same method and body, so following
  // it would carry name and password to the other path.
  const elsewhere = { status: 307, headers: { location: '/de/api/audioplayer/v1/Elsewhere' }, apply: false };
  await shop.control('POST', 'rules', { match: { path: '/Login' }, ...elsewhere });
  await page.goto('/');
  await signIn(page);
  await expect(page.getByText('Login fehlgeschlagen, versuch es nochmal')).toBeVisible();
  expect(await shop.received('/Elsewhere')).toEqual([]);
});

test('a logout waits for the synchronization that runs', async ({ page, shop }) => {
  await enter(page);
  // Both files have to be written before the reload, as the page starts again from what was saved.
  await expect.poll(() => saved(page, 'credentials.json')).toMatchObject({ login: 'mara@quellmoor.test' });
  await expect.poll(() => saved(page, 'messages.json')).toHaveLength(5); // without any the account has one page only
  // Set before the reload, so that the synchronization of the freshly loaded page is the one that
  // hangs. The logout cannot finish until it is released.
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await page.reload();
  await openSettings(page);
  await button(page, 'Abmelden').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Abmelden', exact: true }).click();
  await expect(button(page, 'Nutzer wird abgemeldet')).toBeDisabled();
  await expect(button(page, 'Nutzerkonto löschen')).toBeDisabled();
  await shop.control('POST', `rules/${id}/release`);
  await expect(page.getByText('Du bist momentan nicht eingeloggt.')).toBeVisible();
});

test('an account is deleted only by who types its address, and only when the store agrees', async ({
  page,
  shop,
}) => {
  await enter(page);
  await openSettings(page);
  const open = button(page, 'Nutzerkonto löschen');
  const dialog = page.getByRole('dialog');
  const address = dialog.getByRole('textbox');
  const confirm = dialog.getByRole('button', { name: 'Nutzerkonto löschen' });
  await open.click();
  await expect(address).toBeFocused();
  // The trailing space makes this a different address, so the button stays disabled, whereas other
  // capitals are accepted further down.
  await address.fill('mara@quellmoor.test ');
  await expect(confirm).toBeDisabled();
  await page.keyboard.press('Escape');
  await expect(dialog).toHaveCount(0);
  await expect(open).toBeFocused();

  await shop.control('POST', 'rules', { match: { path: '/Unregister' }, apply: false, status: 500 });
  // The first attempt meets the rule with status 500 and leaves the account in place. The second
  // finds the rule used up and reaches the store itself.
  for (const attempt of [1, 2]) {
    await open.press('Enter'); // a click so soon after that on the dialog would belong to it
    await expect(address).toHaveValue('');
    await address.fill('Mara@Quellmoor.test');
    await confirm.click();
    await expect.poll(async () => (await shop.received('/Unregister')).length).toBe(attempt);
    if (attempt === 1) await expect(page.getByText('Unerwarteter Fehler aufgetreten')).toBeVisible();
  }
  await expect(page.getByText('Du bist momentan nicht eingeloggt.')).toBeVisible();
  await signIn(page);
  await expect(page.getByText('Login fehlgeschlagen, versuch es nochmal')).toBeVisible();
  // The login at the start got 200, and the same one after the deletion gets 403, so the account
  // is gone from the store and not just from the page.
  expect((await shop.received('/Login')).map(({ status }) => status)).toEqual([200, 403]);
});

/*
 * Covers signing in, first with logins that fail and then with one that succeeds. The tests
 * compare what the form shows with the number of login requests that reached the store. Where a
 * state in between matters, a rule holds the store's answer until the test releases it, so the
 * rule has to exist before the request goes out.
 */
import { expect, openSection, signIn, test } from './shop';

test.use({ locale: 'de-DE' });

test('a login that cannot succeed is not sent, one that fails says so and keeps what was typed', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  const email = page.getByRole('textbox', { name: 'E-Mail-Adresse' });
  const password = page.getByRole('textbox', { name: 'Passwort' });
  const button = page.locator('form').getByRole('button', { name: 'Anmelden' });
  const failure = page.getByText('Login fehlgeschlagen, versuch es nochmal');
  const logins = async () => (await shop.received('/Login')).length;

  await page.getByRole('main').getByRole('button', { name: 'Anmelden' }).click();
  await expect(button).toBeInViewport({ ratio: 1 });
  // The password would do here, so it is the address without a dot that keeps the button disabled;
  // the next attempt turns this round with a good address and five characters.
  await signIn(page, 'a@b', 'hoeren123');
  await expect(button).toBeDisabled();
  await email.fill('a@b.c');
  await password.fill('12345');
  await password.press('Enter');
  await expect(button).toBeDisabled();
  expect(await logins()).toBe(0);

  await password.fill('falsches');
  await page.context().setOffline(true);
  await button.click();
  await expect(failure).toBeVisible();
  await page.context().setOffline(false);
  await expect(email).toHaveAttribute('aria-invalid', 'true');
  await expect(password).toHaveAttribute('aria-invalid', 'true');
  // The attempt made offline shows the same failure but never reached the store, so the count
  // starts at zero for the next click.
  expect(await logins()).toBe(0);
  await button.click();
  await expect.poll(logins).toBe(1);
  await expect(failure).toBeVisible();

  // Moves the caret behind the text, so that the typed character gives falsches! and leaves the
  // rest in place.
  await password.press('End');
  await password.pressSequentially('!');
  await expect(failure).toBeVisible();
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Login' },
    hold: true,
  });
  await password.press('Enter');
  await expect(failure).toBeHidden();
  await expect(button).toHaveAttribute('aria-busy', 'true');
  // A second Enter while the first request is held must not send another: one login from before
  // plus this one makes the two expected below.
  await password.press('Enter');
  await shop.control('POST', `rules/${id}/release`);
  await expect(failure).toBeVisible();
  expect(await logins()).toBe(2);

  await expect(email).toHaveValue('a@b.c');
  await expect(password).toHaveValue('falsches!');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('who signs in sees the library, is told when it is there, and stays signed in', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  // Holds the synchronization before signing in; otherwise the library could be there before its
  // progress text is seen.
  const { id } = await shop.control<{ id: number }>('POST', 'rules', {
    match: { path: '/Synchronization' },
    hold: true,
  });
  await signIn(page);
  const notice = page.locator('#notification');
  await expect(page.getByRole('banner')).toHaveText('Bibliothek');
  await expect(page.getByRole('article')).toContainText('Die Bibliothek wird synchronisiert');
  await shop.control('POST', `rules/${id}/release`);
  await expect(notice).toHaveText('Bibliothek synchronisiert');
  await expect(notice).toBeHidden();
  await expect(page).toHaveTitle(/^\(3\) /);
  await expect(page.getByRole('button', { name: /Konto/ })).toContainText('3');

  // Nobody signs in again after this, so the tab with its three messages can only come from a
  // session that outlived the reload.
  await page.reload();
  await expect(page.getByRole('banner')).toHaveText('Konto');
  await expect(page.getByRole('tab', { name: 'Nachrichten (3)' })).toBeVisible();
  await openSection(page, 'Bibliothek');
});

import { expect, test } from 'vitest';
import { openApp } from '../testing/openApp';
import { userStartOAuthLogin } from './actions';

async function openSignInPage() {
  const app = await openApp();
  await app.do(userStartOAuthLogin());
  const page = app.phone.test.windows[0]!;
  const notice = () => app.state.notification.current?.translation;
  const asked = async () => (await app.shop.received('/OAuthLogin')).length;
  expect(page.address).toContain('/SignIn/');
  return { app, page, notice, asked };
}

test('who signs in on the web page is signed in here, and may close it afterwards', async () => {
  const { app, page, notice } = await openSignInPage();
  await app.advance(3000);
  expect(app.state.user.login).toBe('');
  await app.shop.control('POST', 'rules', {
    match: { path: '/OAuthLogin' },
    body: { Code: 'LoginSucceeded', Login: 'mara@quellmoor.test', Password: 'hoeren123', Name: 'Mara' },
  });
  await app.advance(3000);
  await app.advance(3000);
  expect(app.state.user).toMatchObject({ login: 'mara@quellmoor.test', name: 'Mara' });
  expect(notice()).toBe('accountLoginSuccess');
  page.closeByUser();
  await app.advance(0);
  expect(notice()).toBe('accountLoginSuccess');
});

test('the store is asked no more once the page is closed, or after ten minutes', async () => {
  const closed = await openSignInPage();
  closed.page.closeByUser();
  await closed.app.advance(0);
  expect(closed.notice()).toBe('loginFailedCancelled');
  await closed.app.advance(10_000);
  expect(await closed.asked()).toBe(1);

  const late = await openSignInPage();
  await late.app.advance(600_000);
  expect(late.notice()).toBe('accountLoginFailed');
  const asked = await late.asked();
  await late.app.advance(60_000);
  expect(await late.asked()).toBe(asked);
});

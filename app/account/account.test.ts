import { expect, test } from 'vitest';
import { enterKidsMode } from '../kids/switching';
import { navigateToSection } from '../navigation/actions';
import { userLogin } from '../session/actions';
import { userLogout } from '../session/creators';
import { openApp } from '../testing/openApp';
import { accountSetTab } from './actions';
import { isAccountTabBarShown, isSettingsPageShown } from './queries';

test('the account section opens on the messages, while there are any to show', async () => {
  const app = await openApp();
  const page = () =>
    `${isSettingsPageShown(app.state) ? 'settings' : 'messages'}${isAccountTabBarShown(app.state) ? ' with tabs' : ''}`;
  expect(page()).toBe('messages');
  await app.do(navigateToSection('ACCOUNT'));
  expect(page()).toBe('messages with tabs');
  await app.do(accountSetTab('SETTINGS'), userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.do(navigateToSection('ACCOUNT'));
  expect(page()).toBe('settings with tabs');

  await app.do(userLogout());
  await app.advance(1000);
  expect(page()).toBe('messages with tabs');
  await app.shop.control('POST', 'rules', { match: { path: '/Synchronization' }, status: 500 });
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'), navigateToSection('ACCOUNT'));
  expect(page()).toBe('settings'); // no message has come yet
  await app.do(enterKidsMode());
  expect(page()).toBe('settings');
});

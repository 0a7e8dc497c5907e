import { expect, test } from 'vitest';
import { enterKidsMode } from '../kids/switching';
import { navigateToSection } from '../navigation/actions';
import { userLogin } from '../session/actions';
import { userLogout } from '../session/creators';
import { openApp } from '../testing/openApp';
import { accountSetTab } from './actions';
import { activateTokavel, setTokavelCode } from './giftCards';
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

test('a gift card that offers several books stays the one they are chosen for', async () => {
  const app = await openApp();
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'), setTokavelCode('KARTE-WAHL'));
  const release = await app.shop.rule('/Tokavel', { hold: true });
  await app.do(activateTokavel('KARTE-WAHL'), setTokavelCode('KARTE-EI'));
  await release();
  await app.advance(0);
  expect(app.state.account).toMatchObject({ code: 'KARTE-WAHL', tokavelCollection: { length: 3 } });
});

import { expect, test } from 'vitest';
import { userLogin } from './session/actions';
import { openApp } from './testing/openApp';

test('a listener signs in and is still signed in after a restart', async () => {
  const app = await openApp();
  expect(Object.keys(app.state.app.failedToLoad)).toHaveLength(15);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(1000);
  expect(app.state.user).toMatchObject({ login: 'mara@quellmoor.test', Credits: 3 });
  const again = await app.restart();
  expect(again.state.user.login).toBe('mara@quellmoor.test');
});

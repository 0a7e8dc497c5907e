import { expect, test } from 'vitest';
import { openApp } from '../testing/openApp';
import { errorNotice, spinnerNotice, successNotice } from './actions';

test('a notice stays its own time, however old the timers of earlier ones are', async () => {
  const app = await openApp();
  const shown = () => app.state.notification.current?.translation;
  await app.do(successNotice('accountLoginSuccess'));
  await app.advance(2000);
  await app.do(errorNotice('accountLoginFailed', 5000));
  await app.advance(4999);
  expect(shown()).toBe('accountLoginFailed');
  await app.advance(1);
  expect(shown()).toBeUndefined();

  await app.do(successNotice('accountLoginSuccess'), spinnerNotice('accountLoginProgress'));
  await app.advance(60_000);
  expect(shown()).toBe('accountLoginProgress');
});

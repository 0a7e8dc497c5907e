/*
 * Starts the whole app on a phone in memory and looks at its state, its files and its requests.
 * One test covers a first start without saved files, the other a sign-in that has to survive a
 * restart.
 */
import { expect, test } from 'vitest';
import { createMemoryPhone } from '../phone/memory';
import { stateFiles } from './core/fileNames';
import { openApp } from './testing/openApp';
import { signIn } from './testing/usedPhone';

// French is not offered and the last phone names no locale; both fall back to "de".
test.each([
  ['en-US', 'en'],
  ['de-AT', 'de'],
  ['fr-FR', 'de'],
  [null, 'de'],
])('A new phone set to %s starts in "%s" and tells nobody', async (locale, language) => {
  const phone = createMemoryPhone();
  phone.test.set.locale = locale;
  const app = await openApp({ phone });
  await app.advance(60_000);
  const { settings, app: start } = app.state;
  expect(settings.user).toMatchObject({ language, timerResetSensitivity: 2 });
  // With nothing saved yet, each state file counts as failed, and the start succeeds regardless.
  expect(Object.keys(start.failedToLoad).sort()).toEqual([...stateFiles].sort());
  expect(app.file('history.json')).toBeUndefined();
  // A minute later the shop has heard nothing except requests for push messages.
  expect((await app.shop.received()).filter(({ path }) => !path.startsWith('/Push'))).toEqual([]);

  const { instanceId } = app.file('app.json') as { instanceId: string };
  expect(instanceId).toMatch(/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/);
  // The identifier is made once and then read from `app.json`, so a restart must not change it.
  const again = await app.restart();
  expect(again.file('app.json')).toEqual({ instanceId });
  expect(again.state.settings.app).toMatchObject({ instanceId });
});

test('A listener signs in and is still signed in after a restart', async () => {
  const app = await openApp();
  await app.do(signIn());
  await app.advance(1000);
  const again = await app.restart();
  await again.advance(1000);
  expect(again.state.user).toMatchObject({ name: 'Mara Quellmoor', Credits: 3 });
});

import { expect, test } from 'vitest';
import { enterKidsMode } from '../kids/switching';
import { userLogin } from '../session/actions';
import { userLogout } from '../session/creators';
import { openApp, type OpenApp } from '../testing/openApp';
import { languageChange } from '../words/actions';

const registered = ({ shop }: OpenApp) => shop.control('GET', 'push/registrations');
const sent = async ({ shop }: OpenApp) => (await shop.received('/Message')).length;

test('the store knows whose phone this is, and in which language, and hears it only when it changes', async () => {
  let app = await openApp();
  app.phone.test.push.register('phone-1');
  await app.advance(0);
  expect(await registered(app)).toEqual([{ registrationId: 'phone-1', enabled: true, language: 'de' }]);

  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.do(languageChange('en'));
  expect(await registered(app)).toMatchObject([{ login: 'mara@quellmoor.test', language: 'en' }]);

  const before = await sent(app);
  app = await app.restart();
  app.phone.test.push.register('phone-1');
  await app.advance(0);
  expect(await sent(app)).toBe(before);

  await app.do(userLogout());
  await app.advance(1000);
  expect(await registered(app)).toEqual([{ registrationId: 'phone-1', enabled: true, language: 'en' }]);
  expect(app.phone.test.seen.badge).toBe(0);
});

test('a registration that has failed is made up for at the next start', async () => {
  const app = await openApp();
  await app.shop.control('POST', 'rules', { match: { path: '/Message' }, status: 500, apply: false });
  app.phone.test.push.register('phone-1');
  await app.advance(0);
  expect(await registered(app)).toEqual([]);
  const again = await app.restart();
  again.phone.test.push.register('phone-1');
  await again.advance(0);
  expect(await registered(again)).toMatchObject([{ registrationId: 'phone-1' }]);
});

test('a push brings the new message and its badge; a child’s phone stays silent', async () => {
  const app = await openApp();
  const { push, seen } = app.phone.test;
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(1000);
  expect(seen.badge).toBe(3);

  const message = { Headline: 'New', Message: 'Listen', Date: '2040-03-05T12:00:00Z' };
  await app.shop.control('POST', 'accounts/mara@quellmoor.test/messages', message);
  push.message(true);
  await app.advance(2000);
  expect(seen).toMatchObject({ badge: 4, vibrations: [350], finished: 1 });

  await app.shop.control('POST', 'accounts/mara@quellmoor.test/messages', message);
  await app.do(enterKidsMode());
  push.message(true);
  await app.advance(2000);
  expect(seen).toMatchObject({ badge: 4, vibrations: [350], finished: 2 });
});

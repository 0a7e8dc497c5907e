/*
 * Sends commands through a whole test app and compares the addresses its phone was told to open,
 * in order. The test shop records how often a token was asked for and can hold or spoil the reply.
 * The host rule, isStoreAddress, is also called directly, with a configuration of its own.
 */
import { expect, test } from 'vitest';
import { userLogin } from '../session/actions';
import { openApp } from '../testing/openApp';
import { openSupplementaryMaterial, openUrlInWebBrowser } from './actions';
import { isStoreAddress } from './signOn';

/**
 * Addresses are compared as text, so the names stand in the order in which enhanceQueryWithUtm
 * writes them.
 */
const campaign = 'utm_source=mobile&utm_medium=android&utm_campaign=kestrova&fromapp=1';

test('an address reaches the browser whole, and with the campaign where it is asked for', async () => {
  const app = await openApp();
  // In the mail case the address's own utm_source takes the place of mobile, and both values of a
  // stay in order. A pair is cut at its first equals sign, so ab== becomes ab%3D%3D. The lone %
  // and %E4 cannot be decoded and stay.
  const cases: [address: string | undefined, withCampaign: boolean, opened: string][] = [
    [undefined, false, 'http://localhost/de'],
    ['/de/Info/News', false, 'http://localhost/de/Info/News'],
    ['https://a.test/x?page=2', true, `https://a.test/x?${campaign}&page=2`],
    ['https://a.test/x#top', true, `https://a.test/x?${campaign}#top`],
    [
      'https://a.test/?a=1&utm_source=mail&a=2',
      true,
      `https://a.test/?${campaign.replace('mobile', 'mail')}&a=1&a=2`,
    ],
    ['https://a.test/?t=ab==&q=C+%2B&u=%c3%bc', false, 'https://a.test/?t=ab%3D%3D&q=C+%2B&u=%C3%BC'],
    ['https://a.test/?off=100%&latin=%E4x&&empty=', false, 'https://a.test/?off=100%&latin=%E4x&empty='],
    ['https://a.test/#/list?page=2', false, 'https://a.test/#/list?page=2'],
    ['market://details?id=test.kestrova.audioplayer', false, 'market://details?id=test.kestrova.audioplayer'],
    ['mailto:a@b.test?subject=Hi, you (2)', false, 'mailto:a@b.test?subject=Hi%2C%20you%20(2)'],
  ];
  // Sign-on is requested for all cases, but without a signed-in listener getAuthenticatedUrl
  // returns the plain address before asking for a token.
  await app.do(...cases.map(([address, withCampaign]) => openUrlInWebBrowser(address, withCampaign, true)));
  expect(app.phone.test.seen.opened).toEqual(cases.map(([, , opened]) => opened));
  expect(await app.shop.received('/SingleSignOn')).toHaveLength(0); // nobody is signed in

  // The space stays unencoded because this command skips the rewriting, and the call without an
  // address adds no entry.
  await app.do(openSupplementaryMaterial('https://a.test/a map.pdf'), openSupplementaryMaterial());
  expect(app.phone.test.seen.opened.slice(cases.length)).toEqual(['https://a.test/a map.pdf']);
});

// The API passes by its exact origin, http included; other hosts need https. A port is part of the
// host, so 8443 fails. Text before an @ is user information, and a backslash is read as a slash,
// which makes thief.test the host in both of those rows.
test.each([
  ['https://kestrova.test/de', true],
  ['https://shop.kestrova.test/?a=1#b', true],
  ['https://partner.test/', true],
  ['http://api.test:8080/page', true],
  ['http://kestrova.test/', false],
  ['https://api.test:8080/', false],
  ['https://kestrova.test:8443/', false],
  ['https://notkestrova.test/', false],
  ['https://kestrova.test.thief.test/', false],
  ['https://kestrova.test@thief.test/', false],
  ['https://thief.test/?https://kestrova.test/', false],
  ['https://thief.test\\@kestrova.test/', false],
  ['https://sub.partner.test/', false],
  ['javascript:alert(1)//kestrova.test', false],
  ['/de', false],
  ['', false],
])('%s may learn who the listener is: %s', (address, allowed) => {
  const config = {
    apiEndpoint: 'http://api.test:8080/v1',
    webUrlDefault: 'https://www.kestrova.test/{language}',
    signOnHosts: ['partner.test'],
  };
  expect(isStoreAddress(address, config)).toBe(allowed);
});

test('who is signed in here is signed in on the store’s pages, unless the token takes too long', async () => {
  const app = await openApp();
  const { opened } = app.phone.test.seen;
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.do(openUrlInWebBrowser('http://localhost/de/Book/7?sso=old&a=1', true, true));
  // The new token replaces sso=old and stands first, then the campaign, then what is left of the
  // address's own query.
  expect(opened.at(-1)).toMatch(/\/de\/Book\/7\?sso=[\w%-]+&utm_source=mobile&.*fromapp=1&a=1$/);
  await app.do(openUrlInWebBrowser('https://thief.test/?a=1', false, true));
  expect(opened.at(-1)).toBe('https://thief.test/?a=1');
  // Still one request: the foreign host was turned down before a token was asked for.
  expect(await app.shop.received('/SingleSignOn')).toHaveLength(1);

  // A held reply loses the race against the clock; a body that is no JSON ends in a rejection,
  // which getToken turns into an empty token. Both give the plain address.
  for (const late of [{ hold: true }, { status: 500, body: 'no token' }]) {
    await app.shop.control('POST', 'rules', { match: { path: '/SingleSignOn' }, ...late });
    await app.do(openUrlInWebBrowser('http://localhost/de?a=1', false, true));
    // As long as TOKEN_LIMIT: with less, the held request would still keep the page from opening.
    await app.advance(1500);
    expect(opened.at(-1)).toBe('http://localhost/de?a=1');
  }
  expect(opened).toHaveLength(4);
});

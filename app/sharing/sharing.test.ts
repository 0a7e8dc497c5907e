import { expect, test } from 'vitest';
import { librarySetState } from '../library/actions';
import { userInfoReceived } from '../startup/actions';
import { openApp } from '../testing/openApp';
import { shareBook } from './actions';
import { fillIn } from './texts';

test.each([
  ['NAME: see URL', 'Ebbe', 'Ebbe: see L'],
  ['NAME: see URL', 'URL and me', 'URL and me: see L'],
  ['URL: NAME', 'My NAME is $& $1', 'L: My NAME is $& $1'],
  ['NAME, yes, NAME', 'Ebbe', 'Ebbe, yes, NAME'],
])('"%s" recommends the book "%s"', (template, name, text) => {
  expect(fillIn(template, { NAME: name, URL: 'L' })).toBe(text);
});

test('a shared book leads to its page, counted as the listener’s recommendation', async () => {
  const app = await openApp();
  const { shared } = app.phone.test.seen;
  const book = { Id: 7, Name: 'URL & me', WebUrl: 'https://a.test/7?utm_source=x&p=1' };
  await app.do(librarySetState({ books: [book, { Id: 8, Name: 'Ebbe' }] }));
  const campaign = 'utm_source=x&utm_medium=android&utm_campaign=libraryshare&fromapp=1';
  await app.do(shareBook(7, 'LIBRARY'));
  expect(shared).toEqual([
    {
      message: expect.stringContaining('URL & me'),
      subject: expect.stringMatching(/^URL & me ist /),
      link: `https://a.test/7?${campaign}&p=1`,
    },
  ]);
  await app.do(userInfoReceived({ ReferralId: 'r&1' }), shareBook(7, 'LIBRARY'));
  expect(shared[1]?.link).toBe(`https://a.test/7?${campaign}&rfid=r%261&p=1`);

  // no web address, no book, none shown in the catalog
  await app.do(shareBook(8, 'LIBRARY'), shareBook(9, 'LIBRARY'), shareBook(7, 'CATALOG'));
  expect(shared).toHaveLength(2);
});

/*
 * Checks the message list of a signed-in account, from a message pushed by the store to the report
 * that it was read. Each test starts on the messages tab with three unread messages, adds one more
 * through the store's control channel and follows it in the page. The unread count in the title
 * serves as the signal that the push has arrived. The second test sends hostile-looking text and
 * expects to see it as plain characters.
 */
import { expect, openSection, signIn, test } from './shop';

test.use({ locale: 'de-DE', timezoneId: 'Europe/Vienna' });

const MARA = 'accounts/mara@quellmoor.test';

test.beforeEach(async ({ page }) => {
  await page.goto('/');
  await signIn(page);
  // Waiting for the count also makes sure that the messages are there before the tab is looked up
  // by a name that contains the 3.
  await expect(page).toHaveTitle(/^\(3\) /);
  await openSection(page, /Konto/);
  await page.getByRole('tab', { name: 'Nachrichten (3)' }).click();
});

test('a message arrives by itself, is read, and the store learns when', async ({ page, shop }) => {
  const Headline = 'Ein langer Brief';
  // Repeated five times so that the text needs more than three lines; a shorter one could not show
  // the difference between folded and unfolded.
  const Message = 'Auf der Mole liegt Nebel, und niemand weiß, woher das Licht kommt. '.repeat(5);
  await shop.control('POST', `${MARA}/messages`, { Headline, Message, Date: '2040-01-01', push: true });
  await expect(page).toHaveTitle(/^\(4\) /);
  await expect(page.getByRole('button', { name: /Konto/ })).toContainText('4');

  const cards = page.locator('.message');
  const first = cards.first();
  await expect(first).toContainText(Headline);
  // Gives the height in lines of text. It finds the card by its headline and not by its place, so
  // it still measures the same message after that has moved to the read ones.
  const height = () =>
    cards
      .filter({ hasText: Headline })
      .getByText('Auf der Mole')
      .evaluate((text) => text.clientHeight / parseFloat(getComputedStyle(text).lineHeight));
  expect(await height()).toBeGreaterThan(3);
  await first.getByRole('button', { name: 'Als gelesen markieren' }).click();
  const read = page.locator('section', {
    has: page.getByRole('heading', { name: 'Gelesene Nachrichten', exact: true }),
  });
  // `first` is evaluated anew at each use and would now mean another card, so the read message is
  // looked up inside its own section.
  const card = read.locator('.message').filter({ hasText: Headline });
  expect(Math.round(await height())).toBe(2);
  await expect.poll(() => shop.received('/Messages', 'PUT')).toHaveLength(1);
  const [sent] = await shop.received('/Messages', 'PUT');
  expect(sent?.body).toEqual([
    { Id: expect.any(Number), ReadDate: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d$/) },
  ]);
  await card.getByRole('button', { name: 'Alle anzeigen' }).click();
  expect(await height()).toBeGreaterThan(3);

  const all = page.getByRole('button', { name: 'Alle als gelesen markieren' });
  const tops = await Promise.all(
    [cards.nth(0), all, cards.nth(1)].map(async (one) => (await one.boundingBox())!.y),
  );
  // The button has to lie between the first and the second card: the three tops, taken in that
  // order, must already be ascending.
  expect(tops).toEqual(tops.toSorted((a, b) => a - b));
  await all.click();
  // With nothing unread the title must not begin with a bracketed count.
  await expect(page).toHaveTitle(/^[^(]/);
  await expect(page.getByRole('tab', { name: 'Nachrichten', exact: true })).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Ungelesene Nachrichten' })).toBeHidden();
});

test('what a message says is shown as it was written and never followed blindly', async ({ page, shop }) => {
  const Headline = '<img src="/loaded" onerror="document.title=\'x\'">';
  const requests: string[] = [];
  // Listens before the message is sent, so that a request set off by its very first rendering is
  // caught too.
  page.on('request', (request) => requests.push(new URL(request.url()).pathname));
  await shop.control('POST', `${MARA}/messages`, {
    Headline,
    Message: '<i id="x">Nebel</i> & mehr',
    LinkUrl: "javascript:document.title='x'",
    LinkText: '<b>Weiter</b>',
    CatalogDetail: { Id: 1, Type: 'constructor', Name: 'Nichts' },
    Date: '2040-01-01',
    push: true,
  });
  const card = page.locator('.message').first();
  await expect(card).toContainText(Headline);
  await expect(card).toContainText('<i id="x">Nebel</i> & mehr');
  await expect(card.getByRole('button', { name: 'Im Katalog anzeigen' })).toHaveCount(0);
  const address = page.url();
  await card.getByRole('button', { name: '<b>Weiter</b>' }).click();
  // Both the image's error handler and the link would set the title to x, so an unchanged title
  // shows that neither ran.
  await expect(page).toHaveTitle(/^\(\d\) Hörbücher$/);
  expect(page.url()).toBe(address);
  expect(page.context().pages()).toHaveLength(1);
  expect(requests).not.toContain('/loaded');
  await expect(page.locator('#x')).toHaveCount(0);
});

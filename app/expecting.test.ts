/*
 * Plays through purchases, vouchers and changes against a test shop and checks that the app's
 * library catches up even when answers fail, are late or get lost. Time is moved on by `advance`,
 * and shop rules bend the replies for a path. Counting the requests to `/Synchronization` shows
 * both that the app keeps asking while something is due and that it stops afterwards. The cases in
 * `ways` share one pair of tests, so a new way of getting a book needs just an entry there.
 */
import { describe, expect, test } from 'vitest';
import { activateTokavel } from './account/giftCards';
import { exchangeForCredit, getSample, mobilePurchase, podcastSubscription } from './catalog/requests';
import { hideModal } from './dialogs/actions';
import { addFolder, deleteFolder } from './folders/requests';
import { findBook } from './library/queries';
import { podcastUnsubscription } from './library/requests';
import { userRegister } from './session/requests';
import { openSignedIn, until } from './testing/downloads';
import { watchNotices } from './testing/notices';
import { openApp, type OpenApp } from './testing/openApp';
import { addPlusBookToLibrary } from './subscription/requests';

const MINUTE = 60_000;

/**
 * The purchase request only yields an address. Fetching it plays the shop's side of the payment,
 * and loading it in the window opened last tells the app.
 */
async function payByCard(app: OpenApp, id: number) {
  await app.do(mobilePurchase(id));
  const address = app.state.catalog.mobilePurchase.successUrl!;
  await app.shop.fetch(address);
  app.phone.test.windows.at(-1)!.load(address);
}
/**
 * With a `reply` the rule must stand before the card is redeemed, as it bends the answer to that
 * request.
 */
async function redeem({ shop, ...app }: OpenApp, reply?: object) {
  if (reply) await shop.rule('/Tokavel', reply);
  await app.do(activateTokavel('KARTE-EINS'));
}

const ways: readonly {
  readonly way: string;
  readonly id: number;
  readonly get: (app: OpenApp) => Promise<unknown>;
}[] = [
  { way: 'by card', id: 19, get: (app) => payByCard(app, 19) },
  { way: 'for a credit, with its preview on the phone', id: 12, get: (app) => app.do(exchangeForCredit(12)) },
  { way: 'through the subscription', id: 17, get: (app) => app.do(addPlusBookToLibrary(17)) },
  { way: 'as a preview', id: 18, get: (app) => app.do(getSample(18)) },
  { way: 'with a gift card', id: 21, get: (app) => redeem(app) },
  { way: 'with a gift card that was never answered', id: 21, get: (app) => redeem(app, { drop: true }) },
];

describe.each(ways)('What was got $way', ({ id, get }) => {
  // Being in the library is not enough, since book 12 has its preview there beforehand; the length
  // has to pass 80. A book not found gives NaN, which is never greater.
  const isThere = ({ state }: OpenApp) => Number(findBook(state.library, id)?.TotalLength) > 80;
  const asked = async ({ shop }: OpenApp) => (await shop.received('/Synchronization')).length;

  test('comes by itself, and the app stops asking', async () => {
    const app = await openSignedIn();
    expect(isThere(app)).toBe(false);
    await get(app);
    // Watched only from here on, so notices from getting the book itself do not count.
    const seen = watchNotices(app);
    await app.shop.rule('/Synchronization', { status: 500, times: 3 });
    await app.advance(MINUTE);
    // Four requests: one from signing in and the three answered with 500. The book comes with a
    // later try, in the second minute.
    expect([isThere(app), await asked(app)]).toEqual([false, 4]);
    await app.advance(MINUTE);
    expect([isThere(app), seen]).toEqual([true, []]);
    // Taken once the book is there; an hour later the number must be the same.
    const count = await asked(app);
    await app.advance(60 * MINUTE);
    expect(await asked(app)).toBe(count);
  });

  test('comes after a kill, also when the start is not answered', async () => {
    const killed = await openSignedIn();
    await get(killed);
    // Set before the kill and good for three answers; what the next six seconds leave of them
    // meets the restarted app.
    await killed.shop.rule('/Synchronization', { status: 500, times: 3 });
    await killed.advance(6000);
    const app = await killed.restart();
    const seen = watchNotices(app);
    await app.advance(2 * MINUTE);
    await until(app, () => isThere(app));
    expect(seen).toEqual([]);
  });
});

test('The book of a voucher comes with the new account, however late its first login is answered', async () => {
  const app = await openApp();
  // The login stays unanswered until `release` is called, six seconds after the registration.
  const release = await app.shop.rule('/Login', { hold: true });
  const form = { name: 'Ola', email: 'ola@quellmoor.test', password: 'hoeren123', country: 3 };
  await app.do(userRegister({ ...form, giftVoucher: 'KARTE-EINS', tacAgreed: true, newsletter: false }));
  await app.advance(6000);
  await release();
  await app.advance(MINUTE);
  expect(app.state.library.books.map(({ Id }) => Id)).toEqual([21]);
});

test('The store is asked until it tells what was bought, less and less often', async () => {
  const app = await openSignedIn();
  // Leaves out the request made while signing in.
  const asked = async () => (await app.shop.received('/Synchronization')).length - 1;
  // The shop reports success but does not carry the purchase out, so asking brings nothing until
  // the book is put into the account below.
  await app.shop.rule('/Purchase', { apply: false, body: { Success: true } });
  await app.do(exchangeForCredit(12)); // its preview is on the phone
  await app.advance(MINUTE);
  expect(await asked()).toBe(3);
  // Three requests in the first minute, but just three more in the next nine: the pauses grow.
  await app.advance(9 * MINUTE);
  expect(await asked()).toBe(6);
  await app.shop.control('PUT', 'accounts/mara@quellmoor.test/books/12', {});
  await app.advance(5 * MINUTE);
  // One more request finds the book, and nothing is expected any longer.
  expect([await asked(), app.state.library.expected]).toEqual([7, []]);
});

test('A refused password is asked for once, not with each try', async () => {
  const app = await openSignedIn();
  await app.shop.rule('/Synchronization', { status: 401, times: 0 });
  await app.do(exchangeForCredit(19));
  await app.advance(6000);
  expect(app.state.modal.currentModal).toBe('MODAL_AUTHENTICATION_FAILED');
  // Once the dialog is closed, ten more minutes of refused tries must not open it again.
  await app.do(hideModal());
  await app.advance(10 * MINUTE);
  expect(app.state.modal.currentModal).toBeNull();
});

// The last column says whether the name is shown after the change; the opposite has to hold before
// it.
test.each([
  ['/Folders', addFolder('Neu'), 'Neu', true],
  ['/Folders', deleteFolder('zoo'.padEnd(21, '_')), 'Zoo', false],
  ['/Podcast/9', podcastSubscription(9), 'Slow Weather Gazette', true],
  ['/Podcast/12', podcastUnsubscription(12), 'Drei Minuten Moos', false],
])('%s: a change whose answer gets lost shows all the same', async (path, change, name, isThere) => {
  const app = await openSignedIn();
  // Folders and podcasts are searched as one list, so the same test serves both kinds of change.
  const isShown = ({ state: { folders, library } }: OpenApp) =>
    [...folders.folders, ...library.podcasts].some(({ Name }) => Name === name);
  // Without this check a change that did nothing could pass.
  expect(isShown(app)).toBe(!isThere);
  await app.shop.rule(path, { drop: true });
  await app.do(change);
  await app.advance(1000);
  expect(isShown(app)).toBe(isThere);
});

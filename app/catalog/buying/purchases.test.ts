import { beforeEach, describe, expect, test } from 'vitest';
import { openExchangeForCredit } from '../../dialogs/creators';
import type { CatalogBookRecord } from '../../server/types';
import { openSignedIn, until } from '../../testing/downloads';
import { userLogout } from '../../session/creators';
import { openApp, type OpenApp } from '../../testing/openApp';
import { signIn } from '../../testing/usedPhone';
import { synchronize } from '../../synchronization/actions';
import { fetchBook } from '../actions';
import {
  catalogDeleteBookFromPurchasing,
  catalogSliceFromHistory,
  catalogSetSelectedBook,
} from '../creators';
import { getOffers } from './offers';
import { openPage } from '../pages/opening';
import { getPurchase, isOwned } from './queries';
import { exchangeForCredit, mobilePurchase } from '../requests';

const MARA = 'mara@quellmoor.test';

const shownBook = ({ state }: OpenApp) => state.catalog.selectedBook as CatalogBookRecord;
const offersOf = (app: OpenApp) => getOffers(shownBook(app), app.state).join(' ');
const openBook = (app: OpenApp, id: number) =>
  app.do(catalogSetSelectedBook(id, ''), openPage('BOOK_DETAIL', [fetchBook(id)]));
const leave = (app: OpenApp, id: number) =>
  app.do(catalogSliceFromHistory(), catalogDeleteBookFromPurchasing(id));

test('each title is offered in the ways in which the listener can have it', async () => {
  const offered = async (app: OpenApp) => {
    const offers: Record<number, string> = {};
    for (const id of [3, 10, 12, 17, 18, 20, 21, 22]) {
      await openBook(app, id);
      offers[id] = offersOf(app);
    }
    return offers;
  };
  expect(await offered(await openSignedIn())).toEqual({
    3: 'LIBRARY SHARE',
    10: 'BUY LIBRARY ADD_TO_WISHLIST WEB SHARE',
    12: 'BUY EXCHANGE LIBRARY ADD_TO_WISHLIST WEB SHARE',
    17: 'BUY PLUS ADD_TO_WISHLIST WEB SHARE',
    18: 'BUY ADD_TO_WISHLIST WEB SHARE',
    20: 'NOTE ADD_TO_WISHLIST SHARE',
    21: 'BUY EXTRA ADD_TO_WISHLIST WEB SHARE',
    22: 'BUY REMOVE_FROM_WISHLIST WEB SHARE',
  });
  expect(await offered(await openApp())).toEqual({
    3: 'BUY WEB SHARE',
    10: 'BUY WEB SHARE',
    12: 'BUY WEB SHARE',
    17: 'BUY WEB SHARE',
    18: 'BUY WEB SHARE',
    20: 'NOTE SHARE',
    21: 'BUY EXTRA WEB SHARE',
    22: 'BUY WEB SHARE',
  });
});

test('without credits nothing is offered for one', async () => {
  const app = await openSignedIn();
  await app.shop.control('PATCH', `accounts/${MARA}`, { Credits: 0 });
  await app.do(synchronize());
  for (const id of [12, 19]) {
    await openBook(app, id);
    expect(offersOf(app)).not.toContain('EXCHANGE');
  }
});

describe('a title is bought once', () => {
  let app: OpenApp;
  beforeEach(async () => {
    app = await openSignedIn();
  });

  const notice = () => app.state.notification.current?.translation;
  const windows = () => app.phone.test.windows;
  const isBuying = (id: number) => Boolean(getPurchase(app.state, id));
  const owned = async () => {
    const { library } = await app.shop.control<{ library: { Id: number; IsSample: boolean }[] }>(
      'GET',
      `accounts/${MARA}`,
    );
    return (id: number) => library.some(({ Id, IsSample }) => Id === id && !IsSample);
  };
  const credits = async () =>
    (await app.shop.control<{ Credits: number }>('GET', `accounts/${MARA}`)).Credits;
  const sent = async (path: string) => (await app.shop.received(path)).length;
  const holdOrder = async (id: number) => {
    const match = { path: '/MobilePurchase', body: `${id}` };
    const rule = await app.shop.control<{ id: number }>('POST', 'rules', { match, hold: true });
    return () => app.shop.control('POST', `rules/${rule.id}/release`, {});
  };
  /** Goes on to the page at which the payment ends. */
  async function endPayment(as: 'successUrl' | 'failureUrl', isTold = true) {
    const address = app.state.catalog.mobilePurchase[as]!;
    await app.shop.fetch(address);
    if (isTold) windows().at(-1)!.load(address);
    await app.advance(0);
  }
  async function synchronizeSoon() {
    await app.advance(5000);
    await until(app, () => !app.state.synchronization.syncing && !app.state.library.merging);
  }

  test('by card', async () => {
    await openBook(app, 17);
    await openBook(app, 11);
    await openBook(app, 17);
    await app.do(mobilePurchase(17), mobilePurchase(17));
    expect([await sent('/MobilePurchase'), windows().length]).toEqual([1, 1]);
    await app.do(mobilePurchase(17), exchangeForCredit(17));
    const release = await app.shop.rule('/Book/17', { hold: true });
    await app.do(fetchBook(17));
    await endPayment('successUrl');
    expect([notice(), windows()[0]!.open, offersOf(app)]).toEqual([
      'catalogMobileOrderSuccess',
      false,
      'COMING SHARE',
    ]);
    await release(); // told before it was bought
    await app.advance(0);
    expect(offersOf(app)).toBe('COMING SHARE');
    await app.do(catalogSliceFromHistory(), catalogSliceFromHistory());
    expect([shownBook(app).Id, offersOf(app)]).toEqual([17, 'COMING SHARE']);
    await app.do(mobilePurchase(17));
    expect(await sent('/MobilePurchase')).toBe(1);
  });

  test('and stands in the library soon, also when that is being told meanwhile', async () => {
    await openBook(app, 18);
    const release = await app.shop.rule('/Synchronization', { hold: true });
    await app.do(synchronize(), mobilePurchase(18));
    await endPayment('successUrl');
    await app.advance(10_000);
    await release();
    await until(app, () => offersOf(app) === 'LIBRARY SHARE');
  });

  test('by the newest order only', async () => {
    const release = await holdOrder(17);
    await openBook(app, 17);
    await app.do(mobilePurchase(17));
    await leave(app, 17);
    await openBook(app, 19);
    await app.do(mobilePurchase(19));
    await release();
    await app.advance(0);
    expect(windows().length).toBe(1);
    await endPayment('successUrl');
    const has = await owned();
    expect([has(19), has(17), isOwned(app.state, 19), isOwned(app.state, 17)]).toEqual([
      true,
      false,
      true,
      false,
    ]);
  });

  test('while its page is there', async () => {
    const release = await holdOrder(17);
    await openBook(app, 17);
    await app.do(mobilePurchase(17));
    await leave(app, 17);
    await release();
    await app.advance(0);
    expect([notice(), windows().length]).toEqual(['catalogMobileOrderCreationFailure', 0]);

    await app.shop.rule('/SingleSignOn', { hold: true, times: 0 });
    await openBook(app, 17);
    await app.do(mobilePurchase(17));
    await app.do(mobilePurchase(17));
    expect([await sent('/MobilePurchase'), windows().length]).toEqual([2, 0]);
    await leave(app, 17);
    await app.advance(1500);
    expect([notice(), windows().length]).toEqual(['catalogMobileOrderCreationFailure', 0]);
    await openBook(app, 17);
    await app.do(mobilePurchase(17));
    await app.advance(1500);
    expect(windows().length).toBe(1);
  });

  test.each([
    { how: 'closed after the payment', isPaid: true, isClosed: true },
    { how: 'closed without paying', isPaid: false, isClosed: true },
    { how: 'stopped by a page that did not load', isPaid: true, isClosed: false },
  ])('when its payment page was $how', async ({ isPaid, isClosed }) => {
    await openBook(app, 19);
    await app.do(mobilePurchase(19));
    if (isPaid) await endPayment('successUrl', false);
    const [page] = windows();
    if (isClosed) page!.closeByUser();
    else page!.fail('https://pay.test/done?token=1', 'timeout');
    await app.advance(0);
    expect([notice(), page!.open]).toEqual([
      isClosed ? 'catalogMobileOrderExited' : 'catalogMobileOrderLoadFailed',
      false,
    ]);
    await app.shop.rule('/Synchronization', { status: 500 });
    await synchronizeSoon();
    await app.do(mobilePurchase(19), exchangeForCredit(19));
    expect([isBuying(19), await sent('/MobilePurchase'), await sent('/Purchase')]).toEqual([true, 1, 0]);

    await app.advance(15_000); // it is asked for again
    await until(app, () => !isBuying(19));
    expect(isOwned(app.state, 19)).toBe(isPaid);
    if (isPaid) expect(notice()).toBe('catalogMobileOrderSuccess');
    else expect(offersOf(app)).toContain('BUY EXCHANGE');
  });

  test('at the next try, when the first one cost nothing', async () => {
    await openBook(app, 17);
    for (const reply of [{ status: 500, apply: false }, { body: {} }, { merge: { StartUrl: null } }]) {
      await app.shop.rule('/MobilePurchase', reply);
      await app.do(mobilePurchase(17));
      expect([notice(), isBuying(17)]).toEqual(['catalogMobileOrderCreationFailure', false]);
    }
    await app.do(mobilePurchase(17));
    await endPayment('failureUrl');
    expect([notice(), isBuying(17), windows()[0]!.open]).toEqual(['catalogMobileOrderFailure', false, false]);
    await app.do(mobilePurchase(17));
    await endPayment('successUrl');
    expect([notice(), (await owned())(17)]).toEqual(['catalogMobileOrderSuccess', true]);
  });

  test('for a credit', async () => {
    await openBook(app, 19);
    await app.do(exchangeForCredit(19), exchangeForCredit(19));
    expect([await sent('/Purchase'), await credits(), notice(), offersOf(app)]).toEqual([
      1,
      2,
      'exchangingForCreditSuccess',
      'COMING SHARE',
    ]);
  });

  test.each([
    { reply: { status: 500 }, end: 'exchangingForCreditSuccess', left: 2 },
    { reply: { hold: true }, end: 'exchangingForCreditSuccess', left: 2 },
    { reply: { status: 500, apply: false }, end: 'exchangingForCreditFailure', left: 3 },
  ])('for a credit that nobody has told of: $reply', async ({ reply, end, left }) => {
    await app.shop.rule('/Purchase', reply);
    await app.do(exchangeForCredit(12));
    await app.advance(reply.hold ? 30_000 : 0);
    expect([notice(), isBuying(12)]).toEqual(['catalogMobileOrderExited', true]);
    await app.do(exchangeForCredit(12));
    await synchronizeSoon();
    expect([notice(), await credits(), await sent('/Purchase')]).toEqual([end, left, 1]);
    await app.do(exchangeForCredit(12));
    expect([await credits(), isOwned(app.state, 12)]).toEqual([2, true]);
  });

  test('for a credit that the store refuses', async () => {
    for (const reply of [
      { status: 400, apply: false },
      { body: { Success: false }, apply: false },
    ]) {
      await app.shop.rule('/Purchase', reply);
      await app.do(exchangeForCredit(19));
      expect([notice(), isBuying(19)]).toEqual(['exchangingForCreditFailure', false]);
    }
  });

  test.each([mobilePurchase, exchangeForCredit])(
    'also when that was done elsewhere while its page was open',
    async (get) => {
      await openBook(app, 19);
      await app.shop.control('PUT', `accounts/${MARA}/books/19`, {});
      await app.shop.rule('/Purchase', { body: { Success: false }, apply: false });
      await app.do(get(19));
      expect(notice()).toMatch(/Failure$/);
      await until(app, () => offersOf(app) === 'LIBRARY SHARE');
    },
  );

  test.each(['/MobilePurchase', '/SingleSignOn'])(
    'for a credit, whatever comes of a dropped order at %s',
    async (path) => {
      const release = await app.shop.rule(path, { hold: true, status: 500 });
      await openBook(app, 12);
      await app.do(mobilePurchase(12));
      await leave(app, 12);
      await app.shop.rule('/Purchase', { hold: true });
      await app.do(exchangeForCredit(12));
      await release();
      await app.advance(0);
      expect([isBuying(12), windows().length]).toEqual([true, 0]);
    },
  );

  test('and nobody else is told of it', async () => {
    const release = await app.shop.rule('/Purchase', { hold: true });
    await app.do(exchangeForCredit(12), userLogout());
    await until(app, () => !app.state.user.login && !notice());
    await release();
    await app.advance(0);
    expect(notice()).toBeUndefined();
  });

  test('by card, and whoever signs in before the payment ends is still offered it', async () => {
    await openBook(app, 17);
    await app.do(mobilePurchase(17));
    const { successUrl } = app.state.catalog.mobilePurchase;
    await app.do(userLogout());
    await until(app, () => !app.state.user.login);
    await app.do(signIn('neu@quellmoor.test'));
    await openBook(app, 17);
    windows()[0]!.load(successUrl!);
    await app.advance(0);
    expect(offersOf(app)).toContain('BUY');
  });

  test('from its page in the library, and then the catalogue sells it no more', async () => {
    await openBook(app, 12);
    await app.do(openExchangeForCredit(12), exchangeForCredit(12));
    expect([isOwned(app.state, 12), offersOf(app)]).toEqual([true, 'COMING LIBRARY SHARE']);
  });
});

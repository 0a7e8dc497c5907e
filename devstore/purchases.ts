/*
 * Handles the wishlist, buying with a credit, buying with money and redeeming codes. A credit
 * purchase puts the book into the library at once. A money purchase takes two steps:
 * MobilePurchase stores a payment under a new key and returns the addresses of the pay pages, and
 * opening the done page adds the book for the login noted there. Both ways ask isBought first, so
 * a repeated request neither costs a credit nor adds the book again.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { z } from 'zod';
import { listed } from './books.ts';
import { id } from './forms.ts';
import { redeem } from './giftCards.ts';
import { addToLibrary } from './library.ts';
import { webPage } from './pages.ts';
import type { Account } from './state.ts';
import {
  absolute,
  findAccount,
  nextCode,
  read,
  refuse,
  signedIn,
  view,
  type Ctx,
  type Env,
} from './store.ts';

/**
 * A sample or a Plus title stands in the library without being bought, so it can still be
 * purchased.
 */
const isBought = (account: Account, bookId: number) => {
  const owned = account.library.get(bookId);
  return !!owned && !owned.IsSample && !owned.IsPlus;
};

const wanted = z.object({ bookId: id });

export const purchases = new Hono<Env>()
  .post('/Book/:id{\\d+}', (c) => {
    const account = signedIn(c);
    const Id = Number(c.req.param('id'));
    if (!listed(c.env.store, Id)) throw refuse(404, 'There is no such book.');
    // The book is taken out first and then put in front, so it cannot stand there twice: adding 8
    // to 5, 8, 3 gives 8, 5, 3.
    const others = account.wishlist.filter((known) => known !== Id);
    const InWishlist = c.req.query('add') === 'true';
    account.wishlist = InWishlist ? [Id, ...others] : others;
    return c.json({ Id, InWishlist });
  })

  .post('/Purchase', async (c) => {
    const account = signedIn(c);
    const { store } = c.env;
    const { bookId: BookId } = await read(c, wanted);
    const book = listed(store, BookId);
    const known = isBought(account, BookId); // a repeat costs nothing
    // An owned book succeeds even without credits. Otherwise the book must be listed, be open to
    // subscribers and meet at least one credit, which keeps Credits from falling below 0.
    const Success = known || (!!book?.ForSubscription && account.Credits > 0);
    if (Success && !known) {
      account.Credits--;
      addToLibrary(account, BookId, store.now());
    }
    return c.json({ Success, BookId });
  })

  .post('/MobilePurchase', async (c) => {
    const account = signedIn(c);
    const { store } = c.env;
    const { bookId } = await read(c, wanted);
    // Unlike in Purchase, a book that is already owned is no success here, because there is
    // nothing left to pay.
    if (!listed(store, bookId)?.Price || isBought(account, bookId)) return c.json({ Success: false });
    // Small letters: the app compares the addresses so.
    const key = nextCode(store.state, 16).toLowerCase();
    // The pay pages get nothing but the key, so the login and the book have to be noted with it.
    store.state.payments.set(key, { login: account.Login, bookId });
    const address = (step: string) => absolute(`/pay/${step}/${key}`, view(c));
    return c.json({
      Success: true,
      StartUrl: address('start'),
      SuccessUrl: address('done'),
      FailureUrl: address('failed'),
    });
  })

  .post('/Tokavel', async (c) => {
    const account = signedIn(c);
    const { store } = c.env;
    const { Code, BookId } = await read(c, z.object({ Code: z.string(), BookId: id.nullish() }));
    // The request may carry null for the book; redeem gets undefined in that case.
    const result = redeem(store, account, Code, BookId ?? undefined);
    const shown = (bookId: number) => {
      const { Id, Name, Info } = store.state.books[bookId]!;
      return { Id, Name, Info };
    };
    if (result.Success) {
      const { Id, Name } = shown(result.bookId);
      return c.json({ Success: true, Book: { Id, Name } });
    }
    // The choice holds bare book ids, so it is taken out and sent as Books with names; the other
    // fields of the result go out unchanged.
    const { choice, ...answer } = result;
    const ImageUrl = (bookId: number) => absolute(`/media/covers/${bookId}.jpg`, view(c));
    return c.json({
      ...answer,
      ...(choice && {
        // The last one is shown without its cover.
        Books: choice.map((bookId, index) => ({
          ...shown(bookId),
          ...(index < choice.length - 1 && { ImageUrl: ImageUrl(bookId) }),
        })),
      }),
    });
  });

/**
 * An unknown key and a key whose book is gone both end in 404. The account can be missing, which
 * the done page checks for.
 */
function payment(c: Ctx) {
  const key = c.req.param('key') ?? '';
  const { state } = c.env.store;
  const begun = state.payments.get(key);
  const book = begun && state.books[begun.bookId];
  if (!book) throw refuse(404, 'There is no such payment.');
  return { key, book, account: findAccount(state, begun.login) };
}

/** The pages of the payment service, shown in a frame over the app. */
export const payPages = new Hono<Env>()
  .get('/start/:key', (c) => {
    const { key, book } = payment(c);
    // A price of 0 needs no payment page and goes straight on to done.
    if (!book.Price?.DiscountedAmount) return c.redirect(`/pay/done/${key}`);
    // German notation: 9.5 becomes '9,50'.
    const price = book.Price.DiscountedAmount.toFixed(2).replace('.', ',');
    return webPage(
      c,
      book.Name,
      html`<p>${price} €</p>
        <p>
          <a class="button" id="pay" href="/pay/done/${key}">Bezahlen</a> &nbsp;
          <a id="cancel" href="/pay/failed/${key}">Abbrechen</a>
        </p>`,
    );
  })
  .get('/done/:key', (c) => {
    const { book, account } = payment(c);
    // The payment stays stored, so this page can be loaded again; the check keeps the second load
    // from adding the book anew.
    if (account && !isBought(account, book.Id)) addToLibrary(account, book.Id, c.env.store.now());
    return webPage(c, 'Danke!', book.Name);
  })
  .get('/failed/:key', (c) => webPage(c, 'Abgebrochen', payment(c).book.Name));

/*
 * Answers requests about an account's library: positions, marks, samples, and the shelf shown
 * while it is empty. Both mark routes run through one helper that reads a single mark, writes it
 * into the account's library and answers with it. Samples live in the same map as bought books,
 * keyed by book id, so a book has at most one entry and a flag tells the two apart.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { bookCard, catalogueBooks, listed } from './books.ts';
import { mark, type Mark } from './forms.ts';
import { positionsOf } from './listening.ts';
import type { Account, Owned } from './state.ts';
import { iso, read, refuse, say, signedIn, view, type Ctx, type Env } from './store.ts';

/** Sets "listened" or "archived"; the answer names what the store now holds. */
export function takeMarks(account: Account, field: 'Listened' | 'Archived', sent: Mark[]) {
  // An Id outside the library changes no entry, yet it gets the same answer as the others.
  return sent.map(({ Id, Set }) => {
    const owned = account.library.get(Id);
    if (owned) owned[field] = Set;
    return { Id, Set, Synced: true };
  });
}

/**
 * The single mark travels as a list of one, so that takeMarks serves both single and grouped
 * marks. It gives one answer per mark, which is why index 0 exists.
 */
async function changeMark(c: Ctx, field: 'Listened' | 'Archived') {
  const account = signedIn(c);
  const [sent] = await read(c, z.tuple([mark(z.iso.datetime())]));
  return c.json(takeMarks(account, field, [sent])[0]!);
}

/** Puts a book into an account's library; what a sample had gathered stays. */
export function addToLibrary(account: Account, id: number, now: number, as: Partial<Owned> = {}) {
  // The order of the spreads decides: the known entry overrides the two default marks, the
  // purchase fields override the known entry, and "as" overrides everything. A sample marked as
  // listened keeps that mark when bought, while IsSample turns false.
  const known = account.library.get(id);
  account.library.set(id, {
    Archived: false,
    Listened: false,
    ...known,
    PurchaseDate: iso(now),
    IsSample: false,
    IsPlus: false,
    ...as,
  });
}

/**
 * Only digits match, so Number gives the handlers a number and not NaN.
 */
const bookId = '/:id{\\d+}';

export const library = new Hono<Env>()
  .get('/Player', (c) => {
    const account = signedIn(c);
    // Empty parts go before the conversion, because Number('') is 0: "3,,5" becomes [3, 5], and a
    // missing query becomes an empty list, which means all positions.
    const ids = (c.req.query('ids') ?? '').split(',').filter(Boolean).map(Number);
    return c.json(positionsOf(account).filter(({ BookId }) => !ids.length || ids.includes(BookId)));
  })

  .put('/ArchivedBook', (c) => changeMark(c, 'Archived'))
  .put('/ListenedBook', (c) => changeMark(c, 'Listened'))

  .get('/EmptyLibrary', (c) => {
    const seen = view(c);
    const newest = catalogueBooks(seen)
      .sort((a, b) => b.issued - a.issued)
      .slice(0, 10);
    const detail = {
      de: '<p>Was du kaufst, liegt sofort hier, auf jedem deiner Geräte.</p>',
      en: '<p>What you buy is here at once, on each of your devices.</p>',
    };
    return c.json({
      Detail: say(detail, seen),
      Categories: [
        {
          Type: 'Category',
          Name: say({ de: 'Neu im Katalog', en: 'New in the catalogue' }, seen),
          Books: newest.map((book) => bookCard(book, seen)),
        },
      ],
    });
  })

  .post(`/Sample${bookId}`, (c) => {
    const account = signedIn(c);
    const Id = Number(c.req.param('id'));
    const book = listed(c.env.store, Id);
    if (!book) throw refuse(404, 'There is no such book.');
    const known = account.library.get(Id);
    // Asking again for a sample already held succeeds without a new entry, so its date stays. A
    // bought book answers false.
    const Success = book.streamed && (!known || known.IsSample);
    if (Success && !known) addToLibrary(account, Id, c.env.store.now(), { IsSample: true });
    return c.json({ Success, Id });
  })

  .delete(`/Sample${bookId}`, (c) => {
    const account = signedIn(c);
    const Id = Number(c.req.param('id'));
    const known = account.library.get(Id);
    // A bought book stays and answers false. A book that is not there counts as success, so the
    // request can be repeated.
    if (known?.IsSample) account.library.delete(Id);
    return c.json({ Success: !known || known.IsSample });
  });

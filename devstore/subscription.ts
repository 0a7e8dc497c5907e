/*
 * Lets an account with a running period take a `ForPlus` book into its library and give it back; a
 * book that does not qualify gets `Success: false`, not an error status.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { listed } from './books.ts';
import { id } from './forms.ts';
import { addToLibrary } from './library.ts';
import { plusInfo } from './listening.ts';
import { read, signedIn, type Env } from './store.ts';

const wanted = z.object({ BookId: id });

export const subscription = new Hono<Env>()
  .post('/PlusBook', async (c) => {
    const account = signedIn(c);
    const { store } = c.env;
    const { BookId } = await read(c, wanted);
    const book = listed(store, BookId);
    const owned = account.library.get(BookId);
    const Success = !!book?.ForPlus && plusInfo(account, store.now()).IsRunning;
    // A full copy already owned is left alone, though the answer is still a success.
    if (Success && (!owned || owned.IsSample)) addToLibrary(account, BookId, store.now(), { IsPlus: true });
    return c.json({ Success });
  })

  .delete('/PlusBook', async (c) => {
    const account = signedIn(c);
    const { BookId } = await read(c, wanted);
    const owned = account.library.get(BookId);
    // Only a subscription's copy goes; a missing one counts as returned.
    if (owned?.IsPlus) account.library.delete(BookId);
    return c.json({ Success: !owned || owned.IsPlus });
  });

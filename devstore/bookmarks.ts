import { Hono } from 'hono';
import { z } from 'zod';
import { bookmark, type SentBookmark } from './forms.ts';
import type { Account } from './state.ts';
import { read, signedIn, type Env } from './store.ts';

/** Takes over bookmarks; what is deleted stays deleted, whatever an older phone still holds. */
export function takeBookmarks(account: Account, sent: SentBookmark[]) {
  for (const mark of sent) {
    const known = account.bookmarks.get(mark.Uid);
    if (!known?.Deleted || mark.Deleted) account.bookmarks.set(mark.Uid, { ...mark, Synced: true });
  }
  return sent.map(({ Uid }) => ({ Uid, Synced: true }));
}

/** The bookmarks that a phone needs to hear of, given those that it holds. */
export function bookmarksFor(account: Account, held: { Uid: string; Deleted?: string }[]) {
  const known = new Map(held.map((mark) => [mark.Uid, mark]));
  return [...account.bookmarks.values()].filter((mark) => {
    const there = known.get(mark.Uid);
    return mark.Deleted ? there && !there.Deleted : !there;
  });
}

export const bookmarks = new Hono<Env>().put('/bookmarks', async (c) => {
  const account = signedIn(c);
  return c.json(takeBookmarks(account, await read(c, z.array(bookmark))));
});

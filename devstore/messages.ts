/*
 * Hands an account its messages and takes back the dates at which they were read or followed.
 * Stored messages hold their texts in several languages and are turned into the viewer's language
 * only on the way out. Push registrations are kept for the whole store, not inside an account, and
 * need no sign-in.
 */
import { Hono } from 'hono';
import { z } from 'zod';

import { messageDates, type MessageDates } from './forms.ts';
import type { Account, StoredMessage } from './state.ts';
import { absolute, read, say, signedIn, view, type Env, type View } from './store.ts';
import type { Message } from './types.ts';

export const toMessage = (message: StoredMessage, seen: View): Message => {
  // The fields that need translating or a full address are taken out, so that "rest" cannot carry
  // their stored form into the answer. The optional ones are left out entirely when they are
  // missing.
  const { Headline, Message, LinkUrl, LinkText, CatalogDetail, ...rest } = message;
  return {
    ...rest,
    Headline: say(Headline, seen),
    Message: say(Message, seen),
    ...(LinkUrl && { LinkUrl: absolute(LinkUrl, seen) }),
    ...(LinkText && { LinkText: say(LinkText, seen) }),
    ...(CatalogDetail && { CatalogDetail: { ...CatalogDetail, Name: say(CatalogDetail.Name, seen) } }),
    Synced: true,
  };
};

/** The earlier of two dates, of which one may be a phone's local time. */
const earlier = (known: string | undefined, sent: string) =>
  known !== undefined && Date.parse(known) <= Date.parse(sent) ? known : sent;

/**
 * Since the earlier date wins, the same dates can be sent repeatedly and in whatever order: 10:00
 * followed by 9:00 leaves 9:00, and a later 11:00 changes nothing. Missing dates are skipped, and
 * an unknown Id is confirmed without an effect.
 */
export function takeMessageDates(account: Account, sent: MessageDates[]) {
  for (const dates of sent) {
    const message = account.messages.find(({ Id }) => Id === dates.Id);
    for (const field of ['ReadDate', 'CatalogDate', 'BrowserDate'] as const)
      if (message && dates[field]) message[field] = earlier(message[field], dates[field]);
  }
  return sent.map(({ Id }) => ({ Id, Synced: true }));
}

export const messages = new Hono<Env>()
  .post('/Messages', (c) => c.json(signedIn(c).messages.map((message) => toMessage(message, view(c)))))

  .put('/Messages', async (c) => {
    const account = signedIn(c);
    return c.json(takeMessageDates(account, await read(c, z.array(messageDates))));
  })

  .post('/Message', async (c) => {
    const { registrationId, enabled } = await read(
      c,
      z.object({ registrationId: z.string(), enabled: z.boolean() }),
    );
    const { state, language, account } = view(c);
    // Registering the same id again replaces the whole entry, so a request without an account also
    // removes the login stored before.
    state.registrations.set(registrationId, { enabled, language, ...(account && { login: account.Login }) });
    return c.json({});
  });

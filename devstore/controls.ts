/*
 * Lets a test or a developer steer the store from outside, under a path of its own: load a
 * scenario, move the clock, set rules for replies, read the log and the mail, and change accounts,
 * books and tracks. The changes go straight into the objects of the live state, so the next
 * request of a phone sees them. Bodies are checked by schemas first, many of them strict, so that
 * a misspelt field is refused rather than silently ignored. Pushes reach phones through streams
 * that these hold open.
 */
import { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { z } from 'zod';
import { scenarios, loadScenario, type ScenarioName } from './data/scenarios.ts';
import { bookIds, id, uid } from './forms.ts';
import { addToLibrary } from './library.ts';
import { plusInfo, positionsOf } from './listening.ts';
import { toMessage } from './messages.ts';
import { ruleForm } from './ruleForm.ts';
import { addRule, removeRules } from './rules.ts';
import type { Account, StoredMessage } from './state.ts';
import { findAccount, problem, read, refuse, view, type Ctx, type Env, type Store } from './store.ts';

/** A moment as milliseconds or as an ISO text. */
const moment = z.union([z.number(), z.iso.datetime().transform((text) => Date.parse(text))]);

/**
 * Object.keys only promises a list of strings, while the enum wants a list with at least one known
 * name, hence the cast.
 */
const scenarioName = z.enum(Object.keys(scenarios) as [ScenarioName, ...ScenarioName[]]);

/**
 * Finds the account by the login in the path or ends the request with a 404, so the handlers need
 * no check of their own.
 */
function account(c: Ctx): Account {
  const found = findAccount(c.env.store.state, c.req.param('login') ?? '');
  if (!found) throw refuse(404, 'There is no such account.');
  return found;
}

/**
 * Reads the state directly instead of using listed, so a withdrawn book is found too and can be
 * brought back.
 */
function book(c: Ctx) {
  const found = c.env.store.state.books[Number(c.req.param('id'))];
  if (!found) throw refuse(404, 'There is no such book.');
  return found;
}

/** Everything about an account but its password. */
function shown(c: Ctx, known: Account) {
  return {
    ...known,
    password: undefined,
    PlusInfo: plusInfo(known, c.env.store.now()),
    library: [...known.library].map(([Id, owned]) => ({ Id, ...owned })),
    podcasts: [...known.podcasts].map(([Id, PurchaseDate]) => ({ Id, PurchaseDate })),
    episodes: [...known.episodes].map(([Id, heard]) => ({ Id, ...heard })),
    positions: positionsOf(known),
    records: [...known.records.values()],
    bookmarks: [...known.bookmarks.values()],
    ratings: [...known.ratings].map(([BookId, stars]) => ({ BookId, ...stars })),
  };
}

/**
 * Takes the names that the app knows and turns them into the stored form, with both ends in
 * milliseconds however they were sent.
 */
const period = z
  .object({ Id: id, ValidFrom: moment, ValidTo: moment, ListenedSeconds: z.number().default(0) })
  .transform(({ Id, ValidFrom, ValidTo, ListenedSeconds }) => ({
    id: Id,
    from: ValidFrom,
    to: ValidTo,
    seconds: ListenedSeconds,
    told: 0,
  }));

/**
 * Top-level fields outside this list are refused. IsRunning is accepted, so that a PlusInfo can be
 * sent back as it was read, but it changes nothing.
 */
const accountChange = z.strictObject({
  Confirmed: z.boolean().optional(),
  Credits: z.number().int().optional(),
  password: z.string().optional(),
  IsNewer: z.boolean().optional(),
  PlusInfo: z
    .object({
      IsRunning: z.boolean().optional(), // follows from the periods
      CurrentPeriod: period.nullish(),
      NextPeriod: period.nullish(),
    })
    .optional(),
});

/**
 * Notifies each open stream that the condition accepts and tells how many those were; a phone with
 * two streams open counts twice.
 */
function push(store: Store, wanted: (registrationId: string, login?: string) => boolean) {
  let sent = 0;
  for (const stream of store.streams) {
    const registration = store.state.registrations.get(stream.registrationId);
    // A registration that is missing or switched off shows no login, so a push to an account
    // passes it by. Its id is still given, so it can be reached by that.
    if (!wanted(stream.registrationId, registration?.enabled ? registration.login : undefined)) continue;
    stream.push();
    sent++;
  }
  return { sent };
}

/**
 * Compares the accounts found rather than the logins as text, so a registration matches however
 * findAccount lets its login be spelt.
 */
const sameAccount = (store: Store, login: string | undefined, wanted: Account) =>
  login !== undefined && findAccount(store.state, login) === wanted;

/**
 * Either one text for all languages or one for each.
 */
const words = z.union([z.string(), z.object({ de: z.string(), en: z.string() })]);
const message = z.object({
  Headline: words.default(''),
  Message: words.default(''),
  Date: z.string().optional(),
  LinkUrl: z.string().optional(),
  LinkText: words.optional(),
  CatalogDetail: z.object({ Id: id, Type: z.string(), Name: words, Url: z.string().optional() }).optional(),
  ReadDate: z.string().optional(),
  push: z.boolean().default(false),
});

/**
 * Strict, so the Id of a track cannot be changed here.
 */
const trackChange = z.strictObject({
  withdrawn: z.boolean().optional(),
  Name: z.string().optional(),
  Length: z.number().int().optional(),
  sounds: z.number().optional(), // seconds of real sound, when they differ from Length
});

export const controls = new Hono<Env>()
  .basePath('/__store')
  .post('/reset', async (c) => {
    const { scenario, now } = await read(
      c,
      z.strictObject({ scenario: scenarioName.default('standard'), now: moment.optional() }),
    );
    // The scenario is loaded before the reply is built, so the time told is the one that now
    // holds.
    loadScenario(c.env.store, scenario, now);
    return c.json({ scenario, now: c.env.store.now() });
  })
  .get('/scenarios', (c) => c.json(Object.entries(scenarios).map(([name, { about }]) => ({ name, about }))))
  .post('/clock', async (c) => {
    const { store } = c.env;
    const { now, advanceSeconds = 0 } = await read(
      c,
      z.strictObject({ now: moment.optional(), advanceSeconds: z.number().optional() }),
    );
    // A given moment and an advance add up: now 1000 with advanceSeconds 90 sets 91000. Without
    // now, the clock moves on from where it stands.
    store.setClock((now ?? store.now()) + advanceSeconds * 1000);
    return c.json({ now: store.now() });
  })

  .get('/log', (c) => {
    const { since = '0', method, path, instance } = c.req.query();
    return c.json(
      c.env.store.log.filter(
        (entry) =>
          entry.n > Number(since) &&
          (!method || entry.method === method.toUpperCase()) &&
          (!path ||
            entry.path === path ||
            (path.endsWith('*') && entry.path.startsWith(path.slice(0, -1)))) &&
          (!instance || entry.headers['x-ksv-instance'] === instance),
      ),
    );
  })

  .post('/rules', async (c) => c.json({ id: addRule(c.env.store, await read(c, ruleForm)) }))
  .get('/rules', (c) => c.json(c.env.store.rules.map(({ id, rule, matched }) => ({ id, matched, ...rule }))))
  .delete('/rules/:id?', (c) => {
    const wanted = c.req.param('id');
    // Without an id all rules go.
    return c.json({ removed: removeRules(c.env.store, (entry) => !wanted || entry.id === Number(wanted)) });
  })
  .post('/rules/:id/release', (c) => {
    const entry = c.env.store.rules.find((rule) => rule.id === Number(c.req.param('id')));
    if (!entry) throw refuse(404, 'There is no such rule.');
    entry.release();
    return c.json({});
  })

  .get('/mail', (c) => {
    const { to, kind } = c.req.query();
    // Mail is stored under the login as the account spells it, so the address asked for is
    // translated first. Where no account has it, as after Unregister, the address is compared as
    // it was sent.
    const wanted = to && findAccount(c.env.store.state, to)?.Login;
    return c.json(
      c.env.store.mail.filter((mail) => (!to || mail.to === (wanted || to)) && (!kind || mail.kind === kind)),
    );
  })

  .get('/accounts/:login', (c) => c.json(shown(c, account(c))))
  .patch('/accounts/:login', async (c) => {
    const changed = account(c);
    const { PlusInfo, ...fields } = await read(c, accountChange);
    // Only fields that were sent are present here, so the others keep their values.
    Object.assign(changed, fields);
    // The periods are replaced as a whole: sending only NextPeriod removes the current one, and an
    // empty PlusInfo clears both.
    if (PlusInfo) changed.periods = [PlusInfo.CurrentPeriod, PlusInfo.NextPeriod].filter((one) => !!one);
    return c.json(shown(c, changed));
  })
  .put('/accounts/:login/books/:id', async (c) => {
    const owner = account(c);
    const owned = await read(
      c,
      z.strictObject({
        IsSample: z.boolean().optional(),
        IsPlus: z.boolean().optional(),
        PurchaseDate: z.string().optional(),
      }),
    );
    // Uses the id of the book found, so a book that does not exist ends in a 404 before anything
    // is added.
    addToLibrary(owner, book(c).Id, c.env.store.now(), owned);
    return c.json({});
  })
  .delete('/accounts/:login/books/:id', (c) => c.json({ removed: account(c).library.delete(book(c).Id) }))

  .post('/accounts/:login/positions', async (c) => {
    const owner = account(c);
    const now = c.env.store.now();
    // The schema is built for each request because its default Date is the store's time at that
    // moment.
    const position = await read(
      c,
      z.object({
        BookId: id,
        FileIndex: id,
        FilePosition: z.number(),
        Date: z.string().default(new Date(now).toISOString()),
        Device: z.string().default('Tablet'),
      }),
    );
    // Replaces whatever position the book had, even a later one. The Date stays as the text that
    // was sent, and at holds the same moment in milliseconds.
    owner.positions.set(position.BookId, { ...position, at: Date.parse(position.Date) });
    return c.json({});
  })
  .post('/accounts/:login/bookmarks', async (c) => {
    const owner = account(c);
    // Loose, so further fields of a bookmark are kept although they are not checked.
    const bookmark = await read(
      c,
      z.looseObject({ Uid: uid, BookId: id.optional(), Deleted: z.string().optional() }),
    );
    const known = owner.bookmarks.get(bookmark.Uid);
    if (!known && bookmark.BookId === undefined) throw refuse(400, 'A new bookmark needs its BookId.');
    // Merged from left to right: the fields sent win over the known ones, and the 0 is always
    // replaced for a new bookmark, which must bring its BookId. Unlike takeBookmarks, which
    // replaces the whole mark, this keeps fields that were not sent, a Deleted among them.
    owner.bookmarks.set(bookmark.Uid, { BookId: 0, ...known, ...bookmark, Synced: true });
    return c.json({});
  })
  .post('/accounts/:login/folders', async (c) => {
    const owner = account(c);
    const { Deleted, ...folder } = await read(
      c,
      z.object({
        Uid: uid,
        Name: z.string().optional(),
        BookIds: bookIds.optional(),
        Deleted: z.boolean().optional(),
      }),
    );
    const known = owner.folders.find(({ Uid }) => Uid === folder.Uid);
    // Deleting a folder that is not known removes nothing and is no error. A known one changes
    // only in the fields sent, and a new one starts without name and books.
    if (Deleted) owner.folders = owner.folders.filter((other) => other !== known);
    else if (known) Object.assign(known, folder);
    else owner.folders.push({ Name: '', BookIds: [], ...folder });
    return c.json({});
  })
  .post('/accounts/:login/messages', async (c) => {
    const owner = account(c);
    const { push: alsoPush, ...fields } = await read(c, message);
    // The 0 makes the first message number 1 when the list is empty.
    const Id = 1 + Math.max(0, ...owner.messages.map((known) => known.Id));
    // The fields come last, so a Date that was sent replaces the store's time.
    const added: StoredMessage = { Id, Date: new Date(c.env.store.now()).toISOString(), ...fields };
    // Put at the front, so the list has the latest added first, whatever its Date says.
    owner.messages.unshift(added);
    // The message is stored before the push goes out, so a phone that asks at once already finds
    // it.
    if (alsoPush) push(c.env.store, (_, login) => sameAccount(c.env.store, login, owner));
    return c.json(toMessage(added, view(c)));
  })

  .patch('/books/:id', async (c) => {
    const changed = book(c);
    // Values are not checked. The four names listed below are fields that a book may lack, so
    // looking for them in the object is not enough; without the list, withdrawing a book would
    // only add an extra to its page.
    const fields = await read(c, z.record(z.string(), z.unknown()));
    // What is no field of the book itself is shown on its page in the catalogue.
    for (const [field, value] of Object.entries(fields))
      if (field in changed || ['withdrawn', 'ImageUrl', 'Length', 'Abridged'].includes(field))
        Object.assign(changed, { [field]: value });
      else changed.extras = { ...changed.extras, [field]: value };
    return c.json(changed);
  })
  .patch('/books/:id/tracks/:track', async (c) => {
    const track = book(c).tracks.find(({ Id }) => Id === Number(c.req.param('track')));
    if (!track) throw refuse(404, 'There is no such track.');
    // Object.assign changes the stored track itself and returns it, so the reply shows the whole
    // track.
    return c.json(Object.assign(track, await read(c, trackChange)));
  })

  .post('/push', async (c) => {
    const { store } = c.env;
    const { login, registrationId } = await read(
      c,
      z.strictObject({ login: z.string().optional(), registrationId: z.string().optional() }),
    );
    // An unknown login is no error here: nobody matches, and the reply tells that 0 were sent.
    const owner = login && findAccount(store.state, login);
    // Either condition is enough. With neither given nothing is sent, since the id of a stream is
    // always a text and never equals undefined.
    return c.json(
      push(
        store,
        (there, known) => there === registrationId || (!!owner && sameAccount(store, known, owner)),
      ),
    );
  })
  .get('/push/registrations', (c) =>
    c.json(
      [...c.env.store.state.registrations].map(([registrationId, known]) => ({ registrationId, ...known })),
    ),
  )
  .get('/push/stream', (c) =>
    streamSSE(c, async (events) => {
      const stream = {
        registrationId: c.req.query('registrationId') ?? '',
        // The event says only that something happened; the phone has to ask for the news itself.
        // The write is not awaited, so one slow phone does not hold up the others.
        push: () => void events.writeSSE({ data: '{}' }),
      };
      c.env.store.streams.add(stream);
      // Waits until the phone hangs up. Returning earlier would end the stream, and the line after
      // it takes the entry out so that later pushes do not count a closed stream.
      await new Promise<void>((closed) => events.onAbort(closed));
      c.env.store.streams.delete(stream);
    }),
  )
  .notFound((c) => c.json({ Problem: 'There is no such control.' }, 404))
  .onError(problem);

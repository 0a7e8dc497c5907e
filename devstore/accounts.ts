/*
 * Answers the requests around an account: signing in, registering, confirming the address,
 * changing it and leaving. The handlers read and change the accounts in the store's state
 * directly, and what would reach a person by e-mail is put into the store's mail list instead.
 * Handlers for a signed-in listener begin with signedIn, while Login, Register, Password and
 * OAuthLogin work without it. Form errors come back as a normal reply with Success false and words
 * by field; other refusals are thrown.
 */
import { Hono } from 'hono';
import { z } from 'zod';
import { redeem } from './giftCards.ts';
import type { Account, State } from './state.ts';
import {
  findAccount,
  iso,
  nextCode,
  read,
  refuse,
  say,
  signedIn,
  view,
  type Ctx,
  type Env,
  type Mail,
  type Store,
} from './store.ts';
import type { Words } from './types.ts';

/**
 * In milliseconds, as it is added to the store's clock: a single sign-on token is good for one
 * minute.
 */
const TOKEN_LASTS = 60_000;

/**
 * Adds an unconfirmed account with empty collections and returns the stored object itself, so
 * later changes to it are changes to the state. It does not look for a double login; Register does
 * that before it calls.
 */
export function newAccount(state: State, login: string, password: string, name: string): Account {
  // The 0 covers an empty list, where Math.max alone would give -Infinity. With the ids 1 and 2
  // taken, the new Id is 3 and the ReferralId r19.
  const Id = 1 + Math.max(0, ...state.accounts.map((account) => account.Id));
  const account: Account = {
    Id,
    Login: login.trim(),
    Name: name,
    password,
    Confirmed: false,
    Credits: 0,
    ReferralId: `r${16 + Id}`,
    confirmCode: nextCode(state, 8),
    IsNewer: false,
    library: new Map(),
    podcasts: new Map(),
    episodes: new Map(),
    positions: new Map(),
    records: new Map(),
    periods: [],
    bookmarks: new Map(),
    folders: [],
    messages: [],
    wishlist: [],
    ratings: new Map(),
  };
  state.accounts.push(account);
  return account;
}

/**
 * Newest first, stamped by the store's clock rather than the real one.
 */
const post = (store: Store, mail: Omit<Mail, 'at'>) => store.mail.unshift({ ...mail, at: iso(store.now()) });

/**
 * Sends the code that the account holds at this moment, so a new code must be set before the call.
 */
const sendCode = (store: Store, account: Account) =>
  post(store, { to: account.Login, kind: 'confirmation', code: account.confirmCode });

const isEmail = (text: string) => /^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(text.trim());

const texts = {
  email: { de: 'Das ist keine E-Mail-Adresse.', en: 'This is no e-mail address.' },
  taken: { de: 'Diese Adresse ist schon angemeldet.', en: 'This address is registered already.' },
  short: {
    de: 'Das Passwort braucht mindestens 6 Zeichen.',
    en: 'The password needs at least 6 characters.',
  },
  wrong: { de: 'Das Passwort stimmt nicht.', en: 'The password is wrong.' },
  name: { de: 'Wie heißt du?', en: 'What is your name?' },
  terms: { de: 'Bitte stimme den Bedingungen zu.', en: 'Please agree to the terms.' },
  voucher: { de: 'Diesen Gutschein gibt es nicht.', en: 'There is no such voucher.' },
} satisfies Record<string, Words>;

/**
 * Turns the checks of a form into its errors: a field whose check gave false or undefined drops
 * out, the others get their words in the language of the request. An empty result therefore means
 * that the form is fine.
 */
const said = (c: Ctx, errors: Record<string, Words | false | undefined>) =>
  Object.fromEntries(
    Object.entries(errors).flatMap(([field, words]) => (words ? [[field, say(words, view(c))]] : [])),
  );

/**
 * The texts may be empty at this stage, so that a missing name or a short password gets words for
 * its field instead of failing as a malformed request. The country is taken as a number or as
 * text.
 */
const registration = z.object({
  name: z.string().default(''),
  email: z.string(),
  password: z.string(),
  tacAgreed: z.boolean().default(false),
  newsletter: z.boolean().default(false),
  giftVoucher: z.string().nullish(),
  country: z.union([z.literal([3, 4]), z.literal(['3', '4'])]),
});

export const accounts = new Hono<Env>()
  .post('/Login', async (c) => {
    const { login, password } = await read(c, z.object({ login: z.string(), password: z.string() }));
    const account = findAccount(c.env.store.state, login);
    if (!account || account.password !== password) throw refuse(403, 'Wrong login or password.');
    c.set('account', account);
    const { Login, Name, Id, ReferralId } = account;
    return c.json({ Login, Name, Id, CurrencyCode: 'EUR', LanguageCode: view(c).language, ReferralId });
  })

  .post('/Register', async (c) => {
    const { store } = c.env;
    const wanted = await read(c, registration);
    const code = wanted.giftVoucher?.trim();
    // The checks run together, so one reply names each wrong field. An address is looked up only
    // once its form is right, and a voucher that is blank after trimming counts as none.
    const errors = said(c, {
      email: !isEmail(wanted.email) ? texts.email : findAccount(store.state, wanted.email) && texts.taken,
      password: wanted.password.length < 6 && texts.short,
      name: !wanted.name.trim() && texts.name,
      tacagreed: !wanted.tacAgreed && texts.terms,
      giftvoucher: !!code && !redeem(store, undefined, code).Success && texts.voucher,
    });
    if (Object.keys(errors).length) return c.json({ Success: false, Errors: errors });
    const account = newAccount(store.state, wanted.email, wanted.password, wanted.name.trim());
    // The voucher was tried above without an account, because none existed yet; only now is there
    // one to redeem it for. Trying it first keeps a bad code from leaving a half-finished
    // registration behind.
    if (code) redeem(store, account, code);
    sendCode(store, account);
    return c.json({ Success: true });
  })

  .post('/Password', async (c) => {
    const { store } = c.env;
    const { login } = await read(c, z.object({ login: z.string() }));
    const account = findAccount(store.state, login);
    if (!account) throw refuse(404, 'Unknown login.');
    const key = nextCode(store.state, 20);
    // The key leads to the login as the account spells it, not as it was typed in the request.
    store.state.resets.set(key, account.Login);
    const link = `${view(c).origin}/${view(c).language}/Password/${key}`;
    post(store, { to: account.Login, kind: 'password', link });
    return c.json({});
  })

  .post('/ConfirmUser', async (c) => {
    const account = signedIn(c);
    const { Code } = await read(c, z.object({ Code: z.string() }));
    // A wrong code changes nothing, so an account that is confirmed already still gets Success
    // true.
    if (Code.trim().toUpperCase() === account.confirmCode) account.Confirmed = true;
    return c.json({ Success: account.Confirmed });
  })

  .put('/ConfirmUser', (c) => {
    const account = signedIn(c);
    // Sends the same code again; only ChangeEmail makes a new one.
    if (!account.Confirmed) sendCode(c.env.store, account);
    return c.json({ Success: !account.Confirmed, AlreadyConfirmed: account.Confirmed });
  })

  .post('/ChangeEmail', async (c) => {
    const { store } = c.env;
    const account = signedIn(c);
    const { Email, Password } = await read(c, z.object({ Email: z.string(), Password: z.string() }));
    if (account.Confirmed) return c.json({ Success: false, AlreadyConfirmed: true });
    const holder = findAccount(store.state, Email);
    // Finding the account itself under the new address is no clash, so its own address may be sent
    // again, for instance with other capitals or to get a fresh code.
    const errors = said(c, {
      Email: !isEmail(Email) ? texts.email : holder && holder !== account && texts.taken,
      Password: Password !== account.password && texts.wrong,
    });
    if (Object.keys(errors).length)
      return c.json({ Success: false, AlreadyConfirmed: false, Errors: errors });
    account.Login = Email.trim();
    // The new code replaces the old one, so a code sent to the former address no longer confirms
    // the account.
    account.confirmCode = nextCode(store.state, 8);
    sendCode(store, account);
    return c.json({ Success: true });
  })

  .post('/Unregister', (c) => {
    const account = signedIn(c);
    const { state } = c.env.store;
    state.accounts = state.accounts.filter((other) => other !== account);
    // The phones stay registered but lose their login, so a push meant for an account no longer
    // matches them.
    for (const registration of state.registrations.values())
      if (registration.login === account.Login) delete registration.login;
    return c.json({});
  })

  .post('/ForgottenPin', async (c) => {
    const account = signedIn(c);
    const { Code } = await read(c, z.object({ Code: z.string().regex(/^\d{4}$/) }));
    post(c.env.store, { to: account.Login, kind: 'pin', code: Code });
    return c.json({ MailSent: true });
  })

  .post('/SingleSignOn', (c) => {
    const { store } = c.env;
    const { Login } = signedIn(c);
    const SsoToken = nextCode(store.state, 24);
    store.state.tokens.set(SsoToken, { login: Login, until: store.now() + TOKEN_LASTS });
    return c.json({ SsoToken });
  })

  .post('/OAuthLogin', async (c) => {
    const { state } = c.env.store;
    const { Start } = await read(c, z.object({ Start: z.boolean() }));
    const instance = c.req.header('x-ksv-instance') ?? '';
    const { origin, language } = view(c);
    // The sign-in happens in a browser while the app keeps asking. Start true forgets an earlier
    // outcome and hands out the page; Start false then answers Waiting until a login is stored
    // under the same instance.
    if (Start) {
      state.external.delete(instance);
      const LoginUrl = `${origin}/${language}/SignIn/${encodeURIComponent(instance)}`;
      return c.json({ Code: 'Success', LoginUrl });
    }
    const login = state.external.get(instance);
    if (login === undefined) return c.json({ Code: 'Waiting' });
    // An outcome is handed out once: asking again after it leads back to Waiting.
    state.external.delete(instance);
    const account = findAccount(state, login);
    if (!account) return c.json({ Code: 'LoginFailed' });
    const { Login, Name, password } = account;
    return c.json({ Code: 'LoginSucceeded', Login, Password: password, Name });
  });

/*
 * Plays the web shop that the app opens in a browser: information, books, podcasts, a new password
 * and sign-in. Every page goes through one frame, which also redeems a sign-on token from the
 * address. The forms carry no address of their own and post back to the page they stand on. The
 * result of a sign-in is left in the store's state under the instance from the path, not handed to
 * the browser.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { listed } from './books.ts';
import { findAccount, refuse, view, type Ctx, type Env } from './store.ts';
import type { Account } from './state.ts';

type Html = ReturnType<typeof html>;

/** A page of the web shop, for which a sign-on token is good once. */
export function webPage(c: Ctx, title: string, content: Html | string, language = c.req.param('language')) {
  const { store } = c.env;
  // The token is deleted before its end is checked, so each one is used up by the first page that
  // receives it, expired or not. Loading the same address again shows the page without a greeting.
  const token = c.req.query('sso') ?? '';
  const sign = store.state.tokens.get(token);
  store.state.tokens.delete(token);
  const account: Account | undefined =
    sign && sign.until > store.now() ? findAccount(store.state, sign.login) : undefined;
  // Stays undefined without an account, and the template then leaves the paragraph out. Every
  // language but English gets the German text.
  const greeting =
    account && (language === 'en' ? `Signed in as ${account.Name}` : `Angemeldet als ${account.Name}`);
  // The html template escapes plain strings, so titles and book texts appear as text; content made
  // with html itself goes in as markup.
  return c.html(
    html`<!doctype html>
      <html lang="${language ?? 'de'}">
        <head>
          <meta charset="utf-8" />
          <meta name="viewport" content="width=device-width" />
          <title>${title}</title>
          <style>
            body {
              max-width: 36rem;
              margin: 3rem auto;
              padding: 0 1rem;
              font: 1rem/1.6 system-ui;
              color: #212529;
              background: #f6f3ec;
            }
            form {
              display: grid;
              gap: 1rem;
            }
            input,
            button {
              font: inherit;
              padding: 0.6rem 1rem;
            }
            button,
            .button {
              border: 0;
              border-radius: 2rem;
              color: #fff;
              background: #15508f;
              padding: 0.6rem 1.5rem;
              text-decoration: none;
            }
          </style>
        </head>
        <body>
          <h1>${title}</h1>
          ${greeting && html`<p id="account">${greeting}</p>`} ${content}
        </body>
      </html>`,
  );
}

/**
 * Other languages do not match these routes at all, so handlers can rely on "de" or "en".
 */
const shop = '/:language{de|en}';

/**
 * The keys have to agree with the [24] in the route below, because the lookup there assumes an
 * entry. Each pair is a title and its text.
 */
const texts: Record<string, { de: [string, string]; en: [string, string] }> = {
  2: {
    de: [
      'Geschäftsbedingungen',
      'Dieser Laden ist ein Übungsladen. Hier wird nichts verkauft, und nichts kostet Geld.',
    ],
    en: ['Terms', 'This shop is for practice. Nothing is sold here, and nothing costs money.'],
  },
  4: {
    de: ['Nutzungslizenz', 'Alle Titel sind erfunden; ihre Töne darf jeder hören, so oft er mag.'],
    en: ['User licence', 'All titles are invented; anyone may listen to their tones as often as they like.'],
  },
};

/**
 * Having no action, it posts to the address it was loaded from and so keeps the instance in the
 * path.
 */
const signInForm = html`<form method="post">
  <input name="login" type="email" autocomplete="username" aria-label="E-Mail" required />
  <input
    name="password"
    type="password"
    autocomplete="current-password"
    aria-label="Passwort / Password"
    required
  />
  <button>OK</button>
</form>`;

export const pages = new Hono<Env>()
  .get(`${shop}/Info/Page/:number{[24]}`, (c) => {
    const [title, text] = texts[c.req.param('number')]![c.req.param('language') as 'de' | 'en'];
    return webPage(c, title, text);
  })
  .get(`${shop}/Info/:page{News|Plus|Club}`, (c) => webPage(c, c.req.param('page'), ''))
  .get(`${shop}/Audiobook/:id{\\d+}`, (c) => {
    const book = listed(c.env.store, Number(c.req.param('id')));
    if (!book) throw refuse(404, 'There is no such book.');
    return webPage(c, book.Name, book.Info);
  })
  .get(`${shop}/Podcast/:id{\\d+}`, (c) => {
    // The record is read directly by its id, so a number without a podcast gives undefined and the
    // 404.
    const podcast = c.env.store.state.podcasts[Number(c.req.param('id'))];
    if (!podcast) throw refuse(404, 'There is no such podcast.');
    return webPage(c, podcast.Name, podcast.Info ?? '');
  })

  .get(`${shop}/Password/:key`, (c) => {
    // Opening the page only checks the key. It is used up when a new password is stored, so the
    // form can be loaded more than once.
    if (!c.env.store.state.resets.has(c.req.param('key'))) throw refuse(404, 'The link is used up.');
    const form = html`<form method="post">
      <input
        name="password"
        type="password"
        minlength="6"
        autocomplete="new-password"
        aria-label="Passwort / Password"
        required
      />
      <button>OK</button>
    </form>`;
    return webPage(c, c.req.param('language') === 'en' ? 'New password' : 'Neues Passwort', form);
  })
  .post(`${shop}/Password/:key`, async (c) => {
    const { state } = c.env.store;
    const { password } = await c.req.parseBody();
    const account = findAccount(state, state.resets.get(c.req.param('key')) ?? '');
    if (!account) throw refuse(404, 'The link is used up.');
    // A form field may be missing or be a file, hence the check of the type. The 6 is also the
    // form's minlength, and the two should change together. A refusal here comes before the key is
    // deleted, so the link still works for another try.
    if (typeof password !== 'string' || password.length < 6) throw refuse(400, 'The password is too short.');
    account.password = password;
    state.resets.delete(c.req.param('key'));
    return webPage(
      c,
      'OK',
      view(c).language === 'en' ? 'Your password is changed.' : 'Dein Passwort ist geändert.',
    );
  })

  .get(`${shop}/SignIn/:instance`, (c) =>
    webPage(c, c.req.param('language') === 'en' ? 'Sign in' : 'Anmelden', signInForm),
  )
  .post(`${shop}/SignIn/:instance`, async (c) => {
    const { state } = c.env.store;
    const { login, password } = await c.req.parseBody();
    // String turns a missing field or a file into text, so the search simply finds no account.
    const account = findAccount(state, String(login));
    const valid = !!account && account.password === password;
    // A failed attempt is recorded too, as an empty string, and replaces an earlier success of the
    // same instance.
    state.external.set(c.req.param('instance'), valid ? account.Login : '');
    return webPage(c, valid ? 'OK' : '403', '');
  });

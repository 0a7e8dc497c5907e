/*
 * Assembles the store from its route modules and runs it in process behind a function shaped like
 * fetch. A request is logged, matched against the rules, then served by the site or answered by a
 * rule, and the log entry is completed afterwards. Requests to the store's own controls bypass log
 * and rules. Clock, log, rules and state sit in one store object that is handed to the handlers as
 * their environment, so separate stores do not mix.
 */
import { Hono } from 'hono';
import { accounts } from './accounts.ts';
import { bookmarks } from './bookmarks.ts';
import { books } from './books.ts';
import { catalogue } from './catalogue.ts';
import { controls } from './controls.ts';
import { loadScenario, type ScenarioName } from './data/scenarios.ts';
import { folders } from './folders.ts';
import { library } from './library.ts';
import { listening } from './listening.ts';
import { lists } from './lists.ts';
import { files, media } from './media.ts';
import { messages } from './messages.ts';
import { pages } from './pages.ts';
import { payPages, purchases } from './purchases.ts';
import { reports } from './reports.ts';
import { podcasts } from './podcasts.ts';
import { reviews } from './reviews.ts';
import { search } from './search.ts';
import type { LogEntry } from './ruleForm.ts';
import { answerByRule, ConnectionLost, ruleFor } from './rules.ts';
import { findAccount, problem, type Env, type Store } from './store.ts';
import { subscription } from './subscription.ts';
import { synchronization } from './synchronization.ts';
import type { Account } from './state.ts';

export { ConnectionLost };

export const BASE = '/de/api/audioplayer/v1';

export interface DevStoreOptions {
  scenario?: ScenarioName;
  /**
   * Replaces the real clock, in milliseconds; `setClock` still shifts it.
   */
  now?: () => number;
  after?: (ms: number, run: () => void) => unknown;
}

const LOGGED = 5000; // newest requests

/** These never look at the login headers, which may be out of date. */
const WITHOUT_LOGIN = new Set(['/Login', '/Register', '/Password', '/OAuthLogin']);

/**
 * Gives undefined for an unknown login as well as for a wrong password, so callers cannot tell the
 * two apart.
 */
function accountOfHeaders(store: Store, headers: Headers): Account | undefined {
  const account = findAccount(store.state, headers.get('x-ksv-login') ?? '');
  if (!account) return undefined;
  try {
    // The password is percent-encoded before base64, since `atob` alone yields no characters
    // beyond Latin-1. Both functions throw on malformed input, which counts as not signed in.
    const password = decodeURIComponent(atob(headers.get('x-ksv-password-ext') ?? ''));
    return password === account.password ? account : undefined;
  } catch {
    return undefined;
  }
}

const ascii = (value: unknown) =>
  JSON.stringify(value).replace(
    /[^\x20-\x7e]/g,
    (char) => `\\u${char.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

const api = new Hono<Env>()
  .use(async (c, next) => {
    const { store } = c.env;
    if (!WITHOUT_LOGIN.has(c.req.path.slice(BASE.length)))
      c.set('account', accountOfHeaders(store, c.req.raw.headers));
    await next();
    // Read after the handler has run, so the header shows the credits as they are now. An account
    // that the request has removed from the state gets no header.
    const { account } = c.var;
    if (account && store.state.accounts.includes(account)) {
      const { Credits, Confirmed, ReferralId } = account;
      c.res.headers.set('x-ksv-user-info', ascii({ Credits, Confirmed, ReferralId }));
    }
  })
  .route('/', accounts)
  .route('/', synchronization)
  .route('/', library)
  .route('/', listening)
  .route('/', podcasts)
  .route('/', bookmarks)
  .route('/', messages)
  .route('/', folders)
  .route('/', subscription)
  .route('/', books)
  .route('/', catalogue)
  .route('/', lists)
  .route('/', search)
  .route('/', reviews)
  .route('/', purchases)
  .route('/', files)
  .route('/', reports);

const site = new Hono<Env>()
  .route(BASE, api)
  .route('/media', media)
  .route('/pay', payPages)
  .route('/', pages)
  .notFound((c) => c.json({}, 404))
  .onError(problem);

/**
 * Builds a masked copy at any depth and leaves the original as it was. Names are compared whole
 * and without regard to case.
 */
const withoutPasswords = (value: unknown): unknown => {
  if (Array.isArray(value)) return value.map(withoutPasswords);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [
      name,
      /^password$/i.test(name) ? '***' : withoutPasswords(field),
    ]),
  );
};

/**
 * An empty body is logged as null. Text that is not JSON is kept as text, with the value after
 * `password=` masked up to the next `&`.
 */
function logged(text: string): unknown {
  try {
    return text ? withoutPasswords(JSON.parse(text)) : null;
  } catch {
    return text.replace(/(password=)[^&]*/gi, '$1***');
  }
}

async function answer(store: Store, request: Request): Promise<Response> {
  const { pathname, search } = new URL(request.url);
  if (pathname.startsWith('/__store/')) return controls.fetch(request, { store });

  const began = performance.now();
  const path = pathname.startsWith(`${BASE}/`) ? pathname.slice(BASE.length) : pathname;
  // A body can be read just once, so the log reads a clone and leaves the original to the handler.
  const text = request.body ? await request.clone().text() : '';
  const headers = Object.fromEntries(request.headers);
  // This masks the copy for the log; the login check below reads the request's own headers, which
  // still hold the password.
  if (headers['x-ksv-password-ext']) headers['x-ksv-password-ext'] = '***';
  const entry: LogEntry = {
    n: ++store.received,
    at: new Date(store.now()).toISOString(),
    method: request.method,
    path,
    query: search.slice(1),
    headers,
    login: !headers['x-ksv-login'] ? 'none' : accountOfHeaders(store, request.headers) ? 'valid' : 'refused',
    body: logged(text),
    status: null,
    ms: null,
  };
  // Stored before it is served, so a request still in progress is visible with status null. The
  // fields set later go into this same object.
  store.log.push(entry);
  if (store.log.length > LOGGED) store.log.shift();

  // Handed to `answerByRule` as a function: when a rule matches, the site runs only if that
  // function calls it.
  const serve = async () => {
    const reply = await site.fetch(request, { store });
    if (reply.status >= 400 && reply.headers.get('content-type')?.includes('json'))
      entry.problem = ((await reply.clone().json()) as { Problem?: string }).Problem;
    return reply;
  };
  const rule = ruleFor(store, { method: request.method, path, query: search.slice(1), text });
  if (rule) entry.rule = rule.id;
  // If this rejects, the entry keeps status null and the caller of `fetch` gets the rejection.
  const reply = await (rule ? answerByRule(store, rule, serve) : serve());
  entry.status = reply.status;
  entry.ms = Math.round(performance.now() - began);
  return reply;
}

/** The whole store in process; devstore/main.ts puts it on a port. */
export function createDevStore(options: DevStoreOptions = {}) {
  const clock = options.now ?? Date.now;
  // The clock is shifted, not stopped: set to 5000 while it reads 1000, `ahead` is 4000, and 250
  // ms later `now` gives 5250.
  let ahead = 0;
  const store: Store = {
    state: undefined as never, // the scenario makes it, below
    now: () => clock() + ahead,
    setClock: (moment) => (ahead = moment === null ? 0 : moment - clock()),
    after: options.after ?? ((ms, run) => setTimeout(run, ms)),
    mail: [],
    log: [],
    received: 0,
    rules: [],
    streams: new Set(),
  };
  // Has to come after the store object is complete, as it uses `setClock` and `now`, and before
  // the first request, which needs a state.
  loadScenario(store, options.scenario ?? 'standard');

  /** Like the browser's fetch, also in that an aborted or dropped request is a rejection. */
  const fetch = (input: string | URL | Request, init?: RequestInit): Promise<Response> => {
    // A path such as "/media/x" is resolved against localhost; a Request without `init` is used as
    // it is.
    const request =
      input instanceof Request && !init
        ? input
        : new Request(input instanceof Request ? input : new URL(input, 'http://localhost'), init);
    return new Promise((resolve, reject) => {
      const abort = () => reject(request.signal.reason);
      // A signal that was aborted earlier fires no event any more, so it is checked first.
      if (request.signal.aborted) return abort();
      request.signal.addEventListener('abort', abort, { once: true });
      // After an abort the promise is already settled and this result is ignored, but the work on
      // the request is not stopped.
      answer(store, request).then(resolve, reject);
    });
  };

  /** Steers the store through its controls: `control('POST', '/reset', { scenario: 'small' })`. */
  async function control<T = unknown>(method: string, path: string, body?: unknown): Promise<T> {
    const reply = await fetch(`/__store${path}`, {
      method,
      ...(body === undefined ? {} : { body: JSON.stringify(body) }),
    });
    // Read before the check, so that the error message can include what the controls answered.
    const value = await reply.json();
    if (!reply.ok) throw new Error(`${method} ${path}: ${JSON.stringify(value)}`);
    return value as T;
  }

  return { fetch, control };
}
export type DevStore = ReturnType<typeof createDevStore>;

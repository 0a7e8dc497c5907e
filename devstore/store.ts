import type { Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import type { z } from 'zod';
import type { LogEntry, RuleEntry } from './ruleForm.ts';
import type { Account, State } from './state.ts';
import type { Words } from './types.ts';

export interface Mail {
  to: string;
  kind: 'confirmation' | 'password' | 'pin';
  at: string;
  code?: string;
  link?: string;
}

/** The running store: the state of the scenario, and what happened since the reset. */
export interface Store {
  state: State;
  now(): number;
  setClock(moment: number | null): void; // null: the clock that was handed in
  after(ms: number, run: () => void): unknown;
  mail: Mail[]; // newest first
  log: LogEntry[];
  received: number; // requests since the reset
  rules: RuleEntry[];
  streams: Set<{ registrationId: string; push(): void }>;
}

export interface Env {
  Bindings: { store: Store };
  Variables: { account?: Account };
}
export type Ctx = Context<Env>;

/** Who looks at the store's records, from where and in which language. */
export interface View {
  state: State;
  account?: Account;
  language: 'de' | 'en';
  origin: string;
  now: number;
}

export const view = (c: Ctx): View => ({
  state: c.env.store.state,
  account: c.var.account,
  language: c.req.header('x-ksv-language') === 'en' ? 'en' : 'de',
  origin: new URL(c.req.url).origin,
  now: c.env.store.now(),
});

export const say = (words: Words, { language }: Pick<View, 'language'>) =>
  typeof words === 'string' ? words : words[language];

/** An address on the origin that the browser uses. */
export const absolute = (address: string, { origin }: Pick<View, 'origin'>) => new URL(address, origin).href;

export const iso = (moment: number) => new Date(moment).toISOString();

export const refuse = (status: 400 | 401 | 403 | 404, message: string) =>
  new HTTPException(status, { message });

/** The request's body in its agreed form; anything else is refused with a word on what is wrong. */
export async function read<T extends z.ZodType>(c: Ctx, form: T): Promise<z.infer<T>> {
  const text = await c.req.text();
  let body: unknown = {};
  try {
    if (text) body = JSON.parse(text);
  } catch {
    throw refuse(400, 'The body is no JSON.');
  }
  const result = form.safeParse(body);
  if (result.success) return result.data;
  const [issue] = result.error.issues;
  throw refuse(400, `${issue?.path.join('.') || 'body'}: ${issue?.message}`);
}

/** What a reply says of a failure; faults of the store itself are shown to its developer too. */
export function problem(error: Error, c: Context) {
  if (error instanceof HTTPException) return c.json({ Problem: error.message }, error.status);
  console.error(error);
  return c.json({ Problem: String(error) }, 500);
}

/** The account of a request that needs one. */
export function signedIn(c: Ctx): Account {
  if (!c.var.account) throw refuse(401, 'The login headers are missing or refused.');
  return c.var.account;
}

const sameLogin = (login: string) => login.trim().toLowerCase();
export const findAccount = (state: State, login: string) =>
  state.accounts.find((account) => sameLogin(account.Login) === sameLogin(login));

/** A code that is different each time, and the same again after a reset. */
export function nextCode(state: State, length: number): string {
  let seed = ++state.count * 2654435761;
  let code = '';
  while (code.length < length) {
    seed = (Math.imul(seed ^ (seed >>> 15), 2246822519) + code.length) >>> 0;
    code += 'ABCDEFGHJKLMNPQRSTUVWXYZ'[(seed >>> 8) % 24];
  }
  return code;
}

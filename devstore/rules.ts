import type { Rule, RuleEntry } from './ruleForm.ts';
import type { Store } from './store.ts';

/** A connection that closed before the whole reply had come. */
export class ConnectionLost extends TypeError {
  constructor() {
    super('Failed to fetch');
  }
}

export function addRule(store: Store, rule: Rule): number {
  const id = ++store.state.count;
  let release = () => {};
  const released = new Promise<void>((done) => (release = done));
  store.rules.push({ id, rule, matched: 0, release, released });
  return id;
}

/** Takes rules away; replies that they held go out. */
export function removeRules(store: Store, wanted: (entry: RuleEntry) => boolean) {
  const removed = store.rules.filter(wanted);
  store.rules = store.rules.filter((entry) => !removed.includes(entry));
  for (const entry of removed) entry.release();
  return removed.length;
}

const decoded = (text: string) => {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
};

export interface Received {
  method: string;
  path: string;
  query: string;
  text: string;
}

/** The rule that acts on this request: the first that matches and has not yet done its times. */
export function ruleFor(store: Store, { method, path, query, text }: Received): RuleEntry | undefined {
  return store.rules.find((entry) => {
    const { match, skip, times } = entry.rule;
    const fits =
      (!match.method || match.method.toUpperCase() === method) &&
      (match.path.endsWith('*') ? path.startsWith(match.path.slice(0, -1)) : path === match.path) &&
      (!match.query || query.includes(match.query) || decoded(query).includes(match.query)) &&
      (!match.body || text.includes(match.body));
    if (!fits) return false;
    entry.matched++;
    return entry.matched > skip && (times === 0 || entry.matched <= skip + times);
  });
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

function merged(value: unknown, over: Record<string, unknown>): Record<string, unknown> {
  const result = isRecord(value) ? { ...value } : {};
  for (const [field, next] of Object.entries(over)) {
    if (next === null) delete result[field];
    else result[field] = isRecord(next) ? merged(result[field], next) : next;
  }
  return result;
}

const PACE = 50; // ms from one piece of a slow reply to the next

/** Sends the bytes up to `end`, where the connection closes if there are more. */
function send(
  store: Store,
  bytes: Uint8Array<ArrayBuffer>,
  end: number,
  bytesPerSecond = Infinity,
): ReadableStream<Uint8Array> {
  const pause = (ms: number) => new Promise<void>((done) => store.after(ms, done));
  const piece = Math.ceil((bytesPerSecond * PACE) / 1000);
  let sent = 0;
  return new ReadableStream({
    async pull(controller) {
      if (sent < end) {
        if (sent && piece < Infinity) await pause(PACE);
        controller.enqueue(bytes.subarray(sent, (sent = Math.min(end, sent + piece))));
      } else if (end === bytes.length) controller.close();
      // A moment, so that the bytes are on their way before the connection closes.
      else
        await new Promise((done) => setTimeout(done, 20)).then(() => controller.error(new ConnectionLost()));
    },
  });
}

/** Lets a rule act: `answer` is what the store would do and reply. */
export async function answerByRule(
  store: Store,
  { rule, released }: RuleEntry,
  answer: () => Promise<Response>,
): Promise<Response> {
  const reply = rule.apply
    ? await answer()
    : Response.json({}, { status: rule.status ?? (rule.body === undefined ? 500 : 200) });
  if (rule.hold) await released;
  if (rule.delayMs) await new Promise<void>((done) => store.after(rule.delayMs!, done));
  if (rule.drop) throw new ConnectionLost();

  const headers = new Headers(reply.headers);
  let body = new Uint8Array(await reply.arrayBuffer());
  const replace = (value: unknown) => {
    body = new TextEncoder().encode(typeof value === 'string' ? value : JSON.stringify(value));
    headers.delete('content-length');
  };
  if (rule.body !== undefined) replace(rule.body);
  if (rule.merge) replace(merged(JSON.parse(new TextDecoder().decode(body) || '{}'), rule.merge));
  for (const [name, value] of Object.entries(rule.headers ?? {})) {
    if (value === null) headers.delete(name);
    else headers.set(name, value);
  }
  const status = rule.status ?? reply.status;
  const empty = [204, 205, 304].includes(status);
  const { cutAfter, bytesPerSecond } = rule;
  if (!empty && (cutAfter !== undefined || bytesPerSecond)) {
    headers.set('content-length', String(body.length));
    const end = cutAfter === undefined ? body.length : Math.min(cutAfter, body.length - 1);
    return new Response(send(store, body, end, bytesPerSecond), { status, headers });
  }
  return new Response(empty ? null : body, { status, headers });
}

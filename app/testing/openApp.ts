import { createDevStore } from '../../devstore';
import type { ScenarioName } from '../../devstore/data/scenarios';
import type { MemoryPhone } from '../../phone/controls';
import { createMemoryPhone } from '../../phone/memory';
import { kestrovaDeAndroid } from '../config/kestrova-de-android';
import { buildSettings } from '../config/build';
import type { EditionConfig } from '../core/edition';
import type { Dispatchable } from '../core/tools';
import type { RootState } from '../core/state';
import type { ErrorReporting } from '../server/errors';
import { startApplication, type Application } from '../start';
// read beforehand, so that the app finds them at once when it asks for them
import '../laterHandlers';
import '../words/texts/de';
import '../words/texts/en';

const ORIGIN = 'http://localhost';

/** The store as a test steers it. */
export interface ShopForTests {
  readonly fetch: typeof globalThis.fetch;
  /** Asks one of its test controls. */
  control<T = unknown>(method: string, path: string, body?: unknown): Promise<T>;
  /** What it was sent, oldest first; of one path below the API's address when it is named. */
  received(path?: string): Promise<readonly Received[]>;
  /** Changes its reply to a request, as its test controls describe; what is returned lets held replies go. */
  rule(path: string, reply: object): Promise<() => Promise<unknown>>;
  /** From now on this phone's time is its time too. */
  follow(phone: MemoryPhone): void;
  /** Requests that have no answer yet. */
  readonly waiting: number;
}

export interface Received {
  readonly method: string;
  readonly path: string;
  readonly query: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: unknown;
  readonly status: number;
}

/** Texts by the names in the app's own folder. */
export type Files = Readonly<Record<string, string>>;

export interface OpenApp {
  readonly phone: MemoryPhone;
  readonly shop: ShopForTests;
  readonly application: Application;
  readonly errors: ErrorReporting;
  readonly state: RootState;
  readonly classes: ReadonlySet<string>;
  do(...actions: Dispatchable[]): Promise<void>;
  advance(ms: number): Promise<void>;
  /** The content of a saved file. */
  file(name: string): unknown;
  /** All that lies on the phone. */
  files(): Files;
  /** As after a kill: the same phone with the same files, started again. */
  restart(): Promise<OpenApp>;
}

export function createShop(phone: MemoryPhone, scenario: ScenarioName = 'standard'): ShopForTests {
  let { clock } = phone;
  const server = createDevStore({
    scenario,
    now: () => clock.now(),
    after: (ms, run) => clock.after(ms, run),
  });
  let waiting = 0;
  const shop: ShopForTests = {
    async fetch(input, init) {
      waiting += 1;
      try {
        return await server.fetch(new Request(input, init));
      } finally {
        waiting -= 1;
      }
    },
    async control(method, path, body) {
      const answer = await server.fetch(
        new Request(`${ORIGIN}/__store/${path}`, {
          method,
          body: body === undefined ? null : JSON.stringify(body),
          headers: { 'content-type': 'application/json' },
        }),
      );
      return answer.json();
    },
    async rule(path, reply) {
      const { id } = await shop.control<{ id: number }>('POST', 'rules', { match: { path }, ...reply });
      return () => shop.control('POST', `rules/${id}/release`, {});
    },
    follow: (next) => void ({ clock } = next),
    received: (path) => shop.control('GET', path ? `log?path=${encodeURIComponent(path)}` : 'log'),
    get waiting() {
      return waiting;
    },
  };
  return shop;
}

export const filesOf = ({ files, test }: MemoryPhone): Files =>
  Object.fromEntries(
    test.files
      .all()
      .map((address) => [address.replace(files.dataDirectory, ''), test.files.text(address) ?? '']),
  );

/** A phone on which these files lie. */
export function phoneWith(files: Files): MemoryPhone {
  const phone = createMemoryPhone();
  for (const [name, text] of Object.entries(files))
    phone.test.files.put(`${phone.files.dataDirectory}${name}`, text);
  return phone;
}

/** Starts the whole app without screens, on a phone in memory and beside the development store. */
export async function openApp({
  phone = createMemoryPhone(),
  shop = createShop(phone),
  edition = {},
}: {
  phone?: MemoryPhone;
  shop?: ShopForTests;
  edition?: Partial<EditionConfig>; // what differs from this edition
} = {}): Promise<OpenApp> {
  let application: Application | undefined;
  const classes = new Set<string>();
  shop.follow(phone);
  const errors = startApplication({
    phone,
    fetch: shop.fetch,
    config: { ...kestrovaDeAndroid(buildSettings({}, ORIGIN)), ...edition },
    toggleClass: (name, on) => void (on ? classes.add(name) : classes.delete(name)),
    show: (shown) => {
      application = shown;
    },
  });

  async function advance(ms: number) {
    await phone.test.advance(ms);
    // answers of the store take a few turns of their own; what it holds back is not waited for
    for (let turns = 0; turns < 20 && shop.waiting; turns += 1) await phone.test.advance(0);
    await phone.test.advance(0);
  }

  phone.test.raise('deviceReady');
  await advance(0);
  // a module comes in a time of its own, not in the phone's
  for (let turns = 0; turns < 1000 && !application; turns += 1) {
    await new Promise((goOn) => setImmediate(goOn));
    await advance(0);
  }
  if (!application) throw new Error('The app did not start');
  const started = application;
  await started.store.complete();
  await advance(0);

  return {
    phone,
    shop,
    application: started,
    errors,
    classes,
    get state() {
      return started.store.getState();
    },
    async do(...actions) {
      for (const action of actions) started.store.dispatch(action);
      await advance(0);
    },
    advance,
    file(name) {
      const text = phone.test.files.text(`${phone.files.dataDirectory}${name}`);
      return text === null ? undefined : JSON.parse(text);
    },
    files: () => filesOf(phone),
    restart: () => openApp({ phone: phone.test.restart(), shop, edition }),
  };
}

import { expect, test as base, type Locator, type Page } from '@playwright/test';
import { createDevStore } from '../devstore';
import { openPort } from '../devstore/server';
import { takeTime } from '../tools/taps.mjs';

/** The app with a store of its own behind it, which a test steers and questions. */
export interface Shop {
  readonly address: string;
  /** Asks one of the store's test controls. */
  control<T = unknown>(method: string, path: string, body?: unknown): Promise<T>;
  /** What the store was sent under this path, oldest first. */
  received(path: string, method?: string): Promise<readonly Received[]>;
  /** Takes the store and the app's files off the net. */
  stop(): void;
  /** Puts them back under the same address. */
  restart(): Promise<void>;
}

export interface Received {
  readonly method: string;
  readonly headers: Readonly<Record<string, string>>;
  readonly body: unknown;
  readonly status: number | null; // none: not answered yet
}

async function openShop(): Promise<Shop> {
  const store = createDevStore();
  const open = (port: number) => openPort(store, port, `dist/e2e-${process.env.PORT}`);
  let line = await open(0);
  const { address } = line;
  async function control<T>(method: string, path: string, body?: unknown): Promise<T> {
    const reply = await fetch(`${address}/__store/${path}`, {
      method,
      body: body === undefined ? null : JSON.stringify(body),
      headers: { 'content-type': 'application/json' },
    });
    const answer = await reply.json();
    if (!reply.ok) throw new Error(JSON.stringify(answer));
    return answer as T;
  }
  return {
    address,
    stop: () => line.close(),
    async restart() {
      line = await open(Number(new URL(address).port));
    },
    control,
    received: (path, method = '') => control('GET', `log?${new URLSearchParams({ path, method })}`),
  };
}

export const test = base.extend<{ readonly shop: Shop; readonly isHurried: boolean }>({
  isHurried: [false, { option: true }], // taps are as quick as they are
  context: async ({ context, isHurried }, use) => {
    if (!isHurried) await context.addInitScript(takeTime);
    await use(context);
  },
  // oxlint-disable-next-line no-empty-pattern
  shop: async ({}, use) => {
    const shop = await openShop();
    await use(shop);
    shop.stop();
  },
  baseURL: ({ shop }, use) => use(shop.address),
});

export async function doubleTap(tapped: Locator) {
  await tapped.evaluate(() => dispatchEvent(new Event('doubletap')));
  await tapped.dblclick();
}

/** Sends an action that no screen sends yet. */
export const send = (page: Page, type: string, payload?: object) =>
  page.evaluate((action) => Reflect.get(window, 'appStore').dispatch(action), { type, payload });

/** The text of a file that the app keeps in the browser; read anew when the app replaces it meanwhile. */
export const savedFile = (page: Page, name: string) =>
  page.evaluate(async (name) => {
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
    for (let tries = 1; ; tries += 1)
      try {
        return await (await (await folder.getFileHandle(name)).getFile()).text();
      } catch (error) {
        if (tries === 100) throw error;
      }
  }, name);

/** The build that the next start opens, network or not; none before a first opening has brought it whole. */
export const keptBuild = (page: Pick<Page, 'evaluate'>) =>
  page.evaluate(async () => (await caches.match('/newest'))?.text());

/** From then on the app opens without a network. */
export const isKept = (page: Pick<Page, 'evaluate'>) => expect.poll(() => keptBuild(page)).toBeTruthy();

export const openSection = (page: Page, name: string | RegExp) =>
  page.getByRole('contentinfo').getByRole('button', { name }).click();

/** Signs in with the form and waits until the store has told what it knows of the listener. */
export async function signIn(page: Page, login = 'mara@quellmoor.test', password = 'hoeren123') {
  await openSection(page, /Konto|Account/);
  await page.getByRole('tab', { name: /Einstellungen|Settings/ }).click();
  const form = page.locator('form');
  await form.getByRole('textbox').first().fill(login);
  await form.getByRole('textbox').last().fill(password);
  await form.getByRole('textbox').last().press('Enter');
}

export { expect };

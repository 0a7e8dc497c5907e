import type { Transfer } from '../../phone';
import type { MemoryPhone } from '../../phone/controls';
import { createMemoryPhone } from '../../phone/memory';
import { createShop, openApp, type OpenApp, type ShopForTests } from './openApp';
import { signIn } from './usedPhone';

/** Tracks and covers come from the store, under its rules and into its log. */
export function loadFromShop({ test }: MemoryPhone, shop: ShopForTests): void {
  test.downloads.connect(async (source, headers) => {
    try {
      const reply = await shop.fetch(source, { headers });
      return { status: reply.status, body: new Uint8Array(await reply.arrayBuffer()) };
    } catch {
      return { cut: true };
    }
  });
}

/** A new phone whose listener has signed in, with the library there. */
export async function openSignedIn(login?: string, phone = createMemoryPhone()): Promise<OpenApp> {
  const shop = createShop(phone);
  loadFromShop(phone, shop);
  const app = await openApp({ phone, shop });
  await app.do(signIn(login));
  await until(app, () => app.state.library.books.length > 0 && !app.state.library.merging);
  return app;
}

/** The tracks that the store was asked for, as "book/track". */
export const askedTracks = async ({ shop }: Pick<OpenApp, 'shop'>): Promise<string[]> =>
  (await shop.received())
    .filter(({ path }) => path.startsWith('/File/'))
    .map(({ path, query }) => `${/\d+/.exec(query)?.[0]}/${/\d+/.exec(path)?.[0]}`);

/** The same phone, which reports an abort so many ms late; `most`: so many tracks were loaded at the same time. */
export function withLateAborts(phone: MemoryPhone, ms: number) {
  const seen = { open: 0, most: 0 };
  const create = (): Transfer => {
    const transfer = phone.downloads.create();
    let aborted = false;
    return {
      async start(source, target, headers) {
        if (!source.includes('/File/')) return transfer.start(source, target, headers);
        seen.open += 1;
        seen.most = Math.max(seen.most, seen.open);
        try {
          return await transfer.start(source, target, headers);
        } finally {
          if (aborted) await new Promise<void>((report) => phone.clock.after(ms, report));
          seen.open -= 1;
        }
      },
      abort() {
        aborted = true;
        transfer.abort();
      },
    };
  };
  const slow = Object.create(phone, { downloads: { value: { create } } }) as MemoryPhone;
  return { phone: slow, seen };
}

interface SavedTrack {
  readonly i: number;
  readonly s: number; // bytes
  readonly d?: boolean;
}

/** The tracks that the phone's records call downloaded, and the sounds that lie on it, each with its size. */
export async function tracksOnPhone(app: OpenApp) {
  const recorded: string[] = [];
  const stored: string[] = [];
  const { phone } = app;
  for (const address of phone.test.files.all()) {
    const list = /\/book(\d+)\.json$/.exec(address);
    const sound = /\/(\d+\/\d+)\.mp3$/.exec(address);
    if (list)
      for (const { i, s, d } of JSON.parse(phone.test.files.text(address)!) as SavedTrack[])
        if (d) recorded.push(`${list[1]}/${i}: ${s}`);
    if (sound) {
      const size = phone.files
        .resolve(address)
        .then(async (item) => (item.isFolder ? 0 : (await item.open()).size));
      await phone.test.advance(0);
      // an empty file may stay behind a transfer that failed
      if (await size) stored.push(`${sound[1]}: ${await size}`);
    }
  }
  return { recorded: recorded.sort(), stored: stored.sort() };
}

/** Lets the answers through, without time passing, until it is so. */
export async function until(app: OpenApp, isSo: () => boolean): Promise<void> {
  for (let turns = 0; !isSo(); turns += 1) {
    if (turns === 2000) throw new Error(`It never came to this: ${isSo}`);
    await app.advance(0);
  }
}

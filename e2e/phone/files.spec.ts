/*
 * Drives the phone's file storage, downloads and page addresses in a real browser, up to a crash
 * in the middle of a write. The work runs inside the page through `window.phone`, and only plain
 * values come back to be compared. The cover tests store an image built as text and load it again
 * through its page address, so that its width tells which picture was served. The download tests
 * give the store its reply first and then start the transfer.
 */
import { chromium, type Page } from '@playwright/test';
import { downloadChecks } from '../../phone/checks/downloads';
import { fileChecks } from '../../phone/checks/files';
import { expect, ready, test } from './test';

const COVER = 'file:///persistent/Images/12.jpg';

/** A picture of this width, made of characters that a text file can hold. */
function picture(width: number): string {
  // A BMP row is padded to a multiple of four bytes: width 2 needs 6 bytes and gets 8, width 5
  // needs 15 and gets 16.
  const row = Math.ceil((width * 3) / 4) * 4;
  // Four bytes, lowest first, of which only the lowest is filled. A character above 127 would take
  // two bytes in UTF-8, so 54 + row must not pass 127, which holds up to a width of 24.
  const number = (value: number) => String.fromCharCode(value, 0, 0, 0);
  const head = ['BM', number(54 + row), number(0), number(54), number(40), number(width), number(1)];
  return [...head, '\u0001\0\u0018\0', number(0), number(row), number(0).repeat(4), '\x7f'.repeat(row)].join(
    '',
  );
}

const saveCover = (page: Page, text: string) =>
  page.evaluate(async (text) => {
    const folder = await (await window.phone.files.openRoot()).folder('Images', true);
    await (await folder.file('12.jpg', true)).write(text);
  }, text);

/** The width of the stored cover as the page shows it, 0 when it shows nothing. */
const shownWidth = (page: Page) =>
  page.evaluate(async (address) => {
    const image = new Image();
    image.src = window.phone.addresses.toPage(address);
    // A picture that cannot be loaded rejects here; the rejection is swallowed so that the width
    // of 0 can be returned.
    await image.decode().catch(() => {});
    return image.naturalWidth;
  }, COVER);

test('The phone is ready once and shows its pictures, however the page is loaded', async ({
  page,
  openPhone,
}) => {
  await openPhone(page);
  await saveCover(page, picture(2));
  const seen = async () => [await page.locator('body').getAttribute('data-ready'), await shownWidth(page)];
  expect(await seen()).toEqual(['1', 2]);
  await page.reload();
  await ready(page);
  expect(await seen()).toEqual(['1', 2]);
  const browser = await page.context().newCDPSession(page);
  // The wait for the load event is set up along with the reload, as the event could be over if it
  // were awaited afterwards.
  await Promise.all([page.waitForEvent('load'), browser.send('Page.reload', { ignoreCache: true })]);
  await ready(page);
  expect(await seen()).toEqual(['1', 2]);
});

test('A cover that was written again shows the new picture', async ({ page, openPhone }) => {
  await openPhone(page);
  await saveCover(page, picture(2));
  const address = await page.evaluate((cover) => window.phone.addresses.toPage(cover), COVER);
  expect(await shownWidth(page)).toBe(2);
  // As long as the file is unchanged its address must stay the same. The second write must then
  // lead `shownWidth`, which asks for the address anew, to the picture of width 5.
  expect(await page.evaluate((cover) => window.phone.addresses.toPage(cover), COVER)).toBe(address);
  await saveCover(page, picture(5));
  expect(await shownWidth(page)).toBe(5);
});

test('Tracks come in pieces, and the saved lists not at all', async ({ page, openPhone }) => {
  await openPhone(page);
  const answers = await page.evaluate(async () => {
    const root = await window.phone.files.openRoot();
    await (await root.file('credentials.json', true)).write('secret');
    await (await (await root.folder('12', true)).file('34.mp3', true)).write('0123456789');
    const get = async (path: string, range?: string) => {
      const answer = await fetch(`/stored/${path}`, { headers: range ? { range: `bytes=${range}` } : {} });
      return [answer.status, answer.headers.get('content-range'), await answer.text()];
    };
    // The file holds ten bytes and both ends of a range count: 2-4 gives 234, 7- runs to byte 9,
    // -2 means the last two, and 10- starts behind the end and gets a 416. In the last path the
    // slash is encoded, so the browser does not resolve the two dots before it sends the request.
    return [
      await get('persistent/12/34.mp3?v=1'),
      await get('persistent/12/34.mp3', '2-4'),
      await get('persistent/12/34.mp3', '7-'),
      await get('persistent/12/34.mp3', '-2'),
      await get('persistent/12/34.mp3', '10-'),
      await get('persistent/12/35.mp3'),
      await get('persistent/credentials.json'),
      await get('persistent/Images/..%2Fcredentials.json'),
    ];
  });
  expect(answers).toEqual([
    [200, null, '0123456789'],
    [206, 'bytes 2-4/10', '234'],
    [206, 'bytes 7-9/10', '789'],
    [206, 'bytes 8-9/10', '89'],
    [416, 'bytes */10', ''],
    ...[1, 2, 3].map(() => [404, null, '']),
  ]);
});

test('A second window starts only when the first is closed', async ({ page, context, openPhone }) => {
  await openPhone(page);
  const second = await context.newPage();
  // Not awaited yet, because `openPhone` settles only when the page is ready, and that must not
  // happen before the first window is closed.
  const started = openPhone(second);
  await expect(second.getByRole('status')).toContainText('already open');
  expect(await second.locator('body').getAttribute('data-ready')).toBeNull();
  await page.close();
  await started;
  await expect(second.getByRole('status')).toHaveCount(0);
});

test('A browser that dies while it writes leaves the old file whole', async ({
  baseURL,
  openPhone,
}, info) => {
  const open = async () => {
    const context = await chromium.launchPersistentContext(info.outputPath('profile'), {
      ...info.project.use.launchOptions,
      baseURL,
    });
    const page = await context.newPage();
    await openPhone(page);
    return { context, page };
  };
  const first = await open();
  await first.page.evaluate(async () => {
    const file = await (await window.phone.files.openRoot()).file('books.json', true);
    await file.write('old');
    const drafts = await (await navigator.storage.getDirectory()).getDirectoryHandle('drafts');
    void (async () => {
      // Each round writes 30 million characters, so that the crash falls into the first one. A
      // round that had ended would leave the new text and fail the test.
      for (;;) await file.write('new'.repeat(10_000_000));
    })();
    // Asks again and again until the drafts folder holds an entry, the sign that a write is under
    // way.
    for (let writing = false; !writing;) for await (const _ of drafts.keys()) writing = true;
  });
  const closed = first.context.waitForEvent('close');
  const browser = await first.context.newCDPSession(first.page);
  // The dying browser may never answer this command, so the test waits for the context to close
  // instead.
  void browser.send('Browser.crash' as never).catch(() => {});
  await closed;
  const second = await open();
  const found = await second.page.evaluate(async () => {
    const names: string[] = [];
    // Lists the files one level down in each top folder. Only the book list may turn up, so a
    // draft left behind by the crash fails the test.
    for await (const [name, folder] of (await navigator.storage.getDirectory()).entries())
      for await (const file of (folder as FileSystemDirectoryHandle).keys()) names.push(`${name}/${file}`);
    const file = await (await window.phone.files.openRoot()).file('books.json');
    return [names, await (await file.open()).text()];
  });
  await second.context.close();
  expect(found).toEqual([['persistent/books.json'], 'old']);
});

test('A track without room is refused before it is loaded', async ({ page, store, openPhone }) => {
  await openPhone(page);
  store.serve('track', { sound: 20_000, ms: 60_000 }); // 20 MB that never arrive whole
  const browser = await page.context().newCDPSession(page);
  const origin = new URL(page.url()).origin;
  // The track's 20 MB would fit into an empty quota of this size, so the refusal shows that more
  // than the bare size is asked for.
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 50 * 1024 * 1024 });
  const error = await page.evaluate(async (address) => {
    const file = await (await window.phone.files.openRoot()).file('34.mp3', true);
    const transfer = window.phone.downloads.create();
    return transfer.start(address, file.address).then(
      () => null,
      ({ code }) => code,
    );
  }, `${store.address}/track`);
  expect(error).toBe(7);
});

test('A login goes to the store that was asked, not on to another place', async ({
  page,
  store,
  openPhone,
}) => {
  await openPhone(page);
  store.serve('moved', { status: 302, location: '/track' });
  store.serve('track', { body: 'sound' });
  const load = (headers: Record<string, string>) =>
    page.evaluate(
      async ([address, headers]) => {
        const file = await (await window.phone.files.openRoot()).file('34.mp3', true);
        const transfer = window.phone.downloads.create();
        return transfer.start(address, file.address, headers).then(
          async (loaded) => (await loaded.open()).size,
          ({ code }) => `failed: ${code}`,
        );
      },
      [`${store.address}/moved`, headers] as const,
    );
  // With a login header the redirect must end in an error, and the store must not have seen a
  // request for the second place. Without one the same redirect is followed to the five bytes of
  // "sound".
  expect(await load({ 'x-login': 'mara' })).toBe('failed: 19');
  expect(store.requests('track')).toEqual([]);
  expect(await load({})).toBe(5);
});

test.describe("with a worker of the test's own", () => {
  test.use({ bypassCSP: true });

  test('An iPhone without streams into files keeps everything all the same', async ({ page, openPhone }) => {
    await page.addInitScript(() => {
      // Starts a small module in place of the real worker script, which first removes
      // `createWritable` and then imports the script. The removal needs a module of its own:
      // imports run before the other statements of a module, so a plain statement here would come
      // too late.
      window.Worker = class extends Worker {
        constructor(address: string | URL, options?: WorkerOptions) {
          const module = (text: string) => URL.createObjectURL(new Blob([text], { type: 'text/javascript' }));
          const older = module('delete FileSystemFileHandle.prototype.createWritable');
          super(module(`import '${older}'; import '${address}'`), options);
        }
      };
    });
    await openPhone(page);
    // Checks with several parts need a reload in between, which this loop does not do.
    const checks = [...fileChecks, ...downloadChecks].filter(({ parts }) => parts.length === 1);
    for (const { name, see } of checks)
      await test.step(name, async () => {
        expect(await page.evaluate((name) => window.runCheck(name, 0, undefined), name)).toEqual(see);
        // The checks share one page and one storage, so what one of them stored is removed before
        // the next begins.
        await page.evaluate(async () => {
          const root = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
          for await (const name of root.keys()) await root.removeEntry(name, { recursive: true });
        });
      });
  });
});

test('A storage that once gave no answer is asked again', async ({ page, openPhone }) => {
  await openPhone(page);
  const seen = await page.evaluate(async () => {
    const open = () =>
      window.phone.files.openRoot().then(
        ({ name }) => name,
        ({ code }) => code,
      );
    const { getDirectory } = StorageManager.prototype;
    // Only the first call meets this failure. The second must reach the restored method, so a
    // rejected attempt may not be kept and handed out again.
    StorageManager.prototype.getDirectory = () => Promise.reject(new DOMException('', 'UnknownError'));
    const failed = await open();
    StorageManager.prototype.getDirectory = getDirectory;
    return [failed, await open()];
  });
  expect(seen).toEqual([8, 'persistent']);
});

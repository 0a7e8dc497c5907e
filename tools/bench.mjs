import { spawn } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';
import { gzipSync } from 'node:zlib';
import { chromium } from './chromium.mjs';
import { installBrowser, installPackages, root, run } from './install.mjs';
import { catalogSteps, listSteps } from './list.mjs';

const FOLDER = 'dist/bench';
const RUNS = 5; // of each start and change: the middle one is printed, and the worst beside it
const SLOWED = 4;
const MARA = { login: 'mara@quellmoor.test', password: 'hoeren123' };

/** @param {string} label @param {string} value */
const print = (label, value) => console.log(`${label.padEnd(80)} ${value}`);
const kib = (/** @type {number} */ bytes) => `${(bytes / 1024).toFixed(1)} KiB`;
const ms = (/** @type {number} */ time) => `${time.toFixed(0)} ms`;
const middleAndWorst = (/** @type {number[]} */ times) =>
  `${ms(times.toSorted((a, b) => a - b)[times.length >> 1] ?? NaN)} (at worst ${ms(Math.max(...times))})`;

/** Bytes of a built file as it travels. */
const compressed = (/** @type {string} */ path) => gzipSync(readFileSync(`${root}${FOLDER}/${path}`)).length;
const sum = (/** @type {string[]} */ paths) => paths.reduce((total, path) => total + compressed(path), 0);

async function startStore() {
  const store = spawn(
    process.execPath,
    ['--import', 'tsx', 'devstore/main.ts', '--port', '0', '--app', FOLDER],
    { cwd: root, stdio: ['ignore', 'pipe', 'inherit'] },
  );
  process.on('exit', () => store.kill());
  for await (const text of store.stdout) {
    const address = /http:\/\/localhost:\d+/.exec(String(text))?.[0];
    if (address) return { address, stop: () => store.kill() };
  }
  throw new Error('The store did not start');
}

/** The saved list of Mara's 10,000 books, as the app would have written it after its first synchronization. */
async function savedBooks(/** @type {string} */ address) {
  const headers = {
    'content-type': 'application/json',
    'x-ksv-login': MARA.login,
    'x-ksv-password-ext': btoa(MARA.password),
  };
  const post = async (/** @type {string} */ path, /** @type {unknown} */ body) =>
    (await fetch(address + path, { method: 'POST', headers, body: JSON.stringify(body) })).json();
  await post('/__store/reset', { scenario: 'huge' });
  const { Fetch } = await post('/de/api/audioplayer/v1/Synchronization', {
    Fetch: { Messages: [], Bookmarks: [], Books: [], IncludeFilesForArchived: false },
    Sync: {
      Listen: { Sync: '2031-01-01 12:00', Listens: [], PlusSeconds: [] },
      Messages: [],
      Bookmarks: [],
      ListenedBooks: [],
      ArchivedBooks: [],
    },
  });
  return Fetch.Books.map(
    (/** @type {{ Files: { Size: number, Length: number }[] }} */ { Files, ...book }) => {
      const total = (/** @type {'Size' | 'Length'} */ field) =>
        Files.reduce((all, file) => all + file[field], 0);
      const [tl, ts] = [total('Length'), total('Size')];
      return { ...book, t: 'Book', tl, rl: tl, ll: 0, ts, rs: ts, ds: 0, dl: 0, dr: [], fc: Files.length };
    },
  );
}

installPackages();
installBrowser();
run('npx', ['vite', 'build', '--mode', 'development', '--outDir', FOLDER, '--logLevel', 'warn']);
const { chromium: browsers } = await import('@playwright/test');
const { lostByKill, rowsDrawn, tapToSound, watchListening, writtenForSound, writtenInAnHour } =
  await import('./listening.mjs');
const { address, stop } = await startStore();
const browser = await browsers.launch({ executablePath: chromium() });

/** A phone of its own, on which these files lie. */
async function openPhone(/** @type {Record<string, unknown>} */ files, locale = 'en-US') {
  const context = await browser.newContext({
    bypassCSP: true, // the measuring has a worker of its own
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    locale,
  });
  await context.addInitScript(() => {
    const seen = { ready: 0, drawing: 0, shown: 0 };
    Object.assign(window, { seen });
    const { log } = console;
    console.log = (...line) => {
      if (line[0] === 'Event deviceready occured') seen.ready = performance.now();
      log(...line);
    };
    // the page is marked for its styles just before the app is drawn for the first time
    const { toggle } = DOMTokenList.prototype;
    DOMTokenList.prototype.toggle = function (...args) {
      if (args[0] === 'android' && !seen.drawing) {
        seen.drawing = performance.now();
        requestAnimationFrame(() => setTimeout(() => (seen.shown = performance.now())));
      }
      return toggle.apply(this, args);
    };
  });
  const page = await context.newPage();
  await page.route('**/empty.html', (route) => route.fulfill({ contentType: 'text/html', body: '' }));
  await page.goto(`${address}/empty.html`);
  await page.evaluate(
    async (texts) => {
      const folder = await (
        await navigator.storage.getDirectory()
      ).getDirectoryHandle('persistent', { create: true });
      for (const [name, text] of Object.entries(texts)) {
        const file = await (await folder.getFileHandle(name, { create: true })).createWritable();
        await file.write(text);
        await file.close();
      }
    },
    Object.fromEntries(Object.entries(files).map(([name, content]) => [name, JSON.stringify(content)])),
  );
  return { context, page };
}

/** From the phone's ready event to the first picture of the app, in ms. */
async function start(/** @type {import('@playwright/test').Page} */ page) {
  await page.goto(`${address}/`);
  await page.waitForFunction(() => Reflect.get(window, 'seen').shown > 0);
  return page.evaluate(() => {
    const { ready, shown } = Reflect.get(window, 'seen');
    return shown - ready;
  });
}

/** Scripts that the first picture waits for on a phone with this language. */
async function firstScripts(/** @type {string} */ locale) {
  const { context, page } = await openPhone({}, locale);
  await start(page);
  const names = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(
        ({ name, startTime }) => name.endsWith('.js') && startTime < Reflect.get(window, 'seen').drawing,
      )
      .map(({ name }) => new URL(name).pathname.slice(1)),
  );
  await context.close();
  return [...new Set(names)];
}

/** The longest task of the page's main thread while `work` runs, in ms that the processor spent on it. */
async function longestTask(
  /** @type {import('@playwright/test').Page} */ page,
  /** @type {() => Promise<void>} */ work,
) {
  await browser.startTracing(page, { categories: ['toplevel', 'disabled-by-default-devtools.timeline'] });
  await work();
  /** @type {{ traceEvents: { name: string, pid: number, tid: number, tdur?: number, args?: { name?: string } }[] }} */
  const { traceEvents } = JSON.parse(String(await browser.stopTracing()));
  const main = new Set(
    traceEvents
      .filter(({ name, args }) => name === 'thread_name' && args?.name === 'CrRendererMain')
      .map(({ pid, tid }) => `${pid}/${tid}`),
  );
  const tasks = traceEvents.filter(
    ({ name, pid, tid }) => name.endsWith('RunTask') && main.has(`${pid}/${tid}`),
  );
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000;
}

const scripts = readdirSync(`${root}${FOLDER}`, { recursive: true })
  .map(String)
  .filter((path) => path.endsWith('.js'));
const first = new Set([...(await firstScripts('de-DE')), ...(await firstScripts('en-US'))]);
print('Script before the first screen, compressed, with its texts in both languages', kib(sum([...first])));
print('Script in all, compressed', kib(sum(scripts)));

const books = await savedBooks(address);
const migrations = {
  migrateState: true,
  addFileCountToBooks: true,
  setListenedAndArchivedDate: true,
  setLastListenedAndRemoveDownloadProps: true,
  reloadImages: true,
  removePodcastJsons: true,
};
const { page } = await openPhone({ 'books.json': books, 'migrations.json': migrations });
const starts = [];
for (let count = 0; count < RUNS; count += 1) starts.push(await start(page));
print(`Start with ${books.length} books, from the ready phone to the first screen`, middleAndWorst(starts));

const devtools = await page.context().newCDPSession(page);
await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
const tasks = [];
for (const { Id } of books.slice(0, RUNS))
  tasks.push(
    await longestTask(page, () =>
      page.evaluate(async (bookId) => {
        const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
        const file = await folder.getFileHandle('books.json');
        const written = async () => (await file.getFile()).lastModified;
        const before = await written();
        const payload = { bookId, state: { Listened: true } };
        Reflect.get(window, 'appStore').dispatch({ type: 'LIBRARY_SET_BOOK_STATE', payload });
        while ((await written()) === before) await new Promise((goOn) => setTimeout(goOn, 20));
      }, Id),
    ),
  );
print(
  `One of ${books.length} books changed and saved at ${SLOWED} times slowed speed, longest task`,
  middleAndWorst(tasks),
);

/**
 * Waits until the lists of their tracks, a file for each book, have been written. A worker looks: each look
 * leaves 10,000 file handles behind, and the page would stand still for seconds while they are cleared away.
 */
const allIsWritten = (/** @type {import('@playwright/test').Page} */ page) =>
  page.evaluate(async () => {
    const count = async () => {
      const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
      for (let [before, now] = [-1, 0]; before < now;) {
        await new Promise((goOn) => setTimeout(goOn, 3000));
        before = now;
        now = 0;
        for await (const _ of folder.keys()) now += 1;
      }
      postMessage('written');
    };
    const worker = new Worker(URL.createObjectURL(new Blob([`(${count})()`])));
    await new Promise((goOn) => worker.addEventListener('message', goOn));
    worker.terminate();
  });

/** Until Mara's 10,000 books have been taken over. */
async function signIn(/** @type {import('@playwright/test').Page} */ page) {
  await page.getByRole('contentinfo').getByRole('button').last().click();
  await page.getByRole('tab').last().click();
  const fields = page.locator('form').getByRole('textbox');
  await fields.first().fill(MARA.login);
  await fields.last().fill(MARA.password);
  await fields.last().press('Enter');
  await page.waitForFunction(() => {
    const { library } = Reflect.get(window, 'appStore').getState();
    return library.books.length && !library.merging && library.downloadMissingImagesQueue.length;
  });
}

/** A phone on which Mara's 10,000 books have just arrived; their covers are left out. */
async function openSignedIn(watch = () => {}) {
  const { page } = await openPhone({});
  await page.addInitScript(watch);
  await page.goto(address);
  await page.waitForFunction(() => 'appStore' in window);
  await page.evaluate(() => {
    const store = Reflect.get(window, 'appStore');
    const taken = { answered: 0, listed: 0 };
    Object.assign(window, { taken });
    store.subscribe(() => {
      const { synchronization, library } = store.getState();
      if (synchronization.synchronized) taken.answered ||= performance.now();
      if (library.groups.length) taken.listed ||= performance.now();
    });
  });
  await signIn(page);
  await dispatch(page, 'LIBRARY_SET_STATE', { downloadMissingImagesQueue: [] });
  await allIsWritten(page);
  return page;
}

const dispatch = (
  /** @type {import('@playwright/test').Page} */ page,
  /** @type {string} */ type,
  /** @type {object} */ payload,
  /** @type {object} */ meta = {},
) => page.evaluate((action) => Reflect.get(window, 'appStore').dispatch(action), { type, payload, meta });

const listing = await openSignedIn();
const taken = await listing.evaluate(() => {
  const { answered, listed } = Reflect.get(window, 'taken');
  return listed - answered;
});
print(`${books.length} books taken over on a new phone, from the store's answer to the list`, ms(taken));
const slowedList = await listing.context().newCDPSession(listing);
await slowedList.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
/** The longest task of each step on the slowed page. */
async function printSteps(
  /** @type {string} */ place,
  /** @type {typeof listSteps} */ steps,
  meanwhile = '',
) {
  for (const [what, { prepare, run }] of Object.entries(steps)) {
    const tasks = [];
    for (let count = 0; count < RUNS; count += 1) {
      await prepare?.(listing);
      tasks.push(await longestTask(listing, () => run(listing)));
    }
    print(`${place} ${what}${meanwhile}, ${SLOWED} times slowed, longest task`, middleAndWorst(tasks));
  }
}
for (const meanwhile of ['', ', while covers arrive']) {
  if (meanwhile) {
    const type = 'LIBRARY_COMMAND_DOWNLOAD_MISSING_IMAGES';
    await dispatch(listing, type, { migrating: false }, { library: type });
  }
  await printSteps('Library', listSteps, meanwhile);
}
await printSteps('Catalogue', catalogSteps);
await listing.context().close();

const listening = await openSignedIn(watchListening);
const [heard, loading] = books.map((/** @type {{ Id: number }} */ { Id }) => Id);
const download = (/** @type {number} */ bookId) =>
  dispatch(
    listening,
    'DOWNLOADER_COMMAND_START_BOOK',
    { bookId },
    { downloader: 'DOWNLOADER_COMMAND_START_BOOK' },
  );
await download(heard);
await listening.waitForFunction((bookId) => {
  const { downloader, library } = Reflect.get(window, 'appStore').getState();
  const book = library.books.find((/** @type {{ Id: number }} */ { Id }) => Id === bookId);
  return book.DownloadedLength && !downloader.downloading;
}, heard);
await dispatch(
  listening,
  'PLAYER_COMMAND_START_BOOK',
  { bookId: heard, fileId: 1, position: 0 },
  { player: 'PLAYER_COMMAND_START_BOOK' },
);
await listening.getByRole('contentinfo').getByRole('button').nth(3).click();
await listening.waitForTimeout(2000);
const slowed = await listening.context().newCDPSession(listening);
await slowed.send('Emulation.setCPUThrottlingRate', { rate: SLOWED });
await download(loading);
const seconds = [];
for (let count = 0; count < RUNS; count += 1)
  seconds.push(await longestTask(listening, () => listening.waitForTimeout(1000)));
print(
  `Downloads open, one of ${books.length} books playing, one loading, ${SLOWED} times slowed, longest task`,
  middleAndWorst(seconds),
);

await slowed.send('Emulation.setCPUThrottlingRate', { rate: 1 });
await listening.waitForFunction(() => !Reflect.get(window, 'appStore').getState().downloader.downloading);
const taps = [];
for (let count = 0; count < RUNS; count += 1) {
  taps.push(await tapToSound(listening));
  await listening.waitForTimeout(1000);
}
print('From a tap on a downloaded book to its sound', middleAndWorst(taps));
const lost = Math.max(...(await lostByKill(listening)));
print('Lost of the place when the app is killed while it plays, at worst', `${lost.toFixed(2)} s`);
const watched = 20; // seconds
print(
  `Rows of the library drawn again as they were while a book plays for ${watched} s`,
  String(await rowsDrawn(listening, watched)),
);
print(
  'Written in an hour of listening to one of 2000 books, all files',
  `${((await writtenInAnHour()) / 1e6).toFixed(0)} MB`,
);
print(
  'Written for each byte of sound that is loaded, one of 2000 books in 20 tracks',
  `${(await writtenForSound()).toFixed(2)} bytes`,
);
await listening.context().close();

const HEARD = 2000; // books, on another phone
for (const { Id } of books.slice(0, HEARD))
  await fetch(`${address}/__store/accounts/${MARA.login}/positions`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ BookId: Id, FileIndex: 2, FilePosition: 60 }),
  });
const signIns = [];
for (let count = 0; count < RUNS; count += 1) {
  const { context, page } = await openPhone({});
  await page.goto(address);
  await page.waitForFunction(() => 'appStore' in window);
  signIns.push(await longestTask(page, () => signIn(page)));
  await context.close();
}
print(`First sign-in, ${HEARD} of ${books.length} books heard, longest task`, middleAndWorst(signIns));

await browser.close();
stop();

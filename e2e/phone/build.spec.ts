import { createHash } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isKept, keptBuild } from '../shop';
import { expect, ready, test } from './test';

const PAGE = '/phone/checks/page.html';
const NEXT = 'The next build';

const nextPage = (page: string) => page.replace(/(?<=<title>).*(?=<\/title>)/, NEXT);

const isGone = (path: string) => path.startsWith('/assets/share-'); // from the next build on

/** The worker as the next build would make it: another name, another page, one file less. */
function nextWorker(worker: string, page: string): string {
  const [, id = ''] = /\bid:[`"']([^`"']+)/.exec(worker)!;
  const hash = createHash('sha256').update(nextPage(page)).digest('base64');
  return worker
    .replaceAll(id, 'next')
    .replace(/(?<=page\.html.{1,3}integrity:.)[^`"']+/g, `sha256-${hash}`)
    .replace(/\{path:.\/assets\/share-.*?\},/, '');
}

const UNREADABLE = `for (const use of ['match', 'open'])
  CacheStorage.prototype[use] = () => Promise.reject(new Error('It cannot be read.'));`;
const UNREADABLE_UNTIL_DELETED = `const { match } = Cache.prototype;
  const forget = CacheStorage.prototype.delete;
  Cache.prototype.match = () => Promise.reject(new Error('It cannot be read.'));
  CacheStorage.prototype.delete = function (name) {
    Cache.prototype.match = match;
    return forget.call(this, name);
  };`;

const HALF_WRITTEN_UNTIL_DELETED = `const { add, delete: forget } = Cache.prototype;
  Cache.prototype.add = async () => {};
  Cache.prototype.delete = function (path) {
    Cache.prototype.add = add;
    return forget.call(this, path);
  };`;
const WITHOUT_ROOM = 'Cache.prototype.add = async () => {};';

/** Passes the app's files on, can put out another build, lose a file, spoil the worker's caches and fall silent. */
async function startSite(source: string) {
  const state = { next: false, silent: false, detour: false, lost: '', spoilt: '' };
  const server = createServer(async (request, response) => {
    if (state.silent) return request.socket.destroy();
    const path = request.url!.split('?')[0]!;
    if (state.detour && request.url === PAGE) return response.writeHead(302, { location: `${PAGE}?` }).end();
    // in its middle: what has not begun the browser asks for again by itself
    if (path === state.lost)
      return response.writeHead(200, { 'content-length': 9 }).write('half', () => request.socket.destroy());
    // a server that tells files apart by date and size may take the next page for this one
    if (request.headers['if-none-match']) return response.writeHead(304).end();
    if (state.next && isGone(path)) return response.writeHead(404).end();
    const answer = await fetch(source + path);
    let body = Buffer.from(await answer.arrayBuffer());
    if (state.next && path === PAGE) body = Buffer.from(nextPage(String(body)));
    if (state.next && path === '/worker.js')
      body = Buffer.from(nextWorker(String(body), await (await fetch(source + PAGE)).text()));
    if (path === '/worker.js') body = Buffer.from(state.spoilt + String(body));
    const headers = { 'content-type': answer.headers.get('content-type') ?? '' };
    response.writeHead(answer.status, path === PAGE ? { ...headers, etag: '"page"' } : headers).end(body);
  });
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  return { address, state, close: () => server.close() };
}

test('An open app keeps its build, the next start takes the new one, and no network is needed', async ({
  page,
  baseURL,
}) => {
  const site = await startSite(baseURL!);
  await page.goto(site.address + PAGE);
  await ready(page);
  await isKept(page);
  const first = await page.title();

  site.state.next = true;
  await page.reload();
  await ready(page);
  await expect.poll(() => keptBuild(page)).toBe('build-next');
  expect(await page.title()).toBe(first);
  const file = /\/assets\/share-[^`"']+/.exec(await (await fetch(`${baseURL}/worker.js`)).text())![0];
  expect(await page.evaluate(async (path) => (await fetch(path)).status, file)).toBe(200);

  await page.goto(`${site.address}${PAGE}?action=play`);
  await expect(page).toHaveTitle(NEXT);
  await ready(page);
  const pressed = () =>
    page.evaluate(() => new Promise((resolve) => void window.phone.quickActions.onPress(resolve)));
  expect(await pressed()).toBe('play');

  site.state.silent = true;
  await page.reload();
  await ready(page);
  expect(await page.title()).toBe(NEXT);
  site.close();
});

test('A first opening that loses a file plays what is downloaded, and the next one needs no network', async ({
  page,
  baseURL,
}) => {
  const site = await startSite(baseURL!);
  site.state.lost = '/icons/app-512.png';
  await page.goto(site.address + PAGE);
  await ready(page);
  const answer = await page.evaluate(async () => {
    const top = await navigator.storage.getDirectory();
    const root = await top.getDirectoryHandle('persistent', { create: true });
    const book = await root.getDirectoryHandle('7', { create: true });
    const track = await (await book.getFileHandle('1.mp3', { create: true })).createWritable();
    await track.write('sound');
    await track.close();
    return (await fetch('/stored/persistent/7/1.mp3')).text();
  });
  expect(answer).toBe('sound');

  site.state.lost = '';
  await isKept(page);
  // as a browser clears them, or names a build that the server has taken back
  await page.evaluate(async () => Promise.all((await caches.keys()).map((name) => caches.delete(name))));
  await page.reload();
  await ready(page);
  await isKept(page);
  site.state.silent = true;
  await page.reload();
  await ready(page);
  site.close();
});

test('A browser that can no longer read what it has kept opens the app over the network', async ({
  page,
  baseURL,
}) => {
  const site = await startSite(baseURL!);
  site.state.spoilt = UNREADABLE;
  await page.goto(site.address + PAGE);
  await ready(page);
  const hasWorker = () =>
    page.evaluate(async () => {
      const { active, waiting } = (await navigator.serviceWorker.getRegistration())!;
      return (waiting ?? active)?.scriptURL.endsWith('/worker.js');
    });
  await expect.poll(hasWorker).toBe(true);
  for (let opening = 0; opening < 2; opening += 1) {
    await page.goto('about:blank');
    await page.goto(site.address + PAGE);
    await ready(page);
  }
  site.close();
});

for (const [name, state] of [
  ['An app to which the server leads by a detour opens without a network', { detour: true }],
  ['What a browser can no longer read of its caches is loaded anew', { spoilt: UNREADABLE_UNTIL_DELETED }],
  [
    'What a browser has written only half of its caches is loaded anew',
    { spoilt: HALF_WRITTEN_UNTIL_DELETED },
  ],
] as const)
  test(name, async ({ page, baseURL }) => {
    const site = await startSite(baseURL!);
    Object.assign(site.state, state);
    await page.goto(site.address + PAGE);
    await ready(page);
    await isKept(page);
    site.state.silent = true;
    await page.goto('about:blank');
    await page.goto(site.address + PAGE);
    await ready(page);
    site.close();
  });

test('A full phone that only seems to keep the new build goes on with the one before', async ({
  page,
  baseURL,
}) => {
  const site = await startSite(baseURL!);
  await page.goto(site.address + PAGE);
  await ready(page);
  await isKept(page);
  site.state.next = true;
  site.state.spoilt = WITHOUT_ROOM;
  await page.evaluate(async () => {
    const registration = (await navigator.serviceWorker.getRegistration())!;
    await registration.update();
    await new Promise((end) => registration.installing!.addEventListener('statechange', end));
  });
  site.state.silent = true;
  await page.reload();
  await ready(page);
  site.close();
});

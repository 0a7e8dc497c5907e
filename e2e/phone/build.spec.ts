import { createHash } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from '@playwright/test';
import { expect, ready, test } from './test';

const PAGE = '/phone/checks/page.html';
const NEXT = 'The next build';

const nextPage = (page: string) => page.replace(/(?<=<title>).*(?=<\/title>)/, NEXT);

/** The worker as the next build would make it: another name, another page. */
function nextWorker(worker: string, page: string): string {
  const [, id = ''] = /\bid:[`"']([^`"']+)/.exec(worker)!;
  const hash = createHash('sha256').update(nextPage(page)).digest('base64');
  return worker.replaceAll(id, 'next').replace(/(?<=page\.html.{1,3}integrity:.)[^`"']+/g, `sha256-${hash}`);
}

/** Passes the app's files on, can put out another build and can fall silent. */
async function startSite(source: string) {
  const state = { next: false, silent: false };
  const server = createServer(async (request, response) => {
    if (state.silent) return request.socket.destroy();
    const path = request.url!.split('?')[0]!;
    const answer = await fetch(source + path);
    let body = Buffer.from(await answer.arrayBuffer());
    if (state.next && path === PAGE) body = Buffer.from(nextPage(String(body)));
    if (state.next && path === '/worker.js')
      body = Buffer.from(nextWorker(String(body), await (await fetch(source + PAGE)).text()));
    response.writeHead(answer.status, { 'content-type': answer.headers.get('content-type') ?? '' }).end(body);
  });
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  return { address, state, close: () => server.close() };
}

const nextIsThere = (page: Page) =>
  page.evaluate(async () => Boolean((await navigator.serviceWorker.getRegistration())?.waiting));

test('An open app keeps its build, the next start takes the new one, and no network is needed', async ({
  page,
  baseURL,
}) => {
  const site = await startSite(baseURL!);
  await page.goto(site.address + PAGE);
  await ready(page);
  const first = await page.title();

  site.state.next = true;
  await page.reload();
  await ready(page);
  await expect.poll(() => nextIsThere(page)).toBe(true);
  expect(await page.title()).toBe(first);
  expect(await page.evaluate(async (path) => (await fetch(path)).text(), PAGE)).toContain(first);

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

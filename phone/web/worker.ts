import { MARKER } from '../common/addresses';

/** The build that this worker keeps: put in when the app is built. */
declare const BUILD: {
  readonly id: string;
  readonly files: readonly { readonly path: string; readonly integrity: string }[];
};

interface WorkerEvent extends Event {
  waitUntil(work: Promise<unknown>): void;
}
interface FetchEvent extends WorkerEvent {
  readonly request: Request;
  respondWith(answer: Promise<Response>): void;
}
declare const self: {
  readonly location: Location;
  readonly registration: ServiceWorkerRegistration;
  readonly clients: {
    claim(): Promise<void>;
    matchAll(among: { readonly includeUncontrolled: true }): Promise<readonly unknown[]>;
  };
  skipWaiting(): Promise<void>;
  addEventListener(type: 'install' | 'activate', listener: (event: WorkerEvent) => void): void;
  addEventListener(type: 'message', listener: (event: WorkerEvent & MessageEvent) => void): void;
  addEventListener(type: 'fetch', listener: (event: FetchEvent) => void): void;
};

const build = BUILD;
const CACHE = `build-${build.id}`;
const isNamedByContent = (path: string) => path.startsWith('/assets/');
const NEWEST = '/newest'; // names the build that the next start opens; a cache of its own has the same name
const pictures: Readonly<Record<string, string>> = {
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
};

const newestBuild = async () => (await caches.match(NEWEST, { cacheName: NEWEST }))?.text();

/**
 * Whole or not at all: a file of another build does not match its hash, and the worker is not installed. What has come
 * stays for the next try. One file after the other leaves the line to the open app.
 */
async function keepBuild() {
  const cache = await caches.open(CACHE);
  for (const { path, integrity } of build.files)
    if (!(await cache.match(path))) await cache.add(new Request(path, { integrity, cache: 'no-cache' }));
  await (await caches.open(NEWEST)).put(NEWEST, new Response(CACHE));
}

/** Pages that are open still need the files of their own build. */
async function forgetEarlierBuilds() {
  const names = await caches.keys(); // one that is begun meanwhile stays
  const pages = await self.clients.matchAll({ includeUncontrolled: true });
  if (pages.length > 0 || self.registration.installing) return;
  const used = [NEWEST, CACHE, await newestBuild()];
  for (const name of names) if (!used.includes(name)) await caches.delete(name);
}

/** Of the newest build, whichever worker is asked: the one before goes on until no page is open. */
async function fromBuild(request: Request, path: string): Promise<Response> {
  const cacheName = await newestBuild();
  const kept = cacheName && (await caches.match(path, { cacheName }));
  return kept || (isNamedByContent(path) && (await caches.match(path))) || fetch(request);
}

/** Pictures and tracks only; the saved lists hold the login. */
function typeOf(folder: string, name: string): string | undefined {
  if (folder === 'Images') return pictures[name.split('.').at(-1)!];
  return /^\d+$/.test(folder) && /^\d+\.mp3$/.test(name) ? 'audio/mpeg' : undefined;
}

async function openFile(names: readonly string[]): Promise<File> {
  let folder = await navigator.storage.getDirectory();
  for (const name of names.slice(0, -1)) folder = await folder.getDirectoryHandle(name);
  return (await folder.getFileHandle(names.at(-1)!)).getFile();
}

async function fromFiles(request: Request, path: string): Promise<Response> {
  let file: File;
  let type: string | undefined;
  try {
    const names = path.slice(MARKER.length).split('/').map(decodeURIComponent);
    type = names.length === 3 ? typeOf(names[1]!, names[2]!) : undefined;
    if (!type) return new Response(null, { status: 404 });
    file = await openFile(names);
  } catch {
    return new Response(null, { status: 404 });
  }
  const { size } = file;
  const headers = {
    'content-type': type,
    'accept-ranges': 'bytes',
    'cache-control': 'no-store',
    'x-content-type-options': 'nosniff',
  };
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('range') ?? '') ?? [];
  if (!from && !to) return new Response(file, { headers: { ...headers, 'content-length': String(size) } });
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to) + 1, size) : size;
  if (start >= end)
    return new Response(null, { status: 416, headers: { ...headers, 'content-range': `bytes */${size}` } });
  return new Response(file.slice(start, end), {
    status: 206,
    headers: {
      ...headers,
      'content-length': String(end - start),
      'content-range': `bytes ${start}-${end - 1}/${size}`,
    },
  });
}

// a phone's first worker comes without the app, and so serves the stored files at once; the next one brings it
const isFirst = self.location.search === '?first';
self.addEventListener('install', (event) => isFirst || event.waitUntil(keepBuild()));
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => {
  if (event.data === 'claim') event.waitUntil(self.clients.claim());
  // the server has no other now, though what was kept may be gone, or name a build that was taken back
  if (event.data === 'keep' && !isFirst)
    event.waitUntil(newestBuild().then((name) => (name === CACHE ? undefined : keepBuild())));
  if (event.data === 'takeOver') event.waitUntil(self.skipWaiting()); // asked by pages of earlier builds
});
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== self.location.origin) return;
  if (request.mode === 'navigate') event.waitUntil(forgetEarlierBuilds());
  if (pathname.startsWith(MARKER)) event.respondWith(fromFiles(request, pathname));
  else if (isNamedByContent(pathname) || build.files.some(({ path }) => path === pathname))
    event.respondWith(fromBuild(request, pathname));
});

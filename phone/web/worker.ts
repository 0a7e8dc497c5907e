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

/** A cache that can no longer be read would stay so for good: it is begun anew, though not for a single failure. */
async function openCache(name: string): Promise<Cache> {
  const cache = await caches.open(name);
  try {
    await cache.match(NEWEST).catch(() => cache.match(NEWEST)); // whether it is there or not
    return cache;
  } catch {
    await caches.delete(name);
    return caches.open(name);
  }
}

/**
 * Whole or not at all: a file of another build does not match its hash, and the worker is not installed. What has come
 * stays for the next try. One file after the other leaves the line to the open app.
 */
async function keepFiles(): Promise<void> {
  const cache = await openCache(CACHE);
  for (const { path, integrity } of build.files) {
    if (await cache.match(path)) continue;
    const add = async (from: RequestCache) => {
      await cache.add(new Request(path, { integrity, cache: from }));
      if (await cache.match(path)) return;
      // on a full phone WebKit may call it a success, and what it wrote would keep the file out for good
      await cache.delete(path);
      throw new Error(`There is no room for ${path}`);
    };
    // the browser still has what came of a half loaded build; what is wrongly called unchanged does not match
    await add('default').catch(() => add('reload'));
  }
  if (!(await caches.has(CACHE))) return keepFiles(); // it has been thrown away meanwhile
  // not at each start: a browser that is ended meanwhile could lose it
  const newest = await newestBuild().catch(() => undefined);
  if (newest !== CACHE) await (await openCache(NEWEST)).put(NEWEST, new Response(CACHE));
}

let keeping: Promise<void> | undefined;
/** Never twice at once: one run would read, or throw away, what the other is writing, and WebKit breaks down then. */
const keepBuild = () => (keeping ??= keepFiles().finally(() => (keeping = undefined)));

/** Pages that are open still need the files of their own build. */
async function forgetEarlierBuilds() {
  const names = await caches.keys(); // one that is begun meanwhile stays
  const pages = await self.clients.matchAll({ includeUncontrolled: true });
  if (pages.length > 0 || self.registration.installing) return;
  const used = [NEWEST, CACHE, await newestBuild()];
  for (const name of names) if (!used.includes(name)) await caches.delete(name);
}

/** Looks in the newest build, whichever worker is asked: the one before goes on until no page is open. */
async function findKept(path: string): Promise<Response | undefined> {
  const cacheName = await newestBuild();
  const kept = cacheName ? await caches.match(path, { cacheName }) : undefined;
  return kept ?? (isNamedByContent(path) ? caches.match(path) : undefined);
}

/** A browser that can no longer read its caches opens the app over the network. */
async function fromBuild(request: Request, path: string): Promise<Response> {
  const kept = await findKept(path).catch(() => undefined);
  // some servers lead "/" on to "/index.html", and no browser opens a page with what came by a detour
  return kept?.redirected ? new Response(kept.body, kept) : (kept ?? fetch(request));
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

/** Where no cache can be read the worker comes without its build: the one before may not open the app any more. */
const install = () =>
  keepBuild().catch((error: unknown) =>
    findKept('/').then(
      () => Promise.reject(error),
      () => {},
    ),
  );

// a phone's first worker comes without the app, and so serves the stored files at once; the next one brings it
const isFirst = self.location.search === '?first';
self.addEventListener('install', (event) => isFirst || event.waitUntil(install()));
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => {
  if (event.data === 'claim') event.waitUntil(self.clients.claim());
  // the server has no other now, though what was kept may be gone, or name a build that was taken back
  if (event.data === 'keep' && !isFirst) event.waitUntil(keepBuild());
  if (event.data === 'takeOver') event.waitUntil(self.skipWaiting()); // asked by pages of earlier builds
});
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname: asked } = new URL(request.url);
  const pathname = asked === '/index.html' ? '/' : asked; // the app's page by its other name
  if (request.method !== 'GET' || origin !== self.location.origin) return;
  if (request.mode === 'navigate') event.waitUntil(forgetEarlierBuilds());
  if (pathname.startsWith(MARKER)) event.respondWith(fromFiles(request, pathname));
  else if (isNamedByContent(pathname) || build.files.some(({ path }) => path === pathname))
    event.respondWith(fromBuild(request, pathname));
});

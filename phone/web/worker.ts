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
  readonly clients: { claim(): Promise<void> };
  skipWaiting(): Promise<void>;
  addEventListener(type: 'install' | 'activate', listener: (event: WorkerEvent) => void): void;
  addEventListener(type: 'message', listener: (event: WorkerEvent & MessageEvent) => void): void;
  addEventListener(type: 'fetch', listener: (event: FetchEvent) => void): void;
};

const build = BUILD;
const CACHE = `build-${build.id}`;
const pictures: Readonly<Record<string, string>> = {
  jpg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
};

/** Whole or not at all: a file of another build does not match its hash, and the worker is not installed. */
async function keepBuild() {
  const cache = await caches.open(CACHE);
  await cache.addAll(
    build.files.map(({ path, integrity }) => new Request(path, { integrity, cache: 'no-cache' })),
  );
}

async function takeOver() {
  for (const name of await caches.keys()) if (name !== CACHE) await caches.delete(name);
  await self.clients.claim();
}

async function fromBuild(request: Request, path: string): Promise<Response> {
  return (await (await caches.open(CACHE)).match(path)) ?? fetch(request);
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

self.addEventListener('install', (event) => event.waitUntil(keepBuild()));
self.addEventListener('activate', (event) => event.waitUntil(takeOver()));
self.addEventListener('message', (event) => {
  if (event.data === 'claim') event.waitUntil(self.clients.claim());
  if (event.data === 'takeOver') event.waitUntil(self.skipWaiting());
});
self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  if (request.method !== 'GET' || origin !== self.location.origin) return;
  if (pathname.startsWith(MARKER)) event.respondWith(fromFiles(request, pathname));
  else if (build.files.some(({ path }) => path === pathname)) event.respondWith(fromBuild(request, pathname));
});

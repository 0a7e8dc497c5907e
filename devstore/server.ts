import { serve, type HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono, type Context } from 'hono';
import { compress } from 'hono/compress';
import type { AddressInfo } from 'node:net';
import { ConnectionLost, type DevStore } from './index.ts';

/** Whether the store answers at this path; everything else is the app's. */
export const isOfStore = (path: string) => /^\/(de|en|media|pay|__store)\//.test(path);

/** The store for requests of a network, where a connection can be lost. */
export const onNetwork =
  (store: DevStore) =>
  (request: Request, { outgoing }: { readonly outgoing: { destroy(): unknown } }) =>
    store.fetch(request).catch((error: unknown) => {
      if (!(error instanceof ConnectionLost) && !request.signal.aborted) throw error;
      outgoing.destroy();
      return RESPONSE_ALREADY_SENT;
    });

/** In one piece: who has read the address may stop listening, and writing on would end the store. */
export const greet = (address: string) =>
  console.log(`The app is at ${address}\nSign in as mara@quellmoor.test with the password hoeren123.`);

/** The built app and the store behind it, on one origin that only this machine reaches. */
export function openPort(store: DevStore, port: number, folder: string) {
  const app = serveStatic({
    root: folder,
    onFound: (path, c) => {
      if (path.endsWith('.html')) c.header('Content-Security-Policy', "frame-ancestors 'none'");
      // What the build names by content may be kept; all else, the service worker above all, is asked for anew.
      c.header('Cache-Control', path.includes('/assets/') ? 'max-age=31536000, immutable' : 'no-cache');
    },
  });

  const ask = onNetwork(store);
  const answer = ({ req, env }: Context<{ Bindings: HttpBindings }>) => ask(req.raw, env);
  const site = new Hono<{ Bindings: HttpBindings }>()
    .use((c, next) => (isOfStore(c.req.path) ? answer(c) : next()))
    .use(compress())
    .get('*', app)
    .all('*', answer);

  return new Promise<{ address: string; close(): void }>((resolve, reject) => {
    const server = serve({ fetch: site.fetch, port, hostname: 'localhost' }, (info: AddressInfo) =>
      resolve({
        address: `http://localhost:${info.port}`,
        close() {
          server.close();
          if ('closeAllConnections' in server) server.closeAllConnections(); // one in use would bring more answers
        },
      }),
    );
    server.on('error', reject);
  });
}

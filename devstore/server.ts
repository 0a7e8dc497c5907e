import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono, type Context } from 'hono';
import { compress } from 'hono/compress';
import type { ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { ConnectionLost, type DevStore } from './index.ts';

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

  const answer = (c: Context<{ Bindings: { outgoing: ServerResponse } }>) =>
    store.fetch(c.req.raw).catch((error: unknown) => {
      if (!(error instanceof ConnectionLost) && !c.req.raw.signal.aborted) throw error;
      c.env.outgoing.destroy();
      return RESPONSE_ALREADY_SENT;
    });

  const site = new Hono<{ Bindings: { outgoing: ServerResponse } }>()
    .all('/:place{de|en|media|pay|__store}/*', answer)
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

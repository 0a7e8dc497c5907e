import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import type { ServerResponse } from 'node:http';
import { parseArgs } from 'node:util';
import { ConnectionLost, createDevStore } from './index.ts';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4600' }, app: { type: 'string', default: 'dist' } },
});
const store = createDevStore();

const site = new Hono<{ Bindings: { outgoing: ServerResponse } }>()
  .on('GET', ['/', '/*'], (c, next) =>
    // The app's own files; the store's places below are none of them.
    /^\/(de|en|media|pay|__store)\//.test(c.req.path) ? next() : app(c, next),
  )
  .all('*', async (c) => {
    try {
      return await store.fetch(c.req.raw);
    } catch (error) {
      if (!(error instanceof ConnectionLost) && !c.req.raw.signal.aborted) throw error;
      c.env.outgoing.destroy();
      return RESPONSE_ALREADY_SENT;
    }
  });

const app = serveStatic({
  root: values.app,
  onFound: (path, c) => {
    // What the build names by content may be kept; all else, the service worker above all, is asked for anew.
    c.header('Cache-Control', path.includes('/assets/') ? 'max-age=31536000, immutable' : 'no-cache');
  },
});

serve({ fetch: site.fetch, port: Number(values.port), hostname: 'localhost' }, ({ port }) =>
  console.log(
    `The app is at http://localhost:${port}/\nSign in as mara@quellmoor.test with the password hoeren123.`,
  ),
);

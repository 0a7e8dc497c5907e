import { serve } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { Hono } from 'hono';
import { parseArgs } from 'node:util';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4600' }, app: { type: 'string', default: 'dist' } },
});
const site = new Hono();
site.use('*', serveStatic({ root: values.app }));
serve({ fetch: site.fetch, port: Number(values.port), hostname: 'localhost' }, ({ port }) =>
  console.log(`http://localhost:${port}/`),
);

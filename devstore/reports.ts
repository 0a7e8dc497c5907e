import { Hono } from 'hono';
import { signedIn, type Env } from './store.ts';

/** What the app tells about itself stands in the log; more is not done with it. */
export const reports = new Hono<Env>()
  .post('/Diagnostics', (c) => (signedIn(c), c.json({})))
  .post('/Error', (c) => c.json({}));

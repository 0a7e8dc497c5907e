import { getRequestListener } from '@hono/node-server';
import type { Plugin } from 'vite';
import { createDevStore } from '../devstore/index.ts';
import { greet, isOfStore, onNetwork } from '../devstore/server.ts';

/** The store behind the app that is being written, on its origin. */
export const devStore: Plugin = {
  name: 'dev-store',
  apply: 'serve',
  configureServer(server) {
    const answer = getRequestListener(onNetwork(createDevStore()));
    server.middlewares.use((request, response, next) =>
      isOfStore(request.url ?? '') ? void answer(request, response) : next(),
    );
    server.printUrls = () => greet(server.resolvedUrls?.local[0] ?? '');
  },
};

import { createServer } from 'node:net';

/**
 * The first port from this one on that nobody listens on.
 * @param {number} port
 * @returns {Promise<number>}
 */
export const freePort = (port) =>
  new Promise((resolve) => {
    const server = createServer()
      .once('error', () => resolve(freePort(port + 1)))
      .listen(port, 'localhost', () => server.close(() => resolve(port)));
  });

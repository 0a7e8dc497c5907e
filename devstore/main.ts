/*
 * Starts the store from the command line on the chosen port and greets with its address.
 */
import { parseArgs } from 'node:util';
import { createDevStore } from './index.ts';
import { greet, openPort } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4600' }, app: { type: 'string', default: 'dist/app' } },
});

const { address } = await openPort(createDevStore(), Number(values.port), values.app).catch((error) => {
  // Only a taken port gets the short hint; other errors are thrown on unchanged.
  if (error.code !== 'EADDRINUSE') throw error;
  console.error(`Port ${values.port} is taken. Name another one: PORT=4601 npm start`);
  process.exit(1);
});
greet(`${address}/`);

import { parseArgs } from 'node:util';
import { createDevStore } from './index.ts';
import { openPort } from './server.ts';

const { values } = parseArgs({
  options: { port: { type: 'string', default: '4600' }, app: { type: 'string', default: 'dist' } },
});

const { address } = await openPort(createDevStore(), Number(values.port), values.app);
console.log(`The app is at ${address}/`);
console.log('Sign in as mara@quellmoor.test with the password hoeren123.');

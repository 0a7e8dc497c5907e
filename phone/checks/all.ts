import { appChecks } from './app';
import { bridgeChecks } from './bridge';
import { downloadChecks } from './downloads';
import { fileChecks } from './files';
import { mediaChecks } from './media';
import type { Check } from './stage';

/** Every check that must see the same in memory and in a browser. */
export const checks: readonly Check[] = [
  ...fileChecks,
  ...downloadChecks,
  ...appChecks,
  ...mediaChecks,
  ...bridgeChecks,
];

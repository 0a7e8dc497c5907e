import { defineConfig } from '@playwright/test';
import base from './playwright.config';

/** The same app and store, in the browsers that stand for Firefox and for iPhones. */
export default defineConfig({
  ...base,
  testDir: 'e2e/browsers',
  testIgnore: [],
  workers: 2,
  expect: { timeout: 60_000 },
  projects: [{ name: 'firefox' }, { name: 'webkit' }],
});

import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{app,phone,devstore,plugins}/**/*.test.ts'],
    testTimeout: 60_000, // for busy machines: each takes a few seconds at most
    silent: 'passed-only',
  },
});

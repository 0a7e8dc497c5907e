import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{app,phone,devstore,plugins}/**/*.test.ts'],
    // they end only what hangs: on a busy machine a long test takes minutes
    testTimeout: 300_000,
    hookTimeout: 300_000,
    silent: 'passed-only',
  },
});

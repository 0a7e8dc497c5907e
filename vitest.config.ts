import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{app,phone,devstore,plugins}/**/*.test.ts'],
    testTimeout: 300_000, // ends only what hangs: on a busy machine a long test takes minutes
    silent: 'passed-only',
  },
});

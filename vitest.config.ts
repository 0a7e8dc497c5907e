import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['{app,phone,devstore,plugins}/**/*.test.ts'],
    testTimeout: 20_000,
    silent: 'passed-only',
  },
});

import { defineConfig } from '@playwright/test';
import { chromium } from './tools/chromium.mjs';
import { freePort } from './tools/port.mjs';

const port = (process.env.PORT ??= String(await freePort(4700))); // the runs' own processes read it there
const app = `dist/e2e-${port}`; // runs side by side must not build into each other

export default defineConfig({
  testDir: 'e2e',
  testIgnore: 'browsers/**', // `npm run browsers`
  fullyParallel: true,
  workers: process.env.CI ? 4 : 3,
  retries: process.env.CI ? 2 : 0, // a build machine may stall; what needed a second try is listed as flaky
  // they end only what hangs: on a busy machine all takes its time
  timeout: 300_000,
  expect: { timeout: 30_000 },
  reporter: [['list']],
  use: {
    baseURL: `http://localhost:${port}`,
    viewport: { width: 390, height: 844 },
    launchOptions: {
      executablePath: chromium(),
      args: [
        '--autoplay-policy=no-user-gesture-required',
        '--disable-background-networking',
        '--disable-quic',
      ],
    },
  },
  webServer: {
    command: `npx vite build --mode e2e --outDir ${app} --logLevel warn && npx tsx devstore/main.ts --port ${port} --app ${app}`,
    url: `http://localhost:${port}/`,
    reuseExistingServer: false,
    timeout: 120_000,
  },
});

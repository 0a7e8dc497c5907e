import { defineConfig } from '@playwright/test';
import { chromium } from './tools/chromium.mjs';

const port = Number(process.env.PORT ?? 4700);

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  workers: process.env.CI ? 4 : 3,
  timeout: 60_000,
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
    command: `npx vite build --mode e2e --outDir dist/e2e --logLevel warn && npx tsx devstore/main.ts --port ${port} --app dist/e2e`,
    url: `http://localhost:${port}/`,
    reuseExistingServer: false,
    timeout: 120_000,
  },
});

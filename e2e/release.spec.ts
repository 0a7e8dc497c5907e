/*
 * The app is built twice with Vite, first to see the build refused and then to use its result in a
 * browser. The second build has to succeed before the folder is served.
 */
import { spawnSync } from 'node:child_process';
import { createDevStore } from '../devstore';
import { openPort } from '../devstore/server';
import { expect, signIn, test } from './shop';

const folder = `dist/release-${process.env.PORT}`;

const build = (key: string) =>
  spawnSync('npx', ['vite', 'build', '--outDir', folder, '--logLevel', 'warn'], {
    encoding: 'utf8',
    env: { ...process.env, VITE_CREDENTIAL_KEY: key },
  });

test('a release runs, keeps its state to itself and is not made without a key', async ({ page }) => {
  const refused = build('');
  expect(refused.status).toBe(1);
  expect(refused.stderr).toContain('A release needs the setting VITE_CREDENTIAL_KEY');

  expect(build('5e'.repeat(32))).toMatchObject({ status: 0, stderr: '' });
  const site = await openPort(createDevStore(), 0, folder);
  await page.goto(site.address);
  await signIn(page);
  await expect(page.getByRole('heading', { name: '1001 Brotkrumen' })).toBeVisible();
  expect(await page.evaluate(() => ['appStore', 'phoneTest'].filter((name) => name in window))).toEqual([]);
  // An inline script runs as soon as it is appended, so the flag can be checked right afterwards
  // without waiting.
  await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'window.ran = true';
    document.head.append(script);
  });
  expect(await page.evaluate(() => 'ran' in window), 'a script from outside').toBe(false);
  site.close();
});

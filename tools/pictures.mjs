// Takes pictures of the app in every size, theme and language: npm run pictures [-- part of a name]
// The screens to take stand in `scenes`; the pictures land in .cache/pictures.

import { spawn } from 'node:child_process';
import { rmSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { chromium as executable } from './chromium.mjs';
import { root, run } from './install.mjs';

const port = Number(process.env.PORT ?? 4720);
const origin = `http://localhost:${port}`;
const build = '.cache/pictures-build';
const folder = `${root}.cache/pictures`;
const wanted = process.argv[2] ?? '';

const sizes = {
  phone: { viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 },
  tablet: { viewport: { width: 820, height: 1180 }, deviceScaleFactor: 1.5 },
  desktop: { viewport: { width: 1280, height: 800 }, deviceScaleFactor: 1.5 },
};
const themes = /** @type {const} */ (['light', 'dark']);
const languages = ['de', 'en'];

/**
 * Each brings the page to what is to be seen; true: the whole length of the page is taken.
 * @type {Record<string, (page: import('@playwright/test').Page) => Promise<boolean>>}
 */
const scenes = {
  async controls(page) {
    await page.goto(`${origin}/app/ui/gallery/gallery.html`);
    await page.locator('#markup').waitFor();
    await forceStates(page);
    return true;
  },
};

/**
 * Puts controls into the states that a finger or the keyboard gives them.
 * @param {import('@playwright/test').Page} page
 */
async function forceStates(page) {
  const tools = await page.context().newCDPSession(page);
  await tools.send('DOM.enable');
  await tools.send('CSS.enable');
  const { root } = await tools.send('DOM.getDocument');
  const { nodeIds } = await tools.send('DOM.querySelectorAll', {
    nodeId: root.nodeId,
    selector: '[data-force] :is(button, input):first-of-type',
  });
  const states = await page
    .locator('[data-force] :is(button, input):first-of-type')
    .evaluateAll((controls) =>
      controls.map((control) => control.closest('[data-force]')?.getAttribute('data-force') ?? ''),
    );
  for (const [index, nodeId] of nodeIds.entries()) {
    const forcedPseudoClasses = (states[index] ?? '').split(' ').filter(Boolean);
    await tools.send('CSS.forcePseudoState', { nodeId, forcedPseudoClasses });
  }
}

run('npx', ['vite', 'build', '--mode', 'e2e', '--outDir', build, '--logLevel', 'warn']);
const store = spawn('npx', ['tsx', 'devstore/main.ts', '--port', String(port), '--app', build], {
  cwd: root,
  detached: true,
});
await new Promise((ready) => store.stdout.once('data', ready));
const browser = await chromium.launch({ executablePath: executable() });
rmSync(folder, { recursive: true, force: true });
try {
  for (const [size, shape] of Object.entries(sizes)) {
    for (const theme of themes) {
      for (const language of languages) {
        const context = await browser.newContext({ ...shape, colorScheme: theme, locale: language });
        for (const [scene, open] of Object.entries(scenes)) {
          const name = `${scene}-${size}-${theme}-${language}`;
          if (!name.includes(wanted)) continue;
          const page = await context.newPage();
          const fullPage = await open(page);
          // a phone's font, where this machine has one
          await page.addStyleTag({ content: ':root { --font: Roboto, "Liberation Sans", sans-serif }' });
          // pictures further down are fetched when they come near
          await page.evaluate(() => {
            for (const image of document.images) image.loading = 'eager';
            return Promise.allSettled([...document.images].map((image) => image.decode()));
          });
          await page.screenshot({ path: `${folder}/${name}.png`, fullPage, animations: 'disabled' });
          await page.close();
        }
        await context.close();
      }
    }
  }
  console.log(`The pictures are in ${folder}`);
} finally {
  await browser.close();
  process.kill(-Number(store.pid));
}

import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { expect, test as base } from '../shop';
import { openFirefox } from './firefox';
import type { OpenTab, Tab } from './tab';
import { openWebKit } from './webkit';

const browsers: Readonly<Record<string, OpenTab>> = { firefox: openFirefox, webkit: openWebKit };

/** One window for all runs: each has a shop, and so stored files, of its own. */
export const test = base.extend<object, { readonly tab: Tab }>({
  tab: [
    // oxlint-disable-next-line no-empty-pattern
    async ({}, use, { project }) => {
      const home = await mkdtemp(`${tmpdir()}/${project.name}-`);
      const tab = await browsers[project.name]!(home);
      await use(tab);
      await tab.close();
      await rm(home, { recursive: true, force: true });
    },
    { scope: 'worker', timeout: 180_000 },
  ],
});

/** A tap on the control whose name has this pattern, as soon as it rests; again when it had just moved away. */
export async function tap(tab: Tab, name: RegExp) {
  await tab.evaluate(() => (document.body.dataset.tapped = ''));
  const isTapped = () => tab.evaluate(() => Boolean(document.body.dataset.tapped));
  const press = async () => {
    if (await isTapped()) return true; // by the press before, whose click came late
    const place = await tab.evaluate(async (name) => {
      const control = [...document.querySelectorAll<HTMLElement>('button, [role=tab]')].find(
        ({ ariaLabel, textContent }) => new RegExp(name).test((ariaLabel ?? textContent).trim()),
      );
      control?.addEventListener('click', () => (document.body.dataset.tapped = name), { once: true });
      await new Promise(requestAnimationFrame); // in which the app brings a new page to its place
      control?.scrollIntoView({ block: 'center', behavior: 'instant' });
      const middle = () => {
        const { left, top, width, height } = control?.getBoundingClientRect() ?? new DOMRect();
        return [left + width / 2, top + height / 2] as const;
      };
      const before = middle();
      await new Promise((resolve) => setTimeout(resolve, 50));
      const now = middle();
      return control?.isConnected && `${now}` === `${before}` ? now : undefined;
    }, name.source);
    if (place) await tab.tap(...place);
    return isTapped();
  };
  await expect.poll(press, { message: name.source }).toBe(true);
}

export { expect };

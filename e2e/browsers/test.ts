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
    // eslint-disable-next-line no-empty-pattern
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

/** A tap on the control whose name has this pattern, as soon as it is there; again when it had just moved away. */
export const tap = (tab: Tab, name: RegExp) =>
  expect
    .poll(async () => {
      const place = await tab.evaluate((name) => {
        const control = [...document.querySelectorAll<HTMLElement>('button, [role=tab]')].find(
          ({ ariaLabel, textContent }) => new RegExp(name).test((ariaLabel ?? textContent).trim()),
        );
        document.body.dataset.tapped = '';
        control?.addEventListener('click', () => (document.body.dataset.tapped = name), { once: true });
        control?.scrollIntoView({ block: 'center', behavior: 'instant' });
        const { left, top, width, height } = control?.getBoundingClientRect() ?? new DOMRect();
        return control && ([left + width / 2, top + height / 2] as const);
      }, name.source);
      if (place) await tab.tap(...place);
      return tab.evaluate(() => document.body.dataset.tapped);
    })
    .toBe(name.source);

export { expect };

import { test as base, type Page } from '@playwright/test';
import type { User } from '../../phone/checks/stage';
import { startStore, type Store } from './store';
import { createUser } from './user';

interface Fixtures {
  readonly store: Store;
  /** Opens the page that holds nothing but the phone, and waits until it is ready. */
  readonly openPhone: (page: Page, settings?: Readonly<Record<string, string>>) => Promise<void>;
}

export const ready = (page: Page) => page.locator('body[data-ready]').waitFor({ state: 'attached' });

export const test = base.extend<Fixtures>({
  // oxlint-disable-next-line no-empty-pattern
  store: async ({}, use) => {
    const store = await startStore();
    await use(store);
    store.close();
  },
  openPhone: async ({ store }, use) => {
    await use(async (page, settings = {}) => {
      const user = createUser(page);
      await page.exposeFunction('userDoes', (deed: keyof User, address = '') => user[deed](address));
      await page.goto(
        `/phone/checks/page.html?${new URLSearchParams({ store: store.address, ...settings })}`,
      );
      if (!settings.check) await ready(page); // a look at the page counts as a touch
    });
  },
});

export { expect } from '@playwright/test';

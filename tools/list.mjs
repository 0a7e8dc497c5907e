/** @typedef {import('@playwright/test').Page} Page */

const sections = (/** @type {Page} */ page) => page.getByRole('contentinfo').getByRole('button');

/** Taps like a finger. A click by name would bring code of the tests into the task that is measured. */
async function tap(/** @type {Page} */ page, /** @type {import('@playwright/test').Locator} */ button) {
  const place = await button.boundingBox();
  if (!place) throw new Error('There is no such button');
  await page.mouse.click(place.x + place.width / 2, place.y + place.height / 2, { delay: 80 });
}

/** @typedef {(page: Page) => Promise<void>} Step */

async function openAccount(/** @type {Page} */ page) {
  await sections(page).last().click();
  await page.waitForTimeout(1000);
}

/**
 * What a listener does with a long list; each step ends when the page is at rest again.
 * @type {Record<string, { prepare?: Step, run: Step }>}
 */
export const listSteps = {
  'opened from the account': {
    prepare: openAccount,
    async run(page) {
      await tap(page, sections(page).first());
      await page.waitForTimeout(1000);
    },
  },
  'flung to its end and back': {
    async run(page) {
      await page.evaluate(async () => {
        const list = document.querySelector('article');
        if (!list) throw new Error('There is no list');
        const end = list.scrollHeight - list.clientHeight;
        const frames = 120;
        for (const isBack of [false, true])
          for (let frame = 1; frame <= frames; frame += 1) {
            const way = 1 - (1 - frame / frames) ** 3; // fast first, as after a push
            list.scrollTop = end * (isBack ? 1 - way : way);
            await new Promise(requestAnimationFrame);
          }
      });
      await page.waitForTimeout(500);
    },
  },
  'searched for a word that is typed and deleted': {
    prepare: async (page) => {
      if (await page.getByRole('search').count()) return;
      await page.getByRole('banner').getByRole('button').first().click();
      await page.waitForTimeout(1000);
    },
    async run(page) {
      const word = 'nebel';
      for (const key of [...word, ...Array.from(word, () => 'Backspace')]) {
        await page.keyboard.press(key);
        await page.waitForTimeout(150);
      }
      await page.waitForTimeout(500);
    },
  },
};

const CATALOG = 1; // place of its button among the sections

/**
 * The same for the catalogue, whose pages lead to one another: each step begins where the one before has ended.
 * @type {Record<string, { prepare?: Step, run: Step }>}
 */
export const catalogSteps = {
  'opened from the account': {
    prepare: openAccount,
    async run(page) {
      await tap(page, sections(page).nth(CATALOG));
      await page.waitForTimeout(1500);
    },
  },
  'left for a genre': {
    prepare: async (page) => {
      await sections(page).nth(CATALOG).click();
      await page.locator('.catalog-home .catalog-link').first().click();
      await page.waitForTimeout(1500);
    },
    async run(page) {
      await tap(page, page.locator('.shelf-head button').first());
      await page.waitForTimeout(1500);
    },
  },
  'gone back in from a book to its genre': {
    prepare: async (page) => {
      await page.locator('.catalog-row-open').nth(1).click();
      await page.waitForTimeout(1500);
    },
    async run(page) {
      await tap(page, page.getByRole('banner').getByRole('button').first());
      await page.waitForTimeout(1500);
    },
  },
};

// Takes pictures of the app in every size, theme and language: npm run pictures [-- part of a name]
// The screens to take stand in `scenes`; the pictures land in .cache/pictures.

import { spawn } from 'node:child_process';
import { rmSync } from 'node:fs';
import { chromium } from '@playwright/test';
import { chromium as executable } from './chromium.mjs';
import { root, run } from './install.mjs';
import { takeTime } from './taps.mjs';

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
  async messagesSignedOut(page) {
    await openAccount(page, 0);
    return true;
  },
  async settingsSignedOut(page) {
    await openAccount(page, 1);
    return true;
  },
  async loginFailed(page) {
    await openAccount(page, 1);
    await login(page, 'falsches');
    await page.locator('[aria-invalid]').first().waitFor();
    return true;
  },
  async registration(page) {
    await register(page);
    return true;
  },
  async registrationRefused(page) {
    await register(page);
    const [email, password, name, voucher] = await page.locator('form input').all();
    await email?.fill('mara@quellmoor.test');
    await password?.fill('hoeren123');
    await name?.fill('Mara');
    await voucher?.fill('GESCHENK');
    await page.getByRole('checkbox').last().click();
    await page.locator('.button-full').click();
    await page.locator('.form-message').waitFor();
    return true;
  },
  async podcastOfferSignedOut(page) {
    await openAccount(page, 1);
    await send(page, 'CATALOG_SET_SELECTED_PODCAST', { id: 7, name: '' });
    await page.locator('.episode').first().waitFor();
    return false;
  },
  // from here on somebody is signed in
  async settings(page) {
    await signIn(page);
    await showAccount(page, 1);
    return true;
  },
  async messages(page) {
    await signIn(page);
    await showAccount(page, 0);
    return true;
  },
  async logout(page) {
    await signIn(page);
    await openDialog(page, 'OPEN_USER_LOGOUT');
    return false;
  },
  async deletion(page) {
    await signIn(page);
    await openDialog(page, 'OPEN_USER_DELETE');
    return false;
  },
  async podcast(page) {
    await signIn(page);
    await send(page, 'LIBRARY_SET_DISPLAYED_PODCAST_ID', { podcastId: 7 });
    await page.locator('.episode').first().waitFor();
    return false;
  },
  async podcastEpisode(page) {
    await openPodcast(page, 9);
    await page.locator('.episode').first().click();
    await page.locator('.episode-about').waitFor();
    return true;
  },
  async podcastOffer(page) {
    await openPodcast(page, 8);
    return false;
  },
  async podcasts(page) {
    await signIn(page);
    await send(page, 'CATALOG_SET_SELECTED_COLLECTION', { type: 'PodcastCategories' });
    await page.locator('.shelf-cover').first().waitFor();
    return true;
  },
  async podcastCategory(page) {
    await signIn(page);
    const category = { id: 1, name: 'Wissen', url: '/PodcastCategory/1' };
    await send(page, 'CATALOG_SET_SELECTED_PODCAST_CATEGORY', category);
    await page.locator('.catalog-row').first().waitFor();
    return false;
  },
  async folder(page) {
    await openFolder(page, 0);
    return false;
  },
  async folderEmpty(page) {
    await openFolder(page, 2);
    return false;
  },
  async folderNew(page) {
    await signIn(page);
    await openDialog(page, 'OPEN_ADD_FOLDER');
    await page.getByRole('dialog').getByRole('textbox').fill('Regentage');
    return false;
  },
  async folderPick(page) {
    await signIn(page);
    await send(page, 'ADD_OR_REMOVE_FOLDER_BOOKS', {
      title: 'Regentage',
      closeTitle: 'Schließen',
      actionType: 'ADD_FOLDER',
    });
    await page.locator('.select-book').nth(3).click();
    return false;
  },
  async bookFolders(page) {
    await signIn(page);
    await send(page, 'FOLDER_ADD_BOOKS_TO_SELECTED', { bookIds: [3] });
    await openDialog(page, 'OPEN_SET_BOOK_FOLDERS');
    return false;
  },
  async passwordAgain(page) {
    await signIn(page);
    await openDialog(page, 'AUTHENTICATION_FAILED');
    await page.getByRole('dialog').locator('.button-white').click();
    await page.getByRole('status').waitFor();
    return false;
  },
  async confirmation(page) {
    await signIn(page);
    await openDialog(page, 'CONFIRM_USER');
    return false;
  },
  async confirmationFailed(page) {
    await signIn(page);
    await send(page, 'USER_CONFIRM_RESEND_EMAIL_SUCCESS', { Success: true });
    await send(page, 'USER_CONFIRM_USER_FAILURE');
    await openDialog(page, 'CONFIRM_USER');
    return false;
  },
  async downloads(page) {
    await signIn(page);
    await page.getByRole('contentinfo').getByRole('button').nth(3).click();
    for (const index of [0, 1]) await page.locator('.download-start').nth(index).click();
    await page.locator('.download-progress').first().waitFor();
    return true;
  },
  async catalog(page) {
    await openCatalog(page);
    return true;
  },
  appRating: signedInDialog('OPEN_APP_RATING'),
  diagnosis: signedInDialog('OPEN_APP_DIAGNOSTICS'),
  kidsQuestion: signedInDialog('KIDS_MODE_ASK_PIN_SETUP'),
  kidsNewPin: signedInDialog('INITIATE_KIDS_MODE_PIN_SETUP'),
  kidsForgottenPin: signedInDialog('HANDLE_KIDS_MODE_FORGOT_PIN'),
  async kidsWrongPin(page) {
    await signIn(page);
    await openDialog(page, 'ATTEMPT_EXIT_KIDS_MODE');
    await page.keyboard.type('1111');
    await page.keyboard.press('Enter');
    await page.getByRole('alert').waitFor();
    return false;
  },
  async giftCard(page) {
    await enterCode(page, 'KARTE-RUHT');
    await page.locator('[aria-invalid]').waitFor();
    return true;
  },
  async giftChoice(page) {
    await enterCode(page, 'KARTE-WAHL');
    await page.locator('.gift').first().waitFor();
    return true;
  },
  async catalogGenres(page) {
    await openCatalog(page);
    await openLinks(page, 0);
    return true;
  },
  async catalogGenre(page) {
    await openCatalog(page);
    await openLinks(page, 0, 0);
    await page.locator('.catalog-row').first().waitFor();
    return false;
  },
  async catalogEmptyGenre(page) {
    await openCatalog(page);
    await openLinks(page, 0, -1);
    return true;
  },
  async catalogFound(page) {
    await openCatalog(page);
    await page.getByRole('search').getByRole('textbox').fill('moos');
    await page.locator('.catalog-row').first().waitFor();
    return false;
  },
  async catalogNothingFound(page) {
    await openCatalog(page);
    await page.getByRole('search').getByRole('textbox').fill('walfisch');
    await page.locator('.empty').waitFor();
    return true;
  },
  async catalogFacets(page) {
    await openCatalog(page);
    await page.locator('.catalog-search .button').click();
    await page.locator('.facets .catalog-link').first().click();
    for (const index of [0, -2]) await page.locator('.facet .button').nth(index).click();
    await page.locator('.catalog-row').first().waitFor();
    return false;
  },
  async offer(page) {
    await openOffer(page, 17);
    return true;
  },
  async offerWithExtras(page) {
    await openOffer(page, 21);
    await page.locator('.sample > .button').click();
    await page.locator('.sample > .slider-times').waitFor();
    return true;
  },
  async offerForCredit(page) {
    await openOffer(page, 19);
    await openDialog(page, 'OPEN_EXCHANGE_FOR_CREDIT', { bookId: 19 });
    return false;
  },
  async reviews(page) {
    await openOffer(page, 17);
    await page.locator('.book-reviews-ways .button').last().click();
    await page.locator('.review').first().waitFor();
    return true;
  },
  async rating(page) {
    await openOffer(page, 24);
    await page.locator('.book-reviews-ways .button').first().click();
    await page.locator('.rating-buttons button').nth(3).click();
    await page.locator('.rating-buttons:not(.unrated)').waitFor();
    return true;
  },
  async reviewRefused(page) {
    await signIn(page);
    await send(page, 'OPEN_REVIEW', { bookId: 13, section: 'LIBRARY' });
    await page.locator('.review-send > .button').click();
    await page.locator('[aria-invalid]').first().waitFor();
    return true;
  },
  async plan(page) {
    await openOffer(page, 17);
    await page.locator('.offer-cover .offer-marks > button').click();
    await page.locator('.plan').waitFor();
    return true;
  },
  async previewFinished(page) {
    await signIn(page);
    await openDialog(page, 'BOOK_LISTENED', { bookId: 12 });
    return false;
  },
  async storage(page) {
    await signIn(page);
    await showAccount(page, 1);
    await page.locator('.settings-section', { hasText: 'MB' }).getByRole('button').first().click();
    await page.locator('.storage-entry .button').first().click();
    return true;
  },
};

/**
 * @param {import('@playwright/test').Page} page
 * @param {number} tab
 */
async function openAccount(page, tab) {
  await page.goto(origin);
  await showAccount(page, tab);
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {number} tab
 */
async function showAccount(page, tab) {
  await page.getByRole('contentinfo').getByRole('button').last().click();
  await page.getByRole('tab').nth(tab).click();
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {number} index in the list of folders
 */
async function openFolder(page, index) {
  await signIn(page);
  await page.getByRole('contentinfo').getByRole('button').first().click();
  await page.getByRole('banner').getByRole('button').first().waitFor();
  await send(page, 'LIBRARY_SET_ACTIVE_TAB', { tabType: 'FOLDERS' });
  await page.locator('.folder').nth(index).click();
  await page.locator('.list, .empty').waitFor();
}

/** @param {import('@playwright/test').Page} page */
async function register(page) {
  await openAccount(page, 1);
  await page.locator('.button-style-blue').click();
  await page.locator('.registration').waitFor();
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {string} type
 * @param {object} [payload]
 */
const send = (page, type, payload) =>
  page.evaluate((action) => Reflect.get(window, 'appStore').dispatch(action), { type, payload });

/**
 * @param {import('@playwright/test').Page} page
 * @param {number} bookId of the title that the store offers
 */
async function openOffer(page, bookId) {
  await signIn(page);
  await send(page, 'CATALOG_SET_SELECTED_BOOK', { bookId, name: '' });
  await page.locator('.offer-page').waitFor();
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {number} id of a podcast that the store offers
 */
async function openPodcast(page, id) {
  await signIn(page);
  await send(page, 'CATALOG_SET_SELECTED_PODCAST', { id, name: '' });
  await page.locator('.episode').first().waitFor();
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {string} type of the action that opens it
 * @param {object} [payload]
 */
async function openDialog(page, type, payload) {
  await send(page, type, payload);
  await page.getByRole('dialog').waitFor();
}

/** @param {string} type of the action that opens it */
function signedInDialog(type) {
  return async (/** @type {import('@playwright/test').Page} */ page) => {
    await signIn(page);
    await openDialog(page, type);
    return false;
  };
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {string} code of a gift card
 */
async function enterCode(page, code) {
  await signIn(page);
  await send(page, 'NAVIGATE_TO_SUBSECTION', { section: 'ACCOUNT', subsection: 'TOKAVEL_ACTIVATION' });
  const field = page.locator('.gift-card').getByRole('textbox');
  await field.fill(code);
  await field.press('Enter');
}

/**
 * @param {import('@playwright/test').Page} page
 * @param {string} password
 */
async function login(page, password) {
  const fields = page.locator('form').getByRole('textbox');
  await fields.first().fill('mara@quellmoor.test');
  await fields.last().fill(password);
  await fields.last().press('Enter');
}

/** @param {import('@playwright/test').Page} page */
async function openCatalog(page) {
  await signIn(page);
  await page.getByRole('contentinfo').getByRole('button').nth(1).click();
  await page.locator('.shelf-cover').first().waitFor();
}

/**
 * Goes from card to card of the catalog.
 * @param {import('@playwright/test').Page} page
 * @param {number[]} indexes of the links to tap
 */
async function openLinks(page, ...indexes) {
  for (const index of indexes) {
    const title = await page.locator('.header-title').textContent();
    await page.locator('.catalog-link').nth(index).click();
    await page.locator('.header-title', { hasNotText: title ?? '' }).waitFor();
    await page.locator(':is(.shelf-cover, .catalog-row, .catalog-pointer)').first().waitFor();
  }
}

/**
 * Unless an earlier picture has done it; then waits until the library is there and its notice gone.
 * @param {import('@playwright/test').Page} page
 */
async function signIn(page) {
  await openAccount(page, 1);
  if (await page.locator('form').count()) await login(page, 'hoeren123');
  const notice = page.locator('.notification-success');
  await notice.waitFor();
  await notice.waitFor({ state: 'detached' });
}

/**
 * Makes the window as high as the page that scrolls in the app's frame.
 * @param {import('@playwright/test').Page} page
 */
async function makeRoom(page) {
  const { width, height } = page.viewportSize() ?? sizes.phone.viewport;
  const hidden = await page.evaluate(() => {
    const article = document.querySelector('article');
    return article ? article.scrollHeight - article.clientHeight : 0;
  });
  await page.setViewportSize({ width, height: height + hidden });
}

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
        await context.addInitScript(takeTime);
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
          if (fullPage) await makeRoom(page);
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

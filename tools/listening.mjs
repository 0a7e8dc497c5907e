// How the app does while it plays.

import { register } from 'tsx/esm/api';

/** @typedef {import('@playwright/test').Page} Page */

/** Runs in the page before the app: remembers the sound, and the rows that are drawn again as they were. */
export function watchListening() {
  /** @typedef {{ tag: number, flags: number, stateNode: Element, child: Fiber | null, sibling: Fiber | null, alternate: Fiber | null }} Fiber */
  const components = [0, 11, 14, 15];
  const element = 5;
  const drawn = 1;
  const seen = { sound: /** @type {HTMLMediaElement | null} */ (null), rowsDrawn: 0, needlessly: 0 };
  Object.assign(window, { listening: seen });

  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function () {
    seen.sound = this;
    return play.call(this);
  };

  /** @type {WeakMap<Element, string>} */
  const looks = new WeakMap();
  /** @param {Fiber} fiber @param {Set<Element>} rows */
  function findDrawn(fiber, rows) {
    if (components.includes(fiber.tag) && fiber.flags & drawn) {
      /** @type {Fiber | null} */
      let first = fiber;
      while (first && first.tag !== element) first = first.child;
      const row = first?.stateNode.closest('article article');
      if (row) rows.add(row);
    }
    if (fiber.child === fiber.alternate?.child) return;
    for (let { child } = fiber; child; child = child.sibling) findDrawn(child, rows);
  }
  // React tells its developer tools of each drawing, in the built app too
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onPostCommitFiberRoot() {},
      onCommitFiberUnmount() {},
      onCommitFiberRoot(/** @type {number} */ _id, /** @type {{ current: Fiber }} */ { current }) {
        /** @type {Set<Element>} */
        const rows = new Set();
        findDrawn(current, rows);
        for (const row of rows) {
          seen.rowsDrawn += 1;
          if (looks.get(row) === row.outerHTML) seen.needlessly += 1;
          looks.set(row, row.outerHTML);
        }
      },
    },
  });
}

/** From a tap on the book heard last to its sound, at the place where it was left, in ms. */
export async function tapToSound(/** @type {Page} */ page) {
  await page.evaluate(() => {
    const type = 'PLAYER_COMMAND_STOP';
    Reflect.get(window, 'appStore').dispatch({ type, payload: {}, meta: { player: type } });
  });
  await page.getByRole('contentinfo').getByRole('button').nth(2).click();
  const passed = page.evaluate(
    () =>
      new Promise((/** @type {(ms: number) => void} */ done) => {
        const store = Reflect.get(window, 'appStore');
        let tapped = 0;
        addEventListener('click', ({ timeStamp }) => (tapped = timeStamp), { capture: true, once: true });
        const stop = store.subscribe(() => {
          if (!store.getState().player.currentListenData) return;
          stop();
          done(performance.now() - tapped);
        });
      }),
  );
  await page.getByRole('main').getByRole('article').getByRole('article').getByRole('button').first().click();
  return passed;
}

/** By how many seconds the sound is ahead of the place that is kept, at many moments: so much a kill would lose. */
export const lostByKill = (/** @type {Page} */ page) =>
  page.evaluate(async () => {
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('persistent');
    const lost = [];
    while (lost.length < 50) {
      await new Promise((goOn) => setTimeout(goOn, Math.random() * 200));
      const { currentTime } = Reflect.get(window, 'listening').sound;
      try {
        const text = await (await (await folder.getFileHandle('places.json')).getFile()).text();
        lost.push(currentTime - JSON.parse(text)[0].position);
      } catch {
        // the app has replaced the file meanwhile
      }
    }
    return lost;
  });

/** Rows of the library that are drawn again as they were while a book plays for so many seconds. */
export async function rowsDrawn(/** @type {Page} */ page, /** @type {number} */ seconds) {
  await page.getByRole('contentinfo').getByRole('button').first().click();
  await page.waitForTimeout(2000); // until the list has settled
  await page.evaluate(() => (Reflect.get(window, 'listening').needlessly = 0));
  await page.waitForTimeout(seconds * 1000);
  return /** @type {Promise<number>} */ (page.evaluate(() => Reflect.get(window, 'listening').needlessly));
}

/** Measures the app on a phone in memory; what it says meanwhile is left out. */
async function inMemory(/** @type {() => Promise<number>} */ measure) {
  const unregister = register();
  const { error, log, warn } = console;
  console.error = console.log = console.warn = () => {};
  try {
    return await measure();
  } finally {
    Object.assign(console, { error, log, warn });
    await unregister();
  }
}

/** Bytes written in an hour of listening to one of 2,000 books. */
export const writtenInAnHour = () =>
  inMemory(async () => {
    const { listenForAnHour } = await import('../app/testing/hour.ts');
    return Object.values((await listenForAnHour()).written).reduce((sum, bytes) => sum + bytes);
  });

/** Bytes written for each byte of sound while one of 2,000 books is loaded. */
export const writtenForSound = () =>
  inMemory(async () => (await import('../app/testing/longDownload.ts')).writtenForSound());

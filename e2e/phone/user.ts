/*
 * Lets a check inside the page ask for things that only someone outside it can do or see. The
 * listeners start collecting windows, console lines, letters and downloads as soon as the user is
 * created, so that has to happen before the page is opened.
 */
import type { Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import type { User } from '../../phone/checks/stage';

/** The hands and eyes of a person in front of this page. */
export function createUser(page: Page): User {
  const pages: Page[] = [];
  const lines: string[] = [];
  const letters: string[] = [];
  const files: Promise<string>[] = [];
  page.context().on('page', (opened) => pages.push(opened));
  page.on('console', (line) => lines.push(line.text()));
  page.on('request', (request) => {
    if (request.url().startsWith('mailto:')) letters.push(request.url());
  });
  page.on('download', (download) => {
    files.push(download.path().then((path) => readFile(path, 'utf8')));
  });
  // Lines that do not match vanish, while a match with nothing behind the colon stays as an empty
  // string.
  const found = (pattern: RegExp) => lines.flatMap((line) => pattern.exec(line)?.[1] ?? []);

  return {
    async pressBack() {
      await page.goBack();
    },
    async goOn(address) {
      await page
        .frameLocator('iframe')
        .locator(':root')
        .evaluate((_, to) => location.assign(to), address);
    },
    closeWindow: () => page.getByRole('button', { name: 'Back, please' }).click(),
    async opened() {
      const shown = pages.map(async (opened) => {
        await opened.waitForURL(/^http/); // an empty window may be on its way to the page
        // A window opened with a link back to its opener could steer the app, so it is reported by
        // a sentence instead of its address.
        return (await opened.evaluate(() => window.opener)) === null
          ? opened.url()
          : 'a page that reaches the app';
      });
      return [...(await Promise.all(shown)), ...letters];
    },
    refused: async () => found(/^Not opened: ?(.*)/),
    received: () => Promise.all(files),
    touch: () => page.mouse.click(5, 5),
    takeSound: () => page.evaluate(() => window.sounds.at(-1)!.pause()),
    giveSoundBack: () => page.evaluate(() => window.sounds.at(-1)!.play()),
    volume: () => page.evaluate(() => window.sounds.at(-1)!.volume),
    keepsWorking: () => page.evaluate(() => window.phoneTest.seen.powerLock),
  };
}

/*
 * Plays books in the whole app and compares three views of it: the buttons and times on the page,
 * the player's state in `appStore`, and what was saved or counted by the store. Tests begin with
 * `openWithBooks`, which sets up the downloaded tracks, and then start the sound by `playFrom`,
 * `resume` or a command. Positions move while a test looks at them, so they are polled or compared
 * within a margin. Button names are matched in German, which is why the locale is fixed.
 */
import type { Page } from '@playwright/test';
import type { ListenRecord } from '../app/playback/types';
import type { RootState } from '../app/core/state';
import { command, openWithBooks, playFrom, resume } from './downloaded';
import { bookOf } from './listener';
import { expect, openSection, savedFile, send, signIn, test, type Shop } from './shop';

test.use({ locale: 'de-DE' });

const MARA = 'accounts/mara@quellmoor.test';

const player = (page: Page) =>
  page.evaluate(() => (Reflect.get(window, 'appStore').getState() as RootState).player);
const button = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('button', { name });
const dialog = (page: Page) => page.getByRole('dialog');
/**
 * The button names what a press would do, so "Anhalten" is there while the book plays and
 * "Abspielen" while it rests.
 */
const isPlaying = (page: Page) => expect(button(page, 'Anhalten')).toBeVisible();
const isPaused = (page: Page) => expect(button(page, 'Abspielen')).toBeVisible();

async function signInAndWait(page: Page) {
  await signIn(page);
  await expect(page.getByRole('alert')).toHaveText('Bibliothek synchronisiert');
}

/** Drags the handle of the slider to this part of its line. */
async function drag(page: Page, share: number) {
  const { x, y, width, height } = (await page.locator('.slider-line').boundingBox())!;
  const handle = (await page.locator('.slider-handle').boundingBox())!;
  await page.mouse.move(handle.x + handle.width / 2, y + height / 2);
  await page.mouse.down();
  // The target is a share of the whole line, wherever the handle was before. The steps give the
  // slider several moves on the way, as a finger would.
  await page.mouse.move(x + width * share, y + height / 2, { steps: 5 });
  await page.mouse.up();
}

/** What the store has counted for a book, as it came. */
const counted = async ({ control }: Shop, bookId: number) =>
  (await control<{ records: readonly ListenRecord[] }>('GET', MARA)).records.filter(
    ({ BookId }) => BookId === bookId,
  );

for (const isLost of [false, true])
  test(`the store counts each stretch once${isLost ? ', also when its answer is lost' : ''}`, async ({
    page,
    shop,
  }) => {
    await openWithBooks(page, shop, { 3: [1, 2] });
    await signInAndWait(page);
    // Set before the first stretch is heard, so that its report already meets the rule. A report
    // that is sent again must not be counted a second time.
    if (isLost) await shop.control('POST', 'rules', { match: { path: '/Listen' }, drop: true });
    const place = async () => (await player(page)).position ?? 0;
    /** Lets the sound go on for a second; gives the place that was surely heard. */
    const listen = async () => {
      const begun = await place();
      // Only a position more than a second further on proves that sound was running; a single
      // reading could be the old one.
      await expect.poll(place).toBeGreaterThan(begun + 1);
      return place();
    };

    const begun = Date.now();
    await playFrom(page, 3, 1, 0);
    const heardFirst = await listen();
    // The track lasts 12 minutes, so 5/12 of the line is 300 seconds. The next line asks for 290
    // only, as a drag does not land on the exact second.
    await drag(page, 5 / 12);
    await expect.poll(place).toBeGreaterThan(290);
    const heardThen = await listen();

    await button(page, /Abspielgeschwindigkeit/).click();
    // Five steps of 0.1 lead from 1 to 1.5. The new speed ends the running stretch and begins a
    // third one at the same place.
    for (let step = 0; step < 5; step++)
      await dialog(page).getByRole('button', { name: 'Schneller' }).click();
    await expect(dialog(page)).toContainText('1.5');
    await dialog(page).getByRole('button', { name: 'Einstellen' }).click();
    await listen();
    await button(page, 'Anhalten').click();
    await isPaused(page);
    const heardLast = await place();
    const seconds = (Date.now() - begun) / 1000;
    // Another half second of playing adds a fourth record, hence the length of 4 below. The first
    // three must still be there just once.
    if (isLost) {
      await button(page, 'Abspielen').click();
      await page.waitForTimeout(500);
      await button(page, 'Anhalten').click();
    }

    // The file lists stretches that still wait to be sent, so an empty list means that the store
    // has them all. Reading it may fail at first, and `toPass` then tries again.
    await expect(async () => expect(await savedFile(page, 'listen.json')).toBe('[]')).toPass();
    const records = await counted(shop, 3);
    expect(records.slice(0, 3).map(({ Rate }) => Rate)).toEqual([1, 1, 1.5]);
    expect(records).toHaveLength(isLost ? 4 : 3);
    const [first, second, third] = records as [ListenRecord, ListenRecord, ListenRecord];
    expect(first.StartPosition).toBeLessThan(0.5);
    expect(Math.abs(second.StartPosition - 300)).toBeLessThan(3);
    // The two places may differ by less than 0.05 seconds: no sound may be lost or counted twice
    // when the speed changes.
    expect(third.StartPosition).toBeCloseTo(second.StopPosition!, 1);
    expect(first.StopPosition).toBeGreaterThan(heardFirst - 0.1);
    expect(second.StopPosition).toBeGreaterThan(heardThen - 0.1);
    expect(third.StopPosition).toBeCloseTo(heardLast, 0);
    const counts = [first, second, third].map(
      ({ StartPosition, StopPosition, Rate }) => (StopPosition! - StartPosition) / Rate,
    );
    expect(counts.reduce((all, one) => all + one)).toBeLessThan(seconds);
  });

test('track follows track, and a book heard to its end is offered from the start', async ({ page, shop }) => {
  await openWithBooks(page, shop, { 2: 'all' });
  await signInAndWait(page);
  // Track 3 ends at second 12, so three seconds are left before track 4 has to follow by itself.
  await playFrom(page, 2, 3, 9);
  await expect(dialog(page)).toContainText('Hat es dir gefallen?'); // less than a minute is left
  await dialog(page).getByRole('button', { name: 'Schließen' }).click();
  await expect(button(page, 'Kapitel 4')).toBeVisible();

  await expect(page.getByRole('banner')).toHaveText('Hörbücher - Kestrova', { timeout: 20_000 });
  await expect.poll(() => counted(shop, 2)).toHaveLength(2);
  expect(await counted(shop, 2)).toEqual([
    expect.objectContaining({ FileId: 3, StopPosition: 12, TrackEnd: true }),
    expect.objectContaining({ FileId: 4, StartPosition: expect.any(Number), TrackEnd: true }),
  ]);
  // The start of the second track is checked apart from the rest, because it may be a little above
  // 0.
  expect((await counted(shop, 2))[1]!.StartPosition).toBeLessThan(0.5);

  await openSection(page, 'Bibliothek');
  await page.getByRole('button', { name: 'Suche' }).click();
  await page.getByRole('search').getByRole('textbox').fill('Salz im Getriebe');
  await bookOf(page, 'Salz im Getriebe').getByRole('button', { name: 'Anhören' }).click();
  await expect(dialog(page)).toContainText('Von vorn beginnen?');
  await dialog(page).getByRole('button', { name: 'Von vorn beginnen' }).click();
  await openSection(page, 'Player');
  await expect(button(page, 'Kapitel 1')).toBeVisible();
  await isPlaying(page);
});

test('the keys of the lock screen play, and a pause of the browser is one of the player', async ({
  page,
  shop,
}) => {
  // no run can press the keys of a lock screen: what the browser would call is called
  await page.addInitScript(() => {
    const keys: Record<string, MediaSessionActionHandler | null> = {};
    const sounds: HTMLMediaElement[] = [];
    Object.assign(window, { keys, sounds });
    navigator.mediaSession.setActionHandler = (action, handler) => {
      keys[action] = handler;
    };
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
      // Elements are added in the order in which they play, so the last one is the sound now
      // heard.
      sounds.push(this);
      return play.call(this);
    };
  });
  const press = (key: string) => page.evaluate((key) => Reflect.get(window, 'keys')[key](), key);
  await openWithBooks(page, shop, { 3: [1, 2] });
  await page.waitForFunction(() => 'play' in Reflect.get(window, 'keys'));
  // Without a loaded book the play key must not start anything.
  await press('play');
  expect((await player(page)).playing).toBe(false);

  await playFrom(page, 3, 1, 60);
  const shown = () =>
    page.evaluate(() => {
      const { metadata, playbackState } = navigator.mediaSession;
      return [metadata?.title, metadata?.artist, metadata?.album, playbackState].join(' | ');
    });
  await expect.poll(shown).toContain('Nebel über Brackenfleet');
  expect(await shown()).toMatch(/Jorun Haverstedt.*playing/);
  await press('seekbackward');
  // The key goes back from 60 seconds or a little more, so a position below 40 cannot come from
  // playing on.
  await expect.poll(async () => (await player(page)).position).toBeLessThan(40);
  await press('nexttrack');
  await expect(button(page, 'Kapitel 2')).toBeVisible();
  await press('pause');
  await isPaused(page);
  await press('play');
  await isPlaying(page);

  await page.waitForTimeout(500);
  // Pauses the element behind the app's back, as a browser does when something else takes the
  // sound. The page has to show the pause, and no stretch of listening may stay open.
  await page.evaluate(() => (Reflect.get(window, 'sounds') as HTMLMediaElement[]).at(-1)?.pause());
  await isPaused(page);
  const { listensData } = await player(page);
  expect(listensData.every(({ Stop }) => Stop)).toBe(true);
  // A late save may still come within this second. After it the history must stay as it is, since
  // a resting book has nothing new to save.
  await page.waitForTimeout(1000);
  const before = await savedFile(page, 'history.json');
  await page.waitForTimeout(1500);
  expect(await savedFile(page, 'history.json')).toBe(before);
});

test('a bookmark keeps the place at which its dialog was opened', async ({ page, shop }) => {
  await openWithBooks(page, shop, { 16: [1, 2] });
  await playFrom(page, 16, 1, 120);
  await button(page, 'Lesezeichenmenü öffnen').click();
  // The book started at 2:00, so the dialog shows two or three minutes. A text of 02:05 gives the
  // parts 2 and 05, which make 125 seconds further down.
  const [shown, minutes, seconds] = /0([23]):(\d\d)/.exec(await dialog(page).innerText())!;
  // The sound moves on to the next track behind the open dialog, and the bookmark must still
  // belong to Chapter 1.
  await command(page, 'PLAYER_COMMAND_NEXT', {});
  await expect.poll(async () => (await player(page)).fileId).toBe(2);
  await expect(dialog(page)).toContainText('Chapter 1');
  // The markup in the note has to come back as plain text in the list below.
  await dialog(page).getByRole('textbox', { name: 'Notiz' }).fill('Hier <b>wird</b> gerechnet');
  await dialog(page).getByRole('button', { name: 'Lesezeichen hinzufügen' }).click();
  await expect(dialog(page)).toHaveCount(0);

  await button(page, 'Anhalten').click();
  await button(page, 'Lesezeichenmenü öffnen').click();
  await dialog(page).getByRole('button', { name: 'Lesezeichen (1)' }).click();
  await dialog(page)
    .getByRole('radio', { name: new RegExp(`${shown}.*Chapter 1 mit der Notiz Hier <b>wird`) })
    .click();
  await page.goBack();
  await expect(dialog(page)).toHaveCount(0);
  await isPaused(page); // one press closed the dialog and did nothing else

  await button(page, 'Lesezeichenmenü öffnen').click();
  await dialog(page).getByRole('button', { name: 'Lesezeichen (1)' }).click();
  await dialog(page).getByRole('button', { name: 'Abspielen' }).click();
  await expect(button(page, 'Chapter 1')).toBeVisible();
  const marked = Number(minutes) * 60 + Number(seconds);
  // The shown time has no fractions, so the sound may start a little later than the marked second
  // but not before it.
  await expect.poll(async () => (await player(page)).position).toBeGreaterThanOrEqual(marked);
});

test('the place of another device is offered by its name, and every answer is kept', async ({
  page,
  shop,
}) => {
  const time = new Date(Date.now() - 60_000).toISOString();
  await openWithBooks(
    page,
    shop,
    { 3: [1, 2] },
    {
      'history.json': {
        version: 3,
        books: { 3: { files: {}, last: { bookId: 3, fileId: 1, position: 100, time } } },
      },
    },
  );
  const offer = async (FilePosition: number, time: string) => {
    // The place 104.5 is shown rounded, as 0:01:45. The device name holds markup, which must
    // appear as written.
    const position = { BookId: 3, FileIndex: 1, FilePosition, Device: '<b>Annas</b> Tablet' };
    await send(page, 'GET_BOOKS_POSITION_SUCCESS', [position]);
    await resume(page, 3);
    await expect(dialog(page)).toContainText(
      `Gerät <b>Annas</b> Tablet den Titel Kapitel 1 (Zeit ${time}) gehört`,
    );
  };
  const playsFrom = async (place: number) => {
    await expect(dialog(page)).toHaveCount(0);
    await expect.poll(async () => (await player(page)).position).toBeGreaterThan(place);
    // The upper limit tells the two places apart: after "Fortsetzen" the position must stay below
    // 103, while the other device was at 104.5.
    expect((await player(page)).position).toBeLessThan(place + 3);
  };
  await offer(104.5, '0:01:45');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  // Escape chooses neither place, so nothing is loaded, and the same offer has to come again.
  expect((await player(page)).loaded).toBe(false);

  await offer(104.5, '0:01:45');
  await dialog(page).getByRole('button', { name: 'Fortsetzen' }).click();
  await playsFrom(100);
  // Another place than the one turned down, so the question is asked once more. This time
  // "Weiterhören" takes the other device's place.
  await offer(300, '0:05:00');
  await dialog(page).getByRole('button', { name: 'Weiterhören' }).click();
  await playsFrom(300);
});

test('the slider goes where it was let go last, and back from an end that leads nowhere', async ({
  page,
  shop,
}) => {
  await openWithBooks(page, shop, { 5: 'all' });
  await playFrom(page, 5, 1, 60);
  const { x, y, width, height } = (await page.locator('.slider-line').boundingBox())!;
  const tap = (share: number) => page.mouse.click(x + width * share, y + height / 2);
  // A quarter of this track is 23:45. The drag follows before the sound gets there, so the way
  // back from the end must lead to the place last really heard, a little after 1:00, and not to
  // the quarter.
  await tap(0.25);
  await drag(page, 1); // before the sound has moved
  await page.waitForTimeout(700);
  await isPaused(page);
  await expect(page.locator('.slider-times')).toContainText('01:0');

  await tap(0.25);
  await page.waitForTimeout(200);
  // The second tap comes while the first may still be under way, and the later one has to win.
  // Half of 95 minutes is 47:30, or 2850 seconds.
  await tap(0.5);
  await isPlaying(page);
  await expect(page.locator('.slider-times')).toContainText(/^47:3\d/);
  await expect.poll(async () => (await player(page)).position).toBeGreaterThan(2840);

  await drag(page, 1);
  await isPaused(page);
  await expect(page.locator('.slider-times')).toContainText(/^47:3\d/);
  // Measured at the left edge of the handle, which lies a little before the middle of the line
  // when the time is 47:30.
  const handle = async () => (await page.locator('.slider-handle').boundingBox())!.x - x;
  await expect.poll(handle).toBeLessThan(width / 2);

  // The input counts in hundredths of a second, so 60000 is 10:00.
  await page.locator('.slider input').fill('60000');
  await isPlaying(page);
  await expect(page.locator('.slider-times')).toContainText(/^10:0\d/);

  await drag(page, 0.2); // 19:00
  // The pause is pressed while the jump to 19:00 is still under way. The new place must be kept,
  // and its arrival must not start the sound again.
  await button(page, 'Anhalten').click(); // before the sound has moved
  await isPaused(page);
  await expect.poll(async () => Math.round((await player(page)).position! / 60)).toBe(19);
  await isPaused(page);
  expect((await player(page)).playing).toBe(false);

  await tap(0.5);
  await button(page, 'Anhalten').click();
  await openSection(page, 'Bibliothek'); // the pause counts there too
  const rests = async () => {
    const { playing, position = 0 } = await player(page);
    return [playing, Math.floor(position / 60)];
  };
  // The player's page is closed by now, so only the state can tell that the jump to 47:30 was kept
  // and the book rests.
  await expect.poll(rests).toEqual([false, 47]);
});

test('while a book plays the library beside it rests', async ({ page, shop }) => {
  await openWithBooks(page, shop, { 7: [1] });
  await signInAndWait(page);
  await openSection(page, 'Bibliothek');
  // A message that went away during the watch would be counted as a change, so it has to be gone
  // before.
  await expect(page.getByRole('alert')).toHaveCount(0);
  // the last cover to arrive
  await expect(page.locator('main img[src*="/Images/P12."]')).toBeVisible({ timeout: 40_000 });
  // no shown minute ends while it is watched
  await command(page, 'PLAYER_COMMAND_START_BOOK', { bookId: 7, fileId: 1, position: 65 });
  // Waits until the sound runs, so that changes made by the start itself are not counted.
  await expect.poll(async () => (await player(page)).position).toBeGreaterThan(66);
  const changed = await page.evaluate(async () => {
    const places: string[] = [];
    const observer = new MutationObserver((changes) => {
      for (const { target } of changes) {
        // A change of text is reported for a text node, which has no `closest`, so its parent
        // stands in for it.
        const element = target instanceof Element ? target : target.parentElement!;
        if (element.matches('img.missing')) continue; // a cover that has failed is asked for again
        places.push(element.closest('section, main')!.className);
      }
    });
    observer.observe(document.body, {
      subtree: true,
      childList: true,
      attributes: true,
      characterData: true,
    });
    await new Promise((resolve) => setTimeout(resolve, 4000));
    return places;
  });
  expect(new Set(changed)).toEqual(new Set(['mini-player']));
  // Four seconds give about one change a second; ten or more would mean that more is redrawn than
  // the time.
  expect(changed.length).toBeLessThan(10); // once a second
});

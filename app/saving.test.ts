import { beforeAll, describe, expect, test } from 'vitest';
import { FileErrorCode } from '../phone';
import type { MemoryPhone } from '../phone/controls';
import { action } from './core/actions';
import { BOOKS, damagedCopy, MIGRATIONS, secretFiles, stateFiles } from './core/fileNames';
import type { ErrorReport } from './core/reports';
import type { Dispatchable } from './core/tools';
import { librarySetState, mergeLibrary } from './library/actions';
import { librarySetBookListened } from './library/creators';
import { addBookmark } from './bookmarks/creators';
import { userPreLogoutCompleted } from './session/actions';
import { settingsSetValue } from './settings/actions';
import { aBook } from './testing/books';
import { createShop, filesOf, openApp, phoneWith, type Files, type ShopForTests } from './testing/openApp';
import { withStorageSteps, type StorageStep } from './testing/storageSteps';
import { openUsed, useApp } from './testing/usedPhone';

let shop: ShopForTests;
let files: Files;
let noNet: ShopForTests;
beforeAll(async () => {
  const used = await (await openUsed()).restart();
  await used.advance(1000);
  ({ shop } = used);
  files = used.files();
  noNet = createShop(used.phone);
  await noNet.rule('*', { apply: false, drop: true, times: 0 });
});

const without = (files: Files, ...names: string[]) =>
  Object.fromEntries(Object.entries(files).filter(([name]) => !names.includes(name)));

function isJson(text: string): boolean {
  try {
    return JSON.parse(text) !== undefined;
  } catch {
    return false;
  }
}

describe('A damaged file costs nothing but its own content:', () => {
  const damages: readonly (readonly [string, (text: string) => string | null])[] = [
    ['missing', () => null],
    ['empty', () => ''],
    ['cut in half', (text) => text.slice(0, text.length >> 1)],
    ['null', () => 'null'],
    ['a number', () => '5'],
    ['an empty list', () => '[]'],
  ];

  test.each(stateFiles)('%s', async (name) => {
    for (const [damage, spoil] of damages) {
      const text = spoil(files[name]!);
      const others = without(files, name);
      const reported = (await shop.received('/Error')).length;
      const phone = phoneWith(text === null ? others : { ...others, [name]: text });
      const app = await openApp({ phone, shop });
      await app.advance(1000);

      const now = app.files();
      const copy = damagedCopy(name);
      const lost = text !== null && !isJson(text);
      const convertedAgain = name === MIGRATIONS && text === null;
      if (!convertedAgain) expect(now, damage).toMatchObject(others);
      expect(now[copy], damage).toBe(lost && !secretFiles.includes(name) ? text : undefined);
      const reports = (await shop.received('/Error')).slice(reported);
      const told = secretFiles.includes(name) ? '""' : JSON.stringify(text);
      expect(reports, damage).toHaveLength(lost && text ? 1 : 0); // an empty one was never written
      for (const { body } of reports)
        expect((body as ErrorReport).exceptionJson, damage).toContain(`"json":${told}`);
    }
  });
});

/** What lies on a phone with these files after the app was used, or was killed by `onStep`. */
async function use(files: Files, onStep: (step: StorageStep, phone: MemoryPhone) => void): Promise<Files> {
  const phone = phoneWith(files);
  let killed = false;
  const kill = phone.test.restart;
  phone.test.restart = () => {
    killed = true;
    return kill();
  };
  const watched = withStorageSteps(phone, (step) => onStep(step, phone));
  const opened = openApp({ phone: watched, shop: createShop(phone, 'small') });
  await opened.then(useApp, (error) => {
    if (!killed) throw error;
  });
  return filesOf(phone);
}

/** Everything that the app writes into each file while it is used, undisturbed. */
async function versionsOf(files: Files): Promise<(name: string) => readonly string[]> {
  const versions = Object.entries(files);
  await use(files, ({ step, name, text = '' }) => {
    if (step === 'write') versions.push([name, text]);
  });
  return (name) => versions.filter(([written]) => written === name).map(([, text]) => text);
}

describe('Old or new, each file is whole and nothing is replaced by a default', () => {
  let versions: (name: string) => readonly string[];

  /** Looks at what the phone was left with, and at what the next start makes of it. */
  async function expectKept(left: Files, when: string, line: ShopForTests, names: readonly string[]) {
    const again = await openApp({ phone: phoneWith(left), shop: line });
    const files = again.files();
    for (const name of names) {
      const text = files[name];
      expect(text === undefined || isJson(text), `${name} ${when}`).toBe(true);
      if (!left[name]) continue;
      expect(versions(name), `${name} ${when}`).toContain(left[name]);
      if (name !== MIGRATIONS && line === noNet) expect(text, `${name} ${when}`).toBe(left[name]);
    }
    return again;
  }

  test.each([
    ['on a new phone', () => ({})],
    ['on a used one', () => files],
  ])('killed at any moment of writing %s', async (_, start) => {
    versions = await versionsOf(start());
    let writing = Infinity;
    for (let moment = 1; moment <= writing; moment += 1) {
      let steps = 0;
      const left = await use(start(), ({ step }, phone) => {
        if (step !== 'write' && step !== 'file') return;
        steps += 1;
        if (steps !== moment) return;
        // at once, or when the phone has begun with it
        if (moment % 2) phone.test.restart();
        else setImmediate(() => setImmediate(phone.test.restart));
      });
      await expectKept(left, `after step ${moment}`, noNet, stateFiles);
      if (steps < moment) writing = moment;
    }
    expect(writing).toBeGreaterThan(50);
  });

  test.each([
    ['once', 1],
    ['from then on', Infinity],
  ])('with a storage of which any step fails %s', async (_, times) => {
    versions = await versionsOf(files);
    for (let first = 1, steps = first; steps >= first; first += 1) {
      let failing: StorageStep['step'];
      steps = 0;
      const left = await use(files, ({ step }) => {
        if (step === 'openRoot') return; // comes before each of the others
        steps += 1;
        if (steps === first) failing = step;
        if (steps < first || steps >= first + times || step !== failing) return;
        const code = step === 'write' ? FileErrorCode.NO_SPACE : FileErrorCode.NOT_READABLE;
        throw Object.assign(new Error(`No ${step}`), { code });
      });
      const when = `after step ${first}`;
      // which downloads a book has follows from its tracks, once they can be read again
      const again = await expectKept(
        left,
        when,
        shop,
        stateFiles.filter((name) => name !== BOOKS),
      );
      await again.advance(1000);
      const downloads = again.state.library.books.filter(({ DownloadedLength }) => DownloadedLength);
      expect(
        downloads.map(({ Id }) => Id),
        when,
      ).toEqual([1, 2]);
    }
  });
});

test.each<[string, () => readonly Dispatchable[], string]>([
  [
    'a merged library: the tracks before the list that tells of them',
    () => {
      const books = [1, 2].map((id) => ({ ...aBook(id, [20]), ResaveFiles: true as const }));
      return [librarySetState({ books, removedBooks: [], updateBooksLengths: [] }), mergeLibrary(false)];
    },
    'book1 book2 books podcasts library books', // at last with what was noted of the tracks
  ],
  [
    'a synchronization',
    () => [action('SYNCHRONIZATION_SUCCESS', {})],
    'bookmarks messages listen settings plus folders',
  ],
  [
    'the end of a session',
    () => [userPreLogoutCompleted()],
    'settings books messages history places podcasts bookmarks listen episodes migrations plus folders kids ' +
      'books podcasts credentials library playback app settings',
  ],
])('Files are written one after the other, at %s', async (_, actions, expected) => {
  const app = await openApp({ phone: phoneWith(files), shop: noNet });
  const { writes } = app.phone.test.files;
  const before = writes.length;
  for (const next of actions()) expect(app.application.store.dispatch(next)).toBeUndefined();
  await app.advance(0);
  const names = writes.slice(before).map((address) => /(\w+)\.json$/.exec(address)?.[1]);
  const own = expected.startsWith('book1') ? names.filter((name) => name !== 'settings') : names; // its follow-ups
  expect(own.join(' ')).toBe(expected);
});

test('What changes while a merged library is written stays, whenever the app is killed', async () => {
  const phone = phoneWith(files);
  const lists: string[] = []; // as the phone gets them
  const watched = withStorageSteps(phone, ({ step, name, text = '' }) => {
    if (step === 'write' && name === BOOKS) lists.push(text);
  });
  const app = await openApp({ phone: watched, shop: noNet });
  await app.advance(1000);
  const goOn = phone.test.files.hold(`${phone.files.dataDirectory}book1.json`);
  const book = { ...aBook(1, [20]), ResaveFiles: true as const };
  await app.do(librarySetState({ books: [book], removedBooks: [], updateBooksLengths: [] }));
  await app.do(mergeLibrary(false), librarySetBookListened(1, true));
  const before = lists.length - 1;
  goOn();
  await app.advance(1000);
  const marks = lists.slice(before).map((text) => (JSON.parse(text) as { ls?: boolean }[])[0]!.ls);
  expect(marks).not.toContain(undefined);
});

test('A write that the phone refuses is reported; the next one of the file catches up', async () => {
  const app = await openApp({ phone: phoneWith(files), shop });
  await app.advance(1000);
  const reported = (await shop.received('/Error')).length;
  app.phone.test.files.fail('write', FileErrorCode.NO_SPACE);
  await app.do(settingsSetValue('speed', 2));
  await app.advance(1000);
  expect(app.file('settings.json')).toMatchObject({ speed: 1.5 });
  expect(app.state.settings.user.speed).toBe(2);
  expect(await shop.received('/Error')).toHaveLength(reported + 1);
  await app.do(settingsSetValue('undoSeconds', 10));
  expect(app.file('settings.json')).toMatchObject({ speed: 2, undoSeconds: 10 });
});

test('What a full phone could not take is written as soon as it has room for anything', async () => {
  const app = await openApp({ phone: phoneWith(files), shop: noNet });
  await app.advance(1000);
  app.phone.test.files.fail('write', FileErrorCode.NO_SPACE, 2);
  await app.do(addBookmark(1, 1, 9, 'Im Zug'), settingsSetValue('speed', 2));
  expect(JSON.stringify(app.file('bookmarks.json'))).not.toContain('Im Zug');
  await app.do(settingsSetValue('undoSeconds', 10));
  await app.advance(100);
  const { bookmark, settings } = (await app.restart()).state;
  expect(settings.user).toMatchObject({ speed: 2, undoSeconds: 10 });
  expect(bookmark.bookmarks).toContainEqual(expect.objectContaining({ Note: 'Im Zug' }));
});

import { expect, test } from 'vitest';
import { FileErrorCode } from '../../phone';
import { createMemoryPhone } from '../../phone/memory';
import { downloaderCommandStartBook } from '../downloads/actions';
import { libraryCommandDeleteBooks } from '../library/creators';
import { navigateToSection } from '../navigation/actions';
import { userLogout } from '../session/creators';
import { synchronize } from '../synchronization/actions';
import type { SyncRequestBody } from '../synchronization/types';
import { openSignedIn, tracksOnPhone, until } from '../testing/downloads';
import { openApp, phoneWith, type OpenApp } from '../testing/openApp';
import { withStorageSteps } from '../testing/storageSteps';
import { openUsed, signIn } from '../testing/usedPhone';
import { playerCommandStartBook } from '../playback/creators';

const track = ({ shop }: OpenApp, bookId: number, fileId: number) =>
  shop.rule('', { match: { path: `/File/${fileId}`, query: `bookId=${bookId}` }, hold: true });

const isLoading = (app: OpenApp, bookId: number, fileId: number) => () =>
  app.state.downloader.bookId === bookId && app.state.downloader.fileId === fileId;

/** What lies on the phone of the listener: sounds, covers, exports and track lists. */
const belongings = ({ phone }: OpenApp) =>
  phone.test.files
    .all()
    .filter((address) => /\.mp3$|\/Images\/.|\/Bookmarks\/.|\/book\d+\.json$/.test(address));
const sounds = (app: OpenApp) => belongings(app).filter((address) => address.endsWith('.mp3'));
const ofBook = (app: OpenApp, id: number) =>
  belongings(app).filter(
    (address) =>
      address.includes(`/${id}/`) || address.endsWith(`/${id}.jpg`) || address.endsWith(`/book${id}.json`),
  );

async function synchronized(app: OpenApp) {
  await app.do(synchronize());
  await until(app, () => !app.state.library.merging);
  await app.advance(1000);
}

test('A book that the store withdraws while it loads leaves nothing, until it is listed again', async () => {
  const app = await openSignedIn();
  await until(app, () => !app.state.library.downloadingMissingImages);
  const held = await track(app, 13, 3);
  await app.do(downloaderCommandStartBook(13), downloaderCommandStartBook(9));
  await until(app, isLoading(app, 13, 3));
  expect(ofBook(app, 13)).toHaveLength(5);

  const inLibrary = 'accounts/mara@quellmoor.test/books/13';
  await app.shop.control('DELETE', inLibrary);
  await synchronized(app);
  await until(app, () => !app.state.downloader.downloading);
  await held();
  await app.advance(1000);
  expect(ofBook(app, 13)).toEqual([]);
  expect(app.file('library.json')).toMatchObject({ removedBooks: [] });
  expect((await tracksOnPhone(app)).stored).toHaveLength(3);

  await app.shop.control('PUT', inLibrary, {});
  await synchronized(app);
  await app.do(downloaderCommandStartBook(13, 12));
  await until(app, () => !app.state.downloader.downloading);
  const back = ofBook(app, 13);
  expect(back).toHaveLength(3);
  await synchronized(app);
  await synchronized(app);
  expect(ofBook(app, 13)).toEqual(back);
});

test.each([
  ['is on the phone', 1, ['2/2', '2/3', '2/4']],
  ['is arriving', 3, ['2/1', '2/2', '2/4']],
])('Of a book that stays only the withdrawn track goes, one that %s', async (_, withdrawn, left) => {
  const app = await openSignedIn();
  const held = await track(app, 2, 3);
  await app.do(downloaderCommandStartBook(2));
  await until(app, isLoading(app, 2, 3));
  await app.shop.control('PATCH', `books/2/tracks/${withdrawn}`, { withdrawn: true });
  await synchronized(app);
  await held();
  await until(app, () => !app.state.downloader.downloading);
  await app.do(downloaderCommandStartBook(2));
  await until(app, () => !app.state.downloader.downloading);
  expect(sounds(app)).toEqual(left.map((place) => `file:///persistent/${place}.mp3`));
  const { recorded, stored } = await tracksOnPhone(app);
  expect(stored).toEqual(recorded);
});

/** She hears one book while another and its covers arrive. */
async function openBusy(): Promise<OpenApp & { letGo(): Promise<void> }> {
  const phone = createMemoryPhone();
  const app = await openSignedIn(undefined, phone);
  const track3 = await track(app, 9, 3);
  const covers = await app.shop.rule('', { match: { path: '/media/covers/*' }, hold: true, times: 0 });
  phone.test.media.length('file:///persistent/1/1.mp3', 20);
  phone.test.files.put('file:///persistent/Bookmarks/Kurz vor dem Komma.txt', 'Hier');
  await app.do(downloaderCommandStartBook(1), downloaderCommandStartBook(9));
  await until(app, isLoading(app, 9, 3));
  await app.do(playerCommandStartBook(1, 1, 0));
  expect(app.state.player.playing).toBe(true);
  return Object.assign(app, { letGo: async () => void (await Promise.all([track3(), covers()])) });
}

test('Who signs out while books and covers arrive leaves nothing, whatever still comes', async () => {
  const app = await openBusy();
  const noted = app.phone.test.files.hold('file:///persistent/settings.json');
  await app.do(userLogout());
  expect(app.state.player.playing).toBe(false);
  await app.advance(1000);
  expect(belongings(app).length, 'before the phone knows that she leaves').toBeGreaterThan(20);
  noted();
  await until(app, () => !app.state.user.login);
  expect(belongings(app)).toEqual([]);
  await app.letGo();
  await app.advance(60_000);
  expect(belongings(app)).toEqual([]);
});

test('Who signs out while downloads are being deleted leaves no list of their tracks', async () => {
  const app = await openSignedIn();
  await app.do(downloaderCommandStartBook(2), downloaderCommandStartBook(9));
  await until(app, () => !app.state.downloader.downloading);
  await app.do(libraryCommandDeleteBooks([9, 2]), userLogout());
  await until(app, () => !app.state.user.login);
  await app.advance(1000);
  expect(belongings(app)).toEqual([]);
});

test('A phone that refuses to delete anything signs out all the same, and in again', async () => {
  const app = await openBusy();
  app.phone.test.files.fail('remove', FileErrorCode.NOT_READABLE, 1000);
  await app.do(userLogout());
  await until(app, () => !app.state.user.login);
  expect(app.state.library.books).toEqual([]);
  await app.letGo();
  await app.do(signIn());
  await until(app, () => app.state.library.books.length > 0);
});

test('Lists of tracks that could not be deleted bring no silent books to the next listener', async () => {
  const { files, shop } = await openUsed();
  const { 'book2.json': left, 'migrations.json': migrations } = files();
  const phone = phoneWith({ 'book2.json': left!, 'migrations.json': migrations!, 'books.json': '[]' });
  const app = await openApp({ phone, shop });
  await app.do(signIn());
  await until(app, () => app.state.library.books.length > 0 && !app.state.library.merging);
  expect(app.state.library.books.filter(({ DownloadedLength }) => DownloadedLength)).toEqual([]);
});

/** Signed in with everything, or gone: nothing is left for the next listener, or for the account of that one. */
async function expectWholeOrGone(app: OpenApp, moment: string): Promise<boolean> {
  await app.advance(1000);
  const isHere = Boolean(app.state.user.login);
  expect(sounds(app), moment).toHaveLength(isHere ? 7 : 0);
  if (isHere) return false;
  expect(belongings(app), moment).toEqual([]);
  await app.do(signIn('leer@quellmoor.test'));
  await app.advance(1000);
  const { bookmark, folders, history, kidsMode, message } = app.state;
  const { Fetch, Sync } = (await app.shop.received('/Synchronization')).at(-1)!.body as SyncRequestBody;
  expect(
    {
      seen: [bookmark.bookmarks, folders.folders, message.messages, Object.keys(history.books)],
      pin: kidsMode.pin,
      held: [Fetch.Bookmarks, Fetch.Messages],
      sent: [Sync.Bookmarks, Sync.Messages, Sync.Listen.Listens, Sync.Listen.PlusSeconds],
    },
    moment,
  ).toEqual({ seen: [[], [], [], []], pin: null, held: [[], []], sent: [[], [], [], []] });
  const again = await app.restart();
  await again.advance(1000);
  expect(again.state.user.login, `${moment}, the next listener stays`).toBe('leer@quellmoor.test');
  return true;
}

test('Killed at any moment of signing out, the next start goes on with it', async () => {
  const { files, shop } = await openUsed();
  const used = files();
  let steps = Infinity;
  for (let moment = 1; moment <= steps; moment += 1) {
    const phone = phoneWith(used);
    let taken = -Infinity; // counted once she signs out
    const watched = withStorageSteps(phone, ({ step }) => {
      if (step !== 'write' && step !== 'remove') return;
      taken += 1;
      if (taken === moment) phone.test.restart();
    });
    const killed = await openApp({ phone: watched, shop });
    await killed.advance(1000);
    taken = 0;
    await killed.do(userLogout());
    await killed.advance(1000);
    if (taken < moment) steps = taken;
    await expectWholeOrGone(await openApp({ phone: phone.test.restart(), shop }), `after step ${moment}`);
  }
  expect(steps).toBeGreaterThan(20);
});

test('Killed while one file is slower than the next listener, the next start goes on with it, too', async () => {
  const { files, shop } = await openUsed();
  const used = files();
  const names = Object.keys(used).filter((name) => /^[a-z]+\.json$/.test(name));
  const gone: string[] = [];
  for (const name of names) {
    const phone = phoneWith(used);
    const app = await openApp({ phone, shop });
    await app.advance(1000);
    phone.test.files.hold(`${phone.files.dataDirectory}${name}`);
    await app.do(userLogout());
    await app.advance(1000);
    await app.do(navigateToSection('CATALOG')); // saves the settings once more
    await app.do(signIn('leer@quellmoor.test'));
    await app.advance(1000);
    if (await expectWholeOrGone(await app.restart(), `without ${name}`)) gone.push(name);
  }
  expect(names).toContain('credentials.json');
  expect(gone, 'as soon as the phone knows it').toEqual(names.filter((name) => name !== 'settings.json'));
});

test('Killed before her login is written, the phone holds nothing of hers', async () => {
  const { shop } = await openUsed();
  const app = await openApp({ shop });
  app.phone.test.files.hold('file:///persistent/credentials.json');
  await app.do(signIn());
  await app.advance(1000);
  expect(app.state.bookmark.bookmarks).toHaveLength(1);
  const { bookmark, history, library, message, user } = (await app.restart()).state;
  const found = [bookmark.bookmarks, Object.keys(history.books), library.books, message.messages];
  expect([user.login, ...found]).toEqual(['', [], [], [], []]);
});

test('Who signs in while a start still clears the phone comes in as soon as that is done, and stays', async () => {
  const used = await openUsed();
  await used.do(userLogout());
  await used.advance(1000);
  const phone = phoneWith({
    ...used.files(),
    'settings.json': '{"leaving":"mara@quellmoor.test"}',
    'Images/1.jpg': 'Mara',
  });
  let goOn = () => {};
  const removing = new Promise<void>((resolve) => (goOn = resolve));
  const slow = withStorageSteps(phone, ({ step }) => (step === 'remove' ? removing : undefined));
  const app = await openApp({ phone: slow, shop: used.shop });
  await app.do(signIn());
  await app.advance(1000);
  expect(app.state.user.login).toBe('');
  goOn();
  await app.advance(1000);
  const again = await openApp({ phone: phone.test.restart(), shop: used.shop });
  for (const { state } of [app, again])
    expect([state.user.login, state.library.books.length]).toEqual(['mara@quellmoor.test', 2]);
});

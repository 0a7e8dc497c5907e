import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { FileErrorCode } from '../phone';
import { createMemoryPhone } from '../phone/memory';
import { setTokavelCode } from './account/giftCards';
import type { Dispatchable } from './core/tools';
import { stateFiles } from './core/fileNames';
import { hideModal } from './dialogs/actions';
import { confirmUser } from './dialogs/creators';
import { enterKidsMode, exitKidsMode } from './kids/switching';
import { librarySetState, mergeLibrary } from './library/actions';
import { fetchMessages } from './messages/actions';
import { sendAppDiagnostics, sendAudioDiagnostics, type DiagnosticsReport } from './account/diagnostics';
import { userLogin } from './session/actions';
import { userDeleteRequest, userLogout, userUpdateLogin, userUpdatePassword } from './session/creators';
import { userLoginChange } from './session/requests';
import { synchronize } from './synchronization/actions';
import { aBook } from './testing/books';
import { createShop, openApp, type OpenApp } from './testing/openApp';
import { withStorageSteps } from './testing/storageSteps';
import { openUsed, PASSWORD, PIN, signIn, useApp } from './testing/usedPhone';
import { addBookmark } from './bookmarks/creators';
import {
  attemptExitKidsMode,
  generateKidsModePin,
  handleKidsModeForgotPin,
  setupKidsModePin,
} from './kids/creators';

const CARD = 'KOMMA-2031';
const NEU = 'neu@quellmoor.test';

const lines: string[] = [];
beforeEach(() => {
  lines.length = 0;
  for (const level of ['log', 'warn', 'error', 'info', 'debug'] as const)
    vi.spyOn(console, level).mockImplementation((...args) => void lines.push(args.map(String).join(' ')));
});
afterEach(() => void vi.restoreAllMocks());

test('Neither password, PIN nor gift card stands in a file, a console line or a report', async () => {
  const phone = createMemoryPhone();
  const shop = createShop(phone);
  const reports: string[] = [];
  const { fetch } = shop;
  Object.assign(shop, {
    fetch: (address: string, init: RequestInit) => {
      if (/\/(Error|Diagnostics)/.test(address)) reports.push(String(init.body));
      return fetch(address, init);
    },
  });
  const app = await openApp({ phone, shop });
  await app.do(userUpdateLogin('mara@quellmoor.test'), userUpdatePassword(PASSWORD));
  await useApp(app);
  await app.do(setTokavelCode(CARD));
  const { actionLog } = app.application.tools;
  const report = { actions: actionLog } as unknown as DiagnosticsReport;
  app.errors.errorHttpLogger('a fault', 'app.js', 1, 1, new Error('a fault'));
  await app.do(sendAppDiagnostics(report), sendAudioDiagnostics(report));
  await app.advance(1000);

  expect(reports).toHaveLength(3);
  for (const text of [...reports, ...lines, ...Object.values(app.files())])
    for (const secret of [PASSWORD, btoa(PASSWORD), PIN, CARD]) expect(text).not.toContain(secret);
});

test('A wrong password is told in the form alone', async () => {
  const app = await openApp();
  await app.do(userLogin('mara@quellmoor.test', 'falsch123'));
  const { user, modal } = app.state;
  expect(user).toMatchObject({ login: '', loginWorkflow: { loginFailed: true } });
  expect(modal.currentModal).toBeNull();
});

test('After a change of the address the new one counts, in the file and for the store', async () => {
  const app = await openApp();
  await app.do(signIn(NEU));
  await app.do(userLoginChange('anders@quellmoor.test', PASSWORD));
  await app.shop.rule('/Messages', { status: 401 });
  await app.do(fetchMessages());
  expect(app.state.modal.currentModal).not.toBeNull();
  await app.do(userLogin(app.state.user.login, PASSWORD));
  expect(app.state.modal.currentModal).toBeNull();
  await app.do(fetchMessages());
  expect(app.file('credentials.json')).toMatchObject({ login: 'anders@quellmoor.test' });
  expect((await app.shop.received()).at(-1)).toMatchObject({
    headers: { 'x-ksv-login': 'anders@quellmoor.test' },
    status: 200,
  });
});

test.each([
  ['before the app knows the new one', '/ChangeEmail', {}],
  ['and told so late', '/Messages', { status: 401 }],
])('Refused under her old address %s, nobody is asked for the password', async (_, late, reply) => {
  const app = await openApp();
  await app.do(signIn(NEU), confirmUser());
  const release = await app.shop.rule(late, { hold: true, ...reply });
  const requests = [userLoginChange('anders@quellmoor.test', PASSWORD), fetchMessages()];
  for (const request of late === '/Messages' ? requests.toReversed() : requests) await app.do(request);
  await release();
  await app.do(hideModal());
  await app.advance(1000);
  expect(app.state.user.login).toBe('anders@quellmoor.test');
  expect(app.state.modal.currentModal).toBeNull();
});

test('A refusal that comes after she has signed in anew asks for no password', async () => {
  const app = await openApp();
  await app.do(signIn());
  const release = await app.shop.rule('/Messages', { status: 401, hold: true });
  await app.do(fetchMessages());
  await app.shop.control('PATCH', 'accounts/mara@quellmoor.test', { password: 'neues Wort' });
  await app.do(userLogin('mara@quellmoor.test', 'neues Wort'));
  await release();
  await app.advance(1000);
  expect(app.state.modal.currentModal).toBeNull();
});

test('A child is not asked for the password; who takes the phone back is', async () => {
  const app = await openApp();
  await app.do(signIn(), enterKidsMode());
  await app.shop.rule('/Messages', { status: 401, times: 0 });
  await app.do(fetchMessages());
  await app.do(attemptExitKidsMode());
  await app.do(hideModal());
  await app.advance(1000);
  expect(app.state.modal.currentModal).toBeNull();
  await app.do(exitKidsMode());
  await app.advance(1000);
  expect(app.state.modal.currentModal).toBe('MODAL_AUTHENTICATION_FAILED');
});

test('Who has forgotten the PIN and changed the password is asked for that, and gets the mail', async () => {
  const app = await openApp();
  await app.do(signIn(), setupKidsModePin(PIN), enterKidsMode());
  await app.shop.control('PATCH', 'accounts/mara@quellmoor.test', { password: 'neues Wort' });
  const forget = [attemptExitKidsMode(), handleKidsModeForgotPin(), generateKidsModePin()];
  await app.do(...forget);
  expect(app.state.modal.currentModal).toBe('MODAL_AUTHENTICATION_FAILED');
  await app.do(userLogin('mara@quellmoor.test', 'neues Wort'));
  await app.do(...forget);
  const [mail] = await app.shop.control<readonly { readonly code: string }[]>('GET', 'mail?kind=pin');
  expect(app.state.kidsMode.pin).toBe(mail!.code);
});

test('An account that could not be deleted says so', async () => {
  const app = await openApp();
  await app.do(signIn());
  await app.shop.rule('/Unregister', { status: 500 });
  await app.do(userDeleteRequest());
  await app.advance(500);
  expect(app.state.notification.current).toMatchObject({ translation: 'accountFailureUnknownError' });
  expect(app.state.user.login).toBe('mara@quellmoor.test');
});

/** Nothing of the listener who has left lies on the phone or is shown. */
function expectNothingLeft(app: OpenApp) {
  const files = app.files();
  expect(Object.keys(files).filter((name) => name !== 'NativeAudioDebugLog.txt')).toEqual(
    [...stateFiles].sort(),
  );
  expect(files).toMatchObject({
    'credentials.json': '{"login":"","pass":null,"name":""}',
    'books.json': '[]',
    'bookmarks.json': '[]',
    'messages.json': '[]',
    'kids.json': '{"isActive":false,"pin":null,"isPinSetup":false,"pinSetupAsked":false,"pinRequired":false}',
  });
  expect(Object.values(files).join()).not.toMatch(/mara|hier|zwirn|zoo|"bookId"|confirmed/i);
  expect(app.state.user).not.toHaveProperty('Credits');
  expect(app.state.modal.currentModal).toBeNull();
}

describe.each<[string, () => Dispatchable, number]>([
  ['signs out', userLogout, 0],
  ['deletes the account', userDeleteRequest, 1],
])('A listener who %s while the app synchronizes', (_, leave, unregistered) => {
  test.each([
    ['leaves as soon as the store has answered', 0],
    ['leaves after 30 s when it never answers', 30_000],
  ])('%s', async (_, limit) => {
    const used = await openUsed();
    const { files } = used.phone.test;
    for (const name of ['Images/1.jpg', 'Bookmarks/Aus Holz.txt', 'plus.json.damaged'])
      files.put(`file:///persistent/${name}`, 'Mara');
    const release = await used.shop.rule('/Synchronization', { hold: true });
    const app = await used.restart();
    await app.do(leave());
    expect(app.state.user).toMatchObject({ login: 'mara@quellmoor.test' });
    if (limit) await app.advance(limit - 1);
    expect(app.state.user).toMatchObject({ login: 'mara@quellmoor.test' });
    if (limit) await app.advance(1);
    else await release();
    await app.advance(1000);
    expectNothingLeft(app);
    await release();
    await app.advance(60_000);
    expectNothingLeft(app);
    expect(await app.shop.received('/Unregister')).toHaveLength(unregistered);
  });
});

test('What is answered after the listener has left changes nothing, and the next one finds nothing', async () => {
  const used = await openUsed();
  let goOn = () => {};
  const removing = new Promise<void>((resolve) => (goOn = resolve));
  const phone = withStorageSteps(used.phone.test.restart(), ({ step }) =>
    step === 'remove' ? removing : undefined,
  );
  const app = await openApp({ phone, shop: used.shop });
  const release = await app.shop.rule('/bookmarks', { hold: true });
  await app.do(addBookmark(1, 1, 6, 'Hier auch'), addBookmark(1, 1, 7, 'Und hier'), userLogout());
  await app.advance(1000);
  const last = (await app.shop.received('/Synchronization')).at(-1);
  expect(last).toMatchObject({
    body: { Sync: { Bookmarks: [{ Note: 'Hier auch' }, { Note: 'Und hier' }] } },
  });

  await app.do(synchronize()); // the files are still being removed
  await release();
  await app.advance(1000);
  goOn();
  await app.advance(1000);
  expectNothingLeft(app);

  await app.do(signIn(NEU));
  await app.advance(1000);
  const { bookmark, message, user } = app.state;
  expect(bookmark.bookmarks).toEqual([]);
  expect(JSON.stringify([message, user])).not.toMatch(/mara/i);
  expect(JSON.stringify((await app.shop.received()).at(-1))).not.toMatch(/mara|hier/i);
});

test('What a slow storage has still to write for the listener who leaves is not written', async () => {
  const app = await openUsed();
  const book = (Id: number) => ({ ...aBook(Id, [20, 20, 20, 20]), ResaveFiles: true as const });
  const goOn = app.phone.test.files.hold('file:///persistent/book1.json');
  await app.do(librarySetState({ books: [book(1), book(2), book(3)] }), mergeLibrary(false), userLogout());
  goOn();
  await app.advance(1000);
  expectNothingLeft(app);
});

test('A logout on a full phone outlasts the next start, which finds nothing of hers', async () => {
  const used = await openUsed();
  used.phone.test.files.fail('write', FileErrorCode.NO_SPACE, 1000);
  await used.do(userLogout());
  await used.advance(1000);
  expect(Object.values(used.files()).join()).not.toMatch(/mara|hier|zwirn|zoo|"bookId"/i);
  const next = await used.restart();
  const { bookmark, folders, history, kidsMode, library, user } = next.state;
  expect(user.login).toBe('');
  expect(kidsMode.pin).toBeFalsy();
  expect([bookmark.bookmarks, folders.folders, library.books, Object.keys(history.books)]).toEqual([
    [],
    [],
    [],
    [],
  ]);
});

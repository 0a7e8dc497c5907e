import { expect, test } from 'vitest';
import { hideModal } from '../dialogs/actions';
import { confirmUser } from '../dialogs/creators';
import { librarySortChange } from '../library/actions';
import { playerCommandGoOn, playerCommandPause, playerCommandPlay } from '../playback/actions';
import { synchronize } from '../synchronization/actions';
import { watchNotices } from '../testing/notices';
import type { OpenApp } from '../testing/openApp';
import { openUsed } from '../testing/usedPhone';
import { playerCommandStartBook } from '../playback/creators';

const MINUTE = 60_000;

async function leaveFor(app: OpenApp, minutes: number) {
  app.phone.test.raise('pause');
  await app.advance(minutes * MINUTE);
  app.phone.test.raise('resume');
  await app.advance(0);
}

const asked = async ({ shop }: OpenApp, path: string) => (await shop.received(path)).length;

test('Who comes back finds today above the right books, and what the store has to tell', async () => {
  const app = await openUsed('standard');
  await app.do(librarySortChange('P'), playerCommandStartBook(1, 1, 0));
  const keys = () => app.state.library.groups.map(({ key }) => key);
  const seen = watchNotices(app);
  const before = await asked(app, '/Synchronization');
  expect(keys()).toContain('TODAY');

  await leaveFor(app, 30);
  expect(await asked(app, '/Synchronization')).toBe(before);
  await leaveFor(app, 24 * 60);
  expect(keys()).not.toContain('TODAY');
  await app.advance(1000);
  await leaveFor(app, 30);
  expect(await asked(app, '/Synchronization')).toBe(before + 1);
  expect(seen).toEqual([]);
});

test.each<[string, (app: OpenApp) => unknown]>([
  ['the listener comes back', (app) => leaveFor(app, 1)],
  ['a download is tried anew', (app) => app.do(hideModal(), confirmUser())],
])('An address confirmed by the link in the mail is known when %s', async (_when, happens) => {
  const app = await openUsed('standard');
  const confirm = (Confirmed: boolean) =>
    app.shop.control('PATCH', 'accounts/mara@quellmoor.test', { Confirmed });
  await confirm(false);
  await app.do(synchronize(), confirmUser());
  await app.advance(1000);
  for (const isConfirmed of [false, true]) {
    await confirm(isConfirmed);
    await happens(app);
    await app.advance(1000);
    expect(app.state.user.Confirmed).toBe(isConfirmed);
    expect(app.state.modal.currentModal).toBe(isConfirmed ? null : 'MODAL_USER_CONFIRM');
  }
});

/** The first book rests in the player, while another phone has gone on to its last track. */
async function openBehind(): Promise<OpenApp> {
  const app = await openUsed();
  await app.do(playerCommandStartBook(1, 1, 0));
  await app.advance(9000);
  await app.do(playerCommandPause(), hideModal()); // so short a book is soon asked about
  await app.advance(1000);
  await app.shop.control('POST', 'accounts/mara@quellmoor.test/positions', {
    BookId: 1,
    FileIndex: 3,
    FilePosition: 11,
    Date: new Date(app.phone.clock.now() + 30 * MINUTE).toISOString(),
    Device: app.state.settings.app?.deviceName, // of the same make
  });
  return app;
}

function inPlayer({ state: { modal, player } }: OpenApp): string {
  if (modal.currentModal === 'MODAL_PLAYER_CONTINUE') return 'a question';
  return player.playing ? `book ${player.bookId}, track ${player.fileId}` : 'nothing';
}

test.each<[number, string, (app: OpenApp) => unknown, string]>([
  [10, 'the play button asks', (app) => app.do(playerCommandGoOn()), 'a question'],
  [90, 'the play button asks', (app) => app.do(playerCommandGoOn()), 'a question'],
  [90, 'the lock screen goes on', (app) => app.phone.test.remote('PLAY'), 'book 1, track 1'],
])('When another phone is further on after %i minutes, %s', async (minutes, _who, press, shown) => {
  const app = await openBehind();
  await leaveFor(app, minutes);
  await press(app);
  await app.advance(100);
  expect(inPlayer(app)).toBe(shown);
});

test.each<[string, (app: OpenApp, answer: () => Promise<unknown>) => unknown, string]>([
  ['it is answered in time', (_app, answer) => answer(), 'a question'],
  ['the store keeps silent', (app) => app.advance(2000), 'book 1, track 1'],
  ['the lock screen is quicker', (app) => app.do(playerCommandPlay()), 'book 1, track 1'],
  ['another book was started', (app) => app.do(playerCommandStartBook(2, 1, 0)), 'book 2, track 1'],
])('A tap on play waits for the place, until %s', async (_name, happens, shown) => {
  const app = await openBehind();
  const answers = await Promise.all(
    ['/Player', '/Synchronization'].map((path) => app.shop.rule(path, { hold: true })),
  );
  await leaveFor(app, 90);
  await app.do(playerCommandGoOn());
  await app.advance(500);
  expect(inPlayer(app)).toBe('nothing');
  await happens(app, answers[0]!);
  await app.advance(100);
  expect(inPlayer(app)).toBe(shown);
  await Promise.all(answers.map((answer) => answer()));
  await app.advance(3000);
  expect(inPlayer(app)).toBe(shown);
});

/*
 * Runs the app with two books and moves its time on, to see which dialog stands open when several
 * want to. Those that come by themselves must queue behind an open dialog or menu, while those the
 * listener asks for come at once. Each test starts with a newly opened app, so nothing that waits
 * is carried over. `shown` reads the current dialog from the state, and `closed` hides it and
 * gives the next one a second to appear.
 */
import { beforeEach, expect, test } from 'vitest';
import { kidsModeAskPinSetup } from '../kids/creators';
import { enterKidsMode } from '../kids/switching';
import { playerCommandStartBook } from '../playback/creators';
import { authenticationFailed } from '../server/actions';
import { settingsSetState } from '../settings/actions';
import { aBook, openWithBooks, without } from '../testing/books';
import type { OpenApp } from '../testing/openApp';
import { menuSetIsOpen } from '../sheets/actions';
import { hideModal } from './actions';
import { bookListened, openBookmarks, openTimer } from './creators';

/**
 * Its second track is missing, so playing track 1 from second 95 runs into the gap after 5
 * seconds.
 */
const novel = without(aBook(3, [100, 100]), 2);
const subscribed = aBook(11, [7200, 7200], { IsPlus: true });
let app: OpenApp;

beforeEach(async () => {
  app = await openWithBooks([novel, subscribed]);
});

const shown = () => app.state.modal.currentModal;
const writeNote = () => app.do(openBookmarks([], novel, false));
async function closed() {
  await app.do(hideModal());
  await app.advance(1000);
  return shown();
}

test('what comes by itself waits for the listener who writes a note, one after the other', async () => {
  await app.do(settingsSetState({ usePlusTimer: true }), playerCommandStartBook(11, 1, 0));
  await writeNote();
  const written = app.state.modal.data;
  // 31 minutes are 1860 seconds, well within the first track of 7200: the sound stops because of
  // the timer, not because the track has ended.
  await app.advance(31 * 60_000);
  expect(app.state.player.playing).toBe(false); // what it does to the sound does not wait
  await app.do(authenticationFailed(), bookListened(3));
  // The very same object: none of the three that came meanwhile has touched the note's data.
  expect(app.state.modal.data).toBe(written);

  await app.do(hideModal(), openTimer()); // the one opens the other
  await app.advance(1000);
  // The entries are worked out from left to right, and each `closed()` changes what the next one
  // sees. Three dialogs were waiting behind the timer, so the fourth closing leaves null.
  expect([shown(), await closed(), await closed(), await closed(), await closed()]).toEqual([
    'MODAL_PLAYER_TIMER',
    'MODAL_PLUS_TIMER',
    'MODAL_AUTHENTICATION_FAILED',
    'MODAL_PLAYER_LISTENED',
    null,
  ]);
});

test('a missing track is offered after the dialog, unless something plays again; what is asked for comes at once', async () => {
  for (const playsAgain of [false, true]) {
    // The first round ends with the download dialog open; it has to go before the second begins.
    await app.do(hideModal(), playerCommandStartBook(3, 1, 95));
    await writeNote();
    await app.advance(10_000);
    expect(shown()).toBe('MODAL_PLAYER_BOOKMARK');
    // With another book playing, the offer has lost its reason and lapses instead of opening late.
    if (playsAgain) await app.do(playerCommandStartBook(11, 1, 0));
    expect(await closed()).toBe(playsAgain ? null : 'MODAL_DOWNLOAD_FILE');
  }
  await writeNote();
  // Here the listener starts the missing track directly, so the dialog is there without any time
  // passing.
  await app.do(hideModal(), playerCommandStartBook(3, 2, 0));
  expect(shown()).toBe('MODAL_DOWNLOAD_FILE');
});

test('a track that was missing while a parent was asked about a PIN is not offered to the child', async () => {
  // The track runs out after 5 of the 10 seconds, while the PIN question is still open, so the
  // offer has to wait.
  await app.do(playerCommandStartBook(3, 1, 95), kidsModeAskPinSetup());
  await app.advance(10_000);
  await app.do(hideModal(), enterKidsMode());
  await app.advance(1000);
  expect(shown()).toBe(null);
});

test('a finished book is asked about when the menu has gone, and what was chosen in it', async () => {
  await app.do(menuSetIsOpen(true), bookListened(3));
  await app.advance(1000);
  expect(shown()).toBe(null);
  await app.do(menuSetIsOpen(false));
  // The timer is chosen 300 ms after the menu has closed; it still comes first, and the question
  // about the book follows when it is closed.
  await app.advance(300);
  await app.do(openTimer());
  await app.advance(1000);
  expect([shown(), await closed()]).toEqual(['MODAL_PLAYER_TIMER', 'MODAL_PLAYER_LISTENED']);
});

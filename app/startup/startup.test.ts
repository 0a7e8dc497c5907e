import { expect, test } from 'vitest';
import { addBookmark } from '../bookmarks/creators';
import { hideModal } from '../dialogs/actions';
import { openBookmarks } from '../dialogs/creators';
import { footerTap } from '../frame/footerTaps';
import { enterKidsMode, exitKidsMode } from '../kids/switching';
import { libraryFilterChange, librarySetView } from '../library/actions';
import { navigateToSection } from '../navigation/actions';
import { playerCommandSetRate } from '../playback/actions';
import { playerCommandStartBook } from '../playback/creators';
import { userLogin } from '../session/actions';
import { settingsSetState } from '../settings/actions';
import { synchronize } from '../synchronization/actions';
import { aBook, openWithBooks, withTracks } from '../testing/books';
import { resetApp } from './actions';

const book = aBook(16, [60, 60, 60, 60, 60]);

async function openWithMara() {
  const app = await openWithBooks([book]);
  await app.do(userLogin('mara@quellmoor.test', 'hoeren123'));
  await app.advance(5000);
  return withTracks(app, [book]);
}

test('after five tracks the app asks to be rated, but no child, and takes no open dialog away', async () => {
  const app = await openWithMara();
  for (const { Id } of book.Files!) {
    await app.do(playerCommandStartBook(16, Id, 0));
    await app.advance(1000);
  }
  await app.do(hideModal(), enterKidsMode(), synchronize());
  await app.advance(5000);
  expect(app.state.modal.currentModal).toBe(null);
  await app.do(exitKidsMode(), openBookmarks([], book, false), synchronize());
  await app.advance(5000);
  expect(app.state.modal.currentModal).toBe('MODAL_PLAYER_BOOKMARK');
  await app.do(enterKidsMode(), hideModal());
  await app.advance(1000);
  expect(app.state.modal.currentModal).toBe(null);
  await app.do(exitKidsMode(), openBookmarks([], book, false), synchronize());
  await app.advance(5000);
  await app.do(hideModal());
  await app.advance(1000);
  expect(app.state.modal.currentModal).toBe('MODAL_RATE_APP');
});

test('a reset app is as new, but for the sound that it names rightly and bookmarks the store lacks', async () => {
  const app = await openWithMara();
  await app.do(settingsSetState({ speed: 1.5 }), playerCommandStartBook(16, 1, 0), playerCommandSetRate(1.5));
  const known = app.state.bookmark.bookmarks.length;
  await app.shop.rule('/bookmarks', { status: 500, times: 0 });
  await app.do(addBookmark(16, 1, 5, 'die Stelle mit der Flut'));
  await app.do(resetApp());
  expect(app.state.bookmark.bookmarks.map(({ Note }) => Note)).toEqual(['die Stelle mit der Flut']);
  const sound = app.phone.test.media.created.find(({ playing }) => playing);
  expect([sound?.rate, app.state.settings.user.speed]).toEqual([1, 1]);
  await app.advance(10_000);
  expect(app.state.bookmark.bookmarks).toHaveLength(known + 1);
  expect(app.state.bookmark.bookmarks.every(({ Synced }) => Synced !== false)).toBe(true);
});

test('from the settings of an app that was reset the way leads to the whole library', async () => {
  const app = await openWithMara();
  await app.do(libraryFilterChange('A'), librarySetView('GRID_VIEW'));
  await app.do(navigateToSection('ACCOUNT'), resetApp());
  await app.do(...footerTap('LIBRARY', app.state));
  const { library, navigation } = app.state;
  expect([navigation.section, library.filter.current?.type, library.view]).toEqual([
    'LIBRARY',
    'U',
    'LIST_VIEW',
  ]);
});

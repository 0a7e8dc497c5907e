/*
 * Runs the whole app against a test shop and checks how folders behave when synchronizations,
 * changes, filters and downloads meet. A test signs in, lets the clock advance so that the first
 * folders arrive, then dispatches actions or changes the account from the shop's side. Answers can
 * be held back through `shop.rule`, which makes it possible to fix the order in which rival
 * answers come in. The expectations read the state of the store, not the screen.
 */
import { expect, test } from 'vitest';
import { downloaderCommandStartBook } from '../downloads/actions';
import { libraryFilterChange } from '../library/actions';
import { libraryCommandDeleteBook, librarySetBookListened } from '../library/creators';
import { synchronize } from '../synchronization/actions';
import { openSignedIn, until } from '../testing/downloads';
import { openApp, type OpenApp } from '../testing/openApp';
import { signIn } from '../testing/usedPhone';
import { navigateToSection } from '../navigation/actions';
import { getFolderBooksCountLabelWithFiltered } from './labels';
import { foldersFilterChange, foldersSortChange, foldersUpdateFilterOptionsCount } from './listing';
import { addFolder, deleteFolder, setBookFolders } from './requests';

/**
 * Advancing the clock after signing in lets the library and its folders arrive; without it the
 * tests would look at an empty list.
 */
async function openWithFolders(): Promise<OpenApp> {
  const app = await openApp();
  await app.do(signIn());
  await app.advance(1000);
  return app;
}
const folderOf = ({ state }: OpenApp, name: string) =>
  state.folders.folders.find(({ Name }) => Name === name);
/**
 * The length is in minutes and is worked out on the phone, so it also shows whether the count has
 * been run.
 */
const shown = ({ state }: OpenApp) =>
  state.folders.folders.map(({ Name, BookIds, Length }) => [Name, BookIds, Length]);

test('Folders come with the library, as another device leaves them, and stay without a network', async () => {
  const app = await openWithFolders();
  expect(shown(app)).toEqual([
    ['#Krimi', [3, 4], 2194],
    ['Zoo', [9, 10], 3],
    ['abc', [], 0],
  ]);
  // These changes go to the shop directly, as if made on another device, and the app learns of
  // them only by synchronizing.
  const change = (folder: object) => app.shop.control('POST', 'accounts/mara@quellmoor.test/folders', folder);
  await change({ Uid: 'neu', Name: 'Neu', BookIds: [10, 1] });
  await change({ Uid: folderOf(app, 'Zoo')!.Uid, Name: 'Affen', BookIds: [9] });
  await change({ Uid: folderOf(app, 'abc')!.Uid, Deleted: true });
  await app.do(synchronize());
  await app.advance(1000);
  // The renamed folder moves to the front, since Affen comes before Krimi once the leading sign is
  // passed over. Neu was told as 10, 1 but shows 1, 10, because the books follow the present sort.
  const after = [
    ['Affen', [9], 2],
    ['#Krimi', [3, 4], 2194],
    ['Neu', [1, 10], 2],
  ];
  expect(shown(app)).toEqual(after);

  // Requests are dropped from here on, so what the restarted app shows must come from what the
  // phone has saved.
  await app.shop.rule('*', { apply: false, drop: true, times: 0 });
  expect(shown(await app.restart())).toEqual(after);
});

test('A new folder stands once, and under the present filter with its books', async () => {
  const app = await openWithFolders();
  await app.do(foldersFilterChange('A'));
  // With this answer held back, the synchronization can bring the new folder first; the late
  // answer must then replace it and not add a second one.
  const answer = await app.shop.rule('/Folders', { hold: true });
  await app.do(addFolder('Neu', [1, 8]), synchronize());
  await app.advance(1000);
  await answer();
  await app.advance(1000);
  // Both books stay in the folder and count towards its length, while filter 'A' lets only book 1
  // through.
  expect(app.state.folders.folders.filter(({ Name }) => Name === 'Neu')).toMatchObject([
    { BookIds: [1, 8], FilteredBookIds: [1], Length: 309 },
  ]);
  expect(app.state).toMatchObject({
    notification: { current: { translation: 'folderAddSuccess' } },
    navigation: { subsection: 'FOLDER_DETAIL' },
  });
});

test('The books of a folder are filtered, counted and sorted like the library', async () => {
  const app = await openWithFolders();
  await app.do(foldersFilterChange('S'), foldersSortChange('L'));
  const { Uid } = folderOf(app, 'Zoo')!;
  // The sort reorders `BookIds` itself from 9, 10 to 10, 9, whereas the filter leaves it whole and
  // writes what passes to a list of its own.
  expect(folderOf(app, 'Zoo')).toMatchObject({ BookIds: [10, 9], FilteredBookIds: [10] });
  await app.do(foldersUpdateFilterOptionsCount(Uid));
  const counts = app.state.folders.filter.sections[0]?.options.map(({ type, count }) => `${type}${count}`);
  // The counts concern the folder's two books whatever filter is chosen: 'S' is in force here, yet
  // 'U' still counts both.
  expect(counts).toEqual(['U2', 'L0', 'A2', 'F0', 'D0', 'R0', 'S1', 'P0', 'KIDS0']);
  await app.do(foldersFilterChange('U'));
  // Under 'U' the separate list has to disappear altogether, not merely hold every book.
  expect(folderOf(app, 'Zoo')).not.toHaveProperty('FilteredBookIds');
});

test('A folder of another device can be looked through like the library', async () => {
  const app = await openWithFolders();
  const BookIds = [1, 2, 3, 7, 8, 11, 14];
  await app.shop.control('POST', 'accounts/mara@quellmoor.test/folders', {
    Uid: 'neu',
    Name: 'Neu',
    BookIds,
  });
  await app.do(synchronize());
  await app.advance(1000);
  const order = async (type: 'N' | 'A' | 'R') => {
    await app.do(foldersSortChange(type));
    return folderOf(app, 'Neu')?.BookIds?.join(' ');
  };
  // The same seven books must come out in each order; a sort may neither lose one nor add one.
  expect([await order('N'), await order('A'), await order('R')]).toEqual([
    '7 14 1 3 2 11 8',
    '14 1 3 7 2 11 8',
    '2 1 14 11 7 3 8',
  ]);

  await app.do(foldersUpdateFilterOptionsCount('neu'));
  const counts = app.state.folders.filter.sections[0]?.options.map(({ type, count }) => `${type}${count}`);
  // The listened and the unlistened book counts, 'L1' and 'A6', add up to the seven under 'U'.
  expect(counts).toEqual(['U7', 'L1', 'A6', 'F0', 'D0', 'R1', 'S0', 'P1', 'KIDS0']);

  await app.do(foldersFilterChange('R'));
  const { folders, language } = app.state;
  expect(
    folders.folders.map(({ BookIds, FilteredBookIds }) =>
      getFolderBooksCountLabelWithFiltered(BookIds, FilteredBookIds, language.translations, 'R'),
    ),
  ).toEqual(['0 archivierte von 2', '1 archiviertes von 7', '0 archivierte von 2', '0 archivierte von 0']);
});

test('What the store told before a change does not undo it, not even for a moment', async () => {
  const app = await openWithFolders();
  const uid = folderOf(app, 'Zoo')!.Uid;
  // The synchronization is asked for before the changes but answered after them, so its answer may
  // still describe the old folders.
  const answer = await app.shop.rule('/Synchronization', { hold: true });
  // Book 3 leaves #Krimi for Zoo, because the uids given are all the folders that are to hold it.
  await app.do(synchronize(), setBookFolders(3, [uid]), addFolder('Neu', [1]));
  await app.do(deleteFolder(folderOf(app, 'abc')!.Uid));
  await app.advance(1000);
  const changed = [
    ['#Krimi', [4]],
    ['Neu', [1]],
    ['Zoo', [9, 10, 3]],
  ];
  const books = () => app.state.folders.folders.map(({ Name, BookIds }) => [Name, BookIds]);
  expect(books()).toEqual(changed);

  // Each notification of the store adds the folders as text, and the set keeps the different ones;
  // even a brief return to the old state would leave a second entry.
  const seen = new Set<string>();
  const stop = app.application.store.subscribe(() => seen.add(JSON.stringify(books())));
  await answer();
  await app.advance(1000);
  stop();
  expect([...seen]).toEqual([JSON.stringify(changed)]);
  expect(await app.shop.received('/Synchronization')).toHaveLength(3);
});

test('A folder that is made late does not call the listener back from elsewhere', async () => {
  const app = await openWithFolders();
  const answer = await app.shop.rule('/Folders', { hold: true });
  // The listener moves on to the player while the request is still open. The notice of success
  // must appear all the same, but the new folder's page must not open.
  await app.do(addFolder('Neu', [1]), navigateToSection('PLAYER'));
  await answer();
  await app.advance(0);
  expect(app.state).toMatchObject({
    notification: { current: { translation: 'folderAddSuccess' } },
    navigation: { section: 'PLAYER' },
  });
});

test('What is filtered by downloads or marks follows them, in the library and in its folders', async () => {
  const app = await openSignedIn();
  const listed = () => [
    app.state.library.groups.flatMap(({ items }) => items.map(({ id }) => id)),
    folderOf(app, 'Zoo')?.FilteredBookIds,
  ];
  // Nothing is downloaded yet, so both lists start empty; book 9 then has to enter and leave them
  // without the filter being chosen again.
  await app.do(libraryFilterChange('D'), foldersFilterChange('D'));
  expect(listed()).toEqual([[], []]);
  await app.do(downloaderCommandStartBook(9));
  await until(app, () => !app.state.downloader.downloading);
  expect(listed()).toEqual([[9], [9]]);
  await app.do(libraryCommandDeleteBook(9));
  await until(app, () => !app.state.library.deleting);
  expect(listed()).toEqual([[], []]);

  // Filter 'F' depends on the listened mark, so setting the mark after the filter must bring the
  // book in by itself.
  await app.do(foldersFilterChange('F'), librarySetBookListened(9, true));
  expect(folderOf(app, 'Zoo')?.FilteredBookIds).toEqual([9]);
});

test('A book that the store withdraws counts no longer in the length of its folder', async () => {
  const app = await openWithFolders();
  await app.shop.control('DELETE', 'accounts/mara@quellmoor.test/books/4');
  await app.do(synchronize());
  await app.advance(1000);
  // The folder came to 2194 minutes with both books; without book 4, which made up 1690 of them,
  // 504 remain.
  expect(shown(app)[0]).toEqual(['#Krimi', [3], 504]);
});

import { expect, test } from 'vitest';
import { synchronize } from '../synchronization/actions';
import { openApp, type OpenApp } from '../testing/openApp';
import { signIn } from '../testing/usedPhone';
import { addFolder } from './actions';
import { foldersFilterChange, foldersSortChange, foldersUpdateFilterOptionsCount } from './listing';

async function openWithFolders(): Promise<OpenApp> {
  const app = await openApp();
  await app.do(signIn());
  await app.advance(1000);
  return app;
}
const folderOf = ({ state }: OpenApp, name: string) =>
  state.folders.folders.find(({ Name }) => Name === name);
const shown = ({ state }: OpenApp) =>
  state.folders.folders.map(({ Name, BookIds, Length }) => [Name, BookIds, Length]);

test('Folders come with the library, as another device leaves them, and stay without a network', async () => {
  const app = await openWithFolders();
  expect(shown(app)).toEqual([
    ['#Krimi', [3, 4], 2194],
    ['Zoo', [9, 10], 3],
    ['abc', [], 0],
  ]);
  const change = (folder: object) => app.shop.control('POST', 'accounts/mara@quellmoor.test/folders', folder);
  await change({ Uid: 'neu', Name: 'Neu', BookIds: [10, 1] });
  await change({ Uid: folderOf(app, 'Zoo')!.Uid, Name: 'Affen', BookIds: [9] });
  await change({ Uid: folderOf(app, 'abc')!.Uid, Deleted: true });
  await app.do(synchronize());
  await app.advance(1000);
  const after = [
    ['Affen', [9], 2],
    ['#Krimi', [3, 4], 2194],
    ['Neu', [1, 10], 2],
  ];
  expect(shown(app)).toEqual(after);

  await app.shop.rule('*', { apply: false, drop: true, times: 0 });
  expect(shown(await app.restart())).toEqual(after);
});

test('A new folder stands once, and under the present filter with its books', async () => {
  const app = await openWithFolders();
  await app.do(foldersFilterChange('A'));
  const answer = await app.shop.rule('/Folders', { hold: true });
  await app.do(addFolder('Neu', [1, 8]), synchronize());
  await app.advance(1000);
  await answer();
  await app.advance(1000);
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
  expect(folderOf(app, 'Zoo')).toMatchObject({ BookIds: [10, 9], FilteredBookIds: [10] });
  await app.do(foldersUpdateFilterOptionsCount(Uid));
  const counts = app.state.folders.filter.sections[0]?.options.map(({ type, count }) => `${type}${count}`);
  expect(counts).toEqual(['U2', 'L0', 'A2', 'F0', 'D0', 'R0', 'S1', 'P0', 'KIDS0']);
  await app.do(foldersFilterChange('U'));
  expect(folderOf(app, 'Zoo')).not.toHaveProperty('FilteredBookIds');
});

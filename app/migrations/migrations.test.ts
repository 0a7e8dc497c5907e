import { expect, test } from 'vitest';
import { FileErrorCode } from '../../phone';
import type { MemoryPhone } from '../../phone/controls';
import { createMemoryPhone } from '../../phone/memory';
import { openApp } from '../testing/openApp';
import { prepareSettingsForMigration } from './convert';

const oldFiles = {
  'settings.json': { bookNavigation: 'SECONDS', timerMinutes: 20, timerResetSensitivity: 0 },
  'bookmarks.json': {
    12: { a: { fileId: 5, time: 61.9, note: 'x' }, b: { time: 3 } },
    none: { c: { fileId: 1 } },
  },
  'messages.json': [{ Id: 1, Read: true, $$hashKey: 'object:1' }, { Id: 2 }],
  'history.json': {
    books: { 12: { files: { 5: 1 }, last: { bookId: 12, fileId: 6, position: 9 } }, 13: {} },
  },
  'podcasts.json': [{ Id: 7, Name: 'Funk', IsPodcast: true }],
  'books.json': [
    { i: 12, n: 'Aus Holz', Url: '/12', ac: true, d: false, rl: 40 },
    { i: 13, tl: 90, rl: 30, ll: 60 }, // its tracks are lost
    { i: 14, Files: [{ Id: 1, Size: 9, Length: 8, Downloaded: true, OrderCode: 'z' }] },
  ],
  'book12.json': [
    { i: 5, s: 100, l: 60, d: true },
    { i: 6, s: 50, l: 30 },
  ],
};

const address = (phone: MemoryPhone, name: string) => `${phone.files.dataDirectory}${name}`;

function phoneWith(files: object) {
  const phone = createMemoryPhone();
  for (const [name, content] of Object.entries(files))
    phone.test.files.put(address(phone, name), JSON.stringify(content));
  return phone;
}

test.each<[string, (phone: MemoryPhone) => void]>([
  ['an undisturbed first start', () => {}],
  ['a kill in the middle', (phone) => phone.test.files.hold(address(phone, 'history.json'))],
  [
    'a kill before the steps were noted as done',
    (phone) => phone.test.files.hold(address(phone, 'migrations.json')),
  ],
  ['a full storage', (phone) => phone.test.files.fail('write', FileErrorCode.NO_SPACE, 1000)],
  ['files that cannot be read', (phone) => phone.test.files.fail('read', FileErrorCode.NOT_READABLE, 1000)],
])('What an older version has saved is there after %s', async (_name, disturb) => {
  const phone = phoneWith(oldFiles);
  disturb(phone);
  await openApp({ phone }).catch(() => undefined); // a start that is held up shows nothing
  const again = phone.test.restart();
  const app = await openApp({ phone: again });

  const { bookmark, history, library, message, settings } = app.state;
  expect(settings.user).toMatchObject({ seekType: 'UNDO_REDO', timerResetSensitivity: 2 });
  expect(settings.user).not.toHaveProperty('timerMinutes');
  expect(bookmark.bookmarks).toMatchObject([{ BookId: 12, FileId: 5, Position: 61, Note: 'x' }]);
  expect(message.messages).toMatchObject([{ Id: 1, ReadDate: expect.any(Date), Synced: false }, { Id: 2 }]);
  expect(Object.keys(history.books)).toEqual(['12']);
  expect(library.podcasts).toEqual([{ Id: 7, Name: 'Funk', Type: 'Podcast' }]);
  expect(library.books).toMatchObject([
    {
      Id: 12,
      FileCount: 2,
      TotalLength: 90,
      DownloadedRanges: [{ start: 0, end: 60 }],
      ListenedLength: 50,
      LastListenedFile: 6,
      DownloadedForListen: false,
      ArchivedDate: expect.any(Date),
    },
    { Id: 13, TotalLength: 90, ListenedLength: 60 },
    { Id: 14, FileCount: 1, DownloadedLength: 8 },
  ]);
  expect(app.file('book14.json')).toMatchObject([{ i: 1, l: 8, d: true }]);
});

test.each(['{', '[]', 'null'])(
  'Data in shape are left alone when the list of steps is %s',
  async (content) => {
    const phone = phoneWith({
      'settings.json': { timerResetSensitivity: 2 },
      'books.json': [{ i: 1, ac: true }],
    });
    phone.test.files.put(address(phone, 'migrations.json'), content);
    const { settings, library } = (await openApp({ phone })).state;
    expect(settings.user.timerResetSensitivity).toBe(2);
    expect(library.books).toEqual([{ Id: 1, Archived: true }]);
  },
);

test('The flags of former starts stay when a step is added, and the old podcast files go', async () => {
  const done = { migrateState: true, addFileCountToBooks: true, setListenedAndArchivedDate: true };
  const app = await openApp({ phone: phoneWith({ 'migrations.json': done, 'podcast7.json': [] }) });
  expect(app.file('podcast7.json')).toBeUndefined();
  expect(app.file('migrations.json')).toEqual({
    ...done,
    setLastListenedAndRemoveDownloadProps: true,
    removePodcastJsons: true,
    reloadImages: true,
  });
});

test.each([
  [0, 2],
  [1, 8],
  [2, 15],
  [8, 8],
  [15, 15],
])('The shake sensitivity %i becomes %i, also when the step is taken twice', (old, today) => {
  const once = prepareSettingsForMigration({ timerResetSensitivity: old });
  expect(once.timerResetSensitivity).toBe(today);
  expect(prepareSettingsForMigration(once)).toEqual(once);
});

import type { ScenarioName } from '../../devstore/data/scenarios';
import { createMemoryPhone } from '../../phone/memory';
import { addBookmark } from '../bookmarks/creators';
import { setupKidsModePin } from '../kids/creators';
import { librarySetBookListened } from '../library/creators';
import { markMessageAsRead } from '../messages/creators';
import { userLogin } from '../session/actions';
import { settingsSetValue } from '../settings/actions';
import { aBook, putLibrary } from './books';
import { createShop, openApp, type OpenApp } from './openApp';

export const PASSWORD = 'hoeren123';
export const PIN = '4711';

export const signIn = (login = 'mara@quellmoor.test') => userLogin(login, PASSWORD);

const time = '2031-06-17T20:00:00.000Z';

/** A book of the store with its tracks as the store lists them, all of them on the phone. */
function downloaded(Id: number, Name: string, length: number, sizes: readonly number[]) {
  const { Files = [] } = aBook(
    Id,
    sizes.map(() => length),
  );
  const told = Files.map((file, at) => ({ ...file, Name: `Kapitel ${at + 1}`, Size: sizes[at]! }));
  return aBook(Id, [], { Name, Files: told });
}

/** Mara's phone after some weeks: she is signed in, and each of the saved files holds something of hers. */
export async function openUsed(scenario: ScenarioName = 'small'): Promise<OpenApp> {
  const phone = createMemoryPhone();
  const books = [
    downloaded(1, 'Kurz vor dem Komma', 20, [19_992, 19_992, 19_992]),
    downloaded(2, 'Salz im Getriebe der Sterne', 12, [12_000, 12_000, 12_000, 9_000]),
  ];
  putLibrary(phone, books, {
    'podcasts.json': [{ Id: 7, Name: 'Zwirn und Zwieback' }],
    'folders.json': [{ Uid: 'zoo', Name: 'Zoo', BookIds: [1, 2] }],
    'library.json': {
      removedBooks: [{ id: 99, downloadedFiles: [{ id: 1 }], downloadedImage: false }],
      removedFilesFromBooks: [],
      updateBooksLengths: [2],
    },
    'history.json': {
      version: 3,
      books: { 1: { files: { 1: 1 }, last: { bookId: 1, fileId: 2, position: 7, time } } },
      lastBookId: 1,
    },
    'places.json': [{ bookId: 1, fileId: 2, position: 7, time }],
    'episodes.json': [{ Id: 12002, position: 7.5, ours: [0] }],
    'playback.json': { current: { bookId: 1, fileId: 2, position: 7, time } },
    'listen.json': [{ Uid: 'open', BookId: 1, FileId: 2, StartPosition: 1, Start: time }],
  });
  for (const { LocalPath, Size } of books.flatMap(({ Files = [] }) => Files))
    phone.test.files.put(LocalPath!, '.'.repeat(Size));
  const app = await openApp({ phone, shop: createShop(phone, scenario) });
  await useApp(app);
  return app;
}

/** She signs in and leaves something in many places. */
export async function useApp(app: OpenApp): Promise<void> {
  await app.do(signIn());
  await app.advance(1000);
  await app.do(
    addBookmark(1, 1, 5, 'Hier'),
    setupKidsModePin(PIN),
    settingsSetValue('speed', 1.5),
    markMessageAsRead(1),
    librarySetBookListened(2, true),
  );
  await app.advance(1000);
}

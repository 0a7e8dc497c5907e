import { createMemoryPhone } from '../../phone/memory';
import { addBookmark } from '../bookmarks/actions';
import { setupKidsModePin } from '../kids/actions';
import { librarySetBookListened } from '../library/actions';
import { markMessageAsRead } from '../messages/actions';
import { userLogin } from '../session/actions';
import { settingsSetValue } from '../settings/actions';
import { aBook, putLibrary } from './books';
import { openApp, type OpenApp } from './openApp';

export const PASSWORD = 'hoeren123';
export const PIN = '4711';

export const signIn = (login = 'mara@quellmoor.test') => userLogin(login, PASSWORD);

const time = '2031-06-17T20:00:00.000Z';

/** Mara's phone after some weeks: she is signed in, and each of the saved files holds something of hers. */
export async function openUsed(): Promise<OpenApp> {
  const phone = createMemoryPhone();
  putLibrary(phone, [aBook(1, [20, 20, 20]), aBook(2, [12, 12, 12, 12])], {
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
    'playback.json': { current: { bookId: 1, fileId: 2, position: 7, time } },
    'listen.json': [{ Uid: 'open', BookId: 1, FileId: 2, StartPosition: 1, Start: time }],
  });
  const app = await openApp({ phone });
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

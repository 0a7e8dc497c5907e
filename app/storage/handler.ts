import { commandHandler } from '../core/commands';
import { SETTINGS } from '../core/fileNames';
import type { StoreAccess, Tools } from '../core/tools';
import { librarySetState } from '../library/actions';
import {
  libraryRemovedBooksDeleteBook,
  libraryRemovedBooksUpdateBook,
  libraryRemovedFilesDeleteBook,
  libraryRemovedFilesUpdateBook,
} from '../library/creators';
import { removeBookJson, removeBookJsons } from '../library/files/savedBooks';
import type { RemovedBookRecord, RemovedFilesRecord } from '../library/types';
import { userLogoutSuccess } from '../session/creators';
import {
  removeBookFiles,
  removeBookImage,
  removeBookmarkFiles,
  removeDamagedCopies,
  removeImages,
} from './clearing';

/** One step of a clean-up: its failure is noted and the next step follows. */
async function attempt<T>(failure: string, work: () => Promise<T>): Promise<T | undefined> {
  try {
    return await work();
  } catch (error) {
    console.error(failure, error);
    return undefined;
  }
}

/** Every book has a folder of its own, also one that has left the library or whose tracks cannot be read. */
async function removeDownloads(tools: Tools): Promise<void> {
  const folders = (await tools.disk.listEntries()).filter(
    ({ isFolder, name }) => isFolder && /^\d+$/.test(name),
  );
  await Promise.all(folders.map(({ name }) => removeBookFiles(Number(name), [], tools)));
}

/** Each call deletes the downloads of one more book; false once there is none left. */
function createRoomMaker({ getState }: StoreAccess, tools: Tools): () => Promise<boolean> {
  const books = getState().library.books.filter(({ DownloadedLength }) => DownloadedLength);
  return async () => {
    const book = books.shift();
    if (!book) return false;
    // the list goes first: after a kill it would call tracks downloaded that have no sound
    if (await removeBookJson(book.Id, tools)) await removeBookFiles(book.Id, [], tools);
    return true;
  };
}

/** Tracks of a kept book that the store no longer lists. */
async function removeFilesOfBook(
  { bookId, downloadedFiles }: RemovedFilesRecord,
  { dispatch }: StoreAccess,
  tools: Tools,
): Promise<void> {
  const isGone = await removeBookFiles(bookId, downloadedFiles, tools);
  const remaining = downloadedFiles.filter((file) => !isGone(file));
  dispatch(
    remaining.length
      ? libraryRemovedFilesUpdateBook(bookId, remaining)
      : libraryRemovedFilesDeleteBook(bookId),
  );
}

/** A book that the store no longer lists; what is done is noted step by step, the rest is tried again later. */
async function removeBook(
  book: RemovedBookRecord,
  { dispatch, getState }: StoreAccess,
  tools: Tools,
): Promise<void> {
  const { id, downloadedFiles, downloadedImage } = book;
  const step = async (
    flag: 'removedFiles' | 'removedImage' | 'removedJson',
    what: string,
    needed: boolean,
    remove: () => Promise<boolean>,
  ) => {
    if (!needed || book[flag]) return true;
    if (!getState().library.removedBooks.some((entry) => entry.id === id)) return false; // it has come back
    const done = await attempt(`Failed to remove ${what} from removed book: ${id}`, remove);
    if (done) dispatch(libraryRemovedBooksUpdateBook(id, { [flag]: true }));
    return Boolean(done);
  };
  const files = await step('removedFiles', 'mp3 files', downloadedFiles.length > 0, async () =>
    downloadedFiles.every(await removeBookFiles(id, [], tools)),
  );
  const image = await step('removedImage', 'image', downloadedImage, () => removeBookImage(id, tools));
  const json = await step('removedJson', 'book json', true, () => removeBookJson(id, tools));
  if (files && image && json) dispatch(libraryRemovedBooksDeleteBook(id));
}

export const storageMiddleware = commandHandler('storage', {
  REMOVE_FILES_BEFORE_LOGOUT: async (_payload, store, tools) => {
    await Promise.resolve(); // until the saves of this logout have been asked for
    // nothing else goes before the phone knows that the listener leaves: a start after a kill then ends the logout
    await tools.saving.insist(SETTINGS, createRoomMaker(store, tools));
    await attempt('Failed to remove mp3 book files before logout', () => removeDownloads(tools));
    // no cover follows the removed ones
    store.dispatch(
      librarySetState({ downloadMissingImagesQueue: [], downloadMissingPodcastImagesQueue: [] }),
    );
    await attempt('Failed to remove images before logout', () => removeImages(tools));
    await attempt('Failed to remove book jsons before logout', () => removeBookJsons(tools));
    await attempt('Failed to remove damaged copies before logout', () => removeDamagedCopies(tools));
    await attempt('Failed to remove bookmark files before logout', () => removeBookmarkFiles(tools));
    store.dispatch(userLogoutSuccess());
  },

  DELETE_REMOVED_BOOKS_FILES: async ({ removedBooks, removedFilesFromBooks }, store, tools) => {
    // an entry may have been finished, or its book may have come back, before its turn comes
    const { getState } = store;
    for (const { bookId } of removedFilesFromBooks) {
      const entry = getState().library.removedFilesFromBooks.find((now) => now.bookId === bookId);
      if (entry)
        await attempt(`Failed to remove mp3 files from book: ${bookId}`, () =>
          removeFilesOfBook(entry, store, tools),
        );
    }
    for (const { id } of removedBooks) {
      const entry = getState().library.removedBooks.find((now) => now.id === id);
      if (entry) await removeBook(entry, store, tools);
    }
  },
});

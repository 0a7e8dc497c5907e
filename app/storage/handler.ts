import { commandHandler } from '../core/commands';
import type { StoreAccess, Tools } from '../core/tools';
import {
  libraryRemovedBooksDeleteBook,
  libraryRemovedBooksUpdateBook,
  libraryRemovedFilesDeleteBook,
  libraryRemovedFilesUpdateBook,
} from '../library/actions';
import { loadBookFiles, removeBookJson, removeBookJsons } from '../library/files';
import type { BookRecord, RemovedBookRecord, RemovedFilesRecord } from '../library/types';
import { userLogoutSuccess } from '../session/actions';
import {
  removeBookFiles,
  removeBookImage,
  removeBookmarkFiles,
  removeBooksFiles,
  removeDamagedCopies,
  removeImages,
} from './removal';

/** One step of a clean-up: its failure is noted and the next step follows. */
async function attempt<T>(failure: string, work: () => Promise<T>): Promise<T | undefined> {
  try {
    return await work();
  } catch (error) {
    console.error(failure, error);
    return undefined;
  }
}

async function removeDownloads({ dispatch, getState }: StoreAccess, tools: Tools): Promise<void> {
  const { books, removedBooks } = getState().library;
  await attempt('Failed to remove mp3 book files before logout', async () => {
    const downloaded: BookRecord[] = [];
    for (const book of books)
      if (book.DownloadedLength)
        downloaded.push({ ...book, Files: book.Files ?? (await loadBookFiles(book.Id, tools)) });
    await removeBooksFiles(downloaded, tools);
  });
  for (const { id, downloadedFiles, removedFiles } of removedBooks) {
    if (!downloadedFiles || removedFiles) continue;
    await attempt(`Failed to remove mp3 files from removed book before logout: ${id}`, async () => {
      if ((await removeBookFiles(id, [], tools)).length)
        dispatch(libraryRemovedBooksUpdateBook(id, { removedFiles: true }));
    });
  }
}

/** Tracks of a kept book that the store no longer lists. */
async function removeFilesOfBook(
  { bookId, downloadedFiles }: RemovedFilesRecord,
  { dispatch }: StoreAccess,
  tools: Tools,
): Promise<void> {
  const gone = await removeBookFiles(bookId, downloadedFiles, tools);
  const remaining = downloadedFiles.filter(({ id }) => !gone.includes(id));
  dispatch(
    remaining.length
      ? libraryRemovedFilesUpdateBook(bookId, remaining)
      : libraryRemovedFilesDeleteBook(bookId),
  );
}

/** A book that the store no longer lists; what is done is noted step by step, the rest is tried again later. */
async function removeBook(book: RemovedBookRecord, { dispatch }: StoreAccess, tools: Tools): Promise<void> {
  const { id, downloadedFiles, downloadedImage } = book;
  const step = async (
    flag: 'removedFiles' | 'removedImage' | 'removedJson',
    what: string,
    needed: boolean,
    remove: () => Promise<boolean>,
  ) => {
    if (!needed || book[flag]) return true;
    const done = await attempt(`Failed to remove ${what} from removed book: ${id}`, remove);
    if (done) dispatch(libraryRemovedBooksUpdateBook(id, { [flag]: true }));
    return Boolean(done);
  };
  const files = await step('removedFiles', 'mp3 files', downloadedFiles.length > 0, async () => {
    const gone = await removeBookFiles(id, [], tools);
    return downloadedFiles.every((file) => gone.includes(file.id));
  });
  const image = await step('removedImage', 'image', downloadedImage, () => removeBookImage(id, tools));
  const json = await step('removedJson', 'book json', true, () => removeBookJson(id, tools));
  if (files && image && json) dispatch(libraryRemovedBooksDeleteBook(id));
}

export const storageMiddleware = commandHandler('storage', {
  REMOVE_FILES_BEFORE_LOGOUT: async (_payload, store, tools) => {
    await removeDownloads(store, tools);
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

import type { CommandTable } from '../core/commands';
import type { StoreAccess, Tools } from '../core/tools';
import { downloaderCommandStopBook } from '../downloads/actions';
import { librarySetState } from '../library/actions';
import {
  libraryDeleteBookFiles,
  libraryDeleteQueueAddBook,
  libraryDeleteQueueRemoveBook,
  libraryUpdateBookProgress,
  libraryCommandDeleteNextFile,
  libraryCommandLoadBookFiles,
  libraryCommandDeleteBook,
} from '../library/creators';
import { tracksWritten } from '../library/files/savedBooks';
import { findBook } from '../library/queries';
import { createQueueRun } from '../library/files/queueRun';
import { findTrack, notOnPhone, setOnPhone } from '../library/files/tracks';
import { playerCommandStop } from '../playback/actions';
import type { FileRecord } from '../server/types';

/** Whether the track takes no more space; what cannot be deleted stays downloaded. */
async function removeTrack(bookId: number, track: FileRecord, tools: Tools): Promise<boolean> {
  try {
    const root = await tools.disk.getLocalRootDirectory();
    const found = await findTrack(bookId, track, root, [], tools);
    await found?.file.remove();
    return true;
  } catch (error) {
    console.log(`Failed to delete file ${track.Id} of book ${bookId}`, error);
    return false;
  }
}

async function deleteNext(store: StoreAccess, tools: Tools): Promise<void> {
  const { dispatch, getState } = store;
  const entry = getState().library.deleteQueue[0]!;
  const { bookId, fromFileId, toFileId } = entry;
  const files = findBook(getState().library, bookId)?.Files;
  const track = files?.find(({ Id, Downloaded }) => Downloaded && Id >= fromFileId && Id <= toFileId);
  if (!track) {
    dispatch(libraryDeleteQueueRemoveBook(bookId));
    if (files?.length) dispatch(libraryUpdateBookProgress(bookId));
    dispatch(libraryDeleteBookFiles(bookId));
    return;
  }
  // the list goes first: a track that it calls downloaded without a file would stay silent for good
  setOnPhone(store, bookId, track.Id, notOnPhone);
  await tracksWritten(bookId, tools);
  if (await removeTrack(bookId, track, tools)) return;
  setOnPhone(store, bookId, track.Id, { Downloaded: true, LocalPath: track.LocalPath });
  if (getState().library.deleteQueue[0] === entry)
    dispatch(libraryDeleteQueueAddBook(bookId, track.Id + 1, toFileId));
}

/** Deletes the downloads of books, one track after another. */
export function createDeletionCommands(): CommandTable {
  const run = createQueueRun(({ deleteQueue }) => deleteQueue.length > 0, deleteNext);
  return {
    LIBRARY_COMMAND_DELETE_BOOK: ({ bookId, fromFileId, toFileId }, store) => {
      const { dispatch, getState } = store;
      const { downloader, library, player } = getState();
      const book = findBook(library, bookId);
      if (!book) return;
      if (!book.Files) {
        const again = () => libraryCommandDeleteBook(bookId, fromFileId, toFileId);
        dispatch(libraryCommandLoadBookFiles(bookId, again));
        return;
      }
      const [first, last] = [book.Files[0], book.Files.at(-1)];
      if (!first || !last) return;
      const [from, to] = [fromFileId || first.Id, toFileId || last.Id];
      const { playing, fileId } = player;
      dispatch(libraryDeleteQueueAddBook(bookId, from, to));
      if (downloader.bookId === bookId || downloader.bookQueue.some((entry) => entry.bookId === bookId))
        dispatch(downloaderCommandStopBook(bookId));
      if (playing && player.bookId === bookId && fileId && fileId >= from && fileId <= to)
        dispatch(playerCommandStop(false));
      if (library.deleting) return;
      dispatch(librarySetState({ deleting: true }));
      dispatch(libraryCommandDeleteNextFile());
    },
    LIBRARY_COMMAND_DELETE_BOOKS: ({ bookIds }, { dispatch }) => {
      for (const bookId of bookIds) dispatch(libraryCommandDeleteBook(bookId));
    },
    LIBRARY_COMMAND_DELETE_FILE: ({ bookId, fileId }, { dispatch }) =>
      dispatch(libraryCommandDeleteBook(bookId, fileId, fileId)),
    LIBRARY_COMMAND_DELETE_FILE_UP_TO: ({ bookId, toFileId }, { dispatch }) =>
      dispatch(libraryCommandDeleteBook(bookId, 1, toFileId)),
    LIBRARY_COMMAND_DELETE_NEXT_FILE: (_payload, store, tools) =>
      run(store, tools, () => store.dispatch(librarySetState({ deleting: false }))),
  };
}

/*
 * Compares the tracks of queued books with the files in storage and corrects their download marks.
 * The commands put books in the rescan queue and start one run, which looks at a single track per
 * step and moves the front entry on to the next id. When a book has no track left, it leaves the
 * queue and its counts are renewed. The `rescanning` flag tells later requests that a run is
 * already going, so they only add to the queue.
 */
import type { StoredFolder } from '../../../phone';
import type { CommandTable } from '../../core/commands';
import { getEntryLocalPath } from '../../core/paths';
import type { StoreAccess, Tools } from '../../core/tools';
import type { FileRecord } from '../../server/types';
import { libraryCommandRescanBook, libraryDeleteBooksFiles, librarySetState } from '../actions';
import {
  libraryRescanLibraryFailure,
  libraryRescanLibraryStart,
  libraryRescanLibrarySuccess,
  libraryRescanQueueAddBook,
  libraryRescanQueueRemoveBook,
  libraryUpdateBookDownloadedInfo,
  libraryUpdateBookDownloadRanges,
  libraryUpdateBooksLengthsAddBook,
  libraryCommandLoadBookFiles,
  libraryCommandScanNextFile,
  librarySetBookState,
  appFailedToLoadRemoveBook,
} from '../creators';
import { findBook } from '../queries';
import { createQueueRun } from './queueRun';
import { tracksWritten } from './savedBooks';
import { findTrack, notOnPhone, setOnPhone, type FoundTrack } from './tracks';

/** What the storage says of a track; nothing when that cannot be found out or is known already. */
async function lookFor(
  bookId: number,
  track: FileRecord,
  root: StoredFolder,
  { getState }: StoreAccess,
  tools: Tools,
): Promise<Partial<FileRecord> | null> {
  const { settings } = getState();
  let found: FoundTrack | null;
  let size = 0;
  // A storage error gives null, so a mark is not lost just because the file could not be looked
  // at.
  try {
    found = await findTrack(bookId, track, root, settings.user.storages, tools);
    // The size matters only for a track not yet marked; one already marked is merely looked for.
    if (found && !track.Downloaded) ({ size } = await found.file.open());
  } catch {
    return null;
  }
  if (!found) return track.Downloaded ? notOnPhone : null;
  // A file of another size doesn't count as downloaded: with Size 500 and 320 on the phone, the
  // track stays unmarked.
  if (track.Downloaded || size !== track.Size) return null;
  return {
    Downloaded: true,
    LocalPath: getEntryLocalPath(settings, found.file),
    IsOnSdCard: found.isOnCard,
  };
}

async function scanNext(store: StoreAccess, tools: Tools): Promise<void> {
  const { dispatch, getState } = store;
  const { bookId, fromFileId } = getState().library.rescanQueue[0]!;
  const { Files: files, DownloadCutOff } = findBook(getState().library, bookId) ?? {};
  // Ids may have gaps: with tracks 1, 2 and 5, the step after 2 asks for 3 and gets 5. This needs
  // Files in ascending order of Id, or tracks would be passed over. A book that has left the
  // library yields no track and is dropped from the queue.
  const track = files?.find(({ Id }) => Id >= fromFileId);
  if (!track) {
    dispatch(libraryRescanQueueRemoveBook(bookId));
    if (!files?.length) return;
    // a kill may have kept the tracks and lost what was counted of them
    dispatch(libraryUpdateBookDownloadedInfo(bookId));
    dispatch(libraryUpdateBookDownloadRanges(bookId));
    dispatch(libraryUpdateBooksLengthsAddBook(bookId));
    if (getState().app.failedToLoadBookIds.includes(bookId)) dispatch(appFailedToLoadRemoveBook(bookId));
    if (!DownloadCutOff) return;
    await tracksWritten(bookId, tools); // until then a kill would lose what was found
    dispatch(librarySetBookState(bookId, { DownloadCutOff: undefined }));
    return;
  }
  const root = await tools.disk.getLocalRootDirectory(); // without it the scan has failed
  // The comparison below is by object identity, so any replaced record counts as changed. The
  // queue entry then stays as it is, and the next step starts from the same id.
  const change = await lookFor(bookId, track, root, store, tools);
  // a track that was downloaded or deleted meanwhile is looked for again
  if (findBook(getState().library, bookId)?.Files?.find(({ Id }) => Id === track.Id) !== track) return;
  if (change) setOnPhone(store, bookId, track.Id, change);
  // Re-adding keeps the book's place at the front and only raises its starting id.
  dispatch(libraryRescanQueueAddBook(bookId, track.Id + 1));
}

/** Brings what counts as downloaded into line with what lies in the storage, one track after another. */
export function createRescanCommands(): CommandTable {
  const run = createQueueRun(({ rescanQueue }) => rescanQueue.length > 0, scanNext);
  return {
    LIBRARY_COMMAND_RESCAN_BOOK: ({ bookId, hideNotification }, store) => {
      const { dispatch, getState } = store;
      const { library, app } = getState();
      const book = findBook(library, bookId);
      if (!book) return;
      if (!book.Files) {
        // Without track records there is no first id to queue, so the load is requested along with
        // a creator for this same command.
        const again = () => libraryCommandRescanBook(bookId, hideNotification);
        dispatch(libraryCommandLoadBookFiles(bookId, again));
        return;
      }
      const [first] = book.Files;
      if (!first) {
        if (app.failedToLoadBookIds.includes(bookId)) dispatch(appFailedToLoadRemoveBook(bookId));
        return;
      }
      dispatch(libraryRescanQueueAddBook(bookId, first.Id));
      // `library` was read before the book was queued; the run in progress will reach the new
      // entry.
      if (library.rescanning) return; // and its notices stay as they are
      dispatch(librarySetState({ rescanning: true, hideNotification: Boolean(hideNotification) }));
      dispatch(libraryCommandScanNextFile());
    },

    LIBRARY_COMMAND_RESCAN_LIBRARY: (_payload, { dispatch, getState }) => {
      const { books, rescanning, hideNotification } = getState().library;
      // A book already in the queue keeps its place but starts over from its first track. Books
      // whose tracks are not loaded, or that have none, are left out.
      for (const { Id, Files } of books) if (Files?.[0]) dispatch(libraryRescanQueueAddBook(Id, Files[0].Id));
      // A quiet scan doesn't stop here: its notices are turned on and the start is announced, but
      // no second run is begun.
      if (rescanning && !hideNotification) return;
      // from now on the listener waits for it
      if (hideNotification) dispatch(librarySetState({ hideNotification: false }));
      dispatch(libraryRescanLibraryStart());
      if (!rescanning) dispatch(libraryCommandScanNextFile());
    },

    LIBRARY_COMMAND_SCAN_NEXT_FILE: async (_payload, store, tools) => {
      const { dispatch, getState } = store;
      try {
        // a logout has ended the scan as well
        await run(
          store,
          tools,
          () => getState().library.rescanning && dispatch(libraryRescanLibrarySuccess()),
        );
      } catch {
        // Still at the front of the queue, this is the book at which the scan broke off.
        const bookId = getState().library.rescanQueue[0]?.bookId;
        dispatch(libraryRescanLibraryFailure());
        if (bookId !== undefined) dispatch(appFailedToLoadRemoveBook(bookId));
      }
      // Reached after a failure as well as after a finished run.
      dispatch(libraryDeleteBooksFiles());
    },
  };
}

import type { Action } from '../core/actions';
import { inPortions } from '../core/breath';
import { BOOKS, PODCASTS } from '../core/fileNames';
import { prepare } from '../core/remembered';
import type { RootState } from '../core/state';
import type { StoreAccess, Tools } from '../core/tools';
import { libraryCommandRescanBook, mergedLibraryWritten } from '../library/actions';
import { bookToJson } from '../library/books/toJson';
import { getBooksAndFilesSaveData, getPodcastsSaveData } from '../library/files/savedBooks';
import type { BookRecord } from '../library/types';
import { saves } from './saves';
import { createSparingSave } from './sparingSave';

type Selection = (book: BookRecord, payload: never) => boolean;

const isItsBook = (book: BookRecord, { bookId }: { bookId: number }) => book.Id === bookId;

/** Which books also get their track list written, for the actions that write the book list. */
const actionToSaveBookFiles: Readonly<Record<string, Selection>> = {
  MERGE_LIBRARY: (book) => Boolean(book.ResaveFiles),
  LIBRARY_SET_FILE_STATE: isItsBook,
  LIBRARY_SET_FILES_LISTENED: isItsBook,
};

/** Bytes a second that the list of books may take on average for changes that can wait. */
const FOR_ARRIVALS = 20_000;
const FOR_LISTENING = 1000; // after a kill the history tells the rest

/** What changes once for each cover or track that comes, and with every second or track of listening. */
const patientProps: Readonly<Record<string, number>> = {
  ImagePath: FOR_ARRIVALS,
  ImageLocalPath: FOR_ARRIVALS,
  Color: FOR_ARRIVALS, // never saved
  LastDownloadedFiles: FOR_ARRIVALS, // never saved
  RemainingLength: FOR_LISTENING,
  LastListenedFile: FOR_LISTENING,
} satisfies { [K in keyof BookRecord]?: number };

const marksTracksHeard = (action: Action): boolean =>
  action.type === 'LIBRARY_SET_FILES_LISTENED' ||
  (action.type === 'LIBRARY_SET_FILE_STATE' && Object.keys(action.payload.state).join() === 'Listened');

/** How patiently the list of books may wait for a change; nothing: it is written at once. */
function getPatience(action: Action, { downloader }: RootState): number | undefined {
  if (marksTracksHeard(action)) return FOR_LISTENING;
  if (action.type === 'LIBRARY_SET_FILE_STATE' || action.type === 'LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO') {
    const { bookId } = action.payload;
    // the list on disk says which books load: after a kill the next start counts what has come of them
    return downloader.bookQueue.some((entry) => entry.bookId === bookId) ? FOR_ARRIVALS : undefined;
  }
  if (action.type !== 'LIBRARY_SET_BOOK_STATE') return undefined;
  const rates = Object.keys(action.payload.state).map((prop) => patientProps[prop] ?? Infinity);
  const fastest = Math.max(...rates);
  return fastest < Infinity ? fastest : undefined;
}

/** Whether a stretch of listening has ended and the next track does not simply follow. */
const endsListening = (action: Action, { player }: RootState): boolean =>
  action.type === 'PLAYER_ADD_CURRENT_LISTEN_DATA_END' && !(action.payload.trackEnd && player.playing);

/** The state after an action that has changed it. */
export interface Save {
  readonly action?: Action; // none: what has waited is written
  readonly state: RootState;
  readonly snapshot: number;
}

/** Writes the lists of books, of their tracks and of podcasts. That of books is long, so it waits where it can. */
export function createLibraryFiles({ dispatch, getState }: StoreAccess, { phone, saving, fail }: Tools) {
  const booksSave = createSparingSave(phone.clock, () => {
    saveBookAndPodcastData(BOOKS, { state: getState(), snapshot: saving.nextSnapshot() }).catch(fail);
  });
  phone.events.on('pause', booksSave.now);

  async function saveBookAndPodcastData(
    list: typeof BOOKS | typeof PODCASTS,
    { action, state, snapshot }: Save,
  ): Promise<void> {
    const writesBooks = !action || getPatience(action, state) === undefined;
    // what still runs while a listener leaves brings back none of the lists that are being removed
    const select = (!state.user.leaving && action && actionToSaveBookFiles[action.type]) || (() => false);
    const items =
      list === BOOKS
        ? getBooksAndFilesSaveData(state.library.books, writesBooks, select, action?.payload as never)
        : getPodcastsSaveData(state.library.podcasts, true);
    const written: number[] = []; // books whose tracks are on disk
    for (const { file, bookId, text } of items) {
      const content = file === BOOKS ? () => booksSave.counted(text()) : text;
      const isWritten = await saving.save(file, content, snapshot).catch(fail);
      if (bookId === undefined) continue;
      if (isWritten) written.push(bookId);
      if (
        state.app.failedToLoadBookIds.includes(bookId) &&
        !state.library.rescanQueue.some((entry) => entry.bookId === bookId)
      )
        dispatch(libraryCommandRescanBook(bookId, true));
    }
    if (action?.type !== 'MERGE_LIBRARY' || list !== BOOKS) return;
    dispatch(mergedLibraryWritten(written));
    // ahead of the next write of the whole list
    inPortions(getState().library.books, 200, phone.clock, (book) => prepare(bookToJson, book))
      // it holds what was just noted of these tracks: the next start need not read them all
      .then(() => written.length && booksSave.later(Infinity))
      .catch(fail);
  }

  return {
    saveBookAndPodcastData,
    /** Sets when the list of books is written, if not with this action. */
    plan(action: Action): void {
      const patience = getPatience(action, getState());
      if (patience) booksSave.later(patience);
      else if (endsListening(action, getState())) booksSave.now();
      else if (saves[action.type]?.includes(BOOKS)) booksSave.replaced();
    },
  };
}

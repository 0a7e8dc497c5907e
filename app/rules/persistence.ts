import type { Action } from '../core/actions';
import { inPortions } from '../core/breath';
import { BOOKS, PODCASTS, SETTINGS, type StateFile } from '../core/fileNames';
import { prepare } from '../core/remembered';
import type { RootState } from '../core/state';
import type { Handler, StoreAccess, Tools } from '../core/tools';
import { libraryCommandRescanBook, mergedLibraryWritten } from '../library/actions';
import { bookToJson } from '../library/books/toJson';
import {
  getBooksAndFilesSaveData,
  getIdFromFileName,
  getPodcastsSaveData,
} from '../library/files/savedBooks';
import type { BookRecord } from '../library/types';
import { createChangeOfListener } from './changeOfListener';
import { fileToStateFunction } from './savedState';
import { saves } from './saves';
import { createSparingSave, type SparingSave } from './sparingSave';

/** Every book's track list. */
const trackLists = /^book\d+\.json$/;

type Selection = (book: BookRecord, payload: never) => boolean;

/** Which books also get their track list written, for the actions that write the book list. */
const actionToSaveBookFiles: Readonly<Record<string, Selection>> = {
  MERGE_LIBRARY: (book) => Boolean(book.ResaveFiles),
  LIBRARY_SET_FILE_STATE: (book, { bookId }: { bookId: number }) => book.Id === bookId,
};

/** Bytes a second that the list of books may take on average for changes that can wait. */
const FOR_COVERS = 20_000;
const FOR_LISTENING = 1000; // after a kill the history tells the rest

/** What changes once for each cover, and with every second or track of listening. */
const patientProps: Readonly<Record<string, number>> = {
  ImagePath: FOR_COVERS,
  ImageLocalPath: FOR_COVERS,
  Color: FOR_COVERS, // never saved
  RemainingLength: FOR_LISTENING,
  LastListenedFile: FOR_LISTENING,
} satisfies { [K in keyof BookRecord]?: number };

/** How patiently the list of books may wait for a change; nothing: it is written at once. */
function getPatience(action: Action): number | undefined {
  if (action.type === 'LIBRARY_SET_FILE_STATE')
    return Object.keys(action.payload.state).join() === 'Listened' ? FOR_LISTENING : undefined;
  if (action.type !== 'LIBRARY_SET_BOOK_STATE') return undefined;
  const rates = Object.keys(action.payload.state).map((prop) => patientProps[prop] ?? Infinity);
  const fastest = Math.max(...rates);
  return fastest < Infinity ? fastest : undefined;
}

/** Whether a stretch of listening has ended and the next track does not simply follow. */
const endsListening = (action: Action, { player }: RootState): boolean =>
  action.type === 'PLAYER_ADD_CURRENT_LISTEN_DATA_END' && !(action.payload.trackEnd && player.playing);

interface Save {
  readonly action?: Action; // none: only what has waited is written
  readonly state: RootState;
  readonly snapshot: number;
  readonly onlyTracks?: boolean; // the list of books waits
}

async function saveBookAndPodcastData(
  file: typeof BOOKS | typeof PODCASTS,
  { action, state, snapshot, onlyTracks = false }: Save,
  { dispatch, getState }: StoreAccess,
  { phone, saving, fail }: Tools,
  booksSave: SparingSave,
): Promise<void> {
  // what still runs while a listener leaves brings back none of the lists that are being removed
  const select = (!state.user.leaving && action && actionToSaveBookFiles[action.type]) || (() => false);
  const items =
    file === BOOKS
      ? getBooksAndFilesSaveData(state.library.books, !onlyTracks, select, action?.payload as never)
      : getPodcastsSaveData(state.library.podcasts, true);
  const written: number[] = []; // books whose tracks are on disk
  for (const item of items) {
    const text = item.file === BOOKS ? () => booksSave.counted(item.text()) : item.text;
    const bookId = trackLists.test(item.file) ? getIdFromFileName(item.file) : null;
    const isWritten = await saving.save(item.file, text, snapshot).catch(fail);
    if (isWritten && bookId !== null) written.push(bookId);
    if (
      bookId !== null &&
      state.app.failedToLoadBookIds.includes(bookId) &&
      !state.library.rescanQueue.some((entry) => entry.bookId === bookId)
    )
      dispatch(libraryCommandRescanBook(bookId, true));
  }
  if (action?.type !== 'MERGE_LIBRARY' || file !== BOOKS) return;
  dispatch(mergedLibraryWritten(written));
  // ahead of the next write of the whole list
  inPortions(getState().library.books, 200, phone.clock, (book) => prepare(bookToJson, book))
    // it holds what was just noted of these tracks: the next start need not read them all
    .then(() => written.length && booksSave.later(Infinity))
    .catch(fail);
}

/** The only writer of the saved state: after an action and all that follows it, its files are written anew. */
export const persistenceMiddleware: Handler = (store, tools) => {
  const booksSave = createSparingSave(tools.phone.clock, () => {
    const save = { state: store.getState(), snapshot: tools.saving.nextSnapshot() };
    saveBookAndPodcastData(BOOKS, save, store, tools, booksSave).catch(tools.fail);
  });
  tools.phone.events.on('pause', booksSave.now);
  const change = createChangeOfListener(store, tools);

  async function saveAll(save: Save, files: readonly StateFile[]): Promise<void> {
    // after a kill whoever signs in next must find nothing of hers
    const entering = change.entering();
    if (entering && !save.state.user.leaving) await entering;
    for (const file of files) {
      if (file === BOOKS || file === PODCASTS) {
        await saveBookAndPodcastData(file, save, store, tools, booksSave);
        continue;
      }
      const data = fileToStateFunction[file]?.(save.state);
      if (data === undefined) continue;
      tools.saving.save(file, () => JSON.stringify(data), save.snapshot).catch(tools.fail);
      // nothing of hers goes before the phone knows that she leaves
      if (file === SETTINGS && save.state.user.leaving) await tools.saving.settled(file);
    }
  }

  return (next) => (action) => {
    const taken = action as Action;
    if (change.holdsBack(taken)) return;
    next(action);
    if (endsListening(taken, store.getState())) booksSave.now();
    const files = saves[taken.type];
    if (!files) return;
    const { saving, fail } = tools;
    change.beforeSaves(taken);
    const patience = getPatience(taken);
    if (patience) booksSave.later(patience);
    else if (files.includes(BOOKS)) booksSave.replaced();
    if (taken.type === 'LIBRARY_SET_BOOK_STATE' && patience) return;
    const save = { action: taken, state: store.getState(), snapshot: saving.nextSnapshot() };
    const saved = saveAll({ ...save, onlyTracks: patience !== undefined }, files).catch(fail);
    change.duringSaves(taken, files, saved);
  };
};

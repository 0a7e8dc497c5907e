import type { Action } from '../core/actions';
import { BOOKS, PODCASTS, type StateFile } from '../core/fileNames';
import type { RootState } from '../core/state';
import type { Handler, StoreAccess, Tools } from '../core/tools';
import { libraryCommandRescanBook, libraryDeleteBooksFiles, librarySetState } from '../library/actions';
import { getBooksAndFilesSaveData, getIdFromFileName, getPodcastsSaveData } from '../library/files';
import type { BookRecord } from '../library/types';
import { fileToStateFunction } from './savedState';
import { saves } from './saves';
import { createSparingSave, type SparingSave } from './sparingSave';

/** Every book's track list. */
const trackLists = /^book\d+\.json$/;
const bookLists = /^(book\d+|books|podcasts)\.json$/;

type Selection = (book: BookRecord, payload: never) => boolean;

/** Which books also get their track list written, for the actions that write the book list. */
const actionToSaveBookFiles: Readonly<Record<string, Selection>> = {
  MERGE_LIBRARY: (book) => Boolean(book.ResaveFiles),
  LIBRARY_SET_FILE_STATE: (book, { bookId }: { bookId: number }) => book.Id === bookId,
};

/** What changes with every second of listening, or once for each cover, may reach the list of books later. */
const patientProps: ReadonlySet<string> = new Set<keyof BookRecord>([
  'RemainingLength',
  'ImagePath',
  'ImageLocalPath',
  'Color', // never saved
]);
const mayWait = (action: Action): boolean =>
  action.type === 'LIBRARY_SET_BOOK_STATE' &&
  Object.keys(action.payload.state).every((prop) => patientProps.has(prop));

interface Save {
  readonly action?: Action; // none: only what has waited is written
  readonly state: RootState;
  readonly snapshot: number;
}

async function saveBookAndPodcastData(
  file: typeof BOOKS | typeof PODCASTS,
  { action, state, snapshot }: Save,
  { dispatch }: StoreAccess,
  { saving, fail }: Tools,
  booksSave: SparingSave,
): Promise<void> {
  const select = (action && actionToSaveBookFiles[action.type]) ?? (() => false);
  const items =
    file === BOOKS
      ? getBooksAndFilesSaveData(state.library.books, true, select, action?.payload as never)
      : getPodcastsSaveData(state.library.podcasts, true);
  const merging = action?.type === 'MERGE_LIBRARY';
  if (merging) dispatch(librarySetState({ merging: false }));

  for (const item of items) {
    const text = item.file === BOOKS ? () => booksSave.counted(item.text()) : item.text;
    await saving.save(item.file, text, snapshot).catch(fail);
    const bookId = trackLists.test(item.file) ? getIdFromFileName(item.file) : null;
    if (
      bookId !== null &&
      state.app.failedToLoadBookIds.includes(bookId) &&
      !state.library.rescanQueue.some((entry) => entry.bookId === bookId)
    )
      dispatch(libraryCommandRescanBook(bookId, true));
  }
  if (merging && file === BOOKS) dispatch(libraryDeleteBooksFiles());
}

/** The only writer of the saved state: after an action and all that follows it, its files are written anew. */
export const persistenceMiddleware: Handler = (store, tools) => {
  const booksSave = createSparingSave(tools.phone.clock, () => {
    const save = { state: store.getState(), snapshot: tools.saving.nextSnapshot() };
    saveBookAndPodcastData(BOOKS, save, store, tools, booksSave).catch(tools.fail);
  });
  tools.phone.events.on('pause', booksSave.now);

  async function saveAll(save: Save, files: readonly StateFile[]): Promise<void> {
    for (const file of files) {
      if (file === BOOKS || file === PODCASTS) {
        await saveBookAndPodcastData(file, save, store, tools, booksSave);
        continue;
      }
      const data = fileToStateFunction[file]?.(save.state);
      if (data === undefined) continue;
      tools.saving.save(file, () => JSON.stringify(data), save.snapshot).catch(tools.fail);
    }
  }

  return (next) => (action) => {
    next(action);
    const taken = action as Action;
    if (taken.type === 'PLAYER_ADD_CURRENT_LISTEN_DATA_END') booksSave.now();
    const files = saves[taken.type];
    if (!files) return;
    const { saving, fail } = tools;
    if (taken.type === 'USER_PRE_LOGOUT_COMPLETED' || taken.type === 'USER_LOGOUT_SUCCESS') {
      // what still waits belongs to the listener who leaves
      saving.drop(bookLists);
      saving.release();
    }
    if (mayWait(taken)) return booksSave.later();
    if (files.includes(BOOKS)) booksSave.replaced();
    saveAll({ action: taken, state: store.getState(), snapshot: saving.nextSnapshot() }, files).catch(fail);
  };
};

import { slice } from '../core/slice';
import { BOOKS } from '../core/fileNames';

/** What the start has found, and whether the app is in the background. Never saved. */
export interface AppState {
  readonly failedToLoad: Readonly<Record<string, string>>;
  readonly failedToLoadBookIds: readonly number[]; // their track lists wait for a rescan
  readonly booksJsonIsEmpty: boolean; // the store is then asked for the tracks of archived books too
  readonly inBackground: boolean;
}

declare module '../core/state' {
  interface RootState {
    readonly app: AppState;
  }
}

export const app = slice<AppState>(
  { failedToLoad: {}, failedToLoadBookIds: [], booksJsonIsEmpty: false, inBackground: false },
  {
    APP_STARTED: (state, { payload: { failedToLoad, books } }) => ({
      ...state,
      failedToLoad,
      booksJsonIsEmpty: !books.length || BOOKS in failedToLoad,
    }),
    APP_FAILED_TO_LOAD_ADD_BOOK: (state, { payload: { bookId } }) => ({
      ...state,
      failedToLoadBookIds: [...state.failedToLoadBookIds, bookId],
    }),
    APP_FAILED_TO_LOAD_REMOVE_BOOK: (state, { payload: { bookId } }) => ({
      ...state,
      failedToLoadBookIds: state.failedToLoadBookIds.filter((id) => id !== bookId),
    }),
    APP_SET_IN_BACKGROUND: (state, { payload: { isInBackground } }) => ({
      ...state,
      inBackground: isInBackground,
    }),
    APP_SET_BOOKS_JSON_EMPTY: (state, { payload: { isEmpty } }) => ({ ...state, booksJsonIsEmpty: isEmpty }),
    // the next account begins without a book list
    USER_LOGOUT_SUCCESS: (state) => ({ ...state, booksJsonIsEmpty: true }),
  },
);

import { slice } from '../core/slice';
import { parseDate } from '../words/dates';
import { mapEntries } from './queries';
import type { HistoryBookEntry, HistoryLastPosition, HistoryRecord } from './types';

const initial: HistoryRecord = { version: 3, books: {} };

export const parseHistoryDate = (history: Partial<HistoryRecord> | undefined): Partial<HistoryRecord> =>
  history?.books
    ? {
        ...history,
        books: mapEntries(history.books, (entry) =>
          entry.last?.time
            ? { ...entry, last: { ...entry.last, time: parseDate(entry.last.time) as Date } }
            : entry,
        ),
      }
    : { version: 3 };

const changeBook = (
  history: HistoryRecord,
  bookId: number,
  change: (entry: HistoryBookEntry) => HistoryBookEntry,
): HistoryRecord => ({
  ...history,
  books: { ...history.books, [bookId]: change(history.books[bookId] ?? { files: {} }) },
});

const heard = (fileIds: readonly number[]): HistoryBookEntry['files'] =>
  Object.fromEntries(fileIds.map((fileId) => [fileId, true]));

const nextOrder = ({ order = 0 }: HistoryRecord) => order + 1;

/** Tracks that were heard once stay heard. */
const withHeard = (history: HistoryRecord, bookId: number, fileIds: readonly number[]): HistoryRecord =>
  changeBook(history, bookId, (entry) => ({ ...entry, files: { ...entry.files, ...heard(fileIds) } }));

/** The book becomes the one heard last. */
function stoppedAt(history: HistoryRecord, place: HistoryLastPosition, fileIds: readonly number[] = []) {
  const { bookId } = place;
  const order = nextOrder(history);
  const last = { ...place, order };
  return {
    ...changeBook(history, bookId, ({ files }) => ({ files: { ...files, ...heard(fileIds) }, last })),
    lastBookId: bookId,
    order,
  };
}

export const history = slice<HistoryRecord>(initial, {
  APP_STARTED: (history, { payload }) => ({ ...history, ...parseHistoryDate(payload.history) }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,
  LIBRARY_SET_FILE_STATE: (history, { payload: { bookId, fileId, state } }) =>
    state.Listened ? withHeard(history, bookId, [fileId]) : history,
  LIBRARY_SET_FILES_LISTENED: (history, { payload: { bookId, fileIds, listened } }) =>
    listened ? withHeard(history, bookId, fileIds) : history,
  HISTORY_SET_LAST_POSITION: (history, { payload }, time) => stoppedAt(history, { ...payload, time }),
  HISTORY_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: (history, { payload }) => {
    const { bookId, fileId, position, time, listenedFileIds } = payload;
    return bookId && fileId
      ? stoppedAt(history, { bookId, fileId, position, time }, listenedFileIds)
      : history;
  },
  HISTORY_RESET_HISTORY_FROM_BOOKS_POSITIONS: (history, { payload: { resetHistory } }) => ({
    ...history,
    ...resetHistory,
    order: nextOrder(history),
  }),
});

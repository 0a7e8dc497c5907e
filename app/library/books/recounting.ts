import type { CommandTable } from '../../core/commands';
import { historyResetHistoryFromBooksPositions } from '../../history/actions';
import type { HistoryBookEntry, HistoryLastPosition, HistoryRecord } from '../../history/types';
import {
  librarySetBooksLengths,
  librarySetBookState,
  librarySetFilesListened,
  libraryUpdateBookDownloadedForListen,
} from '../creators';
import { findBook, findLastBookId } from '../queries';
import type { BookPositionRecord, BookRecord } from '../types';
import { calculateDownloadRanges, downloadedAhead, isBookDownloadedForListen } from './lengths';

/** Seconds from the place where the book was heard last to its end. */
function remainingLength(
  { Files = [], TotalLength = 0 }: BookRecord,
  last: HistoryLastPosition | undefined,
): number {
  if (!last) return TotalLength;
  const track = Files.find(({ Id }) => Id === last.fileId);
  if (track) return Math.max(0, Math.round((track.RemainingLength ?? 0) - last.position));
  // the track is no longer part of the book: what was heard ends with the one before it
  if (last.fileId > (Files.at(-1)?.Id ?? 0)) return 0;
  const before = Files.findLast(({ Id }) => Id < last.fileId);
  return before ? (before.RemainingLength ?? 0) - before.Length : TotalLength;
}

/** Bytes behind the last downloaded track. */
function remainingSize({ Files = [], TotalSize }: BookRecord): number | undefined {
  const { RemainingSize, Size } = Files.findLast(({ Downloaded }) => Downloaded) ?? {};
  return RemainingSize && Size ? RemainingSize - Size : TotalSize;
}

export function lengthsFromHistory(
  book: BookRecord,
  last: HistoryLastPosition | undefined,
): Partial<BookRecord> {
  const RemainingLength = remainingLength(book, last);
  const ListenedLength = (book.TotalLength ?? 0) - RemainingLength;
  const DownloadedRanges = book.DownloadedRanges?.length
    ? book.DownloadedRanges
    : calculateDownloadRanges(book.Files);
  return {
    DownloadedRanges,
    RemainingLength,
    ListenedLength,
    RemainingDownloadedLength: downloadedAhead(DownloadedRanges, ListenedLength),
    RemainingSize: remainingSize(book),
    DownloadedForListen: isBookDownloadedForListen(book),
  };
}

/** The history as the store knows it; what this phone has heard since stays. */
export function historyFromPositions(
  positions: readonly BookPositionRecord[],
  { books }: HistoryRecord,
): HistoryRecord {
  const merged: Record<string, HistoryBookEntry> = { ...books };
  for (const { BookId, FileIndex, FilePosition, Date: time = new Date(0) } of positions) {
    const known = books[BookId];
    if (known?.last && known.last.time > time) continue;
    const last = { bookId: BookId, fileId: FileIndex, position: FilePosition, time };
    merged[BookId] = { files: known?.files ?? {}, last };
  }
  const places = Object.values(merged).flatMap(({ last }) =>
    last
      ? [{ BookId: last.bookId, FileIndex: last.fileId, FilePosition: last.position, Date: last.time }]
      : [],
  );
  return { version: 3, books: merged, lastBookId: findLastBookId(places) ?? undefined };
}

/** Brings what is counted once into line with the tracks and the history. */
export const recountCommands: CommandTable = {
  LIBRARY_COMMAND_UPDATE_BOOKS_LENGTHS: (_payload, { dispatch, getState }) => {
    const { library, history } = getState();
    const awaited = new Set(library.updateBooksLengths);
    if (!awaited.size) return;
    const lengths = new Map<number, Partial<BookRecord>>();
    for (const book of library.books)
      if (awaited.has(book.Id) && book.Files?.length)
        lengths.set(book.Id, lengthsFromHistory(book, history.books[book.Id]?.last));
    dispatch(librarySetBooksLengths(lengths));
  },

  LIBRARY_COMMAND_RESET_HISTORY_FROM_BOOKS_POSITIONS: (_payload, { dispatch, getState }) => {
    const { library, history } = getState();
    if (library.booksPosition.length)
      dispatch(historyResetHistoryFromBooksPositions(historyFromPositions(library.booksPosition, history)));
  },

  LIBRARY_COMMAND_RESET_BOOKS_DOWNLOADED_FOR_LISTEN: (_payload, { dispatch, getState }) => {
    const { library, history } = getState();
    for (const { Id } of library.books) {
      const fileId = history.books[Id]?.last?.fileId;
      if (!fileId) continue;
      dispatch(librarySetBookState(Id, { LastListenedFile: fileId }));
      dispatch(libraryUpdateBookDownloadedForListen(Id));
    }
  },

  LIBRARY_COMMAND_UPDATE_FILES_LISTENED: ({ bookId, listened }, { dispatch, getState }) => {
    const fileIds = findBook(getState().library, bookId)?.Files?.map(({ Id }) => Id);
    if (fileIds?.length) dispatch(librarySetFilesListened(bookId, fileIds, listened));
  },
};

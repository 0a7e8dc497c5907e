import type { Action } from '../../core/actions';
import { getObjectWithoutProperties } from '../../core/records';
import type { Cases } from '../../core/slice';
import { splitInfo } from '../../words/strings';
import type { BookFlagAnswer, BookRecord, LibraryState, PodcastRecord } from '../types';
import { change, changeBook, changeBooks, withFields } from './changes';
import {
  calculateDownloadRanges,
  downloadedAhead,
  downloadedSums,
  isBookDownloadedForListen,
  listenedLength,
  updateBookProgress,
} from './lengths';
import { getRecentDownloadProgress } from './rowProgress';

const withoutRequest = (book: BookRecord): BookRecord =>
  book.DownloadRequested || book.DownloadFromFile
    ? { ...book, DownloadRequested: null, DownloadFromFile: null }
    : book;
/** No track is on its way when the app starts. */
const withoutArrivingTracks = (library: LibraryState): LibraryState => ({
  ...library,
  ...changeBooks(library, (book) =>
    book.DownloadedRanges?.some(({ current }) => current)
      ? { ...book, DownloadedRanges: book.DownloadedRanges.filter(({ current }) => !current) }
      : book,
  ),
});
/** The app was ended while these books loaded. */
const withCutOffDownloads = (library: LibraryState): LibraryState => ({
  ...library,
  ...changeBooks(library, (book) => (book.DownloadRequested ? { ...book, DownloadCutOff: true } : book)),
});
const withoutRequests = (library: LibraryState): LibraryState => ({
  ...library,
  ...changeBooks(library, withoutRequest),
});

const confirmed = (
  library: LibraryState,
  { Id, Set, Synced }: BookFlagAnswer,
  mark: (set: boolean) => Partial<BookRecord>,
): LibraryState => (Synced ? changeBook(library, Id, () => mark(Set)) : library);

const withoutImage = <T extends BookRecord | PodcastRecord>(record: T): T =>
  record.ImagePath === undefined ? record : (getObjectWithoutProperties(record, ['ImagePath']) as T);

/** A mark that the listener has set: the store's next answer may not know of it. */
const withNew = (ids: readonly number[], id: number): readonly number[] =>
  ids.includes(id) ? ids : [...ids, id];

const inWishlist = (
  library: LibraryState,
  { payload: { Id, InWishlist } }: Action<'ADD_TO_WISHLIST_SUCCESS' | 'REMOVE_FROM_WISHLIST_SUCCESS'>,
) => changeBook(library, Id, () => ({ InWishlist }));

export const bookCases: Cases<LibraryState> = {
  PLAYER_BOOK_LISTENED_SUCCESS: (library, { payload: { Book } }) =>
    Book
      ? changeBook(library, Book.Id, () => ({
          HasUserReview: Boolean(Book.HasUserReview),
          UserOverallRating: Book.UserOverallRating,
          UserPerformanceRating: Book.UserPerformanceRating,
          UserStoryRating: Book.UserStoryRating,
        }))
      : library,
  FETCH_BOOK_SUCCESS: (library, { payload }) =>
    changeBook(library, payload.Id, () => ({
      Annotation: splitInfo(payload.Info),
      UserOverallRating: payload.UserOverallRating,
      UserPerformanceRating: payload.UserPerformanceRating,
      UserStoryRating: payload.UserStoryRating,
      HasUserReview: payload.HasUserReview,
      InWishlist: payload.InWishlist,
      Purchased: payload.Purchased,
      ForPlus: payload.ForPlus,
    })),
  MOBILE_PURCHASE_DONE: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, () => ({ Purchased: true })),
  EXCHANGE_FOR_CREDIT_SUCCESS: (library, { payload: { Success }, meta }) =>
    Success ? changeBook(library, meta?.body?.bookId, () => ({ Purchased: true })) : library,
  ADD_TO_WISHLIST_SUCCESS: inWishlist,
  REMOVE_FROM_WISHLIST_SUCCESS: inWishlist,
  LIBRARY_SET_BOOK_STATE: (library, { payload: { bookId, state } }) =>
    changeBook(library, bookId, () => state),
  LIBRARY_BOOK_FILES_LOST: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, () => ({ ToldTracks: undefined })), // so the next merge looks at them again
  LIBRARY_SET_FILE_STATE: (library, { payload: { bookId, fileId, state } }) =>
    changeBook(library, bookId, ({ Files }) =>
      Files
        ? {
            Files: change(
              Files,
              ({ Id }) => Id === fileId,
              (file) => ({ ...file, ...state }),
            ),
          }
        : {},
    ),
  LIBRARY_SET_FILES_LISTENED: (library, { payload: { bookId, fileIds, listened } }) => {
    const marked = new Set(fileIds);
    return changeBook(library, bookId, ({ Files }) => ({
      Files: Files?.map((file) => (marked.has(file.Id) ? { ...file, Listened: listened } : file)),
    }));
  },
  LIBRARY_SET_BOOKS_LENGTHS: (library, { payload: { lengths } }) => ({
    ...library,
    ...changeBooks(library, (book) => withFields(book, lengths.get(book.Id) ?? {})),
    updateBooksLengths: [],
  }),
  LIBRARY_UPDATE_BOOK_LISTENED_LENGTH: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, (book) => ({ ListenedLength: listenedLength(book) })),
  LIBRARY_UPDATE_BOOK_REMAINING_DOWNLOADED_LENGTH: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, ({ DownloadedRanges, ListenedLength }) => ({
      RemainingDownloadedLength: downloadedAhead(DownloadedRanges, ListenedLength),
    })),
  LIBRARY_UPDATE_BOOK_DOWNLOAD_RANGES: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, ({ Files }) => ({ DownloadedRanges: calculateDownloadRanges(Files) })),
  LIBRARY_UPDATE_BOOK_DOWNLOADED_INFO: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, (book) => ({
      ...downloadedSums(book),
      DownloadedForListen: isBookDownloadedForListen(book),
      ...(book.LastDownloadedFiles && { DownloadProgress: getRecentDownloadProgress(book) }),
    })),
  LIBRARY_UPDATE_BOOK_DOWNLOADED_FOR_LISTEN: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, (book) => ({ DownloadedForListen: isBookDownloadedForListen(book) })),
  LIBRARY_UPDATE_BOOK_PROGRESS: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, updateBookProgress),
  DOWNLOADER_QUEUE_EMPTY: withoutRequests,
  LIBRARY_RESET_BOOK_DOWNLOAD_STATE: (library) =>
    withoutRequests(withCutOffDownloads(withoutArrivingTracks(library))),
  ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: (library, { payload: { Success }, meta }) =>
    Success ? changeBook(library, meta?.body?.BookId, () => ({ IsPlus: true })) : library,
  REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: (library, { payload: { Success }, meta }) =>
    Success
      ? {
          ...changeBook(library, meta?.body?.BookId, () => ({ RemovedFromLibrary: true })),
          expected: library.expected.filter(
            ({ bookId, as }) => as !== 'PLUS' || bookId !== meta?.body?.BookId,
          ),
        }
      : library,
  TRIGGER_IMAGE_RELOAD: (library) => ({
    ...library,
    ...changeBooks(library, withoutImage),
    podcasts: library.podcasts.map((podcast) => withoutImage(podcast)),
  }),

  LIBRARY_DELETE_BOOK_FILES: (library, { payload: { bookId } }) =>
    changeBook(library, bookId, () => ({ Files: undefined })),
  LIBRARY_DELETE_BOOKS_FILES: (library, { payload: { bookIds } }) => {
    const released = new Set(bookIds);
    return {
      ...library,
      ...changeBooks(library, (book) =>
        withFields(book, { Files: released.has(book.Id) ? undefined : book.Files, ResaveFiles: undefined }),
      ),
    };
  },
  LIBRARY_SAVE_FILES_TO_BOOK: (library, { payload: { bookId, files } }) =>
    changeBook(library, bookId, () => ({ Files: files })),
  LIBRARY_SAVE_FILES_TO_BOOKS: (library, { payload: { bookIdsWithFiles } }) => ({
    ...library,
    ...changeBooks(library, (book) => withFields(book, { Files: bookIdsWithFiles[book.Id] })),
  }),

  LIBRARY_SET_BOOK_ARCHIVED: (library, { payload: { bookId, archived } }, now) => ({
    ...changeBook(library, bookId, () => ({ Archived: archived, ArchivedDate: now })),
    archivedSinceSync: withNew(library.archivedSinceSync, bookId),
    syncingArchived: { bookId, archived, archivedDate: now },
  }),
  LIBRARY_SET_BOOK_LISTENED: (library, { payload: { bookId, listened } }, now) => ({
    ...changeBook(library, bookId, () => ({ Listened: listened, ListenedDate: now })),
    listenedSinceSync: withNew(library.listenedSinceSync, bookId),
    syncingListened: { bookId, listened, listenedDate: now },
  }),
  LIBRARY_SYNC_BOOK_ARCHIVED_SUCCESS: (library, { payload }) =>
    confirmed(library, payload, (Archived) => ({ Archived, ArchivedDate: null })),
  LIBRARY_SYNC_BOOK_LISTENED_SUCCESS: (library, { payload }) =>
    confirmed(library, payload, (Listened) => ({ Listened, ListenedDate: null })),
};

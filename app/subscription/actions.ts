import { action, request } from '../core/actions';
import { aRecord } from '../core/reading';
import type { PeriodId, PlusContext } from './types';

export interface BookAnswer {
  readonly Success: boolean;
}

declare module '../core/actions' {
  interface Actions {
    ADD_PLUS_BOOK_TO_LIBRARY_START: undefined;
    ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: BookAnswer;
    ADD_PLUS_BOOK_TO_LIBRARY_FAILURE: Failure;
    REMOVE_PLUS_BOOK_FROM_LIBRARY_START: undefined;
    REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: BookAnswer;
    REMOVE_PLUS_BOOK_FROM_LIBRARY_FAILURE: Failure;
    ADD_LISTENED_SECONDS: { readonly startPosition: number; readonly stopPosition: number };
    RESET_LISTENED_SECONDS: {
      readonly listenedSecondsId: PeriodId | null;
      readonly previousListenedSecondsId: PeriodId | null;
      readonly previousListenedSeconds: number;
    };
    PLUS_INFO_RECEIVED: { readonly PeriodId?: PeriodId; readonly Seconds?: number };
    PLUS_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: { readonly update?: PlusContext | null };
  }
  interface RequestBodies {
    ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: { readonly BookId: number };
    REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: { readonly BookId: number };
  }
}

/** Puts a book of the subscription into the library. */
export const addPlusBookToLibrary = (bookId: number) =>
  request('ADD_PLUS_BOOK_TO_LIBRARY', {
    url: '/PlusBook',
    method: 'post',
    body: { BookId: bookId },
    read: aRecord(),
  });

export const removePlusBookFromLibrary = (bookId: number) =>
  request('REMOVE_PLUS_BOOK_FROM_LIBRARY', {
    url: '/PlusBook',
    method: 'delete',
    body: { BookId: bookId },
    read: aRecord(),
  });

export const addListenedSeconds = (startPosition: number, stopPosition: number) =>
  action('ADD_LISTENED_SECONDS', { startPosition, stopPosition });
/** Begins to count another period; the count of the one before is kept until the store has it. */
export const resetListenedSeconds = (
  listenedSecondsId: PeriodId | null,
  previousListenedSecondsId: PeriodId | null,
  previousListenedSeconds: number,
) =>
  action('RESET_LISTENED_SECONDS', { listenedSecondsId, previousListenedSecondsId, previousListenedSeconds });
/** The store's own count, which comes with many of its replies. */
export const plusInfoReceived = (plusInfo: { readonly PeriodId?: PeriodId; readonly Seconds?: number }) =>
  action('PLUS_INFO_RECEIVED', plusInfo);
export const plusUpdateStateFromPlaybackContext = (update?: PlusContext | null) =>
  action('PLUS_UPDATE_STATE_FROM_PLAYBACK_CONTEXT', { update });

import { action } from '../core/actions';
import type { HistoryLastPosition, HistoryRecord } from './types';

declare module '../core/actions' {
  interface Actions {
    HISTORY_SET_LAST_POSITION: Omit<HistoryLastPosition, 'time'>;
    HISTORY_RESET_HISTORY_FROM_BOOKS_POSITIONS: { readonly resetHistory: HistoryRecord };
    HISTORY_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: {
      readonly bookId?: number;
      readonly fileId?: number;
      readonly position: number;
      readonly time: Date;
      readonly listenedFileIds?: readonly number[];
    };
  }
}

export const historySetLastPosition = (bookId: number, fileId: number, position: number) =>
  action('HISTORY_SET_LAST_POSITION', { bookId, fileId, position });
export const historyResetHistoryFromBooksPositions = (resetHistory: HistoryRecord) =>
  action('HISTORY_RESET_HISTORY_FROM_BOOKS_POSITIONS', { resetHistory });
/** Takes over what was heard while the phone played without the app. */
export const historyUpdateStateFromPlaybackContext = (
  bookId: number | undefined,
  fileId: number | undefined,
  position: number,
  time: Date,
  listenedFileIds?: readonly number[],
) =>
  action('HISTORY_UPDATE_STATE_FROM_PLAYBACK_CONTEXT', { bookId, fileId, position, time, listenedFileIds });

import { action } from '../core/actions';
import type { PeriodId, PlusContext } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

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

export const addListenedSeconds = (startPosition: number, stopPosition: number) =>
  action('ADD_LISTENED_SECONDS', { startPosition, stopPosition });

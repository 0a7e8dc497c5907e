import { action } from '../core/actions';
import type { PeriodId, PlusContext } from './types';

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

// Nobody calls these at present.
export const plusUpdateStateFromPlaybackContext = (update?: PlusContext | null) =>
  action('PLUS_UPDATE_STATE_FROM_PLAYBACK_CONTEXT', { update });

import { slice } from '../core/slice';
import {
  answeredPreviousPeriod,
  confirmedSeconds,
  getPlusStateValuesAfterSync,
  noPeriod,
  noPreviousPeriod,
  parsePlusDate,
} from './periods';
import type { PlusContext, PlusState } from './types';

const initial: PlusState = {
  isRunningSubscription: false,
  currentPeriod: noPeriod,
  nextPeriod: noPeriod,
  listenedSecondsId: null,
  listenedSeconds: 0,
  syncedSeconds: 0,
  previousPeriod: noPreviousPeriod,
  addingBookSucceeded: false,
  removingBookSucceeded: false,
};

function takeContext(state: PlusState, update: PlusContext): PlusState {
  const { listenedSeconds, listenedSecondsId, nextPeriod, previousPeriod } = update;
  const counted = typeof listenedSeconds === 'number' ? { ...state, listenedSeconds } : state;
  if (!listenedSecondsId || listenedSecondsId !== nextPeriod?.id) return counted;
  const { id, listenedSeconds: before } = previousPeriod ?? {};
  return {
    ...counted,
    listenedSecondsId,
    ...(id && typeof before === 'number'
      ? { previousPeriod: { id, listenedSeconds: before, synced: false } }
      : {}),
  };
}

export const plus = slice<PlusState>(initial, {
  APP_STARTED: (_state, { payload }) => ({ ...initial, ...parsePlusDate(payload.plus) }),
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  ADD_LISTENED_SECONDS: (state, { payload: { startPosition, stopPosition } }) => {
    const seconds = stopPosition - startPosition;
    return seconds > 0 ? { ...state, listenedSeconds: state.listenedSeconds + seconds } : state;
  },
  RESET_LISTENED_SECONDS: (state, { payload }) => ({
    ...state,
    listenedSecondsId: payload.listenedSecondsId,
    listenedSeconds: 0,
    syncedSeconds: 0,
    previousPeriod: {
      id: payload.previousListenedSecondsId,
      listenedSeconds: payload.previousListenedSeconds,
      synced: payload.previousListenedSeconds === state.syncedSeconds,
    },
  }),
  PLUS_INFO_RECEIVED: (state, { payload: { PeriodId, Seconds } }) =>
    typeof Seconds === 'number' && PeriodId === state.listenedSecondsId
      ? { ...state, listenedSeconds: Seconds, syncedSeconds: Seconds }
      : state,
  PLUS_UPDATE_STATE_FROM_PLAYBACK_CONTEXT: (state, { payload: { update } }) =>
    update ? takeContext(state, update) : state,

  SYNCHRONIZATION_SUCCESS: (state, { payload: { PlusInfo, Sync }, meta }) =>
    PlusInfo
      ? {
          ...state,
          isRunningSubscription: Boolean(PlusInfo.IsRunning),
          ...getPlusStateValuesAfterSync(
            PlusInfo,
            meta?.body?.Sync.Listen.PlusSeconds,
            Sync?.PlusSeconds,
            state,
          ),
        }
      : state,
  SYNC_LISTENS_DATA_SUCCESS: (state, { payload, meta }) => {
    const sent = meta?.body?.PlusSeconds;
    return {
      ...state,
      syncedSeconds: confirmedSeconds(sent, payload.PlusSeconds, state),
      previousPeriod: answeredPreviousPeriod(sent, payload.PlusSeconds, state),
    };
  },

  ADD_PLUS_BOOK_TO_LIBRARY_START: (state) => ({ ...state, addingBookSucceeded: false }),
  ADD_PLUS_BOOK_TO_LIBRARY_SUCCESS: (state, { payload }) => ({
    ...state,
    addingBookSucceeded: Boolean(payload.Success),
  }),
  REMOVE_PLUS_BOOK_FROM_LIBRARY_START: (state) => ({ ...state, removingBookSucceeded: false }),
  REMOVE_PLUS_BOOK_FROM_LIBRARY_SUCCESS: (state, { payload }) => ({
    ...state,
    removingBookSucceeded: Boolean(payload.Success),
  }),
});

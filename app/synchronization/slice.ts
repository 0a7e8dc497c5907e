import { slice } from '../core/slice';
import { getStatus } from '../server/refusals';
import type { SynchronizationEnd, SynchronizationState } from './types';

const ended = (state: SynchronizationState, end: SynchronizationEnd): SynchronizationState => ({
  ...state,
  end,
  syncing: false,
  abort: undefined,
});
const goneOn = (state: SynchronizationState): SynchronizationState => ({ ...state, awaitedBy: undefined });

export const synchronization = slice<SynchronizationState>(
  { synchronized: false },
  {
    SYNCHRONIZATION_START: (state, { meta }) => ({
      ...state,
      syncing: true,
      abort: meta?.abort,
      again: undefined,
    }),
    SYNCHRONIZATION_ASKED: (state, { payload }) => {
      if (!state.syncing) return { ...state, ...payload };
      // whoever asks for one hears of the running one too
      const isSilent = Boolean(state.isSilent && payload.isSilent);
      const again = state.again && !state.again.isSilent ? state.again : payload;
      return { ...state, isSilent, again };
    },
    SYNCHRONIZATION_SUCCESS: (state, { payload: { Fetch } }) => ({
      ...ended(state, Fetch?.Books ? 'TOLD' : 'FAILED'),
      synchronized: true,
    }),
    SYNCHRONIZATION_FAILURE: (state, { payload: { error } }) =>
      ended(state, getStatus(error) === 401 ? 'REFUSED' : 'FAILED'),
    // an account that is to be deleted goes before a mere logout
    SYNCHRONIZATION_AWAITED: (state, { payload: { by } }) => ({
      ...state,
      awaitedBy: state.awaitedBy === 'deletion' ? 'deletion' : by,
    }),
    // the next one may run already
    RESET_SYNCHRONIZED: (state) => ({ ...state, synchronized: false }),
    USER_PRE_LOGOUT_START: (state) => ({ ...goneOn(state), syncing: true }),
    USER_PRE_LOGOUT_COMPLETED: () => ({ syncing: false, synchronized: true }),
    USER_PRE_DELETE_START: goneOn,
    USER_PRE_DELETE_COMPLETED: goneOn,
    CREDENTIALS_MISSING: (state) => (state.awaitedBy ? goneOn(state) : state),
  },
);

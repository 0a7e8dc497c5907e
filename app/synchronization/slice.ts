import { slice } from '../core/slice';
import type { SynchronizationState } from './types';

const ended = (state: SynchronizationState): SynchronizationState => ({
  ...state,
  syncing: false,
  abort: undefined,
});
const goneOn = (state: SynchronizationState): SynchronizationState => ({ ...state, awaitedBy: undefined });

export const synchronization = slice<SynchronizationState>(
  { synchronized: false },
  {
    SYNCHRONIZATION_START: (state, { meta }) => ({ ...state, syncing: true, abort: meta?.abort }),
    SYNCHRONIZATION_SUCCESS: (state) => ({ ...ended(state), synchronized: true }),
    SYNCHRONIZATION_FAILURE: ended,
    // an account that is to be deleted goes before a mere logout
    SYNCHRONIZATION_AWAITED: (state, { payload: { by } }) => ({
      ...state,
      awaitedBy: state.awaitedBy === 'deletion' ? 'deletion' : by,
    }),
    // a logout or deletion that waits still hears of the end
    RESET_SYNCHRONIZED: ({ awaitedBy }) => ({ synchronized: false, awaitedBy }),
    USER_PRE_LOGOUT_START: (state) => ({ ...goneOn(state), syncing: true }),
    USER_PRE_LOGOUT_COMPLETED: () => ({ syncing: false, synchronized: true }),
    USER_PRE_DELETE_START: goneOn,
    USER_PRE_DELETE_COMPLETED: goneOn,
    CREDENTIALS_MISSING: (state) => (state.awaitedBy ? goneOn(state) : state),
  },
);

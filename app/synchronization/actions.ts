import { action, request } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type { RootState } from '../core/state';
import { getSyncData } from './queries';
import { aSyncAnswer, aToldBook } from './reading';
import type { Asking, SessionEnd, SyncRequestBody, SyncResponseBody } from './types';

declare module '../core/actions' {
  interface Actions {
    SYNCHRONIZATION_START: undefined;
    SYNCHRONIZATION_SUCCESS: SyncResponseBody;
    SYNCHRONIZATION_FAILURE: Failure;
    SYNCHRONIZATION_ASKED: Asking;
    SYNCHRONIZATION_AWAITED: { readonly by: SessionEnd };
    RESET_SYNCHRONIZED: undefined;
  }
  interface RequestBodies {
    SYNCHRONIZATION_SUCCESS: SyncRequestBody;
  }
}

/** So long may the store take for its answer, in ms: nothing else is exchanged meanwhile. */
const ANSWER_LIMIT = 5 * 60_000;

/**
 * One exchange with the store. Asked for while another runs, it follows that one, whose answer may be older
 * than what was just done. Neither its course nor its end is told when `isSilent` is set: nobody has asked for it.
 */
export const synchronize =
  ({ isSilent = false }: Partial<Asking> = {}): FunctionAction =>
  (dispatch, getState, { phone }) => {
    const { user, synchronization } = getState();
    if (user.leaving) return;
    dispatch(action('SYNCHRONIZATION_ASKED', { isSilent }));
    if (synchronization.syncing) return;
    dispatch(
      request('SYNCHRONIZATION', {
        url: '/Synchronization',
        method: 'post',
        body: (state: RootState) => getSyncData(state, false, new Date(phone.clock.now())),
        abortable: true,
        limit: ANSWER_LIMIT,
        readAhead: aToldBook,
        read: aSyncAnswer,
      }),
    );
  };

/** After a change that the store has taken: what it is about to tell, or what waits to be merged, is older. */
export const synchronizeAgain = (): FunctionAction => (dispatch, getState) => {
  const { library, synchronization } = getState();
  if (synchronization.syncing || library.merging) dispatch(synchronize({ isSilent: true }));
};

export const synchronizeLater =
  (milliseconds: number, asking?: Asking): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(milliseconds, () => dispatch(synchronize(asking)));

/** What was just got at the store needs a moment until it stands in the library. */
export const synchronizeSoon = () => synchronizeLater(5000, { isSilent: true });

/** Logout or deletion goes on as soon as the running synchronization has ended. */
export const synchronizationAwaited = (by: SessionEnd) => action('SYNCHRONIZATION_AWAITED', { by });

export const resetSynchronized = () => action('RESET_SYNCHRONIZED');

export const resetSynchronizedLater =
  (milliseconds: number): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(milliseconds, () => dispatch(resetSynchronized()));

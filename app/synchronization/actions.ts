import { action, request, type FunctionAction } from '../core/actions';
import { isRecord } from '../core/json';
import { getSyncData } from './queries';
import type { SessionEnd, SyncRequestBody, SyncResponseBody } from './types';

declare module '../core/actions' {
  interface Actions {
    SYNCHRONIZATION_START: undefined;
    SYNCHRONIZATION_SUCCESS: SyncResponseBody;
    SYNCHRONIZATION_FAILURE: Failure;
    SYNCHRONIZATION_AWAITED: { readonly by: SessionEnd };
    RESET_SYNCHRONIZED: undefined;
  }
  interface RequestBodies {
    SYNCHRONIZATION_SUCCESS: SyncRequestBody;
  }
}

/** One exchange with the store; none while another runs. */
export const synchronize =
  (): FunctionAction =>
  (dispatch, getState, { phone }) => {
    const state = getState();
    if (state.synchronization.syncing) return;
    dispatch(
      request('SYNCHRONIZATION', {
        url: '/Synchronization',
        method: 'post',
        body: getSyncData(state, false, new Date(phone.clock.now())),
        actions: {
          start: 'SYNCHRONIZATION_START',
          success: 'SYNCHRONIZATION_SUCCESS',
          failure: 'SYNCHRONIZATION_FAILURE',
        },
        abortable: true,
        accepts: isRecord,
      }),
    );
  };

export const synchronizeLater =
  (milliseconds: number): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(milliseconds, () => dispatch(synchronize()));

/** Logout or deletion goes on as soon as the running synchronization has ended. */
export const synchronizationAwaited = (by: SessionEnd) => action('SYNCHRONIZATION_AWAITED', { by });

export const resetSynchronized = () => action('RESET_SYNCHRONIZED');

export const resetSynchronizedLater =
  (milliseconds: number): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(milliseconds, () => dispatch(resetSynchronized()));

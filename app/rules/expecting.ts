import { hasUnclearPurchase } from '../catalog/buying/queries';
import type { Failure } from '../core/actions';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { untilThere } from '../core/untilThere';
import { libraryExpect } from '../library/actions';
import { isRefusal } from '../server/refusals';
import { synchronize, synchronizeSoon } from '../synchronization/actions';
import { isNewsComing } from '../synchronization/queries';

/** Whether the store has more for the library than it could tell. */
function isMoreToCome(state: RootState): boolean {
  const { end } = state.synchronization;
  if (end === 'REFUSED') return false; // each try would ask for the new password again
  return end === 'FAILED' || state.library.expected.length > 0 || hasUnclearPurchase(state);
}

/** Asks the store, unseen, until the library shows what was just got, and after a synchronization that has failed. */
export const askUntilThere = untilThere(isMoreToCome, () => (dispatch, getState) => {
  if (!isNewsComing(getState())) dispatch(synchronize({ isSilent: true }));
});

/** The listener may have got something although no answer has come. */
export const expectUnlessRefused =
  ({ error }: Failure): FollowUp =>
  () =>
    !isRefusal(error) && libraryExpect();

/** The store may have taken a change although no answer has come: the listener sees it before making it again. */
export const lookUnlessRefused =
  ({ error }: Failure): FollowUp =>
  () =>
    !isRefusal(error) && synchronize({ isSilent: true });

export const expectingRules: FollowUps = {
  LIBRARY_EXPECT: [synchronizeSoon],
};

import type { StoreAccess, Tools } from '../core/tools';
import { libraryUpdateFilterSortGroups } from '../library/actions';
import { isSignedIn } from '../server/headers';
import { synchronize } from '../synchronization/actions';
import { playerCommandAskForPlace } from '../playback/creators';

const LONG = 60 * 60_000; // ms; meanwhile other devices may have gone on

/** An app may stay open for days: who comes back to it finds what is true now. */
export function watchReturns({ dispatch, getState }: StoreAccess, { phone }: Tools): void {
  const { clock, events } = phone;
  const today = () => new Date(clock.now()).toDateString();
  let asked = clock.now(); // the start has asked the store for everything
  let grouped = today(); // "today" and "yesterday" stand above the books

  events.on('resume', () => {
    if (grouped !== today()) dispatch(libraryUpdateFilterSortGroups());
    grouped = today();
    const { user } = getState();
    const isLong = clock.now() - asked > LONG;
    // the address is mostly confirmed outside the app, by the link in the mail
    if (!isSignedIn(user) || (!isLong && user.Confirmed === true)) return;
    if (isLong) {
      asked = clock.now();
      dispatch(playerCommandAskForPlace());
    }
    dispatch(synchronize({ isSilent: true }));
  });
}

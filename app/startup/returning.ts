import type { StoreAccess, Tools } from '../core/tools';
import { libraryUpdateFilterSortGroups } from '../library/actions';
import { isSignedIn } from '../server/headers';
import { synchronize } from '../synchronization/actions';
import { playerCommandAskForPlace } from '../playback/creators';

/** In ms: so soon another device may have gone on with the book, and so soon the store may have other news. */
const PLACE_OUTDATED = 5 * 60_000;
const NEWS_OUTDATED = 60 * 60_000;

/** An app may stay open for days: who comes back to it finds what is true now. */
export function watchReturns({ dispatch, getState }: StoreAccess, { phone }: Tools): void {
  const { clock, events } = phone;
  const today = () => new Date(clock.now()).toDateString();
  let asked = clock.now(); // the start has asked the store for everything
  let askedForPlace = asked;
  let grouped = today(); // "today" and "yesterday" stand above the books

  events.on('resume', () => {
    if (grouped !== today()) dispatch(libraryUpdateFilterSortGroups());
    grouped = today();
    const { user } = getState();
    if (!isSignedIn(user)) return;
    const now = clock.now(); // earlier than before when the clock has been set back
    if (Math.abs(now - askedForPlace) > PLACE_OUTDATED) {
      askedForPlace = now;
      dispatch(playerCommandAskForPlace());
    }
    // an address is mostly confirmed outside the app, by the link in the mail
    if (Math.abs(now - asked) <= NEWS_OUTDATED && user.Confirmed === true) return;
    asked = now;
    dispatch(synchronize({ isSilent: true }));
  });
}

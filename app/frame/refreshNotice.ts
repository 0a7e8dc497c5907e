import type { StoreAccess } from '../core/tools';
import { notificationUnset, spinnerNotice } from '../notices/actions';
import { isNewsAnnounced, isRefreshShown } from '../synchronization/queries';
import { lookUp } from '../ui/names';

const NOTICE = 'messageSynchronizationProgress';

/** The pull indicator or a notice tells that the library is synchronized, never both. */
export function setNotificationDuringRefresh({ dispatch, getState }: StoreAccess): void {
  const state = getState();
  const indicator = document.querySelector<HTMLElement>(`.${lookUp.refreshContainer}`);
  const page = indicator?.closest('article');
  if (!isNewsAnnounced(state) || !page) return;
  const isInView = isRefreshShown(state) && page.scrollTop < indicator!.offsetHeight; // perhaps still sliding in
  const notice = state.notification.current;
  if (isInView && notice?.translation === NOTICE) dispatch(notificationUnset());
  if (!isInView && !notice) dispatch(spinnerNotice(NOTICE));
}

/** The indicator has gone with its page. */
export function setNotificationAfterLibrary({ dispatch, getState }: StoreAccess): void {
  const state = getState();
  if (isNewsAnnounced(state) && !state.notification.current) dispatch(spinnerNotice(NOTICE));
}

import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { getConnectionType, NONE } from '../server/connection';
import type { TextKey } from '../words/types';
import { ERROR, ICON_SPIN, INFO, SUCCESS, WARNING, type NoticeRecord, type NoticeType } from './types';

export { ERROR, ICON_SPIN, INFO, SUCCESS, WARNING } from './types';

declare module '../core/actions' {
  interface Actions {
    NOTIFICATION_SET: NoticeRecord;
    NOTIFICATION_UNSET: undefined;
  }
}

export const notificationSet = (
  type: NoticeType,
  icon: string | null,
  animation: NoticeRecord['animation'],
  title: string | null,
  translation: TextKey | null,
  invisible = false,
) => action('NOTIFICATION_SET', { type, icon, animation, title, translation, invisible });
export const notificationUnset = () => action('NOTIFICATION_UNSET');

/** Shows a notice in place of the present one; with a duration it goes that many ms later, if it still stands. */
export const notificationDisplay =
  (
    type: NoticeType,
    icon: string | null,
    animation: NoticeRecord['animation'],
    title: string | null,
    translation: TextKey | null,
    duration?: number,
    unsetNotification = false,
    invisible = false,
  ): FunctionAction =>
  (dispatch, getState, { phone }) => {
    const shown = notificationSet(type, icon, animation, title, translation, invisible);
    dispatch(shown);
    if (duration)
      phone.clock.after(duration, () => {
        if (getState().notification.current === shown.payload) dispatch(notificationUnset());
      });
    if (unsetNotification) dispatch(notificationUnset());
  };

export const spinnerNotice = (translation: TextKey) =>
  notificationDisplay(INFO, 'fas fa-circle-notch', ICON_SPIN, null, translation);

export const successNotice = (translation: TextKey, duration = 3000) =>
  notificationDisplay(SUCCESS, 'fas fa-check-circle', null, null, translation, duration);

export const errorNotice = (translation: TextKey, duration: number) =>
  notificationDisplay(ERROR, 'fas fa-exclamation-circle', null, null, translation, duration);

export const warningNotice = (translation: TextKey, duration: number) =>
  notificationDisplay(WARNING, 'fas fa-exclamation-circle', null, null, translation, duration);

/** What the listener has asked for has failed, perhaps because the phone is not connected. */
export const failureNotice =
  (): FunctionAction =>
  (dispatch, _getState, { phone }) => {
    const isCut = getConnectionType(phone.network) === NONE;
    dispatch(errorNotice(isCut ? 'mobileNoNetwork' : 'accountFailureUnknownError', 3000));
  };

import { action, type FunctionAction } from '../core/actions';

export const INFO = 'INFO';
export const SUCCESS = 'SUCCESS';
export const WARNING = 'WARNING';
export const ERROR = 'ERROR';
export type NoticeType = typeof INFO | typeof SUCCESS | typeof WARNING | typeof ERROR;

export const ICON_SPIN = 'spin';

export interface NoticeRecord {
  readonly type: NoticeType;
  readonly icon: string;
  readonly animation: string | null;
  readonly title: string | null; // shown as it is
  readonly translation: string | null; // otherwise the text of this key
  readonly invisible: boolean;
}

declare module '../core/actions' {
  interface Actions {
    NOTIFICATION_SET: NoticeRecord;
    NOTIFICATION_UNSET: undefined;
  }
}

export const notificationUnset = () => action('NOTIFICATION_UNSET');

/** Shows a notice in place of the present one; with a duration the slot is emptied that many ms later. */
export const notificationDisplay =
  (
    type: NoticeType,
    icon: string,
    animation: string | null,
    title: string | null,
    translation: string | null,
    duration?: number,
    unsetAtOnce = false,
    invisible = false,
  ): FunctionAction =>
  (dispatch, _getState, { phone }) => {
    dispatch(action('NOTIFICATION_SET', { type, icon, animation, title, translation, invisible }));
    if (duration) phone.clock.after(duration, () => dispatch(notificationUnset()));
    if (unsetAtOnce) dispatch(notificationUnset());
  };

export const spinnerNotice = (translation: string) =>
  notificationDisplay(INFO, 'fas fa-circle-notch', ICON_SPIN, null, translation);

export const successNotice = (translation: string) =>
  notificationDisplay(SUCCESS, 'fas fa-check-circle', null, null, translation, 3000);

export const errorNotice = (translation: string, duration: number) =>
  notificationDisplay(ERROR, 'fas fa-exclamation-circle', null, null, translation, duration);

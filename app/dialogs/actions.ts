import { action } from '../core/actions';

declare module '../core/actions' {
  interface Actions {
    HIDE_MODAL: undefined;
    CONFIRM_USER: undefined;
    OPEN_APP_RATING: undefined;
    OAUTH_LOGIN_IN_PROGRESS: undefined;
    OPEN_USER_LOGOUT: undefined;
    OPEN_USER_DELETE: undefined;
  }
}

export const hideModal = () => action('HIDE_MODAL');
export const confirmUser = () => action('CONFIRM_USER');
export const openAppRating = () => action('OPEN_APP_RATING');
export const oAuthLoginInProgress = () => action('OAUTH_LOGIN_IN_PROGRESS');
export const openUserLogout = () => action('OPEN_USER_LOGOUT');
export const openUserDelete = () => action('OPEN_USER_DELETE');

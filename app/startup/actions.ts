import { action, command, type FunctionAction } from '../core/actions';
import type { Configurations, UserInfo } from './types';

declare module '../core/actions' {
  interface Actions {
    APP_STARTED: Configurations;
    CREDENTIALS_MISSING: undefined;
    WARNING_FILE_NOT_DOWNLOADED: { readonly bookId: number; readonly fileId: number };
    WARNING_NETWORK_NOT_AVAILABLE: undefined;
    WARNING_NETWORK_NOT_ALLOWED: undefined;
    USER_INFO_RECEIVED: UserInfo;
    AUTHENTICATION_FAILED: { readonly waits: boolean }; // until the phone is no child's any more
    RESET_APP: undefined;
    APP_FAILED_TO_LOAD_ADD_BOOK: { readonly bookId: number };
    APP_FAILED_TO_LOAD_REMOVE_BOOK: { readonly bookId: number };
    APP_SET_IN_BACKGROUND: { readonly isInBackground: boolean };
    APP_SET_BOOKS_JSON_EMPTY: { readonly isEmpty: boolean };
  }
  interface Commands {
    RATE_APP: undefined;
    CHECK_BOOKS_JSON_AND_SYNCHRONIZE: undefined;
  }
}

export const appStarted = (configurations: Configurations) =>
  action('APP_STARTED', configurations, { logPayload: false });
export const credentialsMissing = () => action('CREDENTIALS_MISSING');
export const userInfoReceived = (userInfo: UserInfo) => action('USER_INFO_RECEIVED', userInfo);
export const authenticationFailed = (waits = false) => action('AUTHENTICATION_FAILED', { waits });
export const warningFileNotDownloaded = (bookId: number, fileId: number) =>
  action('WARNING_FILE_NOT_DOWNLOADED', { bookId, fileId });
export const warningNetworkNotAvailable = () => action('WARNING_NETWORK_NOT_AVAILABLE');
export const warningNetworkNotAllowed = () => action('WARNING_NETWORK_NOT_ALLOWED');
export const resetApp = () => action('RESET_APP');
export const appFailedToLoadAddBook = (bookId: number) => action('APP_FAILED_TO_LOAD_ADD_BOOK', { bookId });
export const appFailedToLoadRemoveBook = (bookId: number) =>
  action('APP_FAILED_TO_LOAD_REMOVE_BOOK', { bookId });
export const appSetInBackground = (isInBackground: boolean) =>
  action('APP_SET_IN_BACKGROUND', { isInBackground });
export const appSetBooksJsonEmpty = (isEmpty: boolean) => action('APP_SET_BOOKS_JSON_EMPTY', { isEmpty });

export const rateApp = () => command('app', 'RATE_APP');
export const checkBooksJsonAndSynchronize = () => command('app', 'CHECK_BOOKS_JSON_AND_SYNCHRONIZE');
export const checkBooksJsonAndSynchronizeLater =
  (duration: number): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(duration, () => dispatch(checkBooksJsonAndSynchronize()));

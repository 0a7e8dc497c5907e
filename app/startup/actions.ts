import { action, command } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type { Configurations } from './types';

declare module '../core/actions' {
  interface Actions {
    APP_STARTED: Configurations;
    RESET_APP: undefined;
    APP_SET_BOOKS_JSON_EMPTY: { readonly isEmpty: boolean };
  }
  interface Commands {
    RATE_APP: undefined;
    CHECK_BOOKS_JSON_AND_SYNCHRONIZE: undefined;
  }
}

export const appStarted = (configurations: Configurations) =>
  action('APP_STARTED', configurations, { logPayload: false });
export const resetApp = () => action('RESET_APP');
export const appSetBooksJsonEmpty = (isEmpty: boolean) => action('APP_SET_BOOKS_JSON_EMPTY', { isEmpty });

export const rateApp = () => command('app', 'RATE_APP');
export const checkBooksJsonAndSynchronize = () => command('app', 'CHECK_BOOKS_JSON_AND_SYNCHRONIZE');
export const checkBooksJsonAndSynchronizeLater =
  (duration: number): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    void phone.clock.after(duration, () => dispatch(checkBooksJsonAndSynchronize()));

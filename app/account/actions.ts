import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { navigateToSection, navigateToSubsection, scrollToTop } from '../navigation/actions';
import type { AccountTabType } from '../navigation/types';
import { userStartOAuthLogin } from '../session/actions';
import { signsInOnWebSite } from '../settings/queries';
import type { ScrollTarget } from './types';

declare module '../core/actions' {
  interface Actions {
    ACCOUNT_SET_TAB: { readonly type: AccountTabType };
    ACCOUNT_SET_SCROLL_TO_ELEMENT: { readonly id: ScrollTarget };
    ACCOUNT_RESET_SCROLL_TO_ELEMENT: undefined;
  }
}

export const accountSetTab = (type: AccountTabType) => action('ACCOUNT_SET_TAB', { type });
export const accountSetScrollToElement = (id: ScrollTarget) =>
  action('ACCOUNT_SET_SCROLL_TO_ELEMENT', { id });
export const accountResetScrollToElement = () => action('ACCOUNT_RESET_SCROLL_TO_ELEMENT');

/** Shows the login form, or the store's page in the editions that sign in there. */
export const openLogin = (): FunctionAction => (dispatch, getState) => {
  if (signsInOnWebSite(getState())) return dispatch(userStartOAuthLogin());
  dispatch(accountSetScrollToElement('login-form'));
  dispatch(accountSetTab('SETTINGS'));
  dispatch(navigateToSection('ACCOUNT'));
};

export const openRegistration = (): FunctionAction => (dispatch) => {
  dispatch(navigateToSubsection('ACCOUNT', 'REGISTRATION'));
  dispatch(scrollToTop('ACCOUNT'));
};

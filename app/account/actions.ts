import { action } from '../core/actions';
import type { AccountTabType, ScrollTarget } from './types';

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

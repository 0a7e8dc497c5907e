import { action } from '../core/actions';

export const MESSAGES = 'MESSAGES';
export const SETTINGS = 'SETTINGS';
export type AccountTabType = typeof MESSAGES | typeof SETTINGS;

declare module '../core/actions' {
  interface Actions {
    ACCOUNT_SET_TAB: { readonly type: AccountTabType };
  }
}

export const accountSetTab = (type: AccountTabType) => action('ACCOUNT_SET_TAB', { type });

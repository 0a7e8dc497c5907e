import type { TextKey } from '../words/types';

/** The two pages at the root of the account section. */
export type AccountTabType = 'MESSAGES' | 'SETTINGS';

export interface AccountTabItem {
  readonly type: AccountTabType;
  readonly icon: string;
  readonly translation: TextKey;
  readonly isSelected?: boolean;
}

export interface AccountTabs {
  readonly items: readonly AccountTabItem[]; // as they stand in the tab bar
  readonly current: AccountTabItem;
}

/** The id of the element that the settings page is to bring into view. */
export type ScrollTarget = 'plus-timer' | 'login-form';

export interface AccountState {
  readonly tabs: AccountTabs;
  readonly scrollToElement: ScrollTarget | null;
}

declare module '../core/state' {
  interface RootState {
    readonly account: AccountState;
  }
}

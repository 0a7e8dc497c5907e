import { slice } from '../core/slice';
import type { AccountTabType } from '../navigation/types';
import { giftCardCases, noGiftCard } from './giftCardCases';
import type { AccountState, AccountTabItem, AccountTabs } from './types';

const messages: AccountTabItem = {
  type: 'MESSAGES',
  icon: 'fas fa-envelope',
  translation: 'accountTabMessages',
};
const settings: AccountTabItem = {
  type: 'SETTINGS',
  icon: 'fas fa-user-cog',
  translation: 'accountTabSettings',
};

function select(tabs: readonly AccountTabItem[], type: AccountTabType | undefined): AccountTabs {
  const items = tabs.map((item) => ({ ...item, isSelected: item.type === type }));
  return { items, current: items.find(({ isSelected }) => isSelected) ?? messages };
}

export const account = slice<AccountState>(
  { tabs: { items: [messages, settings], current: messages }, scrollToElement: null, ...noGiftCard },
  {
    APP_STARTED: (account, { payload: { config } }) => {
      const items = config.messagesFirstTab ? [messages, settings] : [settings, messages];
      return { ...account, tabs: select(items, items[0]?.type) };
    },
    USER_PRE_LOGOUT_COMPLETED: ({ tabs: { items } }) => ({
      tabs: select(items, items[0]?.type),
      scrollToElement: null,
      ...noGiftCard,
    }),
    ACCOUNT_SET_TAB: (account, { payload: { type } }) => ({
      ...account,
      tabs: select(account.tabs.items, type),
    }),
    ACCOUNT_SET_SCROLL_TO_ELEMENT: (account, { payload: { id } }) => ({ ...account, scrollToElement: id }),
    ACCOUNT_RESET_SCROLL_TO_ELEMENT: (account) => ({ ...account, scrollToElement: null }),
  },
  giftCardCases,
);

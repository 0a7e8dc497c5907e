import type { RootState } from '../core/state';
import { isStaying } from '../server/headers';

type Account = Pick<RootState, 'account' | 'kidsMode' | 'message' | 'user'>;

/** Whether the root of the account section shows the settings; otherwise it shows the messages. */
export const isSettingsPageShown = (state: Account): boolean =>
  state.account.tabs.current.type === 'SETTINGS' ||
  state.kidsMode.isActive ||
  (isStaying(state) && !state.message.messages.length);

export const isAccountTabBarShown = (state: Account & Pick<RootState, 'navigation'>): boolean =>
  state.navigation.section === 'ACCOUNT' &&
  !state.navigation.subsection &&
  !state.kidsMode.isActive &&
  (state.message.messages.length > 0 || !isStaying(state));

import type { RootState } from '../core/state';
import { isSignedIn } from '../server/headers';

type Account = Pick<RootState, 'account' | 'kidsMode' | 'message' | 'user'>;

/** Whether the root of the account section shows the settings; otherwise it shows the messages. */
export const isSettingsPageShown = ({ account, kidsMode, message, user }: Account): boolean =>
  account.tabs.current.type === 'SETTINGS' ||
  kidsMode.isActive ||
  (isSignedIn(user) && !message.messages.length);

export const isAccountTabBarShown = ({
  navigation,
  kidsMode,
  message,
  user,
}: Account & Pick<RootState, 'navigation'>): boolean =>
  navigation.section === 'ACCOUNT' &&
  !navigation.subsection &&
  !kidsMode.isActive &&
  (message.messages.length > 0 || !isSignedIn(user));

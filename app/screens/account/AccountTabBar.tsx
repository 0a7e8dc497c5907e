/*
 * Draws the account tabs from the items in the store and adds the unread count to the title of the
 * messages tab. A click sets the tab in the store, and the changed items bring the new selection
 * back as a prop; nothing is kept in the component.
 */
import '../../ui/tabs.css';
import './account.css';
import { accountSetTab } from '../../account/actions';
import { getUnreadCount } from '../../messages/queries';
import { scrollBackTo } from '../../navigation/actions';
import type { AccountTabType } from '../../navigation/types';
import { walkWithArrows } from '../../ui/fields';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { lookUpId } from '../../ui/names';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Switches between the two pages at the root of the account section; the unread messages are counted. */
export function AccountTabBar() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const tabs = useAppSelector(({ account }) => account.tabs.items);
  // With 3 unread the title ends in " (3)"; zero is falsy, so no empty count appears.
  const unread = useAppSelector(({ message }) => getUnreadCount(message.messages));

  function open(type: AccountTabType) {
    dispatch(accountSetTab(type));
    // Passes the tab just opened, not the one being left, and so follows the change of tab.
    dispatch(scrollBackTo(undefined, undefined, type));
  }

  // Key presses on the buttons bubble up to this element, so one handler serves the whole row.
  return (
    <div id={lookUpId.tabBar} className="account-tabs" role="tablist" onKeyDown={walkWithArrows}>
      {tabs.map(({ type, icon, translation, isSelected = false }) => (
        <AccountTabBarButton
          key={type}
          icon={icon}
          title={`${translations[translation]}${type === 'MESSAGES' && unread ? ` (${unread})` : ''}`}
          isSelected={isSelected}
          onClick={() => open(type)}
        />
      ))}
    </div>
  );
}

export interface AccountTabBarButtonProps {
  readonly icon: string;
  readonly title: string;
  readonly isSelected: boolean;
  readonly onClick: () => void;
}

/**
 * The selected state is given twice, as a class for the eye and as aria-selected for screen
 * readers.
 */
export const AccountTabBarButton = ({ icon, title, isSelected, onClick }: AccountTabBarButtonProps) => (
  <button
    type="button"
    className={classNames('tab', isSelected && 'selected')}
    role="tab"
    aria-selected={isSelected}
    onClick={onClick}
  >
    <Icon icon={icon} />
    {title}
  </button>
);

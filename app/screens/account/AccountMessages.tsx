/*
 * Lists the messages in two sections, unread above read, each sorted by date with the newest on
 * top. The order is made once for the whole list and then split by ReadDate, so a message that
 * gets such a date moves to the lower section at the next drawing. An empty list shows a prompt to
 * sign in, but only to somebody who is signed out.
 */
import './account.css';
import { Fragment, useMemo } from 'react';
import { accountSetTab } from '../../account/actions';
import { usePageBack } from '../../frame/hooks';
import { markAllMessagesAsRead } from '../../messages/creators';
import type { MessageRecord } from '../../messages/types';
import { isStaying } from '../../server/headers';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AccountMessage } from './AccountMessage';
import { SignInButtons } from './SignedOut';

/** A message without a date comes last. */
const newestFirst = (messages: readonly MessageRecord[]) =>
  messages.toSorted((a, b) => (Number(b.Date) || 0) - (Number(a.Date) || 0));

/** The store's messages, the unread ones first. */
export function AccountMessages() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const isSignedOut = !useAppSelector(isStaying);
  const stored = useAppSelector(({ message }) => message.messages);
  // toSorted returns a new array and leaves the one in the state as it was; useMemo sorts again
  // only when the stored list changes. Dates 5, 9 and a missing one come out as 9, 5, missing,
  // because the missing one counts as 0.
  const messages = useMemo(() => newestFirst(stored), [stored]);
  // Both filters test the same field in opposite ways, so each message lands in exactly one
  // section and keeps its place in the order.
  const unread = messages.filter(({ ReadDate }) => !ReadDate);
  const read = messages.filter(({ ReadDate }) => ReadDate);
  // Going back leads from the messages to the settings tab.
  usePageBack(() => dispatch(accountSetTab('SETTINGS')));

  // The button for marking all stands before the second unread card, at index 1. With a single
  // unread message it is not drawn, as that card has its own button.
  return (
    <div className="inbox">
      {unread.length > 0 && (
        <SettingsSection icon="fas fa-envelope" title={translations.accountMessagesTitleUnread}>
          {unread.map((message, index) => (
            <Fragment key={message.Id}>
              {index === 1 && (
                <div className="inbox-all">
                  <Button
                    type="LINK"
                    icon="fas fa-check"
                    title={translations.accountMessageMarkAsReadAll}
                    onClick={() => dispatch(markAllMessagesAsRead())}
                  />
                </div>
              )}
              <AccountMessage message={message} isRead={false} />
            </Fragment>
          ))}
        </SettingsSection>
      )}
      {read.length > 0 && (
        <SettingsSection icon="fas fa-envelope-open" title={translations.accountMessagesTitleRead}>
          {read.map((message) => (
            <AccountMessage key={message.Id} message={message} isRead />
          ))}
        </SettingsSection>
      )}
      {isSignedOut && !messages.length && <SignInPrompt />}
    </div>
  );
}

function SignInPrompt() {
  const { accountMessagesTitleUnread, accountMessageNotLoggedInNoMessages } = useTranslations();
  return (
    <SettingsSection icon="fas fa-envelope" title={accountMessagesTitleUnread}>
      <Label>{accountMessageNotLoggedInNoMessages}</Label>
      <div>
        <SignInButtons />
      </div>
    </SettingsSection>
  );
}

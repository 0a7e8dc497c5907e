/*
 * Puts together the settings page from sections that fetch their own state; the page itself passes
 * them nothing and decides which ones appear. That choice rests on flags read from the store:
 * sign-in, kids mode, subscription and the app settings. Mounting also marks SETTINGS as the
 * current tab, and a stored scroll target is looked up once the sections are in the document.
 */
import './account.css';
import { useEffect, useLayoutEffect } from 'react';
import { usePageBack } from '../../frame/hooks';
import { accountResetScrollToElement, accountSetTab } from '../../account/actions';
import { scrollToTop } from '../../navigation/actions';
import { isSignedIn, isStaying } from '../../server/headers';
import { appSettings, signsInOnWebSite } from '../../settings/queries';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { AccountKidsMode } from '../kids/AccountKidsMode';
import { AccountApp } from './AccountApp';
import { AccountInfo } from './AccountInfo';
import { AccountLogin, AccountOAuthLogin } from './AccountLogin';
import { Maintenance } from './AccountMaintenance';
import { AccountPlus } from './AccountPlus';
import { AccountStorage } from './AccountStorage';
import { AccountTheme } from './AccountTheme';
import { AccountTokavel } from './giftCards';
import { AccountSeek, AccountSpeed, AccountTime, AccountTimer, AccountTimerFadeOut } from './playback';

/** Brings the part of the page into view that was asked for. */
function useScrollTarget(): void {
  const dispatch = useAppDispatch();
  const target = useAppSelector(({ account }) => account.scrollToElement);
  // Runs after the sections have been committed, so an id within one of them can already be found.
  useEffect(() => {
    if (!target) return;
    document.getElementById(target)?.scrollIntoView();
    // Sent even if no element has that id, as with a section hidden at the moment, so an unmet
    // request does not linger.
    dispatch(accountResetScrollToElement());
  }, [dispatch, target]);
}

/** Everything that the listener can set, one below the other. */
export function AccountSettings() {
  const dispatch = useAppDispatch();
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const canHaveKidsMode = useAppSelector(isStaying); // its PIN would stay for the next listener
  // While signed in, kids mode still leaves the theme, the skip settings and, where allowed, its
  // own section, which is the way out of it. Signed out, the login section stays as well.
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const hasSubscription = useAppSelector(({ plus }) => plus.isRunningSubscription);
  const { enableTokavel } = useAppSelector(appSettings);
  const onWebSite = useAppSelector(signsInOnWebSite);
  useScrollTarget();
  // without a message there is nothing but this page; the first one must not take it away
  useLayoutEffect(() => void dispatch(accountSetTab('SETTINGS')), [dispatch]);
  usePageBack(() => dispatch(scrollToTop('ACCOUNT')));

  return (
    <div className="settings">
      {!isKidsMode && <AccountApp />}
      {canHaveKidsMode && <AccountKidsMode />}
      {signedIn && hasSubscription && !isKidsMode && <AccountPlus />}
      <AccountTheme />
      {!isKidsMode && <AccountStorage />}
      {signedIn && <AccountSeek />}
      {signedIn && !isKidsMode && (
        <>
          <AccountTime />
          <AccountTimer />
          <AccountTimerFadeOut />
          <AccountSpeed />
          {enableTokavel && <AccountTokavel />}
          <AccountInfo />
        </>
      )}
      {!signedIn && (onWebSite ? <AccountOAuthLogin /> : <AccountLogin />)}
      {!isKidsMode && <Maintenance />}
    </div>
  );
}

import './account.css';
import { scrollToTop } from '../../navigation/actions';
import { isSignedIn } from '../../server/headers';
import { signsInOnWebSite } from '../../settings/queries';
import { useAppSelector } from '../../ui/tools';
import { AccountApp } from './AccountApp';
import { AccountInfo } from './AccountInfo';
import { AccountLogin, AccountOAuthLogin } from './AccountLogin';
import { AccountStorage } from './AccountStorage';
import { AccountTheme } from './AccountTheme';
import { AccountSeek, AccountSpeed, AccountTime, AccountTimer, AccountTimerFadeOut } from './playback';
import { useStepBack } from './useStepBack';

/** Everything that the listener can set, one below the other. */
export function AccountSettings() {
  const signedIn = useAppSelector(({ user }) => isSignedIn(user));
  const isKidsMode = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const onWebSite = useAppSelector(signsInOnWebSite);
  useStepBack(() => scrollToTop('ACCOUNT'));

  return (
    <div className="settings">
      {!isKidsMode && <AccountApp />}
      <AccountTheme />
      {!isKidsMode && <AccountStorage />}
      {signedIn && <AccountSeek />}
      {signedIn && !isKidsMode && (
        <>
          <AccountTime />
          <AccountTimer />
          <AccountTimerFadeOut />
          <AccountSpeed />
          <AccountInfo />
        </>
      )}
      {!signedIn && (onWebSite ? <AccountOAuthLogin /> : <AccountLogin />)}
    </div>
  );
}

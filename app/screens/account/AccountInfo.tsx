import { openUserDelete, openUserLogout } from '../../dialogs/actions';
import { getNameByCount } from '../../library/queries';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../words/useTranslations';
import { SettingsSection } from './SettingsSection';

/** Who is signed in, and the ways to end that. */
export function AccountInfo() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { name, login, Credits, logoutInProgress, deleteInProgress } = useAppSelector(({ user }) => user);
  // an account of the web site is looked after there
  const onWebSite = useAppSelector(signsInOnWebSite);
  const credits =
    Credits && !onWebSite ? ` - ${Credits} ${getNameByCount(Credits, translations, 'credit')}` : '';
  const line = `${name || (onWebSite ? '' : login)}${credits}`;

  return (
    <SettingsSection icon="fas fa-user" title={translations.accountInfoTitle}>
      {line && (
        <Label type="BOLD" padding="NONE">
          {line}
        </Label>
      )}
      <div>
        <Button
          icon={logoutInProgress ? 'fas fa-circle-notch' : 'fas fa-arrow-right-from-bracket'}
          iconAnimation={logoutInProgress ? 'spin' : null}
          title={
            logoutInProgress ? translations.accountInfoLogoutProgress : translations.accountInfoLogoutAction
          }
          disabled={logoutInProgress}
          onClick={() => dispatch(openUserLogout())}
        />
        {!onWebSite && (
          <Button
            style="DARK-RED"
            icon={deleteInProgress ? 'fas fa-circle-notch' : 'fas fa-user-slash'}
            iconAnimation={deleteInProgress ? 'spin' : null}
            title={
              deleteInProgress ? translations.accountInfoDeleteProgress : translations.accountInfoDeleteAction
            }
            disabled={deleteInProgress}
            onClick={() => dispatch(openUserDelete())}
          />
        )}
      </div>
    </SettingsSection>
  );
}

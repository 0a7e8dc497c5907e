/*
 * Shows the name or login of the present user, with the remaining credits, above the buttons for
 * logging out and deleting the account. Both buttons only open a dialog; their progress comes back
 * through flags in the user state. Accounts kept on the web site show neither login, credits nor
 * the delete button.
 */
import { openUserDelete, openUserLogout } from '../../dialogs/creators';
import { getNameByCount } from '../../library/queries';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { SettingsSection } from '../../ui/SettingsSection';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Who is signed in, and the ways to end that. */
export function AccountInfo() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { name, login, Credits, deleteInProgress, ...user } = useAppSelector(({ user }) => user);
  const isLeaving = Boolean(user.logoutInProgress || user.leaving); // clearing the phone of many books takes its time
  // Either action disables both buttons, while the busy sign appears only on the one that is
  // running.
  const isEnding = isLeaving || deleteInProgress; // one of both: the other's answer would come to nobody
  // an account of the web site is looked after there
  const onWebSite = useAppSelector(signsInOnWebSite);
  // Credits of 3 give " - 3 " and the word form for that count; 0 or a missing value gives
  // nothing, not even the dash.
  const credits =
    Credits && !onWebSite ? ` - ${Credits} ${getNameByCount(Credits, translations, 'credit')}` : '';
  // The name goes before the login. If nothing is left to show, the line is empty and its label is
  // not drawn.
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
          icon="fas fa-arrow-right-from-bracket"
          busy={isLeaving}
          title={isLeaving ? translations.accountInfoLogoutProgress : translations.accountInfoLogoutAction}
          disabled={isEnding}
          onClick={() => dispatch(openUserLogout())}
        />
        {!onWebSite && (
          <Button
            style="DARK-RED"
            icon="fas fa-user-slash"
            busy={deleteInProgress}
            title={
              deleteInProgress ? translations.accountInfoDeleteProgress : translations.accountInfoDeleteAction
            }
            disabled={isEnding}
            onClick={() => dispatch(openUserDelete())}
          />
        )}
      </div>
    </SettingsSection>
  );
}

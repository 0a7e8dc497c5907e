/*
 * Offers two ways to sign in: a form for address and password, and a single button that starts the
 * OAuth login. The form keeps nothing itself: each keystroke is dispatched into
 * user.loginWorkflow, and values, validity, progress and failure are read back from there. Sending
 * dispatches userLogin with the two texts as they stand in that state. The way to registration
 * sits below the form, in a section of its own.
 */
import { openRegistration } from '../../account/actions';
import { userLogin, userStartOAuthLogin } from '../../session/actions';
import { userUpdateLogin, userUpdatePassword } from '../../session/creators';
import { Button } from '../../ui/Button';
import { Control, Form } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { lookUpId } from '../../ui/names';
import { SettingsSection } from '../../ui/SettingsSection';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Signing in with address and password, and the way to a new account. */
export function AccountLogin() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  // Since the typed texts live in the state, this component may be removed and drawn again without
  // losing them by that alone.
  const { login, loginValid, password, passwordValid, loginInProgress, loginFailed } = useAppSelector(
    ({ user }) => user.loginWorkflow,
  );
  // Validity is read from the state, not worked out here. The same flag goes to the form and to
  // its button, so that both stay held back together, also while a login is running.
  const disabled = loginInProgress || !loginValid || !passwordValid;

  // The login button has no onClick: it submits, and the form's onSubmit does the work. A failed
  // login marks both fields, as the flag does not tell which of them was wrong, and role="alert"
  // has screen readers announce the message when it appears.
  return (
    <>
      <SettingsSection id={lookUpId.loginForm} icon="fas fa-user" title={translations.accountLoginTitle}>
        <Label>{translations.accountLoginInfo}</Label>
        <Form disabled={disabled} onSubmit={() => dispatch(userLogin(login, password))}>
          {loginFailed && (
            <div role="alert">
              <Label type="LARGE" style="RED" alignment="CENTER" extraClass="login-failed">
                {translations.accountLoginFailed}
              </Label>
            </div>
          )}
          <Control title={translations.accountLoginEmail} isValid={!loginFailed}>
            <TextBox
              type="EMAIL"
              autoComplete="username"
              value={login}
              onChange={(text) => dispatch(userUpdateLogin(text))}
            />
          </Control>
          <Control title={translations.accountLoginPassword} isValid={!loginFailed}>
            <TextBox
              type="PASSWORD"
              autoComplete="current-password"
              value={password}
              onChange={(text) => dispatch(userUpdatePassword(text))}
            />
          </Control>
          <Button
            submit
            type="FULL"
            style="GREEN"
            fullWidth
            icon="fas fa-sign-in"
            busy={loginInProgress}
            title={translations.accountLoginAction}
            disabled={disabled}
          />
        </Form>
      </SettingsSection>
      <section className="settings-section">
        <div>
          <Label type="LARGE" padding="NONE">
            {translations.accountLoginRegisterTitle}
          </Label>
          <Label padding="NONE">{translations.accountLoginRegisterSubTitle}</Label>
        </div>
        <Button
          style="BLUE"
          icon="fas fa-user-plus"
          title={translations.accountLoginRegisterAction}
          onClick={() => dispatch(openRegistration())}
        />
      </section>
    </>
  );
}

/** Signing in on the store's web page, in the editions that know no other way. */
export function AccountOAuthLogin() {
  // Reads no login state: there are no fields to check, and the button neither turns busy nor is
  // disabled after the tap.
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  return (
    <SettingsSection icon="fas fa-user" title={translations.accountLoginTitle}>
      <Label>{translations.loginNoneInfo}</Label>
      <Label>{translations.loginNoneInfoNext}</Label>
      <Button
        type="FULL"
        style="GREEN"
        fullWidth
        icon="fas fa-sign-in"
        title={translations.accountLoginAction}
        onClick={() => dispatch(userStartOAuthLogin())}
      />
    </SettingsSection>
  );
}

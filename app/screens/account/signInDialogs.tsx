import './forms.css';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { errorNotice } from '../../notices/actions';
import { userLogin, userStartOAuthLogin } from '../../session/actions';
import { userCommandCancelInterval, userUpdatePassword } from '../../session/creators';
import { userHandleForgottenPassword } from '../../session/requests';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { Control, Form } from '../../ui/Form';
import { Icon } from '../../ui/icons/Icon';
import { Label } from '../../ui/Label';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { isValidPassword } from '../../words/strings';

/** The store no longer takes the stored password. */
export function AuthFailedModal() {
  const translations = useTranslations();
  const onWebSite = useAppSelector(signsInOnWebSite);
  return (
    <Dialog title={translations.accountAuthFailedHeadline} closeTitle={translations.accountAuthFailedCancel}>
      <Label padding="NONE">{translations.accountAuthFailedDetail}</Label>
      {onWebSite ? <SignInOnWebSite /> : <NewPassword />}
    </Dialog>
  );
}

function SignInOnWebSite() {
  const dispatch = useAppDispatch();
  const { accountAuthFailedLogin } = useTranslations();

  function signIn() {
    dispatch(userStartOAuthLogin());
    dispatch(hideModal());
  }

  return (
    <Button
      type="FULL"
      style="GREEN"
      fullWidth
      icon="fas fa-sign-in"
      title={accountAuthFailedLogin}
      onClick={signIn}
    />
  );
}

function NewPassword() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const stored = useAppSelector(({ user }) => user.login);
  const typed = useAppSelector(({ user }) => user.loginWorkflow);
  const { password, loginInProgress, loginFailed, forgottenPassInProgress } = typed;
  const login = stored || typed.login;
  const disabled = loginInProgress || !isValidPassword(password);

  return (
    <>
      {typed.forgottenPassEmailSent && (
        <p className="mail-line" role="status">
          <Icon icon="fas fa-info-circle" />
          {translations.accountForgottenPassSent}
        </p>
      )}
      {typed.forgottenPassNotSent && (
        <p className="mail-line" role="alert">
          <Icon icon="fas fa-exclamation-circle" />
          {translations.accountForgottenPassNotSent}
        </p>
      )}
      <Form disabled={disabled} onSubmit={() => dispatch(userLogin(login, password))}>
        <Control isValid={!loginFailed}>
          <TextBox
            type="PASSWORD"
            autoComplete="current-password"
            placeholder={translations.accountLoginPassword}
            value={password}
            onChange={(text) => dispatch(userUpdatePassword(text))}
          />
        </Control>
        {/* tells password managers whose password this is */}
        <input hidden readOnly autoComplete="username" value={login} />
        <div className="dialog-buttons">
          <Button
            submit
            type="FULL"
            style="GREEN"
            fullWidth
            icon="fas fa-sign-in"
            busy={loginInProgress}
            title={translations.accountAuthFailedLogin}
            disabled={disabled}
          />
          <Button
            fullWidth
            icon="fas fa-key"
            busy={forgottenPassInProgress}
            title={translations.accountForgottenPass}
            disabled={forgottenPassInProgress}
            onClick={() => dispatch(userHandleForgottenPassword(stored))}
          />
        </div>
      </Form>
    </>
  );
}

/** Shown while the listener signs in on the store's page in the phone's own browser. */
export function OAuthLoginModal() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();

  function cancel() {
    dispatch(userCommandCancelInterval());
    dispatch(errorNotice('loginFailedCancelled', 5000));
    dispatch(hideModal());
  }

  return (
    <Dialog title={translations.accountLoginTitle} onBack={cancel} isFullScreen>
      <div className="sign-in-outside">
        <Label alignment="CENTER">{translations.loginInProgressInfoExternal}</Label>
        <Label alignment="CENTER">{translations.loginInProgressInfoNext}</Label>
        <Button
          fullWidth
          icon="fas fa-arrow-left"
          title={translations.accountAuthFailedCancel}
          onClick={cancel}
        />
      </div>
    </Dialog>
  );
}

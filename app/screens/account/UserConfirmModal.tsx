/*
 * Lets the listener confirm the account's address with a code, have the mail sent again, or change
 * the address. The three parts stand side by side and talk to the store, not to each other: the
 * code and the resending share user.confirmWorkflow, the change of address has
 * user.loginChangeWorkflow. Typed text and the results of requests both live there, so closing has
 * to reset both workflows.
 */
import './forms.css';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { userResetConfirmWorkFlow, userResetLoginChangeWorkFlow } from '../../session/actions';
import {
  userUpdateConfirmCode,
  userUpdateLoginChangeLogin,
  userUpdateLoginChangePassword,
} from '../../session/creators';
import { userConfirmResendEmail, userConfirmUser, userLoginChange } from '../../session/requests';
import { Button } from '../../ui/Button';
import { Control, Form } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { Separator } from '../../ui/layout';
import { joinMarkup } from '../../ui/markup';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { AccountErrorMessage, AccountErrors, AccountSuccessMessage } from './formMessages';

/** The listener shows that the account's address is theirs, or corrects it. */
export function UserConfirmModal() {
  const dispatch = useAppDispatch();
  const { userConfirmTitle, userConfirmClose } = useTranslations();

  // The typed code, address and password are in the store and would outlive the dialog; without
  // the two resets the next opening would show them again, along with old messages.
  function close() {
    dispatch(hideModal());
    dispatch(userResetConfirmWorkFlow());
    dispatch(userResetLoginChangeWorkFlow());
  }

  return (
    <Dialog title={userConfirmTitle} closeTitle={userConfirmClose} onClose={close} isFullScreen>
      <Code />
      <Separator />
      <Resend />
      <Separator />
      <Address />
    </Dialog>
  );
}

/**
 * Each keystroke goes to the store and returns as code together with codeValid, so the check of
 * the code lies outside this component.
 */
function Code() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const { code, codeValid, confirmInProgress, confirmFailed } = useAppSelector(
    ({ user }) => user.confirmWorkflow,
  );
  // Blocks a second request while one is running, and a code that is not valid yet. Form and
  // button both get it, since the enter key can submit a form as well as a click.
  const disabled = confirmInProgress || !codeValid;
  // The field is marked wrong after a failed request, not while an unfinished code is being typed;
  // until then the disabled button is the one sign.
  return (
    <Form disabled={disabled} onSubmit={() => dispatch(userConfirmUser(code))}>
      <Label padding="NONE" markup>
        {translations.userConfirmDetail}
      </Label>
      <Control isValid={!confirmFailed}>
        <TextBox
          type="TEXT"
          isCode
          autoComplete="one-time-code"
          placeholder={translations.userConfirmPlaceholder}
          value={code}
          onChange={(text) => dispatch(userUpdateConfirmCode(text))}
        />
      </Control>
      {confirmFailed && <AccountErrorMessage label={translations.userConfirmFailed} />}
      <Button
        submit
        type="FULL"
        style="BLUE"
        fullWidth
        icon="fas fa-check"
        busy={confirmInProgress}
        title={translations.userConfirmButton}
        disabled={disabled}
      />
    </Form>
  );
}

/**
 * There is nothing to fill in, so this is a plain block with a click handler and no form that the
 * enter key could submit.
 */
function Resend() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  // The introduction shows the address as plain text between two translated pieces. The success
  // message is rendered as markup, which is why its pieces go through joinMarkup instead.
  const login = useAppSelector(({ user }) => user.login);
  const { resendInProgress, resendSucceeded, resendFailed } = useAppSelector(
    ({ user }) => user.confirmWorkflow,
  );
  return (
    <div className="form">
      <Label padding="NONE">
        {translations.userConfirmResendDetailStart}
        {login}
        {translations.userConfirmResendDetailEnd}
      </Label>
      {resendSucceeded && (
        <AccountSuccessMessage
          label={joinMarkup(
            translations.userConfirmResendSucceededStart,
            login,
            translations.userConfirmResendSucceededEnd,
          )}
        />
      )}
      {resendFailed && <AccountErrorMessage label={translations.userConfirmResendFailed} />}
      <Button
        type="FULL"
        fullWidth
        icon="fas fa-envelope"
        busy={resendInProgress}
        title={translations.userConfirmResendButton}
        disabled={resendInProgress}
        onClick={() => dispatch(userConfirmResendEmail())}
      />
    </div>
  );
}

/**
 * Two addresses are in play: current is the one the account has now, login is the new one being
 * typed. The messages name current, the request sends login with the password.
 */
function Address() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const current = useAppSelector(({ user }) => user.login);
  const change = useAppSelector(({ user }) => user.loginChangeWorkflow);
  const { login, password, loginChangeInProgress, loginChangeFailed, loginChangeErrors } = change;
  // All three conditions have to be met: a valid new address with passwordValid still false keeps
  // the form disabled, and so does a running request.
  const disabled = loginChangeInProgress || !change.loginValid || !change.passwordValid;
  // One flag covers the whole attempt, so a failure marks both fields. Which field is at fault can
  // be read from loginChangeErrors, listed under the form; alreadyConfirmed has a message of its
  // own.
  return (
    <Form disabled={disabled} onSubmit={() => dispatch(userLoginChange(login, password))}>
      <Label padding="NONE" markup>
        {joinMarkup(translations.userChangeEmailDetailStart, current, translations.userChangeEmailDetailEnd)}
      </Label>
      <Control title={translations.userChangeEmailLogin} isValid={!loginChangeFailed}>
        <TextBox
          type="EMAIL"
          placeholder={translations.userChangeEmailLoginPlaceholder}
          value={login}
          onChange={(text) => dispatch(userUpdateLoginChangeLogin(text))}
        />
      </Control>
      <Control title={translations.userChangeEmailPassword} isValid={!loginChangeFailed}>
        <TextBox
          type="PASSWORD"
          autoComplete="current-password"
          placeholder={translations.userChangeEmailPasswordPlaceholder}
          value={password}
          onChange={(text) => dispatch(userUpdateLoginChangePassword(text))}
        />
      </Control>
      {change.loginChangeSucceeded && (
        <AccountSuccessMessage
          label={joinMarkup(
            translations.userChangeEmailSucceededStart,
            current,
            translations.userChangeEmailSucceededEnd,
          )}
        />
      )}
      {change.alreadyConfirmed && (
        <AccountErrorMessage label={translations.userChangeEmailAlreadyConfirmed} />
      )}
      {loginChangeErrors && (
        <AccountErrors errors={loginChangeErrors} label={translations.userChangeEmailFailed} />
      )}
      <Button
        submit
        type="FULL"
        fullWidth
        icon="fas fa-rotate"
        busy={loginChangeInProgress}
        title={translations.userChangeEmailButton}
        disabled={disabled}
      />
    </Form>
  );
}

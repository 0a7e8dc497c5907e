/*
 * Holds the two questions asked before a session or an account ends. Confirming either one closes
 * the dialog first and then dispatches the action; leaving the dialog dispatches neither. Deletion
 * has a further step: the button stays disabled until the account's own address has been typed.
 */
import './forms.css';
import { useState } from 'react';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { userDeleteRequest, userLogout } from '../../session/creators';
import { Button } from '../../ui/Button';
import { Control } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { TextBox } from '../../ui/TextBox';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** Asks before the listener is signed out on this phone. */
export function UserLogoutModal() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();

  function confirm() {
    // Closed first, so the question is gone by the time the sign-out changes the state.
    dispatch(hideModal());
    dispatch(userLogout());
  }

  return (
    <Dialog title={translations.accountLogoutHeadline} closeTitle={translations.accountLogoutClose}>
      <Label padding="NONE">{translations.accountLogoutDetail}</Label>
      <Button
        type="FULL"
        style="RED"
        fullWidth
        icon="fas fa-arrow-right-from-bracket"
        title={translations.accountLogoutConfirm}
        onClick={confirm}
      />
    </Dialog>
  );
}

/** Asks for the account's address before the store deletes the account for good. */
export function UserDeleteModal() {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  const login = useAppSelector(({ user }) => user.login);
  // Kept in the component and not in the store, so the address has to be typed anew each time the
  // dialog is opened.
  const [address, setAddress] = useState('');
  const isOwn = address.toLowerCase() === login.toLowerCase();

  function confirm() {
    dispatch(hideModal());
    // The typed address is not passed on; it serves to unlock the button and nothing else.
    dispatch(userDeleteRequest());
  }

  return (
    <Dialog title={translations.accountDeleteHeadline} closeTitle={translations.accountDeleteClose}>
      <Label padding="NONE">{translations.accountDeleteDetail}</Label>
      <div className="question">
        <Control title={translations.accountDeleteConfirmationDetail} isValid={isOwn}>
          <TextBox type="EMAIL" value={address} onChange={setAddress} />
        </Control>
      </div>
      <Button
        type="FULL"
        style="RED"
        fullWidth
        icon="fas fa-user-slash"
        title={translations.accountDeleteConfirm}
        disabled={!isOwn}
        onClick={confirm}
      />
    </Dialog>
  );
}

import type { ReactNode } from 'react';
import { accountSetTab } from '../../account/actions';
import { navigateToSection, navigateToSubsection, scrollToTop } from '../../navigation/actions';
import { userStartOAuthLogin } from '../../session/actions';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** In the place of a page that needs an account. */
export function SignedOut({ head, text }: { readonly head?: ReactNode; readonly text: string }) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const onWebSite = useAppSelector(signsInOnWebSite);

  function signIn() {
    if (onWebSite) return dispatch(userStartOAuthLogin());
    dispatch(accountSetTab('SETTINGS'));
    dispatch(navigateToSection('ACCOUNT'));
  }
  function register() {
    dispatch(navigateToSubsection('ACCOUNT', 'REGISTRATION'));
    dispatch(scrollToTop('ACCOUNT'));
  }
  return (
    <EmptyFace head={head} text={text}>
      <Button
        type="FULL"
        style="GREEN"
        icon="fas fa-sign-in"
        title={texts.accountLoginAction}
        onClick={signIn}
      />
      {!onWebSite && (
        <Button
          style="BLUE"
          icon="fas fa-user-plus"
          title={texts.accountLoginRegisterAction}
          onClick={register}
        />
      )}
    </EmptyFace>
  );
}

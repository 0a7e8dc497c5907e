/*
 * Offers the ways into an account, alone or below an empty page's picture and text. The buttons
 * dispatch the opening of the login or the registration and hold no state themselves.
 */
import type { ReactNode } from 'react';
import { openLogin, openRegistration } from '../../account/actions';
import { signsInOnWebSite } from '../../settings/queries';
import { Button } from '../../ui/Button';
import { EmptyFace } from '../../ui/EmptyFace';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

export function SignInButtons() {
  const dispatch = useAppDispatch();
  const { accountLoginAction, accountLoginRegisterAction } = useTranslations();
  // Where signing in happens on the web site, the separate registration button is left out and the
  // login button is the one way in.
  const onWebSite = useAppSelector(signsInOnWebSite);
  return (
    <>
      <Button
        type="FULL"
        style="GREEN"
        fullWidth
        icon="fas fa-sign-in"
        title={accountLoginAction}
        onClick={() => dispatch(openLogin())}
      />
      {!onWebSite && (
        <Button
          style="BLUE"
          icon="fas fa-user-plus"
          title={accountLoginRegisterAction}
          onClick={() => dispatch(openRegistration())}
        />
      )}
    </>
  );
}

/** In the place of a page that needs an account. */
export const SignedOut = ({ head, text }: { readonly head?: ReactNode; readonly text?: string }) => (
  <EmptyFace head={head} text={text}>
    <SignInButtons />
  </EmptyFace>
);

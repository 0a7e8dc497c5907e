import type { FormEvent } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '../../core/actions';
import type { RootState } from '../../core/state';
import { userLogin, userLogout, userUpdateLogin, userUpdatePassword } from '../../session/actions';
import type { TextKey } from '../../words/types';
import './StartPage.css';

function SignIn() {
  const dispatch = useDispatch() as Dispatch;
  const texts = useSelector((state: RootState) => state.language.translations);
  const form = useSelector((state: RootState) => state.user.loginWorkflow);
  const send = (event: FormEvent) => {
    event.preventDefault();
    dispatch(userLogin(form.login, form.password));
  };
  return (
    <form onSubmit={send}>
      <h1>{texts.accountLoginTitle}</h1>
      <label>
        {texts.accountLoginEmail}
        <input
          inputMode="email"
          autoComplete="username"
          value={form.login}
          onChange={(event) => dispatch(userUpdateLogin(event.target.value))}
        />
      </label>
      <label>
        {texts.accountLoginPassword}
        <input
          type="password"
          autoComplete="current-password"
          value={form.password}
          onChange={(event) => dispatch(userUpdatePassword(event.target.value))}
        />
      </label>
      {form.loginFailed && <p role="alert">{texts.accountLoginFailed}</p>}
      <button disabled={form.loginInProgress}>{texts.accountLoginAction}</button>
    </form>
  );
}

function Account() {
  const dispatch = useDispatch() as Dispatch;
  const texts = useSelector((state: RootState) => state.language.translations);
  const { name, login, Credits, logoutInProgress } = useSelector((state: RootState) => state.user);
  const notice = useSelector((state: RootState) => state.notification.current);
  return (
    <section>
      <h1>{name || login}</h1>
      <p>{`Credits: ${Credits ?? 0}`}</p>
      <p role="status">{notice?.translation && texts[notice.translation as TextKey]}</p>
      <button disabled={logoutInProgress} onClick={() => dispatch(userLogout())}>
        {logoutInProgress ? texts.accountInfoLogoutProgress : texts.accountInfoLogoutAction}
      </button>
    </section>
  );
}

/** The one page until the frame comes: signing in, the state of the account, signing out. */
export function StartPage() {
  const signedIn = useSelector(({ user }: RootState) => Boolean(user.login && user.password));
  return <main>{signedIn ? <Account /> : <SignIn />}</main>;
}

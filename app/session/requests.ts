import { request } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { aConfirmReply, aLoginChangeReply, anOAuthLoginReply, aRegisterReply } from './reading';
import type { Registration } from './types';

export const userRegister = (body: Registration) =>
  request('USER_REGISTER', {
    url: '/Register',
    method: 'post',
    body,
    loginNeeded: false,
    read: aRegisterReply,
  });
export const userHandleForgottenPassword = (login: string) =>
  request('USER_HANDLE_FORGOTTEN_PASSWORD', {
    url: '/Password',
    method: 'post',
    body: { login },
    loginNeeded: false,
    emailNeeded: true,
  });
export const userConfirmUser = (code: string) =>
  request('USER_CONFIRM_USER', {
    url: '/ConfirmUser',
    method: 'post',
    body: { Code: code },
    read: aConfirmReply,
  });
export const userConfirmResendEmail = () =>
  request('USER_CONFIRM_RESEND_EMAIL', {
    url: '/ConfirmUser',
    method: 'put',
    body: {},
    read: aConfirmReply,
  });
export const userLoginChange = (login: string, password: string) =>
  request('USER_LOGIN_CHANGE', {
    url: '/ChangeEmail',
    method: 'post',
    body: { Email: login, Password: password },
    read: aLoginChangeReply,
  });

/** Asks for the result of the external sign-in, unless the last question is still out. */
export const userOAuthLogin = (): FunctionAction => (dispatch, getState) => {
  if (getState().user.oAuthLoginWorkflow.loginInProgress) return;
  dispatch(
    request('USER_OAUTH_LOGIN', {
      url: '/OAuthLogin',
      method: 'post',
      body: { Start: false },
      loginNeeded: false,
      read: anOAuthLoginReply,
    }),
  );
};

import { request, type FunctionAction } from '../core/actions';
import { aConfirmReply, aLoginChangeReply, anOAuthLoginReply, aRegisterReply } from './reading';
import type { Registration } from './types';

export const userRegister = (body: Registration) =>
  request('USER_REGISTER', {
    url: '/Register',
    method: 'post',
    body,
    actions: {
      start: 'USER_REGISTER_START',
      success: 'USER_REGISTER_SUCCESS',
      failure: 'USER_REGISTER_FAILURE',
    },
    loginNeeded: false,
    read: aRegisterReply,
  });
export const userHandleForgottenPassword = (login: string) =>
  request('USER_HANDLE_FORGOTTEN_PASSWORD', {
    url: '/Password',
    method: 'post',
    body: { login },
    actions: {
      start: 'USER_HANDLE_FORGOTTEN_PASSWORD_START',
      success: 'USER_HANDLE_FORGOTTEN_PASSWORD_SUCCESS',
      failure: 'USER_HANDLE_FORGOTTEN_PASSWORD_FAILURE',
    },
    loginNeeded: false,
    emailNeeded: true,
  });
export const userConfirmUser = (code: string) =>
  request('USER_CONFIRM_USER', {
    url: '/ConfirmUser',
    method: 'post',
    body: { Code: code },
    actions: {
      start: 'USER_CONFIRM_USER_START',
      success: 'USER_CONFIRM_USER_SUCCESS',
      failure: 'USER_CONFIRM_USER_FAILURE',
    },
    read: aConfirmReply,
  });
export const userConfirmResendEmail = () =>
  request('USER_CONFIRM_RESEND_EMAIL', {
    url: '/ConfirmUser',
    method: 'put',
    body: {},
    actions: {
      start: 'USER_CONFIRM_RESEND_EMAIL_START',
      success: 'USER_CONFIRM_RESEND_EMAIL_SUCCESS',
      failure: 'USER_CONFIRM_RESEND_EMAIL_FAILURE',
    },
    read: aConfirmReply,
  });
export const userLoginChange = (login: string, password: string) =>
  request('USER_LOGIN_CHANGE', {
    url: '/ChangeEmail',
    method: 'post',
    body: { Email: login, Password: password },
    actions: {
      start: 'USER_LOGIN_CHANGE_START',
      success: 'USER_LOGIN_CHANGE_SUCCESS',
      failure: 'USER_LOGIN_CHANGE_FAILURE',
    },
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
      actions: {
        start: 'USER_OAUTH_LOGIN_START',
        success: 'USER_OAUTH_LOGIN_SUCCESS',
        failure: 'USER_OAUTH_LOGIN_FAILURE',
      },
      loginNeeded: false,
      read: anOAuthLoginReply,
    }),
  );
};

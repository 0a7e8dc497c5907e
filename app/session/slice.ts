import { decryptPassword } from '../core/password';
import { slice } from '../core/slice';
import { isValidConfirmCode, isValidEmail, isValidPassword } from '../words/strings';
import {
  LOGIN_SUCCEEDED,
  type ConfirmWorkflow,
  type LoginChangeWorkflow,
  type LoginWorkflow,
  type OAuthLoginWorkflow,
  type RegisterWorkflow,
  type UserState,
} from './types';

const initial: UserState = {
  loginWorkflow: {
    login: '',
    loginValid: false,
    password: '',
    passwordValid: false,
    loginInProgress: false,
    loginFailed: false,
    forgottenPassInProgress: false,
    forgottenPassEmailSent: false,
    forgottenPassNotSent: false,
  },
  registerWorkflow: {
    email: '',
    password: '',
    name: '',
    tacAgreed: false,
    newsletter: false,
    giftVoucher: '',
    country: null,
    registerInProgress: false,
    registerFailed: false,
    registerErrors: null,
  },
  oAuthLoginWorkflow: { url: '', code: '', loginInProgress: false },
  confirmWorkflow: {
    code: '',
    codeValid: false,
    confirmInProgress: false,
    confirmSucceeded: false,
    confirmFailed: false,
    resendInProgress: false,
    resendSucceeded: false,
    resendFailed: false,
  },
  loginChangeWorkflow: {
    login: '',
    password: '',
    loginValid: false,
    passwordValid: false,
    loginChangeInProgress: false,
    loginChangeFailed: false,
    loginChangeErrors: null,
    alreadyConfirmed: false,
    loginChangeSucceeded: false,
  },
  login: '',
  password: '',
  name: '',
};

const login = (user: UserState, change: Partial<LoginWorkflow>): UserState => ({
  ...user,
  loginWorkflow: { ...user.loginWorkflow, ...change },
});
const registration = (user: UserState, change: Partial<RegisterWorkflow>): UserState => ({
  ...user,
  registerWorkflow: { ...user.registerWorkflow, ...change },
});
const oAuth = (user: UserState, change: Partial<OAuthLoginWorkflow>): UserState => ({
  ...user,
  oAuthLoginWorkflow: { ...user.oAuthLoginWorkflow, ...change },
});
const confirmation = (user: UserState, change: Partial<ConfirmWorkflow>): UserState => ({
  ...user,
  confirmWorkflow: { ...user.confirmWorkflow, ...change },
});
const loginChange = (user: UserState, change: Partial<LoginChangeWorkflow>): UserState => ({
  ...user,
  loginChangeWorkflow: { ...user.loginChangeWorkflow, ...change },
});

export const user = slice<UserState>(initial, {
  APP_STARTED: (user, { payload: { config, credentials, isUserConfirmed, settings } }) => ({
    ...user,
    login: credentials.login ?? '',
    password: decryptPassword(credentials.pass, config.credentialKey),
    name: credentials.name ?? '',
    Confirmed: isUserConfirmed,
    leaving: !credentials.login || settings.leaving === credentials.login ? settings.leaving : undefined,
  }),
  USER_INFO_RECEIVED: (user, { payload }) => ({ ...user, ...payload }),

  USER_UPDATE_LOGIN: (user, { payload }) =>
    login(user, { login: payload.login, loginValid: isValidEmail(payload.login) }),
  USER_UPDATE_PASSWORD: (user, { payload: { password } }) =>
    login(user, {
      password,
      passwordValid: isValidPassword(password),
      ...(!user.loginWorkflow.forgottenPassInProgress && {
        forgottenPassEmailSent: false,
        forgottenPassNotSent: false,
      }),
    }),
  USER_LOGIN_START: (user) => login(user, { loginInProgress: true, loginFailed: false }),
  // the credentials are those that were sent: the form may have changed since
  USER_LOGIN_SUCCESS: (user, { payload, meta }) => {
    const typed = user.loginWorkflow;
    const sent = meta?.body ?? typed;
    return {
      ...login(user, {
        loginInProgress: false,
        forgottenPassEmailSent: false,
        forgottenPassNotSent: false,
        password: '',
      }),
      login: (typed.login ? sent.login : payload.Login || sent.login) ?? '',
      password: sent.password,
      name: payload.Name ?? '',
      leaving: undefined,
    };
  },
  USER_LOGIN_FAILURE: (user) => ({
    ...login(user, { loginInProgress: false, loginFailed: true }),
    registered: false,
  }),
  USER_HANDLE_FORGOTTEN_PASSWORD_START: (user) =>
    login(user, {
      forgottenPassInProgress: true,
      forgottenPassEmailSent: false,
      forgottenPassNotSent: false,
    }),
  USER_HANDLE_FORGOTTEN_PASSWORD_SUCCESS: (user) =>
    login(user, { forgottenPassInProgress: false, forgottenPassEmailSent: true }),
  USER_HANDLE_FORGOTTEN_PASSWORD_FAILURE: (user) =>
    login(user, { forgottenPassInProgress: false, forgottenPassNotSent: true }),

  USER_UPDATE_REGISTER_WORKFLOW: (user, { payload: { state } }) => registration(user, state),
  USER_REGISTER_START: (user) =>
    registration(user, { registerInProgress: true, registerFailed: false, registerErrors: null }),
  USER_REGISTER_SUCCESS: (user, { payload: { Success, Errors }, meta }) => {
    if (!Success)
      return registration(user, {
        registerInProgress: false,
        registerFailed: !Errors,
        registerErrors: Errors ?? null,
      });
    const { email, password } = meta?.body ?? user.registerWorkflow;
    return {
      ...login(user, {
        login: email,
        password,
        loginValid: isValidEmail(email),
        passwordValid: isValidPassword(password),
        loginInProgress: false,
      }),
      registered: true,
      hasVoucher: Boolean(meta?.body?.giftVoucher),
      registerWorkflow: initial.registerWorkflow,
    };
  },
  USER_REGISTER_FAILURE: (user) => registration(user, { registerInProgress: false, registerFailed: true }),
  USER_RESET_REGISTERED: (user) => ({ ...user, registered: false }),

  USER_START_OAUTH_LOGIN_START: (user) => oAuth(user, { code: '' }),
  USER_START_OAUTH_LOGIN_SUCCESS: (user, { payload: { LoginUrl = '', Code = '' } }) =>
    oAuth(user, { url: LoginUrl, code: Code }),
  USER_START_OAUTH_LOGIN_FAILURE: (user) => oAuth(user, { code: '' }),
  USER_OAUTH_LOGIN_START: (user) => oAuth(user, { code: '', loginInProgress: true }),
  USER_OAUTH_LOGIN_SUCCESS: (user, { payload: { Code = '', Login = '', Password = '', Name = '' } }) => ({
    ...oAuth(user, { code: Code, loginInProgress: false }),
    ...(Code === LOGIN_SUCCEEDED && {
      login: Login,
      password: Password,
      name: Name,
      leaving: undefined,
    }),
  }),
  USER_OAUTH_LOGIN_FAILURE: (user) => oAuth(user, { code: '', loginInProgress: false }),

  SYNCHRONIZATION_AWAITED: (user, { payload: { by } }) =>
    by === 'logout' ? { ...user, logoutInProgress: true } : user,
  USER_PRE_LOGOUT_START: (user) => ({ ...user, logoutInProgress: true }),
  USER_PRE_LOGOUT_COMPLETED: (user) => ({
    ...user,
    leaving: user.login || user.leaving,
    registerWorkflow: initial.registerWorkflow,
  }),
  // the next listener may be filling in the form already
  USER_LOGOUT_SUCCESS: ({ leaving, registerWorkflow }) => ({ ...initial, leaving, registerWorkflow }),
  USER_LOGOUT_WRITTEN: (user) => ({ ...user, leaving: undefined }),
  USER_DELETE_REQUEST: (user) => ({ ...user, deleteInProgress: true }),
  USER_DELETE_SUCCESS: (user) => ({ ...user, deleteInProgress: false }),
  USER_DELETE_FAILURE: (user) => ({ ...user, deleteInProgress: false, logoutInProgress: false }),
  // a logout or deletion that cannot tell the store anything more goes no further
  CREDENTIALS_MISSING: (user) =>
    user.deleteInProgress || user.logoutInProgress
      ? { ...user, deleteInProgress: false, logoutInProgress: false }
      : user,

  USER_UPDATE_CONFIRM_CODE: (user, { payload: { code = '' } }) =>
    confirmation(user, { code: code.toUpperCase(), codeValid: isValidConfirmCode(code) }),
  USER_RESET_CONFIRM_WORKFLOW: (user) => ({ ...user, confirmWorkflow: initial.confirmWorkflow }),
  USER_CONFIRM_USER_START: (user) => ({
    ...confirmation(user, {
      confirmInProgress: true,
      confirmSucceeded: false,
      confirmFailed: false,
      resendSucceeded: false,
      resendFailed: false,
    }),
    loginChangeWorkflow: initial.loginChangeWorkflow,
  }),
  USER_CONFIRM_USER_SUCCESS: (user, { payload: { Success = false } }) => ({
    ...confirmation(user, {
      confirmInProgress: false,
      confirmSucceeded: Success,
      confirmFailed: !Success,
      code: '',
      codeValid: false,
    }),
    Confirmed: Success,
  }),
  USER_CONFIRM_USER_FAILURE: (user) =>
    confirmation(user, { confirmInProgress: false, confirmFailed: true, code: '', codeValid: false }),
  USER_CONFIRM_RESEND_EMAIL_START: (user) => ({
    ...confirmation(user, {
      resendInProgress: true,
      confirmSucceeded: false,
      resendSucceeded: false,
      resendFailed: false,
    }),
    loginChangeWorkflow: initial.loginChangeWorkflow,
  }),
  USER_CONFIRM_RESEND_EMAIL_SUCCESS: (user, { payload: { Success = false, AlreadyConfirmed = false } }) =>
    confirmation(user, {
      resendInProgress: false,
      confirmSucceeded: AlreadyConfirmed,
      resendSucceeded: Success,
      resendFailed: !Success,
    }),
  USER_CONFIRM_RESEND_EMAIL_FAILURE: (user) =>
    confirmation(user, { resendInProgress: false, resendFailed: true }),

  USER_UPDATE_LOGIN_CHANGE_LOGIN: (user, { payload }) =>
    loginChange(user, { login: payload.login, loginValid: isValidEmail(payload.login) }),
  USER_UPDATE_LOGIN_CHANGE_PASSWORD: (user, { payload: { password } }) =>
    loginChange(user, { password, passwordValid: isValidPassword(password) }),
  USER_RESET_LOGIN_CHANGE_WORKFLOW: (user) => ({ ...user, loginChangeWorkflow: initial.loginChangeWorkflow }),
  USER_LOGIN_CHANGE_START: (user) => ({
    ...loginChange(user, {
      loginChangeInProgress: true,
      loginChangeFailed: false,
      alreadyConfirmed: false,
      loginChangeSucceeded: false,
      loginChangeErrors: null,
    }),
    confirmWorkflow: initial.confirmWorkflow,
  }),
  USER_LOGIN_CHANGE_SUCCESS: (user, { payload: { Success, AlreadyConfirmed, Errors }, meta }) => {
    if (Success)
      return {
        ...user,
        login: meta?.body?.Email ?? user.login,
        loginChangeWorkflow: { ...initial.loginChangeWorkflow, loginChangeSucceeded: true },
      };
    return loginChange(
      user,
      AlreadyConfirmed
        ? { loginChangeInProgress: false, alreadyConfirmed: true }
        : { loginChangeInProgress: false, loginChangeErrors: Errors ?? null },
    );
  },
  USER_LOGIN_CHANGE_FAILURE: (user) =>
    loginChange(user, { loginChangeInProgress: false, loginChangeFailed: true }),
});

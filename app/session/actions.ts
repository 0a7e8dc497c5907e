import { action, command, request, type ActionType, type RequestMeta } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { synchronizationAwaited } from '../synchronization/actions';
import { getSyncData } from '../synchronization/queries';
import type { SessionEnd } from '../synchronization/types';
import { aLoginReply, anOAuthStartReply } from './reading';
import type {
  ConfirmReply,
  LoginChangeReply,
  LoginReply,
  OAuthLoginReply,
  OAuthStartReply,
  RegisterReply,
  Registration,
} from './types';

// What frame, rules and first screen call; the rest is in `creators.ts` and `requests.ts`.

interface Credentials {
  readonly login: string;
  readonly password: string;
}

declare module '../core/actions' {
  interface Actions {
    USER_UPDATE_LOGIN: { readonly login: string };
    USER_UPDATE_PASSWORD: { readonly password: string };
    USER_UPDATE_REGISTER_WORKFLOW: { readonly state: Partial<Registration> };
    USER_UPDATE_CONFIRM_CODE: { readonly code?: string };
    USER_UPDATE_LOGIN_CHANGE_LOGIN: { readonly login: string };
    USER_UPDATE_LOGIN_CHANGE_PASSWORD: { readonly password: string };

    USER_LOGIN_START: undefined;
    USER_LOGIN_SUCCESS: LoginReply;
    USER_LOGIN_FAILURE: Failure;

    USER_REGISTER_START: undefined;
    USER_REGISTER_SUCCESS: RegisterReply;
    USER_REGISTER_FAILURE: Failure;
    USER_RESET_REGISTERED: undefined;

    USER_HANDLE_FORGOTTEN_PASSWORD_START: undefined;
    USER_HANDLE_FORGOTTEN_PASSWORD_SUCCESS: unknown;
    USER_HANDLE_FORGOTTEN_PASSWORD_FAILURE: Failure;

    USER_LOGOUT: undefined;
    USER_PRE_LOGOUT_START: undefined;
    USER_PRE_LOGOUT_COMPLETED: unknown; // whatever the last synchronization has brought
    USER_LOGOUT_SUCCESS: undefined;
    USER_LOGOUT_WRITTEN: undefined;

    USER_DELETE_REQUEST: undefined;
    USER_PRE_DELETE_START: undefined;
    USER_PRE_DELETE_COMPLETED: unknown;
    USER_DELETE_START: undefined;
    USER_DELETE_SUCCESS: unknown;
    USER_DELETE_FAILURE: Failure;

    USER_START_OAUTH_LOGIN_START: undefined;
    USER_START_OAUTH_LOGIN_SUCCESS: OAuthStartReply;
    USER_START_OAUTH_LOGIN_FAILURE: Failure;
    USER_OAUTH_LOGIN_START: undefined;
    USER_OAUTH_LOGIN_SUCCESS: OAuthLoginReply;
    USER_OAUTH_LOGIN_FAILURE: Failure;

    USER_CONFIRM_USER_START: undefined;
    USER_CONFIRM_USER_SUCCESS: ConfirmReply;
    USER_CONFIRM_USER_FAILURE: Failure;
    USER_CONFIRM_RESEND_EMAIL_START: undefined;
    USER_CONFIRM_RESEND_EMAIL_SUCCESS: ConfirmReply;
    USER_CONFIRM_RESEND_EMAIL_FAILURE: Failure;
    USER_RESET_CONFIRM_WORKFLOW: undefined;

    USER_LOGIN_CHANGE_START: undefined;
    USER_LOGIN_CHANGE_SUCCESS: LoginChangeReply;
    USER_LOGIN_CHANGE_FAILURE: Failure;
    USER_RESET_LOGIN_CHANGE_WORKFLOW: undefined;
  }
  interface Commands {
    USER_COMMAND_HANDLE_OAUTH_LOGIN: undefined;
    USER_COMMAND_CHECK_OAUTH_LOGIN: undefined;
    USER_COMMAND_CANCEL_INTERVAL: undefined;
  }
  interface RequestBodies {
    USER_LOGIN_SUCCESS: Credentials;
    USER_REGISTER_SUCCESS: Registration;
    USER_LOGIN_CHANGE_SUCCESS: { readonly Email: string; readonly Password: string };
  }
}

export const userPreLogoutCompleted = () => action('USER_PRE_LOGOUT_COMPLETED');
/** The phone's files hold nothing of the listener who has left. */
export const userLogoutWritten = () => action('USER_LOGOUT_WRITTEN');
export const userResetRegistered = () => action('USER_RESET_REGISTERED');
export const userResetConfirmWorkFlow = () => action('USER_RESET_CONFIRM_WORKFLOW');
export const userResetLoginChangeWorkFlow = () => action('USER_RESET_LOGIN_CHANGE_WORKFLOW');

export const userCommandHandleOAuthLogin = () => command('user', 'USER_COMMAND_HANDLE_OAUTH_LOGIN');

export const userLogin = (login: string, password: string) =>
  request('USER_LOGIN', {
    url: '/Login',
    method: 'post',
    body: { login, password },
    loginNeeded: false,
    read: aLoginReply,
  });

export const userDelete = () =>
  request('USER_DELETE', {
    url: '/Unregister',
    method: 'post',
    body: {},
  });

export const userStartOAuthLogin = () =>
  request('USER_START_OAUTH_LOGIN', {
    url: '/OAuthLogin',
    method: 'post',
    body: { Start: true },
    loginNeeded: false,
    read: anOAuthStartReply,
  });

/** So long may a synchronization, running or last, hold up a logout or a deletion, in ms. */
const LAST_SYNCHRONIZATION_LIMIT = 30_000;

/** Tells the store what it does not know yet; the completion follows whether that succeeds, fails or is not needed. */
const preSynchronization =
  (
    by: SessionEnd,
    type: string,
    start: ActionType,
    completed: 'USER_PRE_LOGOUT_COMPLETED' | 'USER_PRE_DELETE_COMPLETED',
  ) =>
  (): FunctionAction =>
  (dispatch, getState, { phone: { clock } }) => {
    const state = getState();
    const { syncing, abort } = state.synchronization;
    if (syncing) {
      console.log('still syncing');
      dispatch(synchronizationAwaited(by));
      clock.after(LAST_SYNCHRONIZATION_LIMIT, () => abort?.abort());
      return;
    }
    const body = getSyncData(state, true, new Date(clock.now()));
    const { Listen, Messages, Bookmarks, ListenedBooks, ArchivedBooks } = body.Sync;
    if (![Listen.Listens, Messages, Bookmarks, ListenedBooks, ArchivedBooks].some(({ length }) => length)) {
      dispatch(action(completed));
      return;
    }
    const meta: RequestMeta = {
      url: '/Synchronization',
      method: 'post',
      body,
      actions: { start, success: completed, failure: completed },
      limit: LAST_SYNCHRONIZATION_LIMIT,
    };
    dispatch(request(type, meta));
  };

export const preLogoutSynchronization = preSynchronization(
  'logout',
  'USER_PRE_LOGOUT',
  'USER_PRE_LOGOUT_START',
  'USER_PRE_LOGOUT_COMPLETED',
);
export const preDeleteSynchronization = preSynchronization(
  'deletion',
  'USER_PRE_DELETE',
  'USER_PRE_DELETE_START',
  'USER_PRE_DELETE_COMPLETED',
);

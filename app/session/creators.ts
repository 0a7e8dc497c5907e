import { action, command } from '../core/actions';
import type { Registration } from './types';

export const userUpdateLogin = (login: string) => action('USER_UPDATE_LOGIN', { login });
export const userUpdatePassword = (password: string) => action('USER_UPDATE_PASSWORD', { password });
export const userUpdateRegisterWorkflow = (state: Partial<Registration>) =>
  action('USER_UPDATE_REGISTER_WORKFLOW', { state });
export const userUpdateConfirmCode = (code?: string) => action('USER_UPDATE_CONFIRM_CODE', { code });
export const userUpdateLoginChangeLogin = (login: string) =>
  action('USER_UPDATE_LOGIN_CHANGE_LOGIN', { login });
export const userUpdateLoginChangePassword = (password: string) =>
  action('USER_UPDATE_LOGIN_CHANGE_PASSWORD', { password });
export const userLogout = () => action('USER_LOGOUT');
export const userLogoutSuccess = () => action('USER_LOGOUT_SUCCESS');
export const userDeleteRequest = () => action('USER_DELETE_REQUEST');

export const userCommandCheckOAuthLogin = () => command('user', 'USER_COMMAND_CHECK_OAUTH_LOGIN');
export const userCommandCancelInterval = () => command('user', 'USER_COMMAND_CANCEL_INTERVAL');

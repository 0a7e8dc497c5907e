import { action } from '../core/actions';

/** The account data that the store sends with its replies; further fields are kept as they come. */
export interface UserInfo {
  readonly Credits?: number;
  readonly Confirmed?: boolean;
  readonly ReferralId?: string;
  readonly [field: string]: unknown;
}

declare module '../core/actions' {
  interface Actions {
    CREDENTIALS_MISSING: undefined;
    AUTHENTICATION_FAILED: { readonly waits: boolean }; // until the phone is no child's any more
    USER_INFO_RECEIVED: UserInfo;
    WARNING_NETWORK_NOT_AVAILABLE: undefined;
    WARNING_NETWORK_NOT_ALLOWED: undefined;
  }
}

export const credentialsMissing = () => action('CREDENTIALS_MISSING');
export const authenticationFailed = (waits = false) => action('AUTHENTICATION_FAILED', { waits });
export const userInfoReceived = (userInfo: UserInfo) => action('USER_INFO_RECEIVED', userInfo);
export const warningNetworkNotAvailable = () => action('WARNING_NETWORK_NOT_AVAILABLE');
export const warningNetworkNotAllowed = () => action('WARNING_NETWORK_NOT_ALLOWED');

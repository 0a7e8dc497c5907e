/** Result codes of the external sign-in. Any other code: not known yet. */
export const LOGIN_START_SUCCESS = 'Success';
export const LOGIN_SUCCEEDED = 'LoginSucceeded';
export const LOGIN_FAILED = 'LoginFailed';

/** The content of credentials.json. */
export interface SavedCredentials {
  readonly login: string;
  readonly pass: readonly number[] | null; // enciphered
  readonly name: string;
}

/** Messages of the store, by the form's field. */
export type FieldErrors = Readonly<Record<string, string>>;

export interface Registration {
  readonly name: string;
  readonly email: string;
  readonly password: string;
  readonly tacAgreed: boolean;
  readonly newsletter: boolean;
  readonly giftVoucher: string;
  readonly country: number | string | null; // as text once it was picked from the list
}

export interface LoginWorkflow {
  readonly login: string;
  readonly loginValid: boolean;
  readonly password: string;
  readonly passwordValid: boolean;
  readonly loginInProgress: boolean;
  readonly loginFailed: boolean;
  readonly forgottenPassInProgress: boolean;
  readonly forgottenPassEmailSent: boolean;
  readonly forgottenPassNotSent: boolean;
}

export interface RegisterWorkflow extends Registration {
  readonly registerInProgress: boolean;
  readonly registerFailed: boolean;
  readonly registerErrors: FieldErrors | null;
}

export interface OAuthLoginWorkflow {
  readonly url: string; // of the sign-in page
  readonly code: string;
  readonly loginInProgress: boolean;
}

export interface ConfirmWorkflow {
  readonly code: string;
  readonly codeValid: boolean;
  readonly confirmInProgress: boolean;
  readonly confirmSucceeded: boolean;
  readonly confirmFailed: boolean;
  readonly resendInProgress: boolean;
  readonly resendSucceeded: boolean;
  readonly resendFailed: boolean;
}

export interface LoginChangeWorkflow {
  readonly login: string;
  readonly password: string;
  readonly loginValid: boolean;
  readonly passwordValid: boolean;
  readonly loginChangeInProgress: boolean;
  readonly loginChangeFailed: boolean;
  readonly loginChangeErrors: FieldErrors | null;
  readonly alreadyConfirmed: boolean;
  readonly loginChangeSucceeded: boolean;
}

/** Signed in while both `login` and `password` are there. */
export interface UserState {
  readonly loginWorkflow: LoginWorkflow;
  readonly registerWorkflow: RegisterWorkflow;
  readonly oAuthLoginWorkflow: OAuthLoginWorkflow;
  readonly confirmWorkflow: ConfirmWorkflow;
  readonly loginChangeWorkflow: LoginChangeWorkflow;
  readonly login: string;
  readonly password: string;
  readonly name: string;
  readonly registered?: boolean; // the login of a new account is still to be followed up
  readonly hasVoucher?: boolean; // the new account has begun with one, which may have brought a book
  readonly logoutInProgress?: boolean;
  readonly leaving?: string; // whose belongings are being cleared, until no file of the phone names her
  readonly deleteInProgress?: boolean;
  readonly Confirmed?: boolean; // the e-mail address
  readonly Credits?: number;
  readonly ReferralId?: string;
}

export interface LoginReply {
  readonly Login?: string;
  readonly Name?: string;
}

export interface RegisterReply {
  readonly Success?: boolean;
  readonly Errors?: FieldErrors;
}

export interface OAuthStartReply {
  readonly Code?: string;
  readonly LoginUrl?: string;
}

export interface OAuthLoginReply extends LoginReply {
  readonly Code?: string;
  readonly Password?: string;
}

export interface ConfirmReply {
  readonly Success?: boolean;
  readonly AlreadyConfirmed?: boolean;
}

export interface LoginChangeReply extends ConfirmReply {
  readonly Errors?: FieldErrors;
}

declare module '../core/state' {
  interface RootState {
    readonly user: UserState;
  }
}

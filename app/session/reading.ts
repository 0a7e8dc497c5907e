import { aRecord, aText } from '../core/reading';
import type {
  ConfirmReply,
  FieldErrors,
  LoginChangeReply,
  LoginReply,
  OAuthLoginReply,
  OAuthStartReply,
  RegisterReply,
} from './types';

const fieldErrors = aRecord<FieldErrors>();

export const aLoginReply = aRecord<LoginReply>({}, { Login: aText, Name: aText });
export const aRegisterReply = aRecord<RegisterReply>({}, { Errors: fieldErrors });
export const aConfirmReply = aRecord<ConfirmReply>();
export const aLoginChangeReply = aRecord<LoginChangeReply>({}, { Errors: fieldErrors });
export const anOAuthStartReply = aRecord<OAuthStartReply>({}, { Code: aText, LoginUrl: aText });
export const anOAuthLoginReply = aRecord<OAuthLoginReply>(
  {},
  { Code: aText, Login: aText, Password: aText, Name: aText },
);

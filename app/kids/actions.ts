import { action, request } from '../core/actions';
import { aRecord } from '../core/reading';
import type { ViewType } from '../settings/types';
import type { PinChangeWorkflow, PinEntryWorkflow, PinSetupWorkflow } from './types';

// What frame, rules and first screen call; the rest is in `creators.ts`.

declare module '../core/actions' {
  interface Actions {
    KIDS_MODE_ASK_PIN_SETUP: undefined;
    KIDS_MODE_PIN_SETUP_ASKED: undefined;
    KIDS_MODE_SET_PIN_REQUIRED: { readonly required: boolean };
    ENTER_KIDS_MODE: undefined;
    EXIT_KIDS_MODE: undefined;
    ATTEMPT_EXIT_KIDS_MODE: undefined;
    INITIATE_KIDS_MODE_PIN_SETUP: undefined;
    INITIATE_KIDS_MODE_PIN_CHANGE: undefined;
    SETUP_KIDS_MODE_PIN: { readonly pin: string };
    UPDATE_KIDS_MODE_PIN_SETUP: Partial<PinSetupWorkflow>;
    UPDATE_KIDS_MODE_PIN_ENTRY: Partial<PinEntryWorkflow>;
    UPDATE_KIDS_MODE_PIN_CHANGE: Partial<PinChangeWorkflow>;
    CANCEL_KIDS_MODE_PIN_SETUP: undefined;
    CANCEL_KIDS_MODE_PIN_ENTRY: undefined;
    CANCEL_KIDS_MODE_PIN_RESET: undefined;
    CANCEL_KIDS_MODE_PIN_CHANGE: undefined;
    HANDLE_KIDS_MODE_FORGOT_PIN: undefined;
    GENERATE_KIDS_MODE_PIN: { readonly pin: string };
    SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_START: undefined;
    SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_SUCCESS: { readonly MailSent?: boolean };
    SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_FAILURE: Failure;
    SET_KIDS_MODE_PREV_FILTER_TYPE: { readonly filterType: string };
    SET_KIDS_MODE_PREV_VIEW_TYPE: { readonly viewType: ViewType };
    SET_KIDS_MODE_PREV_SPEED: { readonly speed: number };
    CLEAR_KIDS_MODE_PREV_FILTER_TYPE: undefined;
    CLEAR_KIDS_MODE_PREV_VIEW_TYPE: undefined;
    CLEAR_KIDS_MODE_PREV_SPEED: undefined;
    KIDS_MODE_HANDLE_NO_CHILD_SUITABLE_BOOKS: undefined;
  }
}
export const cancelKidsModePinReset = () => action('CANCEL_KIDS_MODE_PIN_RESET');
export const sendMailForKidsModePinReset = (code: string) =>
  request('SEND_MAIL_FOR_KIDS_MODE_PIN_RESET', {
    url: '/ForgottenPin',
    method: 'post',
    body: { Code: code },
    logPayload: false,
    key: 'SEND_MAIL_FOR_KIDS_MODE_PIN_RESET', // only the PIN sent last counts
    read: aRecord(),
  });

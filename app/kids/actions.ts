import { action, request, type FunctionAction } from '../core/actions';
import { generatePin } from '../core/password';
import { aRecord } from '../core/reading';
import type { ViewType } from '../settings/types';
import type { PinChangeWorkflow, PinEntryWorkflow, PinSetupWorkflow } from './types';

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

/** The PIN stays out of the action log. */
const secret = { logPayload: false } as const;

export const kidsModeAskPinSetup = () => action('KIDS_MODE_ASK_PIN_SETUP');
export const kidsModePinSetupAsked = () => action('KIDS_MODE_PIN_SETUP_ASKED');
export const kidsModeSetPinRequired = (required: boolean) =>
  action('KIDS_MODE_SET_PIN_REQUIRED', { required });
export const attemptExitKidsMode = () => action('ATTEMPT_EXIT_KIDS_MODE');
export const kidsModeHandleNoChildSuitableBooks = () => action('KIDS_MODE_HANDLE_NO_CHILD_SUITABLE_BOOKS');

export const initiateKidsModePinSetup = () => action('INITIATE_KIDS_MODE_PIN_SETUP');
export const setupKidsModePin = (pin: string) => action('SETUP_KIDS_MODE_PIN', { pin }, secret);
export const updateKidsModePinSetup = (fields: Partial<PinSetupWorkflow>) =>
  action('UPDATE_KIDS_MODE_PIN_SETUP', fields, secret);
export const cancelKidsModePinSetup = () => action('CANCEL_KIDS_MODE_PIN_SETUP');

/** Without an error argument the one shown stays. */
export const updateKidsModePinEntry = (pin: string | null, error?: string | null) =>
  action('UPDATE_KIDS_MODE_PIN_ENTRY', error === undefined ? { pin } : { pin, error }, secret);
export const cancelKidsModePinEntry = () => action('CANCEL_KIDS_MODE_PIN_ENTRY');

export const initiateKidsModePinChange = () => action('INITIATE_KIDS_MODE_PIN_CHANGE');
export const updateKidsModePinChange = (fields: Partial<PinChangeWorkflow>) =>
  action('UPDATE_KIDS_MODE_PIN_CHANGE', fields, secret);
export const cancelKidsModePinChange = () => action('CANCEL_KIDS_MODE_PIN_CHANGE');

export const handleKidsModeForgotPin = () => action('HANDLE_KIDS_MODE_FORGOT_PIN');
export const cancelKidsModePinReset = () => action('CANCEL_KIDS_MODE_PIN_RESET');
/** A new PIN, which then goes to the user by mail. */
export const generateKidsModePin =
  (): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(action('GENERATE_KIDS_MODE_PIN', { pin: generatePin(phone.chance) }, secret));
export const sendMailForKidsModePinReset = (code: string) =>
  request('SEND_MAIL_FOR_KIDS_MODE_PIN_RESET', {
    url: '/ForgottenPin',
    method: 'post',
    body: { Code: code },
    logPayload: false,
    key: 'SEND_MAIL_FOR_KIDS_MODE_PIN_RESET', // only the PIN sent last counts
    read: aRecord(),
  });

/** What kids mode replaces in the settings, kept there until it ends. */
export const setKidsModePrevFilterType = (filterType: string) =>
  action('SET_KIDS_MODE_PREV_FILTER_TYPE', { filterType });
export const setKidsModePrevViewType = (viewType: ViewType) =>
  action('SET_KIDS_MODE_PREV_VIEW_TYPE', { viewType });
export const setKidsModePrevSpeed = (speed: number) => action('SET_KIDS_MODE_PREV_SPEED', { speed });
export const clearKidsModePrevFilterType = () => action('CLEAR_KIDS_MODE_PREV_FILTER_TYPE');
export const clearKidsModePrevViewType = () => action('CLEAR_KIDS_MODE_PREV_VIEW_TYPE');
export const clearKidsModePrevSpeed = () => action('CLEAR_KIDS_MODE_PREV_SPEED');

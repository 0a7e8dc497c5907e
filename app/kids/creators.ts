import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import type { ViewType } from '../settings/types';
import { generatePin } from './pin';
import type { PinChangeWorkflow, PinSetupWorkflow } from './types';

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
/** A new PIN, which then goes to the user by mail. */
export const generateKidsModePin =
  (): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(action('GENERATE_KIDS_MODE_PIN', { pin: generatePin(phone.chance) }, secret));

/** What kids mode replaces in the settings, kept there until it ends. */
export const setKidsModePrevFilterType = (filterType: string) =>
  action('SET_KIDS_MODE_PREV_FILTER_TYPE', { filterType });
export const setKidsModePrevViewType = (viewType: ViewType) =>
  action('SET_KIDS_MODE_PREV_VIEW_TYPE', { viewType });
export const setKidsModePrevSpeed = (speed: number) => action('SET_KIDS_MODE_PREV_SPEED', { speed });
export const clearKidsModePrevFilterType = () => action('CLEAR_KIDS_MODE_PREV_FILTER_TYPE');
export const clearKidsModePrevViewType = () => action('CLEAR_KIDS_MODE_PREV_VIEW_TYPE');
export const clearKidsModePrevSpeed = () => action('CLEAR_KIDS_MODE_PREV_SPEED');

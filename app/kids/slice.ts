import { decryptPassword } from '../core/password';
import { slice } from '../core/slice';
import type { KidsModeState } from './types';

const initial: KidsModeState = {
  isActive: false,
  pin: null,
  isPinSetup: false,
  pinSetupAsked: false,
  pinRequired: false,
  pinSetupWorkflow: { step: 1, pinInput: null, confirmPinInput: null, error: null },
  pinEntryWorkflow: { pin: null, error: null },
  sendMailForPinResetWorkflow: { isSending: false, isSent: false, error: null },
  pinChangeWorkflow: {
    step: 1,
    currentPinInput: null,
    newPinInput: null,
    confirmPinInput: null,
    error: null,
  },
  knownPin: null,
};
const { pinSetupWorkflow, pinEntryWorkflow, sendMailForPinResetWorkflow, pinChangeWorkflow } = initial;

/** The new PIN has reached nobody: the one that the user knows counts again. */
const putPinBack = (state: KidsModeState): KidsModeState =>
  state.knownPin ? { ...state, pin: state.knownPin, knownPin: null } : state;

export const kidsMode = slice<KidsModeState>(initial, {
  APP_STARTED: (state, { payload: { kidsMode: saved, config } }) => ({
    ...state,
    isActive: Boolean(saved.isActive),
    pin: decryptPassword(saved.pin, config.credentialKey) || null,
    isPinSetup: Boolean(saved.isPinSetup),
    pinSetupAsked: Boolean(saved.pinSetupAsked),
    pinRequired: Boolean(saved.pinRequired),
  }),
  RESET_APP: () => initial,
  USER_PRE_LOGOUT_COMPLETED: () => initial,

  ENTER_KIDS_MODE: (state) => ({ ...state, isActive: true }),
  EXIT_KIDS_MODE: (state) => ({ ...state, isActive: false, pinEntryWorkflow, sendMailForPinResetWorkflow }),
  KIDS_MODE_PIN_SETUP_ASKED: (state) => ({ ...state, pinSetupAsked: true }),
  KIDS_MODE_SET_PIN_REQUIRED: (state, { payload: { required } }) => ({ ...state, pinRequired: required }),

  SETUP_KIDS_MODE_PIN: (state, { payload: { pin } }) => ({
    ...state,
    pin,
    knownPin: null,
    isPinSetup: true,
    pinRequired: true, // also when the app is ended before the next save
    pinSetupWorkflow,
  }),
  UPDATE_KIDS_MODE_PIN_SETUP: (state, { payload }) => ({
    ...state,
    pinSetupWorkflow: { ...state.pinSetupWorkflow, ...payload },
  }),
  UPDATE_KIDS_MODE_PIN_ENTRY: (state, { payload }) => ({
    ...state,
    pinEntryWorkflow: { ...state.pinEntryWorkflow, ...payload },
  }),
  UPDATE_KIDS_MODE_PIN_CHANGE: (state, { payload }) => ({
    ...state,
    pinChangeWorkflow: { ...state.pinChangeWorkflow, ...payload },
  }),
  CANCEL_KIDS_MODE_PIN_SETUP: (state) => ({ ...state, pinSetupWorkflow }),
  CANCEL_KIDS_MODE_PIN_ENTRY: (state) => ({ ...state, pinEntryWorkflow }),
  CANCEL_KIDS_MODE_PIN_CHANGE: (state) => ({ ...state, pinChangeWorkflow }),
  CANCEL_KIDS_MODE_PIN_RESET: (state) => ({ ...state, pinEntryWorkflow, sendMailForPinResetWorkflow }),

  GENERATE_KIDS_MODE_PIN: (state, { payload: { pin } }) => ({
    ...state,
    pin,
    knownPin: state.knownPin ?? state.pin,
  }),
  SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_START: (state) => ({
    ...state,
    sendMailForPinResetWorkflow: { isSending: true, isSent: false, error: null },
  }),
  SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_SUCCESS: (state, { payload }) => {
    const isSent = Boolean(payload.MailSent);
    return {
      ...(isSent ? { ...state, knownPin: null } : putPinBack(state)),
      sendMailForPinResetWorkflow: { isSending: false, isSent, error: !isSent },
    };
  },
  SEND_MAIL_FOR_KIDS_MODE_PIN_RESET_FAILURE: (state) => ({
    ...putPinBack(state),
    sendMailForPinResetWorkflow: { ...state.sendMailForPinResetWorkflow, isSending: false, error: true },
  }),
  // without an account no mail is sent at all
  CREDENTIALS_MISSING: putPinBack,
});

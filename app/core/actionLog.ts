import type { LogSwitches } from './actions';
import type { Handler } from './tools';

export const ACTION_LOGGING_MAX_SIZE = 100;

/** Their payload holds a password, a PIN or a gift card's code. */
const secret = new Set([
  'USER_UPDATE_PASSWORD',
  'USER_UPDATE_LOGIN_CHANGE_PASSWORD',
  'USER_UPDATE_REGISTER_WORKFLOW',
  'SET_TOKAVEL_CODE',
  'SETUP_KIDS_MODE_PIN',
  'GENERATE_KIDS_MODE_PIN',
  'UPDATE_KIDS_MODE_PIN_SETUP',
  'UPDATE_KIDS_MODE_PIN_ENTRY',
  'UPDATE_KIDS_MODE_PIN_CHANGE',
]);

export const actionLogMiddleware: Handler =
  (_store, { actionLog, phone }) =>
  (next) =>
  (action) => {
    const { type, payload, meta } = action as { type?: string; payload?: unknown; meta?: LogSwitches };
    if (type && meta?.log !== false) {
      const silent = meta?.logPayload === false || payload === undefined || secret.has(type);
      actionLog.push({ type, time: new Date(phone.clock.now()), ...(silent ? {} : { payload }) });
      if (actionLog.length > ACTION_LOGGING_MAX_SIZE) actionLog.shift();
    }
    next(action);
  };

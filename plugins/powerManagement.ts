import { operation, type Answered, type Bridge, type Refused } from './bridge';

const service = 'PowerManagement';

/** Keeps the phone working, also while its screen is off. */
export const getLock = (
  bridge: Bridge,
  runLockScreen: boolean | undefined,
  success: Answered,
  error: Refused,
) => bridge.exec(success, error, service, 'acquire', [runLockScreen ?? false]);
export const releaseLock = operation(service, 'release');
/** Asks that the phone does not put the app to sleep to save its battery. */
export const disableOptimizations = operation(service, 'disableOptimizations');
export const setReleaseOnPause = (bridge: Bridge, enabled: boolean, success: Answered, error: Refused) =>
  bridge.exec(success, error, service, 'setReleaseOnPause', [enabled]);

// Nobody calls this at present.
export const dim = (bridge: Bridge, success: Answered, error: Refused) =>
  bridge.exec(success, error, service, 'acquire', [true]);

import { operation, type Answered, type Bridge, type Refused } from './bridge';

const service = 'BackgroundJS';

export const lockBackgroundTime = operation(service, 'lockBackgroundTime');
export const unlockBackgroundTime = operation(service, 'unlockBackgroundTime');
export const setBackgroundSeconds = (bridge: Bridge, seconds: number, success: Answered, error: Refused) =>
  bridge.exec(success, error, service, 'setBackgroundSeconds', [seconds]);

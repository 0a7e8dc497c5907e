import type { Bridge } from './bridge';

/** Adds a line to the native debug log. */
export function logFromJS(bridge: Bridge, message: string): void {
  if (typeof message === 'string') bridge.exec(null, null, 'RemoteControls', 'logFromJS', [message]);
  else console.warn('The native debug log takes texts only');
}

import type { Network, NetworkType } from '../../phone';

export const GPRS = 'GPRS';
export const WIFI = 'WIFI';
export const NONE = 'NONE';
export type ConnectionType = typeof GPRS | typeof WIFI | typeof NONE;

/** What is not known counts as mobile data, which the listener may have forbidden. */
const types: { readonly [K in NetworkType]: ConnectionType } = {
  '2g': GPRS,
  '3g': GPRS,
  '4g': GPRS,
  cellular: GPRS,
  unknown: GPRS,
  ethernet: WIFI,
  wifi: WIFI,
  none: NONE,
};

/** How the phone is connected at this moment. */
export function getConnectionType({ type }: Network): ConnectionType {
  console.log(`Connection type: ${type}`);
  return Object.hasOwn(types, type) ? types[type] : NONE;
}

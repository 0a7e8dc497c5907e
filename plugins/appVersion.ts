import { operation } from './bridge';

const service = 'AppVersion';

export const getCarrier = operation<string>(service, 'getCarrier');
export const getVersionNumber = operation<string>(service, 'getVersionNumber');
export const getDeviceName = operation<string>(service, 'getDeviceName');
export const hasReadPhoneStatePermission = operation<boolean>(service, 'hasReadPhoneStatePermission');
export const requestReadPhoneStatePermission = operation<boolean>(service, 'requestReadPhoneStatePermission');

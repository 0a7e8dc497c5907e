import type { Device } from '../../phone';
import { encodePassword } from '../core/password';
import type { RootState } from '../core/state';
import { appSettings } from '../settings/queries';

export type Headers = Readonly<Record<string, string>>;

interface Login {
  readonly login: string;
  readonly password: string;
}

export const isSignedIn = ({ login, password }: Login): boolean => Boolean(login && password);

/** Signed in, and not just on the way out. */
export const isStaying = ({ user }: Pick<RootState, 'user'>): boolean => isSignedIn(user) && !user.leaving;

export const loginHeaders = ({ login, password }: Login): Headers => ({
  'x-ksv-login': login,
  'x-ksv-password-ext': encodePassword(password),
});

/** The phone's make as JSON; a header carries nothing outside ASCII. */
export const deviceHeader = ({ manufacturer, model, platform, version }: Device): string =>
  JSON.stringify({ manufacturer, model, platform, version }).replace(
    /[^ -~]/g,
    (char) => `\\u${char.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );

/** Tells the store which app, phone and listener ask. */
export function getHeaders(
  { settings, user, loginNeeded }: Pick<RootState, 'settings' | 'user'> & { readonly loginNeeded: boolean },
  device: Device,
): Headers {
  const { applicationId, instanceId, appVersion } = appSettings({ settings });
  return {
    'x-ksv-application': applicationId,
    'x-ksv-instance': instanceId,
    'x-ksv-device': deviceHeader(device),
    'x-ksv-language': settings.user.language,
    'x-ksv-version': appVersion,
    ...(loginNeeded ? loginHeaders(user) : {}),
  };
}

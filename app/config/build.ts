import type { BuildSettings } from './kestrova-de-android';

/** Only for development: everybody knows it. */
const developmentKey = Array.from({ length: 32 }, (_, index) => (index * 37 + 11) % 256);

interface Settings {
  readonly MODE?: string;
  readonly VITE_CREDENTIAL_KEY?: string;
  readonly VITE_STORE?: string;
}

/** What keeps these settings from making a release, if anything does. */
export const faultIn = ({ VITE_CREDENTIAL_KEY = '' }: Settings): string | null =>
  /^[0-9a-f]{64}$/i.test(VITE_CREDENTIAL_KEY)
    ? null
    : 'A release needs the setting VITE_CREDENTIAL_KEY: 64 hexadecimal digits, the same for each release.';

function readKey(settings: Settings): number[] {
  const fault = faultIn(settings);
  if (fault) throw new Error(fault);
  return (settings.VITE_CREDENTIAL_KEY?.match(/../g) ?? []).map((byte) => Number.parseInt(byte, 16));
}

/** The settings of this build, from its environment. */
export const buildSettings = (env: Settings, origin: string): BuildSettings => ({
  store: env.VITE_STORE || origin,
  credentialKey: env.MODE === 'production' || env.VITE_CREDENTIAL_KEY ? readKey(env) : developmentKey,
});

import type { BuildSettings } from './kestrova-de-android';

/** Only for development: a release names a key of its own. */
const developmentKey = Array.from({ length: 32 }, (_, place) => (place * 37 + 11) % 256);

/** Reads 64 hexadecimal digits. */
function readKey(text: string): number[] {
  if (!/^[0-9a-f]{64}$/i.test(text)) throw new Error('CREDENTIAL_KEY must be 64 hexadecimal digits');
  return (text.match(/../g) ?? []).map((byte) => Number.parseInt(byte, 16));
}

/** The settings of this build, from its environment; a release without a key of its own does not start. */
export function buildSettings(
  env: {
    readonly VITE_RELEASE?: string;
    readonly VITE_CREDENTIAL_KEY?: string;
    readonly VITE_STORE?: string;
  },
  origin: string,
): BuildSettings {
  return {
    store: env.VITE_STORE ?? origin,
    credentialKey:
      env.VITE_CREDENTIAL_KEY || env.VITE_RELEASE ? readKey(env.VITE_CREDENTIAL_KEY ?? '') : developmentKey,
  };
}

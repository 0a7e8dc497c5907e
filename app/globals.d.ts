/** From package.json, set by the build. */
declare const __APP_VERSION__: string;

interface ImportMetaEnv {
  readonly VITE_CREDENTIAL_KEY?: string;
  readonly VITE_STORE?: string;
}

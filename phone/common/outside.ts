const ALLOWED = ['http:', 'https:', 'mailto:', 'tel:'];

/** The address as it may leave the app, or null: anything else could run inside it, beside the stored login. */
export function outsideAddress(address: string, appStoreScheme: string | null): URL | null {
  const url = URL.parse(address);
  if (!url) return null;
  return ALLOWED.includes(url.protocol) || (appStoreScheme && url.protocol === `${appStoreScheme}:`)
    ? url
    : null;
}

export const isWebAddress = (address: string): boolean =>
  /^https?:$/.test(URL.parse(address)?.protocol ?? '');

export const withoutQuery = (address: string): string => address.replace(/[?#].*$/s, '');

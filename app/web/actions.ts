import { command } from '../core/actions';

declare module '../core/actions' {
  interface Commands {
    OPEN_URL_IN_WEB_BROWSER: {
      readonly url?: string;
      readonly enhanceWithUtm?: boolean;
      readonly enhanceWithSso?: boolean;
    };
    OPEN_SUPPLEMENTARY_MATERIAL: { readonly url?: string };
  }
}

/** Opens a page outside the app, without an address the web site's first one; on request with campaign and sign-on. */
export const openUrlInWebBrowser = (url?: string, enhanceWithUtm = false, enhanceWithSso = false) =>
  command('openWeb', 'OPEN_URL_IN_WEB_BROWSER', { url, enhanceWithUtm, enhanceWithSso });
export const openSupplementaryMaterial = (url?: string) =>
  command('openWeb', 'OPEN_SUPPLEMENTARY_MATERIAL', { url });

import { command } from '../core/actions';

declare module '../core/actions' {
  interface Commands {
    CATALOG_ABORT_FETCH_REQUEST: { readonly keys: readonly string[] };
    RESUME_BANNER_AUTO_SLIDE: {
      readonly nextFunction: () => void;
      readonly bannerId: number | string;
      readonly interval: number; // seconds
    };
    STOP_BANNER_AUTO_SLIDE: { readonly bannerId: number | string };
  }
}

/** Cancels the requests that run under these keys. */
export const catalogAbortFetchRequest = (keys: readonly string[]) =>
  command('catalog', 'CATALOG_ABORT_FETCH_REQUEST', { keys });

/** Shows banner after banner; one that does so already goes on as before. */
export const resumeBannerAutoSlide = (
  nextFunction: () => void,
  bannerId: number | string,
  interval: number,
) => command('catalog', 'RESUME_BANNER_AUTO_SLIDE', { nextFunction, bannerId, interval });
export const stopBannerAutoSlide = (bannerId: number | string) =>
  command('catalog', 'STOP_BANNER_AUTO_SLIDE', { bannerId });

/*
 * Runs the catalog's commands and keeps, in the closure of each middleware instance, the stop
 * functions of the pending search and of the moving banners. Aborting goes through the controllers
 * held in the state instead.
 */
import type { Stop } from '../../phone';
import { commandHandler } from '../core/commands';
import type { Handler } from '../core/tools';
import { createPayment } from './buying/payment';
import { catalogInstantSearch } from './requests';

const SEARCH_PAUSE = 350;

/** What the catalog's pages leave running: a payment, the search that waits for a pause, the moving banners. */
export const catalogMiddleware: Handler = (store, tools) => {
  const { clock } = tools.phone;
  let stopSearch: Stop | undefined;
  const slides = new Map<number | string, Stop>();

  return commandHandler('catalog', createPayment(), {
    CATALOG_SEARCH_SOON({ query }, { dispatch }) {
      // Drops the search still waiting, so typing 'a', 'ab', 'abc' quickly searches only for
      // 'abc'.
      stopSearch?.();
      stopSearch = clock.after(SEARCH_PAUSE, () => dispatch(catalogInstantSearch(query)));
    },

    CATALOG_ABORT_FETCH_REQUEST({ keys }, { getState }) {
      const { abortControllers } = getState().catalog;
      for (const key of keys) abortControllers[key]?.abort();
    },

    RESUME_BANNER_AUTO_SLIDE({ nextFunction, bannerId, interval }) {
      // A second timer would overwrite the first one's stop function; the negated test also turns
      // away NaN.
      if (slides.has(bannerId) || !(interval > 0)) return;
      slides.set(bannerId, clock.every(interval * 1000, nextFunction));
    },

    STOP_BANNER_AUTO_SLIDE({ bannerId }) {
      slides.get(bannerId)?.();
      // Without this, has() would keep the banner from being resumed.
      slides.delete(bannerId);
    },
  })(store, tools);
};

/*
 * Both openWeb commands end in the phone's browser; a supplementary address goes there as it came,
 * or not at all.
 */
import { commandHandler } from '../core/commands';
import { getFullAddress } from './links';
import { getAuthenticatedUrl } from './signOn';

export const openWebMiddleware = commandHandler('openWeb', {
  OPEN_URL_IN_WEB_BROWSER: ({ url, enhanceWithUtm = false, enhanceWithSso = false }, store, tools) => {
    const state = store.getState();
    const address = getFullAddress(url, state);
    // With sign-on this can be a promise, since the token is fetched first.
    tools.phone.browser.open(getAuthenticatedUrl(address, state, enhanceWithUtm, enhanceWithSso, tools));
  },

  OPEN_SUPPLEMENTARY_MATERIAL: ({ url }, _store, { phone }) => {
    if (typeof url === 'string') phone.browser.open(url);
  },
});

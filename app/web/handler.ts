import { commandHandler } from '../core/commands';
import { appSettings } from '../settings/queries';
import { getAuthenticatedUrl } from './signOn';

export const openWebMiddleware = commandHandler('openWeb', {
  OPEN_URL_IN_WEB_BROWSER: async ({ url, enhanceWithUtm = false, enhanceWithSso = false }, store, tools) => {
    const state = store.getState();
    const home = () => appSettings(state).webUrlDefault.replace('{language}', state.settings.user.language);
    tools.phone.browser.open(
      await getAuthenticatedUrl(url || home(), state, enhanceWithUtm, enhanceWithSso, tools),
    );
  },

  OPEN_SUPPLEMENTARY_MATERIAL: ({ url }, _store, { phone }) => {
    if (typeof url === 'string') phone.browser.open(url);
  },
});

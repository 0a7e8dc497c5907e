import '../theme.css';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { createWebPhone } from '../../../phone/web';
import { buildSettings } from '../../config/build';
import { kestrovaDeAndroid } from '../../config/kestrova-de-android';
import { startApplication } from '../../start';
import { ToolsContext } from '../tools';
import { TranslationsProvider } from '../useTranslations';
import { Gallery } from './Gallery';

// in the theme and the language of the browser
const dark = matchMedia('(prefers-color-scheme: dark)');
const setTheme = () => document.body.classList.toggle('dark-theme', dark.matches);
dark.addEventListener('change', setTheme);
setTheme();

startApplication({
  phone: createWebPhone({
    appVersion: __APP_VERSION__,
    appStoreScheme: 'market',
    pushAddress: null,
    externalRoots: 0,
    testHook: false,
  }),
  fetch: async () => Response.json({}),
  config: kestrovaDeAndroid(buildSettings({}, location.origin)),
  toggleClass: () => {},
  show({ store, tools }) {
    document.documentElement.lang = store.getState().language.language ?? '';
    createRoot(document.getElementById('gallery')!).render(
      <Provider store={store as never}>
        <ToolsContext value={tools}>
          <TranslationsProvider>
            <Gallery />
          </TranslationsProvider>
        </ToolsContext>
      </Provider>,
    );
  },
});

import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { createWebPhone } from '../phone/web';
import { buildSettings } from './config/build';
import { kestrovaDeAndroid } from './config/kestrova-de-android';
import { StartPage } from './screens/start/StartPage';
import { startApplication } from './start';

const development = !import.meta.env.VITE_RELEASE;
const root = document.getElementById('app')!;

const phone = createWebPhone({
  appVersion: __APP_VERSION__,
  appStoreScheme: 'market',
  pushAddress: development ? '/__store/push/stream' : null,
  externalRoots: 0,
  testHook: development,
});

const errors = startApplication({
  phone,
  fetch: window.fetch.bind(window),
  config: kestrovaDeAndroid(buildSettings(import.meta.env, location.origin)),
  toggleClass: (name, on) => {
    document.body.classList.toggle(name, on);
    if (name !== 'dark-theme') root.classList.toggle(name, on);
  },
  show: ({ store }) => {
    if (development) Object.assign(window, { appStore: store });
    createRoot(root).render(
      <Provider store={store as never}>
        <StartPage />
      </Provider>,
    );
  },
});
window.addEventListener('error', ({ message, filename, lineno, colno, error }) =>
  errors.errorHttpLogger(message, filename, lineno, colno, error),
);
window.addEventListener('unhandledrejection', errors.throwErrorFromUnhandlerRejection);

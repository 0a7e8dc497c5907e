import './ui/theme.css';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { createWebPhone } from '../phone/web';
import { buildSettings } from './config/build';
import { kestrovaDeAndroid } from './config/kestrova-de-android';
import { App } from './frame/App';
import { parts } from './screens/first';
import { settingsSetPreferredTheme } from './settings/actions';
import { startApplication } from './start';
import { ToolsContext } from './ui/tools';

const development = import.meta.env.MODE !== 'production';
const element = document.getElementById('app')!;

const phone = createWebPhone({
  appVersion: __APP_VERSION__,
  appStoreScheme: 'market',
  pushAddress: development ? '/__store/push/stream' : null,
  externalRoots: development ? Number(new URLSearchParams(location.search).get('cards')) : 0,
  testHook: development,
});

const errors = startApplication({
  phone,
  // what is sent carries the login, and a redirect could lead to any host
  fetch: (address, init) => window.fetch(address, { ...init, redirect: 'error' }),
  config: kestrovaDeAndroid(buildSettings(import.meta.env, location.origin)),
  toggleClass: (name, on) => {
    document.body.classList.toggle(name, on);
    if (name !== 'dark-theme') return element.classList.toggle(name, on);
    // from now on the theme names them, no longer the start page
    for (const colour of ['--ground', '--ink']) document.documentElement.style.removeProperty(colour);
  },
  show: ({ store, tools }) => {
    if (development) Object.assign(window, { appStore: store });
    const root = createRoot(element, {
      onCaughtError: (error, { componentStack }) => {
        console.error(error);
        errors.errorHttpLogger((error as Error).message, componentStack, '', '', error);
      },
    });
    // told before anything is drawn: what changed its colour afterwards would fade from day to night
    store.dispatch(settingsSetPreferredTheme(matchMedia('(prefers-color-scheme: dark)').matches));
    // drawn before the splash goes: otherwise an empty page, by night a bright one, would flash up
    flushSync(() =>
      root.render(
        <Provider store={store as never}>
          <ToolsContext value={tools}>
            <App parts={parts} />
          </ToolsContext>
        </Provider>,
      ),
    );
  },
});
window.addEventListener('error', ({ message, filename, lineno, colno, error }) =>
  errors.errorHttpLogger(message, filename, lineno, colno, error),
);
window.addEventListener('unhandledrejection', errors.throwErrorFromUnhandlerRejection);

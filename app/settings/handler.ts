import { disableOptimizations } from '../../plugins/powerManagement';
import { getRootFolders } from '../../plugins/rootFolder';
import { commandHandler } from '../core/commands';
import { ANDROID } from '../core/edition';
import { settingsCommandDisableOptimizations, settingsSetState } from './actions';
import { appSettings, storageRecords } from './queries';

const OPTIMIZATION_INTERVAL = 60_000; // ms

export const settingsMiddleware = commandHandler('settings', {
  SETTINGS_COMMAND_GET_ROOT_FOLDERS: (_payload, { dispatch, getState }, { phone }) => {
    if (appSettings(getState()).operatingSystem !== ANDROID) return;
    getRootFolders(
      phone.bridge,
      (roots) => dispatch(settingsSetState({ storages: storageRecords(roots) })),
      (error) => console.log('root folders error', error),
    );
  },

  SETTINGS_COMMAND_START_DISABLE_OPTIMIZATIONS: (_payload, { dispatch, getState }, { phone }) => {
    if (appSettings(getState()).operatingSystem !== ANDROID) return;
    const ask = () => dispatch(settingsCommandDisableOptimizations());
    ask();
    phone.clock.every(OPTIMIZATION_INTERVAL, ask);
  },

  SETTINGS_COMMAND_DISABLE_OPTIMIZATIONS: (_payload, _store, { phone }) => {
    disableOptimizations(
      phone.bridge,
      () => console.log('disableoptimizations success'),
      () => console.log('disableoptimizations failure'),
    );
  },

  SETTINGS_COMMAND_SET_THEME: (_payload, { dispatch, getState }, { toggleClass }) => {
    const { theme, useMobileTheme, prefersDarkTheme } = getState().settings.user;
    const dark = useMobileTheme ? prefersDarkTheme : theme === 'DARK';
    if (dark !== (theme === 'DARK')) dispatch(settingsSetState({ theme: dark ? 'DARK' : 'LIGHT' }));
    toggleClass('dark-theme', dark);
  },
});

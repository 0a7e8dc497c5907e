/*
 * Keeps the listener's choices in `user`, beside the option lists and the edition's configuration.
 * The start lays the saved file over the defaults and fills `app` and `languageOptions`; after
 * that most actions pass a few fields to `change`, which merges them into `user`. Reset and logout
 * go back to the defaults and carry over a few fields by name. Handlers return new objects and
 * leave the old state untouched.
 */
import { slice } from '../core/slice';
import { parseDate } from '../words/dates';
import { defaultUser, options } from './defaults';
import type { SettingsState, UserSettings } from './types';

/**
 * The merge is one level deep: fields left out keep their value, but a field given as undefined
 * overwrites the old one. A nested record such as `speeds` is replaced whole, so the caller has to
 * spread it first.
 */
const change = (settings: SettingsState, user: Partial<UserSettings>): SettingsState => ({
  ...settings,
  user: { ...settings.user, ...user },
});

export const settings = slice<SettingsState>(
  { ...options, user: defaultUser },
  {
    // The order of the spreads matters: a field that the saved file lacks keeps its default, and
    // the lines after `saved` correct single fields. A sensitivity of 0 or none becomes 2, the
    // rating date is parsed from its saved form, and `leaving` is cleared because it belongs to
    // the file alone. With "de" available, the language list gets the translation key
    // `languageDE`.
    APP_STARTED: (settings, { payload: { settings: saved, config, instanceId } }) => ({
      ...settings,
      user: {
        ...settings.user,
        ...saved,
        timerResetSensitivity: saved.timerResetSensitivity || 2, // lighter than after a reset
        canAskForRatingOn: parseDate(saved.canAskForRatingOn),
        leaving: undefined,
      },
      app: { ...config, instanceId },
      languageOptions: config.availableLanguages.map((value) => ({
        value,
        translation: `language${value.toUpperCase()}`,
      })),
    }),
    LANGUAGE_CHANGE: (settings, { payload: { language } }) => change(settings, { language }),
    SETTINGS_SET_STATE: (settings, { payload }) => change(settings, payload),
    SETTINGS_SET_VALUE: (settings, { payload: { name, value } }) => change(settings, { [name]: value }),
    LIBRARY_FILTER_CHANGE: (settings, { payload: { type } }) => change(settings, { bookFilter: type }),
    LIBRARY_SORT_CHANGE: (settings, { payload: { type } }) => change(settings, { bookSorting: type }),
    FOLDERS_FILTER_CHANGE: (settings, { payload: { type } }) => change(settings, { folderFilter: type }),
    FOLDERS_SORT_CHANGE: (settings, { payload: { type } }) => change(settings, { folderSorting: type }),
    LIBRARY_SET_VIEW: (settings, { payload: { type } }) => change(settings, { viewType: type }),
    NAVIGATE_TO_SECTION: (settings, { payload: { section } }) => change(settings, { lastSection: section }),
    NAVIGATE_TO_SUBSECTION: (settings, { payload: { section } }) =>
      change(settings, { lastSection: section }),
    // Whatever is not UNDO_REDO turns into UNDO_REDO, so two calls lead back to a valid starting
    // value.
    PLAYER_TOGGLE_SEEK_TYPE: (settings) =>
      change(settings, { seekType: settings.user.seekType === 'UNDO_REDO' ? 'PREV_NEXT' : 'UNDO_REDO' }),
    // The registration, the language and the storages outlive a reset. `app` and the option lists
    // do too, as they lie outside `user`.
    RESET_APP: (settings) => {
      const { registrationId, language, storages } = settings.user;
      return { ...settings, user: { ...defaultUser, registrationId, language, storages } };
    },
    // Unlike a reset, a logout also drops `registrationId`, and the next section is the account.
    USER_PRE_LOGOUT_COMPLETED: (settings) => {
      const { language, storages } = settings.user;
      return { ...settings, user: { ...defaultUser, language, storages, lastSection: 'ACCOUNT' } };
    },
    // An answer without `UpdateInfo` sets the field to undefined and so wipes an earlier result.
    SYNCHRONIZATION_SUCCESS: (settings, { payload }) =>
      change(settings, { isNewerVersion: payload.UpdateInfo?.IsNewer }),
    SETTINGS_SET_PREFERRED_THEME: (settings, { payload: { prefersDark } }) =>
      change(settings, { prefersDarkTheme: prefersDark }),
    SETTINGS_SET_BOOK_SPEED: (settings, { payload: { bookId, speed } }) =>
      change(settings, { speeds: { ...settings.user.speeds, [bookId]: speed } }),
    // The "P" keeps podcast 7 ("P7") apart from book 7 ("7") in the one record of speeds.
    SETTINGS_SET_PODCAST_SPEED: (settings, { payload: { podcastId, speed } }) =>
      change(settings, { speeds: { ...settings.user.speeds, [`P${podcastId}`]: speed } }),
    SET_KIDS_MODE_PREV_FILTER_TYPE: (settings, { payload: { filterType } }) =>
      change(settings, { kidsModePrevFilterType: filterType }),
    CLEAR_KIDS_MODE_PREV_FILTER_TYPE: (settings) => change(settings, { kidsModePrevFilterType: null }),
    SET_KIDS_MODE_PREV_VIEW_TYPE: (settings, { payload: { viewType } }) =>
      change(settings, { kidsModePrevViewType: viewType }),
    CLEAR_KIDS_MODE_PREV_VIEW_TYPE: (settings) => change(settings, { kidsModePrevViewType: null }),
    SET_KIDS_MODE_PREV_SPEED: (settings, { payload: { speed } }) =>
      change(settings, { kidsModePrevSpeed: speed }),
    CLEAR_KIDS_MODE_PREV_SPEED: (settings) => change(settings, { kidsModePrevSpeed: null }),
  },
);

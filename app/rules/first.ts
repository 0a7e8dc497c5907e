import type { FollowUps } from '../core/rules';
import { libraryResetBookDownloadState } from '../library/actions';
import { settingsCommandSetTheme } from '../settings/actions';

/** What the first picture would be wrong without. All other rules come with the later handlers. */
export const firstRules: FollowUps = {
  APP_STARTED: [libraryResetBookDownloadState],
  SETTINGS_SET_PREFERRED_THEME: [settingsCommandSetTheme],
};

import {
  APP,
  BOOKMARKS,
  BOOKS,
  CREDENTIALS,
  EPISODES,
  FOLDERS,
  HISTORY,
  KIDS,
  LIBRARY,
  LISTEN,
  MESSAGES,
  MIGRATIONS,
  PLACES,
  PLAYBACK,
  PLUS,
  PODCASTS,
  SETTINGS,
  type StateFile,
} from '../core/fileNames';
import { encryptPassword } from '../core/password';
import type { RootState } from '../core/state';
import { recentPlaces } from '../history/recent';
import { getHistorySaveData } from '../history/queries';
import { getPlacesToSave } from '../playback/episodePlaces';
import { appSettings } from '../settings/queries';
import { getPersistedPlusValues } from '../subscription/queries';

/** The part of the state that each file holds; nothing: the file is not written. Books and podcasts have builders of their own. */
export const fileToStateFunction: {
  readonly [File in Exclude<StateFile, typeof BOOKS | typeof PODCASTS>]: (state: RootState) => unknown;
} = {
  [SETTINGS]: ({ settings, user }) => ({ ...settings.user, leaving: user.leaving }),
  [APP]: (state) => ({
    instanceId: appSettings(state).instanceId,
    isUserConfirmed: state.user.Confirmed,
  }),
  [MIGRATIONS]: ({ migration }) => migration.migrations,
  [HISTORY]: ({ history }) => getHistorySaveData(history),
  [PLACES]: ({ history }) => recentPlaces(history),
  [CREDENTIALS]: (state) => {
    const { login, password, name } = state.user;
    const pass = password ? encryptPassword(password, appSettings(state).credentialKey) : null;
    return { login, pass, name };
  },
  [MESSAGES]: ({ message }) => message.messages,
  [BOOKMARKS]: ({ bookmark }) => bookmark.bookmarks,
  [LISTEN]: ({ player }) => player.listensData,
  [EPISODES]: ({ player }) => getPlacesToSave(player),
  [PLUS]: ({ plus }) => getPersistedPlusValues(plus),
  [LIBRARY]: ({ library: { removedBooks, removedFilesFromBooks, updateBooksLengths } }) => ({
    removedBooks,
    removedFilesFromBooks,
    updateBooksLengths,
  }),
  [FOLDERS]: ({ folders }) => folders.folders,
  [PLAYBACK]: ({ player }) => player.playbackContext,
  [KIDS]: (state) => {
    const { isActive, pin, isPinSetup, pinSetupAsked, pinRequired } = state.kidsMode;
    const hidden = pin ? encryptPassword(pin, appSettings(state).credentialKey) : null;
    return { isActive, pin: hidden, isPinSetup, pinSetupAsked, pinRequired };
  },
};

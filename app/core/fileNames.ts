export const SETTINGS = 'settings.json';
export const MIGRATIONS = 'migrations.json';
export const BOOKS = 'books.json';
export const APP = 'app.json';
export const HISTORY = 'history.json';
export const PLACES = 'places.json'; // the newest part of the history, written while something plays
export const CREDENTIALS = 'credentials.json';
export const MESSAGES = 'messages.json';
export const BOOKMARKS = 'bookmarks.json';
export const PODCASTS = 'podcasts.json';
export const LISTEN = 'listen.json';
export const EPISODES = 'episodes.json'; // where they were left, until the store has it
export const PLUS = 'plus.json';
export const LIBRARY = 'library.json';
export const FOLDERS = 'folders.json';
export const PLAYBACK = 'playback.json';
export const KIDS = 'kids.json';
export const NATIVE_AUDIO_DEBUG_LOG = 'NativeAudioDebugLog.txt';

/** The files that hold the state between runs, in the order in which the start reads them. */
export const stateFiles = [
  SETTINGS,
  MIGRATIONS,
  BOOKS,
  APP,
  HISTORY,
  PLACES,
  CREDENTIALS,
  MESSAGES,
  BOOKMARKS,
  PODCASTS,
  LISTEN,
  EPISODES,
  PLUS,
  LIBRARY,
  FOLDERS,
  PLAYBACK,
  KIDS,
] as const;

export type StateFile = (typeof stateFiles)[number];

/** Their text holds a secret: it is neither reported nor kept when it is damaged. */
export const secretFiles: readonly string[] = [CREDENTIALS, KIDS];

/** The copy of a file whose text could not be understood. */
export const damagedCopy = (name: string) => `${name}.damaged`;

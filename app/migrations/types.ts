export const MIGRATE_STATE = 'migrateState';
export const ADD_FILECOUNT_TO_BOOKS = 'addFileCountToBooks';
export const SET_LISTENED_AND_ARCHIVED_DATE = 'setListenedAndArchivedDate';
export const SET_LAST_LISTENED_AND_REMOVE_DOWNLOAD_PROPS = 'setLastListenedAndRemoveDownloadProps';
export const RELOAD_IMAGES = 'reloadImages';
export const REMOVE_PODCAST_JSONS = 'removePodcastJsons';

/** Each step brings what an older version has saved into today's shape, once on an installation. */
export const migrationSteps = [
  MIGRATE_STATE,
  ADD_FILECOUNT_TO_BOOKS,
  SET_LISTENED_AND_ARCHIVED_DATE,
  SET_LAST_LISTENED_AND_REMOVE_DOWNLOAD_PROPS,
  RELOAD_IMAGES,
  REMOVE_PODCAST_JSONS,
] as const;
export type MigrationStep = (typeof migrationSteps)[number];

export interface MigrationState {
  readonly migrations: Readonly<Record<string, true>>; // the steps that are done
}

declare module '../core/state' {
  interface RootState {
    readonly migration: MigrationState;
  }
}

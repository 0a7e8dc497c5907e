import { LoadError } from '../core/disk';
import { BOOKMARKS, HISTORY, MESSAGES, MIGRATIONS, SETTINGS } from '../core/fileNames';
import { isRecord } from '../core/json';
import type { StoreAccess, Tools } from '../core/tools';
import { getHistorySaveData } from '../history/queries';
import { triggerImageReload } from '../library/actions';
import {
  getBooksAndFilesSaveData,
  getPodcastsSaveData,
  removePodcastJsons,
  type FileSaveItem,
} from '../library/files/savedBooks';
import { addFileCountToBooks } from '../library/books/lengths';
import type { Configurations } from '../startup/types';
import {
  removeFilesFromBooks,
  setLastListenedAndRemoveDownloadProps,
  setListenedAndArchivedDate,
} from './oldBooks';
import { migrationsLoaded, migrationSucceeded } from './actions';
import {
  convertBookmarksFromObjToArr,
  migrateBooks,
  prepareSettingsForMigration,
  removeHistoryProps,
  removeMessageProps,
  removePodcastProps,
} from './convert';
import {
  ADD_FILECOUNT_TO_BOOKS,
  MIGRATE_STATE,
  migrationSteps,
  RELOAD_IMAGES,
  REMOVE_PODCAST_JSONS,
  SET_LAST_LISTENED_AND_REMOVE_DOWNLOAD_PROPS,
  SET_LISTENED_AND_ARCHIVED_DATE,
  type MigrationStep,
} from './types';

type Migrations = Configurations['migrations'];

/**
 * The steps that are done. Only a missing file means that none is: what cannot be read belongs to data that
 * are in shape already, and some steps would spoil them.
 */
export async function loadMigrations(
  { saving }: Pick<Tools, 'saving'>,
  failedToLoad: Record<string, string>,
): Promise<Migrations> {
  const all: Migrations = Object.fromEntries(migrationSteps.map((name) => [name, true]));
  try {
    const content = await saving.loadAtStart(MIGRATIONS);
    return isRecord(content) ? (content as Migrations) : all;
  } catch (error) {
    failedToLoad[MIGRATIONS] = (error as Error).message;
    return error instanceof LoadError && error.why === 'missing' ? {} : all;
  }
}

/** The first steps work on the books together with their tracks. */
export const needsTrackLists = (migrations: Migrations): boolean =>
  !migrations[MIGRATE_STATE] || !migrations[ADD_FILECOUNT_TO_BOOKS];

/** Brings what an older version has saved into today's shape. */
function migrateState(data: Configurations, now: Date, { phone }: Tools): void {
  data.bookmarks = convertBookmarksFromObjToArr(data.bookmarks, now, phone.chance);
  data.books = migrateBooks(data.books);
  data.podcasts = removePodcastProps(data.podcasts);
  data.history = removeHistoryProps(data.history);
  data.messages = removeMessageProps(data.messages, now);
  data.settings = prepareSettingsForMigration(data.settings);
}

interface EarlyStep {
  readonly name: MigrationStep;
  readonly failure: string;
  readonly convert: (data: Configurations, now: Date, tools: Tools) => void;
}

const earlySteps: readonly EarlyStep[] = [
  { name: MIGRATE_STATE, failure: 'Failed to migrate old state values', convert: migrateState },
  {
    name: ADD_FILECOUNT_TO_BOOKS,
    failure: 'Failed to add fileCount to books',
    convert: (data) => {
      data.books = removeFilesFromBooks(addFileCountToBooks(data.books));
    },
  },
  {
    name: SET_LISTENED_AND_ARCHIVED_DATE,
    failure: 'Failed to add listened and archived date to books',
    convert: (data, now) => {
      data.books = setListenedAndArchivedDate(data.books, now);
    },
  },
  {
    name: SET_LAST_LISTENED_AND_REMOVE_DOWNLOAD_PROPS,
    failure: 'Failed to set last listened file and/or remove download props on books',
    convert: (data) => {
      data.books = setLastListenedAndRemoveDownloadProps(data.books, data.history);
    },
  },
];

/** The files whose content was converted, without those that were not there or could not be read. */
function changedFiles(before: Configurations, after: Configurations): FileSaveItem[] {
  const changed = (name: keyof Configurations) => before[name] !== after[name];
  const file = (name: string, data: unknown): FileSaveItem => ({
    file: name,
    text: () => [JSON.stringify(data)],
  });
  const items = [
    ...(changed('bookmarks') ? [file(BOOKMARKS, after.bookmarks)] : []),
    ...(changed('books')
      ? getBooksAndFilesSaveData(after.books, true, (book) => Boolean(book.ResaveFiles), undefined)
      : []),
    ...getPodcastsSaveData(after.podcasts, changed('podcasts')),
    ...(changed('history') ? [file(HISTORY, getHistorySaveData(after.history))] : []),
    ...(changed('messages') ? [file(MESSAGES, after.messages)] : []),
    ...(changed('settings') ? [file(SETTINGS, after.settings)] : []),
  ];
  return items.filter((item) => !(item.file in after.failedToLoad));
}

/** A step counts as done only when its result is on disk; otherwise the next start takes it again. */
async function runEarlySteps(
  data: Configurations,
  { dispatch }: Pick<StoreAccess, 'dispatch'>,
  tools: Tools,
): Promise<void> {
  const { phone, saving, fail } = tools;
  dispatch(migrationsLoaded(data.migrations));
  const due = earlySteps.filter(({ name }) => !data.migrations[name]);
  if (!due.length) return;

  const before = { ...data };
  const now = new Date(phone.clock.now());
  const done = due.filter(({ failure, convert }) => {
    try {
      convert(data, now, tools);
      return true;
    } catch (error) {
      console.error(failure, error);
      return false;
    }
  });
  try {
    for (const { file, text } of changedFiles(before, data)) await saving.save(file, text);
  } catch (error) {
    fail(error);
    return;
  }
  if (saving.keepsAny()) return; // a file that could not be read is still to be converted
  for (const { name } of done) dispatch(migrationSucceeded(name));
  await saving.load(MIGRATIONS).catch(() => undefined); // its write has then ended
}

async function runLateSteps(
  { migrations }: Configurations,
  { dispatch }: Pick<StoreAccess, 'dispatch'>,
  tools: Tools,
): Promise<void> {
  try {
    // done when all covers have been fetched again
    if (!migrations[RELOAD_IMAGES]) dispatch(triggerImageReload());
  } catch (error) {
    console.error('Failed to trigger image reload', error);
  }
  if (migrations[REMOVE_PODCAST_JSONS]) return;
  try {
    await removePodcastJsons(tools);
    dispatch(migrationSucceeded(REMOVE_PODCAST_JSONS));
  } catch (error) {
    console.error('Failed to remove old podcast jsons', error);
  }
}

/** Takes the steps that are due: those on the loaded data before the app has started, the others after it. */
export const runMigrations = (
  runningBeforeAppStarted: boolean,
  configurations: Configurations,
  store: Pick<StoreAccess, 'dispatch'>,
  tools: Tools,
): Promise<void> => (runningBeforeAppStarted ? runEarlySteps : runLateSteps)(configurations, store, tools);

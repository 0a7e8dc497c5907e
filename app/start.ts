/*
 * Takes the app from the phone's ready signal to its first screen. `startApplication` builds the
 * shared tools and the listeners; when the phone is ready, `gather` turns device facts and saved
 * files into one `Configurations` value, and `init` builds the store, migrates old data around the
 * start action and shows the screen. State files that cannot be read are noted in `failedToLoad`
 * and replaced by defaults, while other errors go to the error reporting. Whatever the first
 * screen can do without is fetched afterwards.
 */
import type { Phone } from '../phone';
import { getCarrier, getDeviceName, getVersionNumber } from '../plugins/appVersion';
import { logFromJS } from '../plugins/nativeLog';
import { getRootFolders, registerRootFolders } from '../plugins/rootFolder';
import { ANDROID, type CompletedConfig, type EditionConfig } from './core/edition';
import { createDisk } from './core/disk';
import {
  APP,
  BOOKMARKS,
  CREDENTIALS,
  EPISODES,
  FOLDERS,
  HISTORY,
  KIDS,
  LIBRARY,
  LISTEN,
  MESSAGES,
  PLACES,
  PLAYBACK,
  PLUS,
  PODCASTS,
  SETTINGS,
  type StateFile,
} from './core/fileNames';
import { generate } from './core/identifiers';
import { isRecord } from './core/json';
import { comesLater, fetchTheRest } from './core/lateParts';
import { createSaving } from './core/saving';
import type { Tools } from './core/tools';
import { withRecentPlaces } from './history/recent';
import type { HistoryLastPosition } from './history/types';
import { inStepWithKidsMode } from './kids/interrupted';
import { loadBooks } from './library/files/savedBooks';
import { loadMigrations, needsTrackLists, runMigrations } from './migrations/run';
import { withUids } from './playback/queries';
import { initializePushNotifications } from './push/actions';
import { initialize3DTouch } from './quickActions/actions';
import { createErrorReporting, type ErrorReporting } from './server/errors';
import { storageRecords } from './settings/queries';
import { appStarted } from './startup/actions';
import type { Configurations } from './startup/types';
import { configureStore, type AppStore } from './store';
import { loadFirstTexts, loadLanguage } from './words/actions';

/** Opens the app's own lines in the phone's debug log. */
const LOG_MARK = '[app] ';
const TRY_AGAIN = 5000; // ms after a part of the app could not be fetched

/** What the entry, or a test, hands to the app beside the phone. */
export interface Surroundings {
  readonly phone: Phone;
  readonly fetch: typeof globalThis.fetch;
  readonly config: EditionConfig;
  /**
   * The start switches on two classes: the edition's label and the operating system in lower case.
   */
  readonly toggleClass: (name: string, on: boolean) => void;
  /** Shows the first screen. */
  readonly show: (application: Application) => void;
}

export interface Application {
  readonly store: AppStore;
  readonly tools: Tools;
}

/** A native call that answers through two callbacks, as something to wait for. */
const promisifyTfc = <T>(call: (success: (value: T) => void, failure: (reason: unknown) => void) => void) =>
  new Promise<T>((resolve, reject) => call(resolve, reject));

/**
 * Gives `instead` on the failure callback, and also when the call itself throws, since a promise
 * turns that into a rejection.
 */
const promisifyTfcWithDefault = <T>(
  call: (success: (value: T) => void, failure: (reason: unknown) => void) => void,
  instead: T,
) => promisifyTfc(call).catch(() => instead);

const logEvent = (name: string) => console.log(`Event ${name} occured`);

/** The phone's language where the edition offers it. */
async function detectLanguage({ locale }: Phone, config: EditionConfig): Promise<string> {
  const { value } = await (config.operatingSystem === ANDROID
    ? locale.localeName()
    : locale.preferredLanguage());
  // "de-AT" becomes "de". An empty value leads to the default, and so does a code that the edition
  // does not offer, such as "fr" where only "de" and "en" exist.
  const code = (value.slice(0, 2) || config.defaultLanguage).toLowerCase();
  return config.availableLanguages.includes(code) ? code : config.defaultLanguage;
}

/** What the start learns of the phone; nothing here stops it. */
async function askPhone(
  phone: Phone,
  config: EditionConfig,
): Promise<{ device: Omit<CompletedConfig, keyof EditionConfig>; language: string }> {
  const { bridge } = phone;
  const carrier = await promisifyTfcWithDefault((yes, no) => getCarrier(bridge, yes, no), 'Unknown');
  let appVersion = await promisifyTfcWithDefault((yes, no) => getVersionNumber(bridge, yes, no), 'Unknown');
  const deviceName = await promisifyTfcWithDefault((yes, no) => getDeviceName(bridge, yes, no), 'Unknown');
  // Set before the attempt, so a phone that fails to answer leaves the default in place.
  let language = config.defaultLanguage;
  try {
    language = await detectLanguage(phone, config);
  } catch (error) {
    console.log('INIT ERROR', error);
    appVersion = '';
  }
  // The storage path is left empty here; `gather` lays the real one over it, which is why it must
  // come after `...device` there.
  return { device: { carrier, appVersion, deviceName, persistentStorageFilePath: '' }, language };
}

/** Reads the saved files one after another. A file that cannot be read gives its default and is recorded. */
async function gather(tools: Tools): Promise<Configurations> {
  const { phone, disk, saving } = tools;
  const { device, language } = await askPhone(phone, tools.config);
  const config: CompletedConfig = {
    ...tools.config,
    ...device,
    persistentStorageFilePath: await disk.getPersistenStorageFilePath(),
  };
  // Maps a file's name to its error message. `read` and the loaders below share this one object,
  // and it goes into the start action with the rest.
  const failedToLoad: Record<string, string> = {};

  /** Content of another kind than the default counts as the default. */
  async function read<T extends object>(name: StateFile, instead: T, fits = isLike(instead)): Promise<T> {
    // Two ways lead to the default: a failed load, which is recorded, and content of the wrong
    // kind, which is not.
    try {
      const content = await saving.loadAtStart(name);
      return fits(content) ? (content as T) : instead;
    } catch (error) {
      failedToLoad[name] = (error as Error).message;
      return instead;
    }
  }

  // The settings are read before the migrations and the books. A language saved by the listener
  // wins over the phone's, but only if this edition still offers it.
  const saved = await read<Configurations['settings']>(SETTINGS, {});
  if (failedToLoad[SETTINGS]) console.log(`FAILED SETTINGS LOAD ${failedToLoad[SETTINGS]}`);
  const chosen = saved.language ?? language;
  const settings = {
    ...saved,
    language: config.availableLanguages.includes(chosen) ? chosen : config.defaultLanguage,
    storages: storageRecords(await externalRoots(phone, config)),
  };
  // Has to come before the books, because the pending migrations decide whether track lists are
  // needed. The credentials are read in between, as loading the books also depends on whether a
  // login exists.
  const migrations = await loadMigrations(tools, failedToLoad);
  const credentials = await read<Configurations['credentials']>(CREDENTIALS, {});
  const { books, delayedFiles } = await loadBooks(
    needsTrackLists(migrations),
    Boolean(credentials.login),
    failedToLoad,
    tools,
  );
  const app = await read<{ instanceId?: string; isUserConfirmed?: boolean }>(APP, {});
  const wholeHistory = await read<Configurations['history']>(HISTORY, {});
  const places = await read<readonly HistoryLastPosition[]>(PLACES, []);
  // Recent places live in a file of their own and are merged into the history here; entries that
  // are not records are dropped first.
  const history = withRecentPlaces(wholeHistory, places.filter(isRecord));
  const messages = await read<Configurations['messages']>(MESSAGES, []);
  // an older version kept a record of bookmarks; it is converted before the start
  const bookmarks = await read<Configurations['bookmarks']>(BOOKMARKS, [], (content) =>
    Boolean(content && typeof content === 'object'),
  );
  const podcasts = await read<Configurations['podcasts']>(PODCASTS, []);
  const listen = withUids(await read<Configurations['listen']>(LISTEN, []), phone.chance);
  const episodes = await read<Configurations['episodes']>(EPISODES, []);
  const plus = await read<Configurations['plus']>(PLUS, {});
  const library = await read<Configurations['library']>(LIBRARY, {});
  const folders = await read<Configurations['folders']>(FOLDERS, []);
  const playback = await read<Configurations['playback']>(PLAYBACK, {});
  // Undefined when the file was read, so the native log tells a failed load from a successful one.
  const failure = failedToLoad[PLAYBACK];
  logFromJS(
    phone.bridge,
    `${LOG_MARK}Application: load(PLAYBACK) ${failure ? `FAILED: ${failure}` : 'SUCCEEDED.'}`,
  );
  const kidsMode = await read<Configurations['kidsMode']>(KIDS, {});

  // The settings are finished only here, since they must agree with the kids mode, whose file is
  // read last. An identifier is generated only if `app.json` held none.
  return {
    config,
    failedToLoad,
    settings: inStepWithKidsMode(settings, Boolean(kidsMode.isActive)),
    migrations,
    books,
    delayedFiles,
    instanceId: app.instanceId || generate(phone.chance),
    isUserConfirmed: app.isUserConfirmed,
    history,
    credentials,
    messages,
    bookmarks,
    podcasts,
    listen,
    episodes,
    plus,
    library,
    folders,
    playback,
    kidsMode,
  };
}

/**
 * A list as default demands a list, any other default a record. `gather` may use this constant
 * above its definition because it runs only after the module has been evaluated.
 */
const isLike = (instead: object): ((content: unknown) => boolean) =>
  Array.isArray(instead) ? Array.isArray : isRecord;

/**
 * An empty list is a valid answer: `storageRecords` puts the app's own storage first in any case,
 * so downloads still have a place.
 */
async function externalRoots(phone: Phone, config: EditionConfig) {
  if (config.operatingSystem !== ANDROID) return [];
  try {
    return await promisifyTfc<readonly { readonly name: string; readonly path: string }[]>((yes, no) =>
      getRootFolders(phone.bridge, yes, no),
    );
  } catch (error) {
    console.log('root folders error', error);
    return [];
  }
}

/** Builds the store, brings old data into shape and shows the app. */
async function init(
  configurations: Configurations,
  tools: Tools,
  reporting: ErrorReporting,
  around: Surroundings,
) {
  const store = configureStore(tools);
  // Comes right after the store is built, so that errors in the steps below are already handled
  // with the store at hand.
  reporting.configureErrorHandlerWithStore(store);
  const { settings, config } = configurations;
  const language = settings.language ?? config.defaultLanguage;
  // The first texts load while the migrations run. The catch is attached at once, so a failure is
  // reported and the later `await speaking` does not stop the start.
  const speaking = loadFirstTexts(language, config, store.dispatch).catch(tools.fail);
  // The first round works on the configurations before the store receives them, for instance on
  // bookmarks in their old form. The second round, further down, runs on a store that has started.
  await runMigrations(true, configurations, store, tools);
  await speaking;
  // From here on the settings hold `app`; before this, `appSettings` throws.
  store.dispatch(appStarted(configurations));
  store.dispatch(initializePushNotifications());
  store.dispatch(initialize3DTouch());
  tools.phone.events.on('addressOpened', (address) => console.log(`HANDLE OPEN URL ${address}`));
  await runMigrations(false, configurations, store, tools);
  around.toggleClass(configurations.config.label, true);
  around.toggleClass(configurations.config.operatingSystem.toLowerCase(), true);
  // The screen is shown before the splash picture goes, so no empty page appears between them.
  around.show({ store, tools });
  tools.phone.splash.hide();
  // Nothing waits for the full texts: the first screen stands on the first texts, and
  // `store.complete` follows when the rest has arrived.
  const bringTexts = comesLater(() => loadLanguage(language, config, store.dispatch));
  bringTexts().then(store.complete).catch(tools.fail);
  bringTheRest(tools);
}

/** The first picture stands: now comes all that it did without. */
function bringTheRest(tools: Tools): void {
  // A failure is tried again after 5000 ms, without a limit on the number of attempts, and is not
  // passed to the caller.
  fetchTheRest().catch((error) => {
    console.error('A part of the app is still missing', error);
    tools.phone.clock.after(TRY_AGAIN, () => bringTheRest(tools));
  });
}

/** Waits for the phone and starts the app on it. What is returned hears of the errors that nobody caught. */
export function startApplication(around: Surroundings): ErrorReporting {
  const { phone, fetch, config, toggleClass } = around;
  // One array for both the reporting and the tools: entries added through the tools are visible to
  // the reporting only because it is the same object.
  const actionLog: Tools['actionLog'] = [];
  const reporting = createErrorReporting({ phone, fetch, config, actionLog });
  const report = reporting.transportErrorToBackend;
  // The order follows the dependencies: the disk needs the report function, saving needs the disk,
  // and the tools gather them all.
  const disk = createDisk(phone, report);
  const saving = createSaving(disk, reporting.fail);
  const tools: Tools = {
    phone,
    fetch,
    config,
    toggleClass,
    actionLog,
    report,
    reportCustomError: reporting.reportCustomError,
    fail: reporting.fail,
    disk,
    saving,
  };
  const android = config.operatingSystem === ANDROID;

  phone.events.on('deviceReady', () => {
    logEvent('deviceready');
    if (android) phone.splash.show();
    // One catch covers reading and `init` alike, so a failure in either ends in the error
    // reporting.
    gather(tools)
      .then((configurations) => init(configurations, tools, reporting, around))
      .catch(reporting.fail);
  });
  phone.events.on('callStartButton', () => logEvent('startcallbutton'));
  phone.events.on('callEndButton', () => logEvent('endcallbutton'));
  phone.events.on('addressOpened', () => logEvent('openUrl'));
  // On Android the root folders are registered again at each return to the app. The result is only
  // logged; the storages in the settings stay as the start found them.
  phone.events.on('resume', () => {
    logEvent('resume');
    if (!android) return;
    registerRootFolders(
      phone.bridge,
      (roots) => console.log(`Reregister success ${JSON.stringify(roots)}`),
      (error) => console.log('Reregister error', error),
    );
  });
  // Returned at once, usually long before the phone is ready, so the caller can hand over errors
  // from the very beginning.
  return reporting;
}

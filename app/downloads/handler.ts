/*
 * Binds the downloader commands to the functions that carry them out and gives them one common
 * `engine`: the store's functions, the tools and the track in transfer. Starting, stopping and
 * fetching thus meet over the same `track`, which is null until a transfer begins. Two further
 * commands keep the phone awake or let it sleep, as the settings allow, and the phone's
 * `stopdownload` event becomes the ordinary stop command.
 */
import { lockBackgroundTime, unlockBackgroundTime } from '../../plugins/backgroundJS';
import { getLock, releaseLock } from '../../plugins/powerManagement';
import { commandHandler } from '../core/commands';
import type { Handler } from '../core/tools';
import { appSettings } from '../settings/queries';
import { downloaderCommandStopDownload } from './actions';
import type { Engine } from './engine';
import { downloadNextFile } from './fetching';
import { startBook, startDownload } from './starting';
import { stopBook, stopDownload } from './stopping';

/**
 * Given for the callbacks of both plugins, so downloading goes on whatever they answer.
 */
const nothing = () => undefined;

/** The phone stays awake while tracks arrive. */
function stayAwake({ getState, tools: { phone } }: Engine): void {
  const { useBackgroundJs, usePowerManagement } = appSettings(getState());
  if (useBackgroundJs) lockBackgroundTime(phone.bridge, nothing, nothing);
  if (usePowerManagement) getLock(phone.bridge, false, nothing, nothing);
}

function letSleep({ getState, tools: { phone } }: Engine): void {
  const { useBackgroundJs, usePowerManagement } = appSettings(getState());
  if (useBackgroundJs) unlockBackgroundTime(phone.bridge, nothing, nothing);
  if (usePowerManagement) releaseLock(phone.bridge, nothing, nothing);
}

/** Tracks are fetched from here only, one at a time. */
export const downloaderMiddleware: Handler = (store, tools) => {
  // Made once for each store, outside the handlers; an engine made per command would lose the
  // lock.
  const engine: Engine = { ...store, tools, track: null };
  tools.phone.events.on('stopdownload', () => store.dispatch(downloaderCommandStopDownload()));
  return commandHandler('downloader', {
    DOWNLOADER_COMMAND_START_BOOK: (request) => startBook(request, engine),
    DOWNLOADER_COMMAND_STOP_BOOK: (book) => stopBook(book, engine),
    DOWNLOADER_COMMAND_START_DOWNLOAD: () => startDownload(engine),
    DOWNLOADER_COMMAND_STOP_DOWNLOAD: () => stopDownload(engine),
    DOWNLOADER_COMMAND_DOWNLOAD_NEXT_FILE: () => downloadNextFile(engine),
    DOWNLOADER_COMMAND_ENSURE_BACKGROUND: () => stayAwake(engine),
    DOWNLOADER_COMMAND_ENSURE_NO_BACKGROUND: () => letSleep(engine),
  })(store, tools);
};

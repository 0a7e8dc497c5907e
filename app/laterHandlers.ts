import { catalogMiddleware } from './catalog/handler';
import { downloaderMiddleware } from './downloads/handler';
import { folderLengthCommands } from './folders/lengths';
import { createLibraryMiddleware } from './library/handler';
import type { EditionConfig } from './core/edition';
import { createPlayerMiddleware } from './playback/handler';
import { notificationMiddleware } from './push/handler';
import { threeDeeMiddleware } from './quickActions/handler';
import { callApiMiddleware } from './server/requests';
import { userMiddleware } from './session/handler';
import { shareMiddleware } from './sharing/handler';
import { appMiddleware } from './startup/handler';
import { createDeletionCommands } from './storage/deleting';
import { storageMiddleware } from './storage/handler';
import { openWebMiddleware } from './web/handler';

/** Fetched only by editions that let the phone itself play on. */
const fetchNativeControl = async () => (await import('./playback/engine/native/control')).nativeControl;

/** The handlers that the first picture does without, each by what in `meta` is its own. */
export const createLaterHandlers = async ({ useNativeAudioControl }: EditionConfig) => ({
  player: createPlayerMiddleware(useNativeAudioControl ? await fetchNativeControl() : null),
  downloader: downloaderMiddleware,
  library: createLibraryMiddleware(() => [folderLengthCommands, createDeletionCommands()]),
  url: callApiMiddleware,
  catalog: catalogMiddleware,
  notification: notificationMiddleware,
  openWeb: openWebMiddleware,
  share: shareMiddleware,
  storage: storageMiddleware,
  threeDee: threeDeeMiddleware,
  app: appMiddleware,
  user: userMiddleware,
});

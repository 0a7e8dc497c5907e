import { commandHandler, type CommandTable } from '../core/commands';
import type { Handler } from '../core/tools';
import { checkingCommands } from './checking';
import { createCoverCommands } from './covers';
import { recountCommands } from './recounting';
import { createRescanCommands } from './rescanning';
import { trackListCommands } from './loadingTracks';

/** Work that needs more than the library is brought along by `others`: the subjects that stand on it. */
export const createLibraryMiddleware =
  (others: () => readonly CommandTable[]): Handler =>
  (store, tools) =>
    commandHandler(
      'library',
      trackListCommands,
      recountCommands,
      checkingCommands,
      createCoverCommands(),
      createRescanCommands(),
      ...others(),
    )(store, tools);

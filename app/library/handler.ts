import { commandHandler, type CommandTable } from '../core/commands';
import type { Handler } from '../core/tools';
import { checkingCommands } from './files/checkingTracks';
import { createCoverCommands } from './files/covers';
import { recountCommands } from './books/recounting';
import { createRescanCommands } from './files/rescanning';
import { trackListCommands } from './files/trackLists';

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

import { commandHandler } from '../core/commands';
import type { Handler } from '../core/tools';
import { checkingCommands } from './checking';
import { createCoverCommands } from './covers';
import { createDeletionCommands } from './deleting';
import { recountCommands } from './recounting';
import { createRescanCommands } from './rescanning';
import { trackListCommands } from './loadingTracks';

export const libraryMiddleware: Handler = (store, tools) =>
  commandHandler(
    'library',
    trackListCommands,
    recountCommands,
    checkingCommands,
    createCoverCommands(),
    createDeletionCommands(),
    createRescanCommands(),
  )(store, tools);

/*
 * Checks one track's file when asked and takes back its download mark if the file is gone or not
 * whole. The search has three outcomes that steer the command: undefined leaves everything alone,
 * null clears the mark, and a found file is deleted as well.
 */
import type { CommandTable } from '../../core/commands';
import type { Tools } from '../../core/tools';
import type { FileRecord } from '../../server/types';
import { findBook, getFile } from '../queries';
import { tracksWritten } from './savedBooks';
import { findTrack, isWholeSound, notOnPhone, setOnPhone, type FoundTrack } from './tracks';

/** What lies where the track should without being its sound; undefined: it is whole, or that cannot be found out. */
async function findWrong(
  bookId: number,
  track: FileRecord,
  tools: Tools,
): Promise<FoundTrack | null | undefined> {
  try {
    const found = await findTrack(bookId, track, await tools.disk.getLocalRootDirectory(), [], tools);
    // With nothing found, `found` is null and is returned as such, which differs from undefined.
    return found && isWholeSound(track, (await found.file.open()).size) ? undefined : found;
  } catch {
    return undefined;
  }
}

export const checkingCommands: CommandTable = {
  LIBRARY_COMMAND_CHECK_FILE: async ({ bookId, fileId, actionCreator }, store, tools) => {
    const track = getFile(findBook(store.getState().library, bookId), fileId);
    const wrong = track?.Downloaded ? await findWrong(bookId, track, tools) : null;
    if (track?.Downloaded && wrong !== undefined) {
      setOnPhone(store, bookId, fileId, notOnPhone);
      // The cleared mark is saved before the file goes: a kill in between leaves a stray file, not
      // a saved track without one.
      await tracksWritten(bookId, tools);
      await wrong?.file.remove().catch(() => {});
    }
    store.dispatch(actionCreator(wrong === undefined));
  },
};

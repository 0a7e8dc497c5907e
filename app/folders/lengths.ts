/*
 * Counts anew the length of the folders marked in `updateLengths`, summing the minutes of those
 * books the library holds. For each folder found it stores the sum and then clears the mark, so a
 * later run leaves that folder alone until it is marked again.
 */
import type { CommandTable } from '../core/commands';
import type { BookRecord } from '../library/types';
import { secondsToTotalMinutes } from '../words/dates';
import { foldersUpdateFolderLength, foldersUpdateLengthsRemoveFolder } from './creators';

export const folderLengthCommands: CommandTable = {
  LIBRARY_COMMAND_UPDATE_FOLDERS_LENGTH: (_payload, { dispatch, getState }) => {
    const { library, folders } = getState();
    if (!library.books.length) return; // until they are known the marks stay
    // A sample's `TotalLength` is in seconds and has to be converted before it can be added to the
    // minutes in `Length`.
    const minutesOf = ({ IsSample, Length = 0, TotalLength }: BookRecord) =>
      IsSample ? secondsToTotalMinutes(TotalLength) : Length;
    // A folder may have been marked several times; the set has it counted once.
    for (const uid of new Set(folders.updateLengths)) {
      const folder = folders.folders.find(({ Uid }) => Uid === uid);
      if (!folder) continue;
      const ids = new Set(folder.BookIds);
      const length = library.books.reduce((sum, book) => (ids.has(book.Id) ? sum + minutesOf(book) : sum), 0);
      dispatch(foldersUpdateFolderLength(uid, length));
      dispatch(foldersUpdateLengthsRemoveFolder(uid));
    }
  },
};

import { aList, aNumber, aRecord, aText } from '../core/reading';
import type { FolderRecord } from './types';

export const aFolder = aRecord<FolderRecord>({ Uid: aText, Name: aText }, { BookIds: aList(aNumber) });

/** What the store says of a change. It names the folder, or the book whose folders were chosen. */
export const aFolderAnswer = aRecord<{ Uid: string; BookIds?: readonly number[] }>(
  { Uid: aText },
  { BookIds: aList(aNumber) },
);
export const aBookFoldersAnswer = aRecord<{ BookId: number; FolderUids?: readonly string[] }>(
  { BookId: aNumber },
  { FolderUids: aList(aText) },
);

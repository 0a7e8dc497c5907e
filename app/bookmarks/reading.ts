import { aRecord, aText } from '../core/reading';
import type { BookmarkAnswer, BookmarkRecord } from './types';

/** Without its identifier it could never be confirmed or deleted. */
export const aBookmark = aRecord<BookmarkAnswer>({ Uid: aText }, { Note: aText });
export const aSavedBookmark = aRecord<BookmarkRecord>({ Uid: aText }, { Note: aText });

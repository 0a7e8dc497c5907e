import type { BookRecord } from '../library/types';
import type { FileRecord } from '../server/types';
import { secondsToTime } from '../words/dates';
import { removeDiacritics } from '../words/diacritics';
import type { TranslationTable } from '../words/types';
import type { BookmarkRecord } from './types';

/** The lines of one bookmark in the exported text. */
export const getBookmarkData = (
  { Position, Note }: BookmarkRecord,
  file: FileRecord | undefined,
  texts: TranslationTable,
): string =>
  [
    '',
    '    ',
    `${texts.libraryBookmarksFile}: ${file?.Name ?? ''}`,
    `${texts.libraryBookmarksTime}: ${secondsToTime(Position, true)}`,
    `${texts.libraryBookmarksNote}: ${Note || `(${texts.playerBookmarkNoText})`}`,
  ].join('\n');

/** The bookmarks of a book as a text file for the listener. */
export function getBookmarksData(
  book: BookRecord,
  bookmarks: readonly BookmarkRecord[],
  texts: TranslationTable,
): { fileName: string; data: string } {
  const [author] = book.Authors ?? [];
  const authorName = author ? `${author.First ?? ''} ${author.Last ?? ''}` : '';
  const title = `${texts.audiobook}-${book.Name ?? ''}-${authorName}-${texts.libraryBookmarks}.txt`;
  const blocks = bookmarks.map((bookmark) => {
    const file = book.Files?.find(({ Id }) => Id === bookmark.FileId);
    return getBookmarkData(bookmark, file, texts);
  });
  return {
    fileName: removeDiacritics(title).replace(/\s+|[/\\]/g, '-'),
    data: `${texts.audiobook} ${book.Name ?? ''} ${blocks.join('')}`,
  };
}

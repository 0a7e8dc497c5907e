import { libraryFilterType } from '../library/constants';
import { getTranslationByCount } from '../words/strings';
import type { TranslationTable } from '../words/types';
import type { FolderRecord } from './types';

/** "12 audiobooks" */
export function getFolderBooksCountLabel(
  bookIds: FolderRecord['BookIds'],
  translations: TranslationTable,
): string {
  const count = bookIds?.length ?? 0;
  const word = getTranslationByCount(
    count,
    translations,
    'folderBooksCount1',
    'folderBooksCount234',
    'folderBooksCount5',
  );
  return `${count} ${word}`;
}

/** As above, or "2 downloaded out of 12" where the folders are filtered. */
export function getFolderBooksCountLabelWithFiltered(
  bookIds: FolderRecord['BookIds'],
  filteredBookIds: FolderRecord['FilteredBookIds'],
  translations: TranslationTable,
  filterType: string | undefined = libraryFilterType.FULL,
): string {
  if (filterType === libraryFilterType.FULL) return getFolderBooksCountLabel(bookIds, translations);
  const count = filteredBookIds?.length ?? 0;
  const texts: Readonly<Record<string, string>> = translations;
  const key = `libraryFiltering${filterType}`;
  const word = getTranslationByCount(count, texts, `${key}1`, `${key}234`, `${key}5`);
  return `${count} ${word} ${translations.libraryFilteringOutOf} ${bookIds?.length ?? 0}`;
}

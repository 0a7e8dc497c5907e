/*
 * Puts together the texts that speak of a folder's books: how many there are, how many pass a
 * filter, and how many are selected. The words come from the translation table, where a noun has
 * separate forms for different counts, and `getTranslationByCount` picks among three keys. What
 * remains here is the order of the parts, which depends on the filter and on the language.
 */
import { libraryFilterType } from '../library/constants';
import { getTranslationByCount } from '../words/strings';
import type { TranslationTable } from '../words/types';
import type { FolderRecord } from './types';

/** How so many books are called that pass a filter. */
function getTranslationByCountAndFilterType(
  count: number,
  filterType: string,
  translations: TranslationTable,
): string {
  // The key is put together at run time, so the table is viewed as one with arbitrary string keys.
  const texts: Readonly<Record<string, string>> = translations;
  // Filter type 'R' gives `libraryFilteringR1`, `libraryFilteringR234` and `libraryFilteringR5`; a
  // type without such entries ends as an empty word instead of an error.
  const key = `libraryFiltering${filterType}`;
  return getTranslationByCount(count, texts, `${key}1`, `${key}234`, `${key}5`) ?? '';
}

/** "12 audiobooks" */
export function getFolderBooksCountLabel(
  bookIds: FolderRecord['BookIds'],
  translations: TranslationTable,
): string {
  // A folder without a list of books is counted as an empty one.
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
  // Unfiltered folders carry no `FilteredBookIds`, so without this branch they would be reported
  // as showing 0 books.
  if (filterType === libraryFilterType.FULL) return getFolderBooksCountLabel(bookIds, translations);
  const count = filteredBookIds?.length ?? 0;
  const word = getTranslationByCountAndFilterType(count, filterType, translations);
  // One book that passes out of seven gives "1 archiviertes von 7" in German; the form of the word
  // follows the first number, not the total.
  return `${count} ${word} ${translations.libraryFilteringOutOf} ${bookIds?.length ?? 0}`;
}

/** "No archived audiobooks" */
export function getNoFilteredBooksTitleByFilterType(
  filterType: string,
  translations: TranslationTable,
  language: string | undefined,
): string {
  const { SAMPLES, PLUS, LISTENED } = libraryFilterType;
  const start = translations.folderNoFilteredBooksTitleStart;
  const end = translations.folderNoFilteredBooksTitleEnd;
  // The title names no number, so a fixed count of 2 stands in to get a plural form.
  const word = getTranslationByCountAndFilterType(2, filterType, translations);
  // For samples the word already closes the title, and the usual ending is left out.
  if (filterType === SAMPLES) return `${start} ${word}`;
  // The word goes last for `PLUS` in every language, but for `LISTENED` only in English; otherwise
  // it stands between start and end.
  const isWordLast = filterType === PLUS || (filterType === LISTENED && language === 'en');
  return isWordLast ? `${start} ${end} ${word}` : `${start} ${word} ${end}`;
}

const getSelectedBooksWords = (count: number, translations: TranslationTable): string =>
  getTranslationByCount(
    count,
    translations,
    'folderSelectedBooks1',
    'folderSelectedBooks234',
    'folderSelectedBooks5',
  ) ?? '';

/** "<b>2</b> selected audiobooks", as markup. */
export const getSelectedBooksLabel = (count: number, translations: TranslationTable): string =>
  `${translations.folderSelectedBooksStart}${count} ${getSelectedBooksWords(count, translations)}`;

/** "<b>2</b> selected audiobooks will be added to the folder.", as markup; some languages name the folder first. */
export function getFolderAddTextByLang(
  language: string | undefined,
  count: number,
  translations: TranslationTable,
): string {
  const folder = translations.folderAddFolderBooksDetail;
  const verb = getTranslationByCount(
    count,
    translations,
    'folderAddFolderBooksDetail1',
    'folderAddFolderBooksDetail234',
    'folderAddFolderBooksDetail5',
  );
  // In Czech and Slovak the folder and the verb come before the count, so the shared label with
  // its own beginning cannot be used and the parts are joined anew.
  return language === 'cs' || language === 'sk'
    ? `${folder} ${verb} ${count} ${getSelectedBooksWords(count, translations)}.`
    : `${getSelectedBooksLabel(count, translations)} ${verb} ${folder}.`;
}

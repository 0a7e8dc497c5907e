/*
 * Carries out the two share commands with the phone's share dialog. A book goes out as a link with
 * campaign parameters and texts from the current language; bookmarks are first written to a file,
 * which is deleted once it has been shared. Requests that have nothing to share end without a word
 * to the listener.
 */
import { getBookmarksData } from '../bookmarks/export';
import type { BookmarkRecord } from '../bookmarks/types';
import { commandHandler } from '../core/commands';
import { BOOKMARK_EXPORTS } from '../core/disk';
import type { Tools } from '../core/tools';
import { findBook } from '../library/queries';
import type { BookRecord } from '../library/types';
import { appSettings } from '../settings/queries';
import { enhanceQueryWithUtm, joinQuery, LIBRARY_SHARE, separateQuery } from '../web/addresses';
import type { TranslationTable } from '../words/types';
import { fillIn } from './texts';

/** The file stays as long as nobody has taken it; the next logout deletes it. */
async function shareFile(
  { disk, phone }: Tools,
  book: BookRecord,
  bookmarks: readonly BookmarkRecord[],
  texts: TranslationTable,
): Promise<void> {
  const { fileName, data } = getBookmarksData(book, bookmarks, texts);
  // Sharing needs the full address, while the later removal goes by folder and file name.
  const { address } = await disk.saveBookmarkFile(fileName, data);
  const isShared = await phone.share.shareFiles({
    message: `${texts.libraryBookmarksExportMessage} ${book.Name ?? ''}.`,
    subject: `${texts.libraryBookmarksExportSubject} ${book.Name ?? ''}`,
    files: [address],
  });
  if (!isShared) return;
  await disk.removeFileInFolder(BOOKMARK_EXPORTS, fileName);
  console.log(`REMOVED FILE ${fileName} FROM BOOKMARKS FOLDER`);
}

export const shareMiddleware = commandHandler('share', {
  SHARE_BOOK: ({ bookId, source }, { getState }, { phone }) => {
    const state = getState();
    const { library, catalog, user, language } = state;
    // `bookId` decides only for the library; the catalog offers whichever book is selected there.
    const book = source === 'LIBRARY' ? findBook(library, bookId) : catalog.selectedBook;
    if (!book?.WebUrl) return;
    // The query is taken out, extended and put back, so that parameters already in the address
    // survive: `?utm_source=x&p=1` keeps both and gains the campaign between them.
    const parts = separateQuery(book.WebUrl);
    const { utmMedium } = appSettings(state);
    const query = enhanceQueryWithUtm(parts.query, LIBRARY_SHARE, utmMedium, user.ReferralId);
    const link = joinQuery({ ...parts, query });
    const { translations: texts } = language;
    const [message, subject] =
      source === 'LIBRARY'
        ? [texts.libraryShareMessage, texts.libraryShareSubject]
        : [texts.catalogShareMessage, texts.catalogShareSubject];
    // `fillIn` looks for these keys as words in the texts, so translations must write NAME and URL
    // exactly so.
    const values = { NAME: book.Name ?? '', URL: link };
    phone.share.shareLink(fillIn(message, values), fillIn(subject, values), link);
  },

  SHARE_BOOKMARKS({ bookId, bookmarks }, { getState }, tools) {
    const { library, language } = getState();
    const book = findBook(library, bookId);
    // A book that is unknown or has no files, or an empty list of bookmarks, leaves before a file
    // is written.
    if (!book?.Files?.length || !bookmarks.length) return undefined;
    return shareFile(tools, book, bookmarks, language.translations);
  },
});

import { commandHandler } from '../core/commands';
import { appSettings } from '../settings/queries';
import { enhanceQueryWithUtm, joinQuery, LIBRARY_SHARE, separateQuery } from '../web/addresses';
import { fillIn } from './texts';

export const shareMiddleware = commandHandler('share', {
  SHARE_BOOK: ({ bookId, source }, { getState }, { phone }) => {
    const state = getState();
    const { library, catalog, user, language } = state;
    const book = source === 'LIBRARY' ? library.books.find(({ Id }) => Id === bookId) : catalog.selectedBook;
    if (!book?.WebUrl) return;
    const parts = separateQuery(book.WebUrl);
    const { utmMedium } = appSettings(state);
    const query = enhanceQueryWithUtm(parts.query, LIBRARY_SHARE, utmMedium, user.ReferralId);
    const link = joinQuery({ ...parts, query });
    const { translations: texts } = language;
    const [message, subject] =
      source === 'LIBRARY'
        ? [texts.libraryShareMessage, texts.libraryShareSubject]
        : [texts.catalogShareMessage, texts.catalogShareSubject];
    const values = { NAME: book.Name ?? '', URL: link };
    phone.share.shareLink(fillIn(message, values), fillIn(subject, values), link);
  },
});

import type { Dispatch } from '../../core/tools';
import { libraryClearHistory, librarySetDisplayedBookId } from '../../library/actions';
import {
  calculateStorageUsed,
  calculateStorageUsedListened,
  getLastListenedFileIndex,
  MB,
} from '../../library/books/lengths';
import type { BookRecord } from '../../library/types';
import type { MenuButtonRecord, MenuSectionRecord } from '../../sheets/types';
import type { TranslationTable } from '../../words/types';
import { libraryCommandDeleteBook } from '../../library/creators';

export interface MenuSections {
  readonly sections: readonly MenuSectionRecord[];
}

type Offer = MenuButtonRecord | false | undefined | '' | 0;

/** The buttons whose condition holds. */
export const offered = (...buttons: readonly Offer[]): readonly MenuButtonRecord[] =>
  buttons.filter((button) => typeof button === 'object');

/** The way to a book's own page; the pages that the library had open are left behind. */
export const getBookDetailSection = (
  bookId: number,
  shouldClearHistory: unknown,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSectionRecord => ({
  title: texts.openBookDetailMenuSectionTitle,
  buttons: [
    {
      icon: 'fas fa-book',
      title: texts.libraryOpenBookDetail,
      onClick() {
        if (shouldClearHistory) dispatch(libraryClearHistory());
        dispatch(librarySetDisplayedBookId(bookId));
      },
    },
  ],
});

/** What deleting a book's tracks sets free, in MB; the heard part counts when it is more than one track. */
function getStorageUsed(book: BookRecord) {
  const index = getLastListenedFileIndex(book) ?? -1; // of the track in which the listener stands
  const heard = calculateStorageUsedListened(book, index);
  const heardCount = book.Files?.filter(({ Listened, Downloaded }) => Listened && Downloaded).length ?? 0;
  return {
    index,
    all: calculateStorageUsed([book]) ?? 0,
    heard,
    canDeleteHeard: heardCount > 1 && heard > 0 && index > 0,
  };
}

/** Deletes the downloaded tracks before the listener's place, or all of them. */
export function getStorageButtons(
  book: BookRecord,
  texts: TranslationTable,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] {
  const { Id, Files = [] } = book;
  const { index, all, heard, canDeleteHeard } = getStorageUsed(book);
  const [first, last] = [Files[0]?.Id, Files[index - 1]?.Id];
  return offered(
    canDeleteHeard && {
      icon: 'fas fa-trash',
      title: `${texts.libraryDeleteListened} (${heard} ${MB})`,
      shouldConfirm: true,
      onClick: () => dispatch(libraryCommandDeleteBook(Id, first, last)),
    },
    {
      icon: 'fas fa-trash-can',
      title: `${texts.libraryDeleteAll} (${all} ${MB})`,
      shouldConfirm: true,
      onClick: () => dispatch(libraryCommandDeleteBook(Id)),
    },
  );
}

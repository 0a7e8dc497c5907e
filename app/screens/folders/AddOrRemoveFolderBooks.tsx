/*
 * Lets several books be picked and then puts them into a new folder, into the displayed one, or
 * out of it. The dialog's request says which of these it is and so which books are offered. The
 * library is sorted by name, cut down to the offered books, then to the hits of the search, and
 * Books draws the part near the window. The picks live in the store as selectedBookIds, where the
 * rows change them, the menu counts them and confirm reads them.
 */
import './picking.css';
import { memo, useDeferredValue, useLayoutEffect, useMemo, useRef, type CSSProperties } from 'react';
import type { FunctionAction } from '../../core/tools';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import {
  folderAddBooksToSelected,
  folderAddBookToSelected,
  folderRemoveBookFromSelected,
} from '../../folders/creators';
import { getDisplayedFolder } from '../../folders/queries';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { haveSame } from '../../library/books/sameBooks';
import { librarySortType } from '../../library/constants';
import { findMatching } from '../../library/lists/searching';
import { getSortedBooks, inOrder } from '../../library/lists/sorting';
import type { BookRecord } from '../../library/types';
import { Label } from '../../ui/Label';
import { SearchBar } from '../../ui/SearchBar';
import { SearchStatus } from '../../ui/SearchStatus';
import { getScroller } from '../../ui/names';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { SelectBook } from '../library/SelectBook';
import { getFolderBooksMenuSection } from '../library/menus';
import { selectRecord } from '../library/tiles';
import { useEqualRows } from '../library/useEqualRows';
import { useSelectMenu, useStillOffered } from '../menu/useSelectMenu';
import { folderButtonProps, getBooksForSelection, getFolderBooksActions } from './picking';

const MIN_BOOKS_FOR_SEARCH = 10;
const PAUSE = 500; // ms in which a list that begins anew does not take over the old one's swing
const none = [] as const;

type Request = ModalData<'MODAL_ADD_OR_REMOVE_FOLDER_BOOKS'>;

/** What the list is sorted by and searched for. */
const haveSameTexts = haveSame('Id', 'Name', 'Authors', 'Narrators', 'Info');

/** Several books at once for a new folder, into a folder or out of it. */
export function AddOrRemoveFolderBooks() {
  const request = useDialogData('MODAL_ADD_OR_REMOVE_FOLDER_BOOKS');
  const isFolderGone = useAppSelector((state) => !getDisplayedFolder(state));
  if (!request) return null;
  // A new folder has no displayed folder behind it, so only the other kinds of request close when
  // that folder is gone.
  return request.actionType !== 'ADD_FOLDER' && isFolderGone ? <CloseDialog /> : <Picker request={request} />;
}

/** What is picked at the moment of the tap is done, unless the dialog has gone since. */
const confirm =
  (request: Request): FunctionAction =>
  (dispatch, getState, { phone: { clock } }) => {
    const state = getState();
    const { selectedBookIds } = state.folders;
    // The data is compared by identity: once the dialog has closed or another request has taken
    // its place, a late tap does nothing. The same holds when nothing is picked.
    if (state.modal.data !== request || !selectedBookIds.length) return;
    // Worked out before the dialog is hidden, from the state read above. Whatever the hiding does
    // to the selection cannot change what is dispatched later.
    const changes = getFolderBooksActions(request, selectedBookIds, getDisplayedFolder(state)?.Name);
    dispatch(hideModal());
    clock.after(0, () => changes.forEach((change) => dispatch(change))); // thousands of books take their time
  };

/** The dialog opens first, then its list, which may be long. */
function Picker({ request }: { readonly request: Request }) {
  // The first render gets false and draws the empty dialog. React then renders once more in the
  // background with true, which brings in the list.
  const isOpen = useDeferredValue(true, false);
  return (
    <Dialog title={<span className="lc-1">{request.title}</span>} closeTitle={request.closeTitle} isShelf>
      {isOpen && <Choice request={request} />}
    </Dialog>
  );
}

function Choice({ request }: { readonly request: Request }) {
  const { actionType } = request;
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  // As long as these fields are the same, the former array is kept, so progress in listening does
  // not set off a new sort. The records in it may therefore be out of date in other fields, which
  // is why each row looks up its own.
  const books = useAppSelector(({ library }) => library.books, haveSameTexts);
  const folder = useAppSelector(getDisplayedFolder);
  const query = useDeferredValue(useAppSelector(({ library }) => library.search.query)); // the letter shows first
  const selectedIds = useAppSelector(({ folders }) => folders.selectedBookIds);

  // Two passes: the first brings the books roughly into order, the second settles it with inOrder.
  // Sorting is stable, so books of the same name stay as the first pass left them. A book without
  // a name counts as an empty text.
  const sorted = useMemo(
    () =>
      // nearly so already: that is much quicker than to sort thousands of names anew
      getSortedBooks(books, librarySortType.NAME).toSorted((one, other) =>
        inOrder(one.Name ?? '', other.Name ?? ''),
      ),
    [books],
  );
  const offered = useMemo(
    () => getBooksForSelection(actionType, sorted, folder),
    [actionType, sorted, folder],
  );
  // Made from the offered books, not from those listed: with 40 offered and 3 found, selecting all
  // takes 40, in keeping with totalCount below. The memo keeps the same object and array until the
  // offer changes.
  const all = useMemo(() => ({ bookIds: offered.map(({ Id }) => Id) }), [offered]);
  // Without a query the offered list itself is passed on and no search is run.
  const listed = query ? findMatching({ books: offered, podcasts: none }, query).books : offered;

  // Gets the ids of all offered books, so a pick that the search hides for the moment still counts
  // as offered.
  useStillOffered(selectedIds, all.bookIds, folderAddBooksToSelected);
  const button = folderButtonProps[actionType];
  useSelectMenu({
    isOfBooks: true,
    selectedCount: selectedIds.length,
    totalCount: offered.length,
    selectAll: 'FOLDER_ADD_BOOKS_TO_SELECTED',
    all,
    unselectAll: 'FOLDER_RESET_SELECTED_BOOKS',
    // The menu is told when nothing is picked, and confirm checks it again with the state at the
    // tap.
    getSections: () =>
      getFolderBooksMenuSection(
        () => dispatch(confirm(request)),
        translations[button.title],
        undefined,
        !selectedIds.length,
        button.style,
      ),
  });

  // The limit is held against the offered books. With 10 offered and a single hit the search bar
  // stays; measured by the hits it would vanish while one types.
  return (
    <div>
      {offered.length >= MIN_BOOKS_FOR_SEARCH && (
        <div className="pick-search">
          <SearchBar placeholder={translations.searchBarPlaceholderBook} />
          <SearchStatus hits={query ? { books: listed.length } : undefined} />
        </div>
      )}
      {listed.length ? (
        <Books books={listed} selectedIds={selectedIds} query={query} />
      ) : (
        <Label style="DARK" alignment="CENTER">
          {translations.libraryNoSearchResults}
        </Label>
      )}
    </div>
  );
}

interface BookToPickProps {
  readonly bookId: number;
  readonly selected: boolean;
}

/**
 * Takes only an id and a flag, so memo can skip the rows that stay the same while the list scrolls
 * or another book is picked.
 */
const BookToPick = memo(function BookToPick({ bookId, selected }: BookToPickProps) {
  const dispatch = useAppDispatch();
  // One selector for each id, kept between renders. Through it the row follows the current record
  // of its book.
  const select = useMemo(() => selectRecord(({ library }) => library.books, bookId), [bookId]);
  return (
    <SelectBook
      book={useAppSelector(select)}
      selected={selected}
      onSelect={() => dispatch(folderAddBookToSelected(bookId))}
      onUnSelect={() => dispatch(folderRemoveBookFromSelected(bookId))}
    />
  );
});

interface BooksProps {
  readonly books: readonly BookRecord[];
  readonly selectedIds: readonly number[];
  readonly query: string; // each letter brings the list back to its first row
}

/** Only the rows near the window are drawn. */
function Books({ books, selectedIds, query }: BooksProps) {
  const { clock } = useTools().phone;
  const element = useRef<HTMLDivElement>(null);
  const { first, end, step } = useEqualRows(element, books.length);
  // Each drawn row asks whether it is picked, and a set answers without running through thousands
  // of ids.
  const selected = useMemo(() => new Set(selectedIds), [selectedIds]);

  const shownQuery = useRef(query);
  // A layout effect, so that the list is back at its top before the new hits are painted.
  useLayoutEffect(() => {
    const scroller = getScroller(element.current!) as HTMLElement;
    // In the first run the ref already holds this query, so opening the dialog moves nothing. The
    // ref is brought up to date before the early return, or the same query would count as new
    // again later.
    const isNew = shownQuery.current !== query;
    shownQuery.current = query;
    if (!isNew || !scroller.scrollTop) return undefined;
    scroller.scrollTop = 0;
    // Without overflow the list cannot go on swinging from the top it was just put to. The style
    // is given back after PAUSE.
    scroller.style.overflow = 'hidden';
    const goOn = () => void (scroller.style.overflow = '');
    const stop = clock.after(PAUSE, goOn);
    // The scroller lies outside this component, so it must be freed when the list goes or the
    // query changes again. If a second letter follows after 200 ms, the timer is stopped and
    // scrolling returns at once; the list is still at its top, so no new pause begins.
    return () => {
      stop();
      goOn();
    };
  }, [clock, query]);

  // The style sheet gets the number of all rows, not of those drawn. Each row is placed by its
  // index in the whole list: with first 20 and a step of 64, the third drawn row has its top at 22
  // * 64 = 1408 pixels.
  return (
    <div ref={element} className="pick-books" style={{ '--row-count': books.length } as CSSProperties}>
      {books.slice(first, end).map((book, index) => (
        <div key={book.Id} style={{ top: (first + index) * step }}>
          <BookToPick bookId={book.Id} selected={selected.has(book.Id)} />
        </div>
      ))}
    </div>
  );
}

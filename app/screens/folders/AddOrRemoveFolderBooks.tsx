import './picking.css';
import { memo, useLayoutEffect, useMemo, useRef, type CSSProperties } from 'react';
import type { FunctionAction } from '../../core/actions';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import { folderAddBookToSelected, folderRemoveBookFromSelected } from '../../folders/actions';
import { getDisplayedFolder } from '../../folders/queries';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { findMatching } from '../../library/searching';
import { sortByKey } from '../../library/sorting';
import type { BookRecord } from '../../library/types';
import { Label } from '../../ui/Label';
import { SearchBar } from '../../ui/SearchBar';
import { useAppDispatch, useAppSelector, useTools } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getFolderBooksMenuSection } from '../library/menus';
import { SelectBook } from '../library/SelectBook';
import { getScroller } from '../library/useDrawnRows';
import { useEqualRows } from '../library/useEqualRows';
import { useSelectMenu } from '../menu/useSelectMenu';
import { folderButtonProps, getBooksForSelection, getFolderBooksActions } from './picking';

const MIN_BOOKS_FOR_SEARCH = 10;
const PAUSE = 500; // ms in which a list that begins anew does not take over the old one's swing
const none = [] as const;

type Request = ModalData<'MODAL_ADD_OR_REMOVE_FOLDER_BOOKS'>;

/** All that a row shows and a search reads; the rest changes with each second of listening. */
const shown = [
  'Id',
  'Name',
  'Authors',
  'Narrators',
  'Info',
  'ImageLocalPath',
  'ImageUrl',
  'IsPlus',
  'IsSample',
] as const;

const looksSame = (one: readonly BookRecord[], other: readonly BookRecord[]) =>
  one.length === other.length &&
  one.every((book, place) => {
    const now = other[place]!;
    return book === now || shown.every((field) => book[field] === now[field]);
  });

/** Several books at once for a new folder, into a folder or out of it. */
export function AddOrRemoveFolderBooks() {
  const request = useDialogData('MODAL_ADD_OR_REMOVE_FOLDER_BOOKS');
  const isFolderGone = useAppSelector((state) => !getDisplayedFolder(state));
  if (!request) return null;
  return request.actionType !== 'ADD_FOLDER' && isFolderGone ? <CloseDialog /> : <Picker request={request} />;
}

/** What is picked at the moment of the tap is done, unless the dialog has gone since. */
const confirm =
  (request: Request): FunctionAction =>
  (dispatch, getState) => {
    const state = getState();
    const { selectedBookIds } = state.folders;
    if (state.modal.data !== request || !selectedBookIds.length) return;
    dispatch(hideModal());
    for (const change of getFolderBooksActions(request, selectedBookIds, getDisplayedFolder(state)?.Name))
      dispatch(change);
  };

function Picker({ request }: { readonly request: Request }) {
  const { title, closeTitle, actionType } = request;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const books = useAppSelector(({ library }) => library.books, looksSame);
  const folder = useAppSelector(getDisplayedFolder);
  const query = useAppSelector(({ library }) => library.search.query);
  const selectedIds = useAppSelector(({ folders }) => folders.selectedBookIds);

  const offered = useMemo(
    () =>
      sortByKey(getBooksForSelection(actionType, books, folder), ({ Name = '' }) => Name).map(
        ({ item }) => item,
      ),
    [actionType, books, folder],
  );
  const all = useMemo(() => ({ bookIds: offered.map(({ Id }) => Id) }), [offered]);
  const listed = query ? findMatching({ books: offered, podcasts: none }, query).books : offered;

  const button = folderButtonProps[actionType];
  useSelectMenu({
    isOfBooks: true,
    selectedCount: selectedIds.length,
    totalCount: offered.length,
    selectAll: 'FOLDER_ADD_BOOKS_TO_SELECTED',
    all,
    unselectAll: 'FOLDER_RESET_SELECTED_BOOKS',
    getSections: () =>
      getFolderBooksMenuSection(
        () => dispatch(confirm(request)),
        texts[button.title],
        undefined,
        !selectedIds.length,
        button.style,
      ),
  });

  return (
    <Dialog title={<span className="lc-1">{title}</span>} closeTitle={closeTitle} isShelf>
      <div>
        {offered.length >= MIN_BOOKS_FOR_SEARCH && (
          <div className="pick-search">
            <SearchBar placeholder={texts.searchBarPlaceholderBook} />
          </div>
        )}
        {listed.length ? (
          <Books books={listed} selectedIds={selectedIds} query={query} />
        ) : (
          <Label style="DARK" alignment="CENTER">
            {texts.libraryNoSearchResults}
          </Label>
        )}
      </div>
    </Dialog>
  );
}

const BookToPick = memo(function BookToPick({
  book,
  selected,
}: {
  readonly book: BookRecord;
  readonly selected: boolean;
}) {
  const dispatch = useAppDispatch();
  return (
    <SelectBook
      book={book}
      selected={selected}
      onSelect={() => dispatch(folderAddBookToSelected(book.Id))}
      onUnSelect={() => dispatch(folderRemoveBookFromSelected(book.Id))}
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
  const selected = useMemo(() => new Set(selectedIds), [selectedIds]);

  const shownQuery = useRef(query);
  useLayoutEffect(() => {
    const scroller = getScroller(element.current!) as HTMLElement;
    const isNew = shownQuery.current !== query;
    shownQuery.current = query;
    if (!isNew || !scroller.scrollTop) return undefined;
    scroller.scrollTop = 0;
    scroller.style.overflow = 'hidden';
    const goOn = () => void (scroller.style.overflow = '');
    const stop = clock.after(PAUSE, goOn);
    return () => {
      stop();
      goOn();
    };
  }, [clock, query]);

  return (
    <div ref={element} className="pick-books" style={{ '--row-count': books.length } as CSSProperties}>
      {books.slice(first, end).map((book, index) => (
        <div key={book.Id} style={{ top: (first + index) * step }}>
          <BookToPick book={book} selected={selected.has(book.Id)} />
        </div>
      ))}
    </div>
  );
}

import './BookDetail.css';
import { useLayoutEffect, useState } from 'react';
import { useStore } from 'react-redux';
import { fetchBook } from '../../../catalog/actions';
import type { RootState } from '../../../core/state';
import { usePageBack } from '../../../frame/hooks';
import { useCoverLight, useFloatingHeader } from '../../../frame/titlePage';
import type { ScreenInputs } from '../../../frame/types';
import {
  libraryClearDisplayedBookId,
  libraryDeleteBookFiles,
  removeFromHistory,
  libraryCommandLoadBookFiles,
} from '../../../library/creators';
import { findBook } from '../../../library/queries';
import { getBooksPosition } from '../../../library/requests';
import type { BookRecord } from '../../../library/types';
import { TabBar, type TabRecord } from '../../../ui/tabs';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useLibrarySetHeader } from '../useLibrarySetHeader';
import { MissingSubject, useLibraryVisit } from '../wayBack';
import { BookDetailActions } from './BookDetailActions';
import { BookDetailBook } from './BookDetailBook';
import { BookDetailFolders, BookDetailInfo } from './BookDetailTabs';
import { useBookMenus } from './useBookMenus';

type Inputs = Pick<ScreenInputs, 'scrollTop' | 'imgContainerRef' | 'nameRef'>;

type Tab = 'INFO' | 'FOLDERS';
const tabs: readonly TabRecord<Tab>[] = [
  { type: 'INFO', translation: 'libraryTabInfo' },
  { type: 'FOLDERS', translation: 'libraryTabFolders' },
];

export function BookDetail(inputs: Inputs) {
  const book = useAppSelector(({ library }) => findBook(library, library.displayedBookId));
  return book ? <BookPage key={book.Id} book={book} {...inputs} /> : <MissingSubject />;
}

/** What happens when the page comes and when it goes. */
function useVisit({ Id }: BookRecord, scrollTop: number): void {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  useLibraryVisit('BOOK_DETAIL', Id, scrollTop, () => [fetchBook(Id)]);
  useLayoutEffect(() => {
    dispatch(getBooksPosition([Id]));
    if (!findBook(getState().library, Id)?.Files) dispatch(libraryCommandLoadBookFiles(Id));
    return () => {
      // first: the tracks stay in memory while their book is displayed
      if (getState().library.displayedBookId === Id) dispatch(libraryClearDisplayedBookId());
      dispatch(libraryDeleteBookFiles(Id));
    };
  }, [dispatch, getState, Id]);
}

function BookPage({ book, scrollTop, imgContainerRef, nameRef }: Inputs & { readonly book: BookRecord }) {
  const { Id, Name = '' } = book;
  const dispatch = useAppDispatch();
  const [activeTab, setActiveTab] = useState<Tab>('INFO');

  useVisit(book, scrollTop);
  useFloatingHeader();
  useCoverLight(book.Color);
  useLibrarySetHeader(Name, { right: { menu: { isMenu: true, id: Id, isFloating: true } } });
  usePageBack(() => dispatch(removeFromHistory()));
  const openMenu = useBookMenus(book);

  return (
    <div className="book-page">
      <BookDetailBook book={book} bookImgContainerRef={imgContainerRef} bookNameRef={nameRef} />
      <BookDetailActions book={book} onOpenMenu={openMenu} />
      <TabBar tabs={tabs} activeTab={activeTab} handleActiveTab={setActiveTab} />
      {activeTab === 'INFO' ? <BookDetailInfo book={book} /> : <BookDetailFolders bookId={Id} />}
    </div>
  );
}

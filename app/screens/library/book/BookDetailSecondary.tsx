import { useStore } from 'react-redux';
import { getBookmarks, getSortedBookmarks } from '../../../bookmarks/queries';
import type { RootState } from '../../../core/state';
import type { BookRecord } from '../../../library/types';
import { Button } from '../../../ui/Button';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { openBookFiles, openBookmarks } from '../../../dialogs/creators';

/** The ways to the book's tracks and to the places that the listener has marked in it. */
export function BookDetailSecondary({ book }: { readonly book: BookRecord }) {
  const { Id, Files, FileCount } = book;
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const { libraryFiles, libraryBookmarks } = useTranslations();
  const hasBookmarks = useAppSelector(({ bookmark }) => getBookmarks(bookmark, Id).length > 0);

  const showBookmarks = () =>
    dispatch(openBookmarks(getSortedBookmarks(getState().bookmark, book), book, true));
  return (
    <div className="book-secondary">
      {Boolean(FileCount) && (
        <Button
          type="SECONDARY"
          title={libraryFiles}
          extraClass={Files ? undefined : 'book-tracks-awaited'}
          onClick={() => dispatch(openBookFiles(Id, false, false))}
        />
      )}
      {hasBookmarks && <Button type="SECONDARY" title={libraryBookmarks} onClick={showBookmarks} />}
    </div>
  );
}

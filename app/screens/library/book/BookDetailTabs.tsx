import { useMemo } from 'react';
import { getAddToFolderActions } from '../../../folders/actions';
import type { BookRecord } from '../../../library/types';
import { Button } from '../../../ui/Button';
import { Label } from '../../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../words/useTranslations';
import { FoldersListItem } from '../FoldersList';

/** What the book is about: the store's own text once it has come, until then the plain one. */
export function BookDetailInfo({ book: { Annotation, Info } }: { readonly book: BookRecord }) {
  const paragraphs = useMemo(() => Annotation?.filter((line) => line.trim()) ?? [], [Annotation]);
  return (
    <div className="book-about">
      {paragraphs.length ? (
        paragraphs.map((paragraph, index) => (
          // eslint-disable-next-line react/no-array-index-key
          <Label key={index} padding="NONE" markup>
            {paragraph}
          </Label>
        ))
      ) : (
        <Label padding="NONE" extraClass="book-info">
          {Info}
        </Label>
      )}
    </div>
  );
}

/** The folders that hold the book. */
export function BookDetailFolders({ bookId }: { readonly bookId: number }) {
  const dispatch = useAppDispatch();
  const { folderAddBookToFolderButton, folderBookNotInFolderDetail } = useTranslations();
  const folders = useAppSelector((state) => state.folders.folders);
  const own = folders.filter(({ BookIds }) => BookIds?.includes(bookId));
  const addToFolder = getAddToFolderActions(bookId, folders, dispatch);
  return (
    <div className="book-folders">
      {addToFolder && (
        <Button type="LINK" icon="fas fa-plus" title={folderAddBookToFolderButton} onClick={addToFolder} />
      )}
      {own.length ? (
        own.map((folder) => <FoldersListItem key={folder.Uid} folder={folder} />)
      ) : (
        <Label style="DARK">{folderBookNotInFolderDetail}</Label>
      )}
    </div>
  );
}

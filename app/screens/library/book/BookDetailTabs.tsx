import { getAddToFolderActions } from '../../../folders/creators';
import type { BookRecord } from '../../../library/types';
import { Button } from '../../../ui/Button';
import { Label } from '../../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { splitInfo } from '../../../words/strings';
import { FoldersListItem } from '../FoldersList';

const getParagraphs = (lines: readonly string[] = []) => lines.filter((line) => line.trim());

/** What the book is about: the store's own text once it has come, until then the plain one. */
export function BookDetailInfo({ book: { Annotation, Info } }: { readonly book: BookRecord }) {
  const annotation = getParagraphs(Annotation);
  const paragraphs = annotation.length ? annotation : getParagraphs(splitInfo(Info));
  return (
    <div className="book-about">
      {paragraphs.map((paragraph, index) => (
        <Label key={index} padding="NONE" markup={annotation.length > 0}>
          {paragraph}
        </Label>
      ))}
    </div>
  );
}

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

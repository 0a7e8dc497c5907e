import { getAddToFolderActions } from '../../folders/creators';
import { findBook, getBookState } from '../../library/queries';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useMenu, useOpenMenuId } from '../menu/useMenu';
import { getBookMenuSections, getDownloadFromFile } from './bookMenus';

export interface OpenBookMenuProps {
  readonly folderUid?: string; // of the folder whose books are listed
  readonly folderName?: string;
}

/** Keeps the menu that a book of this list has opened up to date. */
export function OpenBookMenu({ folderUid, folderName }: OpenBookMenuProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const openId = useOpenMenuId();
  const bookId = typeof openId === 'number' ? openId : null; // the pages have menus too
  const book = useAppSelector(({ library }) => findBook(library, bookId));
  const app = useAppSelector(({ settings }) => settings.app!);
  const folders = useAppSelector((state) => state.folders.folders);
  useMenu(bookId, () => {
    const { canDownload, canStopDownload, displaySharing, canDisplayMenu } = getBookState(
      book,
      app,
      false,
      null,
      true,
      bookId,
    );
    if (!book || !canDisplayMenu) return undefined;
    return getBookMenuSections(
      book.Id,
      Boolean(book.IsPlus),
      canDownload,
      canStopDownload,
      getDownloadFromFile(book),
      displaySharing,
      folderUid,
      folderName,
      getAddToFolderActions(book.Id, folders, dispatch),
      texts,
      dispatch,
    ).sections;
  });
  return null;
}

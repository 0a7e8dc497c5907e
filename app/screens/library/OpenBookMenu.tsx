import { useLayoutEffect } from 'react';
import { getAddToFolderActions } from '../../folders/actions';
import { findBook, getBookState } from '../../library/queries';
import { menuSetIsOpen, menuSetSections, resetMenu } from '../../sheets/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getBookMenuSections, getDownloadFromFile } from './bookMenus';

export interface OpenBookMenuProps {
  readonly folderUid?: string; // of the folder whose books are listed
  readonly folderName?: string;
}

/** Keeps the menu that a book of this list has opened up to date. */
export function OpenBookMenu({ folderUid, folderName }: OpenBookMenuProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const bookId = useAppSelector(({ menu }) => (menu.isOpen ? menu.id : null));
  const book = useAppSelector(({ library }) => findBook(library, bookId));
  const app = useAppSelector(({ settings }) => settings.app!);
  const folders = useAppSelector((state) => state.folders.folders);
  const { canDownload, canStopDownload, displaySharing, canDisplayMenu } = getBookState(
    book,
    app,
    false,
    null,
    true,
    bookId,
  );
  const isPlus = Boolean(book?.IsPlus);
  const fromFile = book && getDownloadFromFile(book);

  useLayoutEffect(() => {
    if (typeof bookId !== 'number') return;
    const { sections } = getBookMenuSections(
      bookId,
      isPlus,
      canDownload,
      canStopDownload,
      fromFile,
      displaySharing,
      folderUid,
      folderName,
      getAddToFolderActions(bookId, folders, dispatch),
      texts,
      dispatch,
    );
    dispatch(menuSetSections(sections));
    if (canDisplayMenu) return;
    dispatch(menuSetIsOpen(false));
    dispatch(resetMenu());
  }, [
    dispatch,
    texts,
    bookId,
    isPlus,
    canDownload,
    canStopDownload,
    fromFile,
    displaySharing,
    canDisplayMenu,
    folderUid,
    folderName,
    folders,
  ]);
  return null;
}

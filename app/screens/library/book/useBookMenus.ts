import { useEffect } from 'react';
import { getDownloadingText } from '../../../library/progress';
import type { BookRecord } from '../../../library/types';
import { menuSetId, menuSetIsOpen, menuSetSections, menuSetTitle } from '../../../sheets/actions';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { getBookDetailMenuSections } from '../bookMenus';
import { getDownloadedBookMenuSections, getDownloadingBookMenuSections } from '../menus';

const menus = ['book', 'downloading', 'downloaded'] as const;
/** The header opens the first, the controls of a download the others. */
export type PageMenu = (typeof menus)[number];

const getMenuId = (menu: PageMenu, bookId: number) =>
  ({ book: bookId, downloading: `DQ${bookId}`, downloaded: `D${bookId}` })[menu];

/** Keeps the open menu of a book's page as the book is. Returns what opens the menus of its controls. */
export function useBookMenus(book: BookRecord): (menu: PageMenu) => void {
  const { Id, Name = '', DownloadedLength, TotalLength, DownloadRequested } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const openId = useAppSelector(({ menu }) => (menu.isOpen ? menu.id : null));
  const isSupplementaryMaterialsOpen = useAppSelector(({ menu }) => menu.isSupplementaryMaterialsOpen);
  const settings = useAppSelector((state) => state.settings);
  const catalogHistory = useAppSelector(({ catalog }) => catalog.catalogHistory);
  const downloader = useAppSelector((state) => state.downloader);
  const playerBookId = useAppSelector(({ player }) => player.bookId);

  const openMenu = menus.find((menu) => openId === getMenuId(menu, Id));
  useEffect(() => {
    const getSections = {
      book: () =>
        getBookDetailMenuSections(
          book,
          catalogHistory,
          settings.app!,
          downloader,
          playerBookId,
          isSupplementaryMaterialsOpen,
          texts,
          dispatch,
        ),
      downloading: () =>
        getDownloadingBookMenuSections(
          Id,
          false,
          getDownloadingText(book, downloader, texts, settings),
          texts,
          dispatch,
        ),
      downloaded: () => getDownloadedBookMenuSections(book, texts, dispatch),
    };
    if (openMenu) dispatch(menuSetSections(getSections[openMenu]().sections));
  }, [
    dispatch,
    openMenu,
    Id,
    book,
    catalogHistory,
    settings,
    downloader,
    playerBookId,
    isSupplementaryMaterialsOpen,
    texts,
  ]);

  // there is nothing to stop any more, or nothing to delete yet
  const isDownloaded = Boolean(DownloadedLength) && DownloadedLength === TotalLength;
  const isOver =
    (openMenu === 'downloading' && isDownloaded) || (openMenu === 'downloaded' && Boolean(DownloadRequested));
  useEffect(() => {
    if (isOver) dispatch(menuSetIsOpen(false));
  }, [dispatch, isOver]);

  return (menu) => {
    dispatch(menuSetId(getMenuId(menu, Id)));
    dispatch(menuSetTitle(Name));
    dispatch(menuSetIsOpen(true));
  };
}

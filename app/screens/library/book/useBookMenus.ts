import { getDownloadingText } from '../../../library/books/progress';
import type { BookRecord } from '../../../library/types';
import { openMenu } from '../../../sheets/actions';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { useMenu } from '../../menu/useMenu';
import { getBookDetailMenuSections } from '../bookMenus';
import { getDownloadedBookMenuSections, getDownloadingBookMenuSections } from '../menus';

/** The menus of the controls of a download; the header opens that of the book. */
export type DownloadMenu = 'downloading' | 'downloaded';

/** Fills the menus of a book's page. Returns what opens those of its controls. */
export function useBookMenus(book: BookRecord): (menu: DownloadMenu) => void {
  const { Id, Name = '', DownloadedLength, TotalLength, DownloadRequested } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isSupplementaryMaterialsOpen = useAppSelector(({ menu }) => menu.isSupplementaryMaterialsOpen);
  const settings = useAppSelector((state) => state.settings);
  const catalogHistory = useAppSelector(({ catalog }) => catalog.catalogHistory);
  const downloader = useAppSelector((state) => state.downloader);
  const playerBookId = useAppSelector(({ player }) => player.bookId);

  const ids = { downloading: `DQ${Id}`, downloaded: `D${Id}` };
  useMenu(
    Id,
    () =>
      getBookDetailMenuSections(
        book,
        catalogHistory,
        settings.app!,
        downloader,
        playerBookId,
        isSupplementaryMaterialsOpen,
        texts,
        dispatch,
      ).sections,
  );
  useMenu(ids.downloading, () => {
    if (DownloadedLength && DownloadedLength === TotalLength) return undefined;
    const text = getDownloadingText(book, downloader, texts, settings);
    return getDownloadingBookMenuSections(Id, false, text, texts, dispatch).sections;
  });
  useMenu(ids.downloaded, () =>
    DownloadRequested ? undefined : getDownloadedBookMenuSections(book, texts, dispatch).sections,
  );
  return (menu) => dispatch(openMenu(ids[menu], Name));
}

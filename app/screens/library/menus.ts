import { catalogClearHistory } from '../../catalog/actions';
import { catalogSetSelectedPodcast } from '../../catalog/creators';
import type { CatalogHistoryEntry } from '../../catalog/types';
import type { Actions } from '../../core/actions';
import type { Dispatch } from '../../core/tools';
import { addOrRemoveFolderBooks, openUpdateFolder } from '../../dialogs/creators';
import { downloaderCommandStartBook, downloaderCommandStopBook } from '../../downloads/actions';
import { downloaderQueueMoveToTop } from '../../downloads/creators';
import { deleteFolder } from '../../folders/requests';
import { getPodcastEpisodes } from '../../library/actions';
import { librarySetBookState } from '../../library/creators';
import { podcastUnsubscription } from '../../library/requests';
import type { BookRecord } from '../../library/types';
import { getPodcastPlaylist, playerCommandPause, playerCommandPlay } from '../../playback/actions';
import type { MenuSectionRecord } from '../../sheets/types';
import type { ButtonStyle } from '../../ui/types';
import type { TranslationTable } from '../../words/types';
import { getBookDetailSection, getStorageButtons, offered, type MenuSections } from './menuParts';

export function getDownloadBookMenuSections(
  bookId: number,
  downloadedSomething: unknown,
  canDownloadFromStart: boolean,
  canRemoveBook: boolean,
  downloadingText: string, // markup
  downloadFromFile: number | undefined,
  texts: TranslationTable,
  shouldClearHistory: unknown,
  dispatch: Dispatch,
  setIsDownloading?: (isDownloading: boolean) => void,
): MenuSections {
  const start = (fileId?: number) => () => {
    setIsDownloading?.(true);
    dispatch(downloaderCommandStartBook(bookId, fileId));
  };
  const isBegun = downloadedSomething || canDownloadFromStart;
  const buttons = offered(
    {
      icon: 'fas fa-cloud-download',
      title: isBegun ? texts.downloaderContinue : texts.libraryStartDownload2,
      onClick: start(downloadFromFile),
    },
    canDownloadFromStart && {
      icon: 'fas fa-rotate-right',
      title: texts.downloaderDownloadFromStart,
      onClick: start(),
    },
    canRemoveBook && {
      icon: 'fas fa-minus-circle',
      title: texts.downloaderDeleteUnfinishedBook,
      onClick: () => dispatch(librarySetBookState(bookId, { LastDownloaded: undefined })),
    },
  );
  return {
    sections: [
      { title: texts.downloaderMenuSectionTitle, detail: downloadingText, buttons },
      getBookDetailSection(bookId, shouldClearHistory, texts, dispatch),
    ],
  };
}

export const getDownloadingBookMenuSections = (
  bookId: number,
  canMoveToTop: boolean,
  downloadingText: string, // markup
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    {
      title: texts.downloaderMenuSectionTitle,
      detail: downloadingText,
      buttons: offered(
        {
          icon: 'fas fa-times-circle',
          title: texts.libraryStopDownload2,
          onClick: () => dispatch(downloaderCommandStopBook(bookId)),
        },
        canMoveToTop && {
          icon: 'fas fa-caret-square-up',
          title: texts.downloaderMoveBookToTopOfQueue,
          onClick: () => dispatch(downloaderQueueMoveToTop(bookId)),
        },
      ),
    },
  ],
});

export const getDownloadedBookMenuSections = (
  book: BookRecord | undefined,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    {
      title: texts.libraryFreeUpMemory,
      buttons: book?.Files?.length ? getStorageButtons(book, texts, dispatch) : [],
    },
  ],
});

export function getPodcastDetailMenuSections(
  podcastId: number | undefined,
  podcastName: string | undefined,
  canUnsubscribe: boolean,
  catalogHistory: readonly CatalogHistoryEntry[],
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections {
  const showInCatalog = () => {
    if (catalogHistory.length) dispatch(catalogClearHistory());
    if (podcastId && podcastName) dispatch(catalogSetSelectedPodcast(podcastId, podcastName));
  };
  const sections: MenuSectionRecord[] = [
    {
      buttons: [
        { icon: 'fas fa-album-collection', title: texts.libraryShowInCatalog, onClick: showInCatalog },
        {
          icon: 'fas fa-sync-alt',
          title: texts.podcastRefreshButton,
          onClick: () => podcastId && dispatch(getPodcastEpisodes(podcastId)),
        },
      ],
    },
  ];
  if (canUnsubscribe)
    sections.push({
      buttons: [
        {
          icon: 'fas fa-podcast',
          title: texts.podcastUnsubscribe,
          shouldConfirm: true,
          onClick: () => podcastId && dispatch(podcastUnsubscription(podcastId)),
        },
      ],
    });
  return { sections };
}

type FolderBooksDialog = Actions['ADD_OR_REMOVE_FOLDER_BOOKS'];

export function getFolderDetailMenuSections(
  folderUid: string,
  canAddBook: boolean,
  canDeleteBook: boolean,
  addBooksData: FolderBooksDialog | undefined,
  removeBooksData: FolderBooksDialog | undefined,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections {
  const pick = (data: FolderBooksDialog | undefined) => () => {
    if (data) dispatch(addOrRemoveFolderBooks(data.title, data.closeTitle, data.actionType, data.payload));
  };
  const buttons = offered(
    canAddBook && { icon: 'fas fa-plus', title: texts.folderAddBooksButton, onClick: pick(addBooksData) },
    canDeleteBook && {
      icon: 'fas fa-minus',
      title: texts.folderRemoveBooksButton,
      onClick: pick(removeBooksData),
    },
    {
      icon: 'fas fa-pencil',
      title: texts.folderUpdateFolderButton,
      onClick: () => dispatch(openUpdateFolder()),
    },
    {
      icon: 'fas fa-trash-alt',
      title: texts.folderDeleteFolderButton,
      shouldConfirm: true,
      onClick: () => dispatch(deleteFolder(folderUid)),
    },
  );
  return { sections: [{ buttons }] };
}

/** The one button with which a choice of several books or folders is confirmed. */
export const getFolderBooksMenuSection = (
  onClick: () => void,
  title: string,
  icon: string | undefined,
  disabled: boolean,
  style: ButtonStyle,
): readonly MenuSectionRecord[] => [
  { buttons: [{ title, onClick, disabled, style, isMain: true, ...(icon && { icon }) }] },
];

export const getAddBookToFoldersMenuSection = (
  onClick: () => void,
  disabled: boolean,
  texts: TranslationTable,
): readonly MenuSectionRecord[] =>
  getFolderBooksMenuSection(onClick, texts.folderAddBookButton, undefined, disabled, 'GREEN');

// Nobody calls this at present.
export const getPodcastMenuSections = (
  podcastId: number,
  canStartPlaylist: boolean,
  canPlayPlaylist: boolean,
  canPausePlaylist: boolean,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    {
      buttons: offered(
        canStartPlaylist && {
          icon: 'fas fa-play-circle',
          title: texts.playNewPodcastEpisodes,
          onClick: () => dispatch(getPodcastPlaylist(podcastId)),
        },
        canPlayPlaylist && {
          icon: 'fas fa-play-circle',
          title: texts.playerContinuePlay,
          onClick: () => dispatch(playerCommandPlay()),
        },
        canPausePlaylist && {
          icon: 'fas fa-pause-circle',
          title: texts.libraryStopPlayer2,
          onClick: () => dispatch(playerCommandPause()),
        },
      ),
    },
  ],
});

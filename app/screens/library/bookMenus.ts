import { catalogClearHistory, openRating, openReview } from '../../catalog/actions';
import { catalogSetSelectedBook } from '../../catalog/creators';
import type { CatalogHistoryEntry } from '../../catalog/types';
import type { Dispatch, Dispatchable } from '../../core/tools';
import { deleteFilesArchived } from '../../dialogs/creators';
import { downloaderCommandStartBook, downloaderCommandStopBook } from '../../downloads/actions';
import { downloaderQueueRemoveBook } from '../../downloads/creators';
import type { DownloaderState } from '../../downloads/types';
import { setFolderNameInNotification } from '../../folders/creators';
import { deleteBooksFromFolder } from '../../folders/requests';
import { librarySetBookArchived, librarySetBookListened } from '../../library/creators';
import { deleteSample } from '../../library/requests';
import type { BookRecord } from '../../library/types';
import { playerCommandResumeBook, playerCommandStop } from '../../playback/actions';
import type { AppSettings } from '../../settings/types';
import { shareBook } from '../../sharing/actions';
import { menuSetIsSupplementaryMaterialsOpen } from '../../sheets/creators';
import type { MenuButtonRecord, MenuSectionRecord } from '../../sheets/types';
import { removePlusBookFromLibrary } from '../../subscription/requests';
import { openSupplementaryMaterial } from '../../web/actions';
import type { TranslationTable } from '../../words/types';
import { getBookDetailSection, getStorageButtons, offered, type MenuSections } from './menuParts';

const fileNameOf = (attachment: unknown) =>
  typeof attachment === 'string' ? attachment.slice(attachment.lastIndexOf('/') + 1) : '';

const getAttachmentButtons = (
  attachments: readonly string[] | undefined,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] =>
  (attachments ?? []).map((attachment) => ({
    icon: 'fas fa-file-arrow-down',
    title: fileNameOf(attachment),
    onClick: () => dispatch(openSupplementaryMaterial(attachment)),
  }));

/** From which track a book is fetched: the one heard last, or the first that is missing. */
export const getDownloadFromFile = (book: BookRecord): number | undefined =>
  book.DownloadedForListen || book.Listened || book.Archived ? undefined : book.LastListenedFile;

/** One attachment opens at once; several can be unfolded below a button. */
function getSupplementButtons(
  attachments: readonly string[],
  isUnfolded: boolean,
  texts: TranslationTable,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] {
  const icon = 'fas fa-paperclip';
  if (attachments.length === 1)
    return [
      {
        icon,
        title: texts.libraryOpenSupplementaryMaterial,
        onClick: () => dispatch(openSupplementaryMaterial(attachments[0])),
      },
    ];
  return [
    {
      icon,
      title: isUnfolded ? texts.libraryHideSupplementaryMaterials : texts.libraryShowSupplementaryMaterials,
      isDropdown: true,
      onClick: () => dispatch(menuSetIsSupplementaryMaterialsOpen(!isUnfolded)),
    },
    ...(isUnfolded ? getAttachmentButtons(attachments, dispatch) : []),
  ];
}

function getRecommendationButtons(
  { Id, HasUserReview, Purchased, WebUrl }: BookRecord,
  { enableReviews, enableSharing }: Pick<AppSettings, 'enableReviews' | 'enableSharing'>,
  texts: TranslationTable,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] {
  return offered(
    enableReviews && {
      icon: 'fas fa-star',
      title: texts.libraryRateBook,
      onClick: () => dispatch(openRating(Id, 'LIBRARY')),
    },
    enableReviews &&
      Boolean(Purchased) &&
      !HasUserReview && {
        icon: 'fas fa-pencil',
        title: texts.libraryReviewBook,
        onClick: () => dispatch(openReview(Id, 'LIBRARY')),
      },
    enableSharing &&
      Boolean(WebUrl) && {
        icon: 'fas fa-paper-plane',
        title: texts.libraryShare,
        onClick: () => dispatch(shareBook(Id, 'LIBRARY')),
      },
  );
}

function getMarkButtons(
  { Id, Name = '', Archived, DownloadedLength, Files = [], Listened }: BookRecord,
  texts: TranslationTable,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] {
  return [
    {
      icon: 'fas fa-circle-check',
      title: Listened ? texts.libraryMarkAsNotListened : texts.libraryMarkAsListened,
      onClick: () => dispatch(librarySetBookListened(Id, !Listened)),
    },
    Archived
      ? {
          icon: 'fas fa-trash',
          title: texts.libraryRemoveFromArchived,
          onClick: () => dispatch(librarySetBookArchived(Id, false)),
        }
      : {
          icon: 'fas fa-archive',
          title: texts.libraryMarkAsArchived,
          onClick() {
            dispatch(librarySetBookArchived(Id, true));
            if (DownloadedLength)
              dispatch(deleteFilesArchived(Id, Name, Files.filter(({ Downloaded }) => Downloaded).length));
          },
        },
  ];
}

/** What was not bought can be given back; `stopUsing` comes first. */
function getRemovalButtons(
  { Id, IsPlus, IsSample, RemovedFromLibrary }: BookRecord,
  stopUsing: () => void,
  texts: TranslationTable,
  dispatch: Dispatch,
): readonly MenuButtonRecord[] {
  const remove = (title: string, removal: Dispatchable): MenuButtonRecord => ({
    icon: 'fas fa-trash',
    title,
    shouldConfirm: true,
    onClick() {
      stopUsing();
      dispatch(removal);
    },
  });
  return offered(
    IsSample && !IsPlus && remove(texts.libraryDeleteSample, deleteSample(Id)),
    IsPlus && !RemovedFromLibrary && remove(texts.accountPlusRemoveBookButton, removePlusBookFromLibrary(Id)),
  );
}

export function getBookDetailMenuSections(
  book: BookRecord,
  catalogHistory: readonly CatalogHistoryEntry[],
  appSettings: Pick<AppSettings, 'enableReviews' | 'enableSharing'>,
  downloader: DownloaderState,
  playerBookId: number | null,
  isSupplementaryMaterialsOpen: boolean,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections {
  const { Id, Name = '', Attachments: attachments = [], Files = [], DownloadedLength, IsSample } = book;
  const showInCatalog: MenuButtonRecord = {
    icon: 'fas fa-album-collection',
    title: texts.libraryShowInCatalog,
    onClick() {
      if (catalogHistory.length) dispatch(catalogClearHistory());
      dispatch(catalogSetSelectedBook(Id, Name));
    },
  };
  function stopPlayAndDownload() {
    if (playerBookId === Id) dispatch(playerCommandStop(false));
    if (!downloader.bookQueue.some(({ bookId }) => bookId === Id)) return;
    dispatch(book.DownloadRequested ? downloaderCommandStopBook(Id) : downloaderQueueRemoveBook(Id));
  }

  const sections: readonly MenuSectionRecord[] = [
    { buttons: [showInCatalog] },
    {
      title: texts.librarySupplementaryMaterials,
      buttons: attachments.length
        ? getSupplementButtons(attachments, isSupplementaryMaterialsOpen, texts, dispatch)
        : [],
    },
    {
      title: texts.libraryRecommendBook,
      buttons: getRecommendationButtons(book, appSettings, texts, dispatch),
    },
    {
      title: texts.libraryFreeUpMemory,
      buttons: Files.length && DownloadedLength ? getStorageButtons(book, texts, dispatch) : [],
    },
    { title: texts.libraryCleanUpBook, buttons: IsSample ? [] : getMarkButtons(book, texts, dispatch) },
    { buttons: getRemovalButtons(book, stopPlayAndDownload, texts, dispatch) },
  ];
  const dropdown = {
    dropdownOpen: isSupplementaryMaterialsOpen,
    onDropdownClose: () => dispatch(menuSetIsSupplementaryMaterialsOpen(false)),
  };
  return {
    sections: sections
      .filter(({ buttons }) => buttons.length)
      .map((section) => ({
        ...section,
        buttons: section.buttons.map((button) => ({ ...button, ...dropdown })),
      })),
  };
}

export const getBookMenuSections = (
  bookId: number,
  isPlus: boolean,
  canDownload: boolean,
  canStopDownload: boolean,
  downloadFromFile: number | undefined,
  displaySharing: boolean,
  folderUid: string | undefined, // of the folder in which the list stands
  folderName: string | undefined,
  addToFolderActions: (() => void) | undefined,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    {
      buttons: offered(
        canDownload && {
          icon: 'fas fa-cloud-download',
          title: isPlus ? texts.libraryStartDownloadPlus : texts.libraryStartDownload2,
          onClick: () => dispatch(downloaderCommandStartBook(bookId, downloadFromFile)),
        },
        canStopDownload && {
          icon: 'fas fa-times-circle',
          title: texts.libraryStopDownload2,
          onClick: () => dispatch(downloaderCommandStopBook(bookId)),
        },
        addToFolderActions && {
          icon: 'fas fa-plus',
          title: texts.folderAddBookToFolderButton,
          onClick: addToFolderActions,
        },
        folderUid && {
          icon: 'fas fa-minus',
          title: texts.folderRemoveBookButton,
          shouldConfirm: true,
          onClick() {
            if (folderName) dispatch(setFolderNameInNotification(folderName));
            dispatch(deleteBooksFromFolder(folderUid, [bookId]));
          },
        },
        displaySharing && {
          icon: 'fas fa-paper-plane',
          title: texts.libraryShare,
          onClick: () => dispatch(shareBook(bookId, 'LIBRARY')),
        },
      ),
    },
  ],
});

/** The menu of a book that was played before. */
export function getPlayerBookMenuSections(
  bookId: number,
  isPlus: boolean,
  textProgress: string, // markup
  texts: TranslationTable,
  shouldClearHistory: unknown,
  kidsModeActive: boolean,
  dispatch: Dispatch,
): MenuSections {
  const listen: MenuSectionRecord = {
    title: texts.playerMenuSectionTitle,
    detail: textProgress,
    buttons: [
      {
        icon: 'fas fa-play-circle',
        title: isPlus ? texts.libraryStartPlayerPlus : texts.libraryStartPlayer2,
        onClick: () => dispatch(playerCommandResumeBook(bookId)),
      },
    ],
  };
  return {
    sections: kidsModeActive
      ? [listen]
      : [listen, getBookDetailSection(bookId, shouldClearHistory, texts, dispatch)],
  };
}

/** Several attachments of the book that is playing. */
export const getBookAttachmentsMenuSections = (
  attachments: readonly string[] | undefined,
  texts: TranslationTable,
  dispatch: Dispatch,
): MenuSections => ({
  sections: [
    { title: texts.librarySupplementaryMaterials, buttons: getAttachmentButtons(attachments, dispatch) },
  ],
});

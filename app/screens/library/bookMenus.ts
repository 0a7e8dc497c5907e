import { catalogClearHistory, openRating, openReview } from '../../catalog/actions';
import { catalogSetSelectedBook } from '../../catalog/creators';
import type { CatalogHistoryEntry } from '../../catalog/types';
import type { Dispatch } from '../../core/tools';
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
  const { Id, Name = '', Attachments: attachments = [], Files = [], DownloadedLength } = book;
  const { Listened, Archived, IsPlus, IsSample, RemovedFromLibrary } = book;
  const canRate = appSettings.enableReviews;
  const canReview = Boolean(book.Purchased) && !book.HasUserReview && canRate;
  const canShare = Boolean(book.WebUrl) && appSettings.enableSharing;

  function stopPlayAndDownload() {
    if (playerBookId === Id) dispatch(playerCommandStop(false));
    if (!downloader.bookQueue.some(({ bookId }) => bookId === Id)) return;
    dispatch(book.DownloadRequested ? downloaderCommandStopBook(Id) : downloaderQueueRemoveBook(Id));
  }

  const showInCatalog: MenuButtonRecord = {
    icon: 'fas fa-album-collection',
    title: texts.libraryShowInCatalog,
    onClick() {
      if (catalogHistory.length) dispatch(catalogClearHistory());
      dispatch(catalogSetSelectedBook(Id, Name));
    },
  };
  const supplements: readonly MenuButtonRecord[] =
    attachments.length === 1
      ? [
          {
            icon: 'fas fa-paperclip',
            title: texts.libraryOpenSupplementaryMaterial,
            onClick: () => dispatch(openSupplementaryMaterial(attachments[0])),
          },
        ]
      : [
          {
            icon: 'fas fa-paperclip',
            title: isSupplementaryMaterialsOpen
              ? texts.libraryHideSupplementaryMaterials
              : texts.libraryShowSupplementaryMaterials,
            isDropdown: true,
            onClick: () => dispatch(menuSetIsSupplementaryMaterialsOpen(!isSupplementaryMaterialsOpen)),
          },
          ...(isSupplementaryMaterialsOpen ? getAttachmentButtons(attachments, dispatch) : []),
        ];
  const recommendations = offered(
    canRate && {
      icon: 'fas fa-star',
      title: texts.libraryRateBook,
      onClick: () => dispatch(openRating(Id, 'LIBRARY')),
    },
    canReview && {
      icon: 'fas fa-pencil',
      title: texts.libraryReviewBook,
      onClick: () => dispatch(openReview(Id, 'LIBRARY')),
    },
    canShare && {
      icon: 'fas fa-paper-plane',
      title: texts.libraryShare,
      onClick: () => dispatch(shareBook(Id, 'LIBRARY')),
    },
  );
  const marks: readonly MenuButtonRecord[] = [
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
  const removals = offered(
    IsSample &&
      !IsPlus && {
        icon: 'fas fa-trash',
        title: texts.libraryDeleteSample,
        shouldConfirm: true,
        onClick() {
          stopPlayAndDownload();
          dispatch(deleteSample(Id));
        },
      },
    IsPlus &&
      !RemovedFromLibrary && {
        icon: 'fas fa-trash',
        title: texts.accountPlusRemoveBookButton,
        shouldConfirm: true,
        onClick() {
          stopPlayAndDownload();
          dispatch(removePlusBookFromLibrary(Id));
        },
      },
  );

  const sections: MenuSectionRecord[] = [{ buttons: [showInCatalog] }];
  if (attachments.length) sections.push({ title: texts.librarySupplementaryMaterials, buttons: supplements });
  if (recommendations.length) sections.push({ title: texts.libraryRecommendBook, buttons: recommendations });
  if (Files.length && DownloadedLength)
    sections.push({ title: texts.libraryFreeUpMemory, buttons: getStorageButtons(book, texts, dispatch) });
  if (!IsSample) sections.push({ title: texts.libraryCleanUpBook, buttons: marks });
  if (removals.length) sections.push({ buttons: removals });

  const dropdown = {
    dropdownOpen: isSupplementaryMaterialsOpen,
    onDropdownClose: () => dispatch(menuSetIsSupplementaryMaterialsOpen(false)),
  };
  return {
    sections: sections.map((section) => ({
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

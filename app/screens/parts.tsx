/*
 * Maps the current place to screens, and a dialog type to its component. OtherScreen takes section
 * and subsection out of its props, tests them against the rows of the screen table and hands the
 * remaining props to the draw function of those that match. Dialog looks its component up directly
 * and draws it without props. Sheets stands apart from both: it takes no place or type, and Menu
 * and SelectMenu in it read from the store whether they are open. A new screen or dialog needs an
 * entry in its table to appear through these.
 */
import { createElement, Fragment, type ComponentType, type ReactNode } from 'react';
import { useHandedFocus } from '../frame/handedFocus';
import type { DialogProps, ScreenInputs, ScreenProps } from '../frame/types';
import {
  catalogCategorySubsections,
  catalogCollectionSubsections,
  type Section,
  type Subsection,
} from '../navigation/types';
import { Account } from './account/Account';
import { AccountRegister } from './account/AccountRegister';
import { AppDiagnosticsModal } from './account/AppDiagnosticsModal';
import { UserDeleteModal, UserLogoutModal } from './account/endDialogs';
import { AccountTokavelActivation, AccountTokavelCollection } from './account/giftCards';
import { RateAppModal } from './account/RateAppModal';
import { AuthFailedModal, OAuthLoginModal } from './account/signInDialogs';
import { UserConfirmModal } from './account/UserConfirmModal';
import { CatalogBookDetail } from './bookpage/CatalogBookDetail';
import { ExchangeForCreditModal } from './bookpage/ExchangeForCreditModal';
import { CatalogReviews } from './bookpage/CatalogReviews';
import { Rating } from './bookpage/Rating';
import { Review } from './bookpage/Review';
import { AdvancedSearch } from './catalog/AdvancedSearch';
import { Catalog } from './catalog/Catalog';
import { CatalogCategory } from './catalog/CatalogCategory';
import { CatalogCollection } from './catalog/CatalogCollection';
import { ClubDetail, PlusDetail } from './catalog/PlanDetail';
import { AccountUserStorage } from './downloads/AccountUserStorage';
import { BookFilesModal } from './downloads/BookFilesModal';
import { Downloader } from './downloads/Downloader';
import {
  BookFileDeleteModal,
  BookFileDeleteUpToModal,
  DeleteFilesArchivedModal,
  DownloadFileModal,
} from './downloads/prompts';
import { AddOrRemoveFolderBooks } from './folders/AddOrRemoveFolderBooks';
import { AddBooksToFolder, SetBookFolders } from './folders/bookDialogs';
import { FolderDetail } from './folders/FolderDetail';
import { KidsModeNoChildSuitableBookModal, KidsModePinPromptModal } from './kids/kidsDialogs';
import {
  KidsModeChangePinModal,
  KidsModeForgotPinModal,
  KidsModePinEntryModal,
  KidsModePinSetupModal,
} from './kids/pinDialogs';
import { AddFolder, UpdateFolder } from './folders/nameDialogs';
import { BookDetail } from './library/book/BookDetail';
import { FilterSortSheet } from './library/FilterSortSheet';
import { Menu } from './menu/Menu';
import { SelectMenu } from './menu/SelectMenu';
import { BookmarkModal } from './player/BookmarkModal';
import { Player } from './player/Player';
import { PlayerListenedModal } from './player/PlayerListenedModal';
import { PlayerMenuModal } from './player/PlayerMenuModal';
import { PlayerMenuPodcastModal } from './player/PlayerMenuPodcastModal';
import { PlusTimerModal } from './player/PlusTimerModal';
import { PodcastPlaylistModal } from './player/PodcastPlaylistModal';
import { PlayerContinueModal, PlayFromStartModal } from './player/resumeDialogs';
import { SpeedModal } from './player/SpeedModal';
import { TimerModal } from './player/TimerModal';
import { CatalogEpisodeDetail } from './podcasts/CatalogEpisodeDetail';
import { CatalogPodcastCategory } from './podcasts/CatalogPodcastCategory';
import { CatalogPodcastDetail } from './podcasts/CatalogPodcastDetail';
import { CatalogPodcasts } from './podcasts/CatalogPodcasts';
import { EpisodeDetail } from './podcasts/EpisodeDetail';
import { PodcastDetail } from './podcasts/PodcastDetail';

/** One row of the screen table: where the screen is shown, and the screen. */
interface ScreenRow {
  /**
   * The same subsection may stand in several rows when the section tells them apart: BOOK_DETAIL
   * draws BookDetail in LIBRARY and CatalogBookDetail in CATALOG. A row without a section, such as
   * REGISTRATION, is drawn whichever section is current.
   */
  readonly section?: Section; // none: in any section
  /**
   * Leaving it out and listing undefined are not the same: PLAYER leaves it out and so stays drawn
   * under any subsection, while ACCOUNT lists only undefined and goes as soon as a subsection is
   * set.
   */
  readonly subsections?: readonly (Subsection | undefined)[]; // undefined: the section's own screen; none: all
  /**
   * A function rather than a ready element, so that nothing is created for rows that do not match
   * and the inputs of the current drawing can be passed on.
   */
  readonly draw: (inputs: ScreenInputs) => ReactNode;
}

/**
 * The includes method finds undefined like any other value, so this list matches exactly when no
 * subsection is set. An empty list would match nothing, and leaving the list out would match
 * everything.
 */
const none = [undefined]; // the section's own screen

/** Every screen but the first with the place where it is shown. */
const screens: readonly ScreenRow[] = [
  { section: 'CATALOG', subsections: none, draw: () => <Catalog /> },
  { section: 'PLAYER', draw: () => <Player /> },
  { section: 'DOWNLOADER', draw: () => <Downloader /> },
  { section: 'ACCOUNT', subsections: none, draw: () => <Account /> },
  { section: 'LIBRARY', subsections: ['BOOK_DETAIL'], draw: (inputs) => <BookDetail {...inputs} /> },
  { section: 'LIBRARY', subsections: ['PODCAST_DETAIL'], draw: (inputs) => <PodcastDetail {...inputs} /> },
  { section: 'LIBRARY', subsections: ['EPISODE_DETAIL'], draw: (inputs) => <EpisodeDetail {...inputs} /> },
  { subsections: ['REGISTRATION'], draw: () => <AccountRegister /> },
  { subsections: ['STORAGE'], draw: () => <AccountUserStorage /> },
  { subsections: ['TOKAVEL_ACTIVATION'], draw: () => <AccountTokavelActivation /> },
  { subsections: ['TOKAVEL_COLLECTION'], draw: () => <AccountTokavelCollection /> },
  { subsections: ['RATING'], draw: (inputs) => <Rating {...inputs} /> },
  { subsections: ['REVIEW'], draw: (inputs) => <Review {...inputs} /> },
  { section: 'CATALOG', subsections: ['BOOK_REVIEWS'], draw: () => <CatalogReviews /> },
  { section: 'CATALOG', subsections: ['PLUS_DETAIL'], draw: () => <PlusDetail /> },
  { section: 'CATALOG', subsections: ['CLUB_DETAIL'], draw: () => <ClubDetail /> },
  { section: 'CATALOG', subsections: ['BOOK_DETAIL'], draw: (inputs) => <CatalogBookDetail {...inputs} /> },
  { section: 'CATALOG', subsections: catalogCategorySubsections, draw: () => <CatalogCategory /> },
  { section: 'CATALOG', subsections: catalogCollectionSubsections, draw: () => <CatalogCollection /> },
  { section: 'CATALOG', subsections: ['ADVANCED_SEARCH'], draw: () => <AdvancedSearch /> },
  { section: 'CATALOG', subsections: ['PODCASTS_LIST'], draw: () => <CatalogPodcasts /> },
  { section: 'CATALOG', subsections: ['PODCASTS'], draw: () => <CatalogPodcastCategory /> },
  { section: 'CATALOG', subsections: ['PODCAST_DETAIL'], draw: () => <CatalogPodcastDetail /> },
  { section: 'CATALOG', subsections: ['EPISODE_DETAIL'], draw: () => <CatalogEpisodeDetail /> },
  { subsections: ['FOLDER_DETAIL'], draw: (inputs) => <FolderDetail {...inputs} /> },
];

/**
 * The Record type asks for one entry per dialog type, so a type added to DialogProps without a
 * component here does not compile. The values are components, not elements: nothing is created
 * until Dialog picks one. They get no props, so a component that requires some does not fit this
 * table.
 */
const dialogs: Record<DialogProps['type'], ComponentType> = {
  MODAL_AUTHENTICATION_FAILED: AuthFailedModal,
  MODAL_OAUTH_LOGIN: OAuthLoginModal,
  MODAL_USER_LOGOUT: UserLogoutModal,
  MODAL_USER_DELETE: UserDeleteModal,
  MODAL_USER_CONFIRM: UserConfirmModal,
  MODAL_PLAYER_PLAY_FROM_START: PlayFromStartModal,
  MODAL_PLAYER_CONTINUE: PlayerContinueModal,
  MODAL_OPEN_FILES: BookFilesModal,
  MODAL_DOWNLOAD_FILE: DownloadFileModal,
  MODAL_BOOK_FILE_DELETE: BookFileDeleteModal,
  MODAL_BOOK_FILE_DELETE_UP_TO: BookFileDeleteUpToModal,
  MODAL_DELETE_FILES_ARCHIVED: DeleteFilesArchivedModal,
  MODAL_PLAYER_SPEED: SpeedModal,
  MODAL_PLAYER_TIMER: TimerModal,
  MODAL_PLAYER_MENU: PlayerMenuModal,
  MODAL_PLAYER_MENU_PODCAST: PlayerMenuPodcastModal,
  MODAL_PLAYER_BOOKMARK: BookmarkModal,
  MODAL_PLAYER_LISTENED: PlayerListenedModal,
  MODAL_EXCHANGE_FOR_CREDIT: ExchangeForCreditModal,
  MODAL_PODCAST_PLAYLIST: PodcastPlaylistModal,
  MODAL_PLUS_TIMER: PlusTimerModal,
  MODAL_RATE_APP: RateAppModal,
  MODAL_APP_DIAGNOSTICS: AppDiagnosticsModal,
  MODAL_KIDS_MODE_NO_CHILD_SUITABLE_BOOKS: KidsModeNoChildSuitableBookModal,
  MODAL_KIDS_MODE_PIN_PROMPT: KidsModePinPromptModal,
  MODAL_KIDS_MODE_PIN_SETUP: KidsModePinSetupModal,
  MODAL_KIDS_MODE_PIN_ENTRY: KidsModePinEntryModal,
  MODAL_KIDS_MODE_FORGOT_PIN: KidsModeForgotPinModal,
  MODAL_KIDS_MODE_CHANGE_PIN: KidsModeChangePinModal,
  MODAL_ADD_FOLDER: AddFolder,
  MODAL_UPDATE_FOLDER: UpdateFolder,
  MODAL_ADD_OR_REMOVE_FOLDER_BOOKS: AddOrRemoveFolderBooks,
  MODAL_SET_BOOK_FOLDERS: SetBookFolders,
  MODAL_ADD_BOOKS_TO_FOLDER: AddBooksToFolder,
};

/**
 * Goes through the whole table instead of stopping at the first match, so two rows that fit the
 * same place are both drawn, in table order. For LIBRARY without a subsection no row fits and
 * nothing is seen. CATALOG with RATING skips Catalog, whose list holds only undefined, and draws
 * Rating, which names no section.
 */
export const OtherScreen = ({ section, subsection, ...inputs }: ScreenProps) =>
  screens.map((row, index) => {
    const isShown =
      (!row.section || row.section === section) && (!row.subsections || row.subsections.includes(subsection));
    // Each row keeps its Fragment even when empty, so a screen has a fixed place among its
    // siblings. React therefore keeps a screen and its state while its row goes on matching, for
    // example from one category subsection to another, and unmounts it when the row stops
    // matching. The index can serve as key because the order of the table is fixed.
    return <Fragment key={index}>{isShown && row.draw(inputs)}</Fragment>;
  });

/**
 * A different type is a different component, so React drops the state of the old dialog and starts
 * the new one fresh.
 */
export const Dialog = ({ type }: DialogProps) => createElement(dialogs[type]);

/** What rises from the lower edge, and what only the keyboard needs. */
export function Sheets() {
  // Called here rather than in one of the sheets, so it runs as long as Sheets is mounted,
  // whichever of them is open.
  useHandedFocus();
  return (
    <>
      <Menu />
      <SelectMenu />
      <FilterSortSheet />
    </>
  );
}

export { MiniPlayer } from './player/MiniPlayer';

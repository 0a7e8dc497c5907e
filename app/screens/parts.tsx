import type { ComponentType } from 'react';
import type { FrameParts, ScreenRow } from '../frame/types';
import { dialogsToCome, type DialogToCome, type ModalType } from '../dialogs/types';
import { catalogCategorySubsections, catalogCollectionSubsections } from '../navigation/types';
import { later } from '../ui/later';
import { AccountTabBar } from './account/AccountTabBar';
import { FilterSortSheet } from './library/FilterSortSheet';
import { Library } from './library/Library';
import { ListControl } from './library/ListControl';
import { NamePage, type NamePageProps } from './library/NamePage';
import { Menu } from './menu/Menu';
import { SelectMenu } from './menu/SelectMenu';
import { PlaceholderDialog } from './placeholder/PlaceholderDialog';
import { PlaceholderScreen } from './placeholder/PlaceholderScreen';

const BookDetail = later(async () => (await import('./library/book/BookDetail')).BookDetail);
const Account = later(async () => (await import('./account/Account')).Account);
const AccountRegister = later(async () => (await import('./account/AccountRegister')).AccountRegister);
const AuthFailedModal = later(async () => (await import('./account/signInDialogs')).AuthFailedModal);
const OAuthLoginModal = later(async () => (await import('./account/signInDialogs')).OAuthLoginModal);
const UserLogoutModal = later(async () => (await import('./account/endDialogs')).UserLogoutModal);
const UserDeleteModal = later(async () => (await import('./account/endDialogs')).UserDeleteModal);
const UserConfirmModal = later(async () => (await import('./account/UserConfirmModal')).UserConfirmModal);
const Player = later(async () => (await import('./player/Player')).Player);
const MiniPlayer = later(async () => (await import('./player/MiniPlayer')).MiniPlayer);
const PlayFromStartModal = later(async () => (await import('./player/resumeDialogs')).PlayFromStartModal);
const PlayerContinueModal = later(async () => (await import('./player/resumeDialogs')).PlayerContinueModal);
const SpeedModal = later(async () => (await import('./player/SpeedModal')).SpeedModal);
const TimerModal = later(async () => (await import('./player/TimerModal')).TimerModal);
const PlayerMenuModal = later(async () => (await import('./player/PlayerMenuModal')).PlayerMenuModal);
const PlayerMenuPodcastModal = later(
  async () => (await import('./player/PlayerMenuPodcastModal')).PlayerMenuPodcastModal,
);
const BookmarkModal = later(async () => (await import('./player/BookmarkModal')).BookmarkModal);
const PlayerListenedModal = later(
  async () => (await import('./player/PlayerListenedModal')).PlayerListenedModal,
);
const PodcastPlaylistModal = later(
  async () => (await import('./player/PodcastPlaylistModal')).PodcastPlaylistModal,
);
const PlusTimerModal = later(async () => (await import('./player/PlusTimerModal')).PlusTimerModal);
const Downloader = later(async () => (await import('./downloads/Downloader')).Downloader);
const AccountUserStorage = later(
  async () => (await import('./downloads/AccountUserStorage')).AccountUserStorage,
);
const BookFilesModal = later(async () => (await import('./downloads/BookFilesModal')).BookFilesModal);
const DownloadFileModal = later(async () => (await import('./downloads/prompts')).DownloadFileModal);
const BookFileDeleteModal = later(async () => (await import('./downloads/prompts')).BookFileDeleteModal);
const BookFileDeleteUpToModal = later(
  async () => (await import('./downloads/prompts')).BookFileDeleteUpToModal,
);
const DeleteFilesArchivedModal = later(
  async () => (await import('./downloads/prompts')).DeleteFilesArchivedModal,
);

const none = [undefined]; // the section's own screen
const placeholder = () => <PlaceholderScreen />;
const namePage =
  (subsection: NamePageProps['subsection']): ScreenRow['draw'] =>
  ({ scrollTop }) => <NamePage subsection={subsection} scrollTop={scrollTop} />;

/** Every screen with the place where it is shown. */
const screens: readonly ScreenRow[] = [
  { section: 'LIBRARY', subsections: none, draw: (inputs) => <Library {...inputs} /> },
  { section: 'CATALOG', subsections: none, draw: placeholder },
  { section: 'PLAYER', draw: () => <Player /> },
  { section: 'DOWNLOADER', draw: () => <Downloader /> },
  { section: 'ACCOUNT', subsections: none, draw: () => <Account /> },
  { section: 'LIBRARY', subsections: ['BOOK_DETAIL'], draw: (inputs) => <BookDetail {...inputs} /> },
  { section: 'LIBRARY', subsections: ['PODCAST_DETAIL'], draw: namePage('PODCAST_DETAIL') },
  { section: 'LIBRARY', subsections: ['EPISODE_DETAIL'], draw: namePage('EPISODE_DETAIL') },
  { section: 'CATALOG', subsections: ['EPISODE_DETAIL'], draw: placeholder },
  { subsections: ['REGISTRATION'], draw: () => <AccountRegister /> },
  { subsections: ['STORAGE'], draw: () => <AccountUserStorage /> },
  { subsections: ['TOKAVEL_ACTIVATION'], draw: placeholder },
  { subsections: ['TOKAVEL_COLLECTION'], draw: placeholder },
  { subsections: ['RATING'], draw: placeholder },
  { section: 'CATALOG', subsections: ['BOOK_DETAIL'], draw: placeholder },
  { subsections: ['BOOK_REVIEWS'], draw: placeholder },
  { subsections: ['REVIEW'], draw: placeholder },
  { subsections: catalogCollectionSubsections, draw: placeholder },
  { subsections: catalogCategorySubsections, draw: placeholder },
  { subsections: ['PODCASTS_LIST'], draw: placeholder },
  { subsections: ['PODCASTS'], draw: placeholder },
  { section: 'CATALOG', subsections: ['PODCAST_DETAIL'], draw: placeholder },
  { subsections: ['ADVANCED_SEARCH'], draw: placeholder },
  { subsections: ['PLUS_DETAIL'], draw: placeholder },
  { subsections: ['CLUB_DETAIL'], draw: placeholder },
  { subsections: ['FOLDER_DETAIL'], draw: namePage('FOLDER_DETAIL') },
];

/** Each dialog that is drawn here leaves `dialogsToCome`. */
const dialogs: Record<Exclude<ModalType, DialogToCome>, ComponentType> = {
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
  MODAL_PODCAST_PLAYLIST: PodcastPlaylistModal,
  MODAL_PLUS_TIMER: PlusTimerModal,
};
const placeholderDialogs = Object.fromEntries(
  dialogsToCome.map((type) => [type, PlaceholderDialog]),
) as Record<DialogToCome, typeof PlaceholderDialog>;

export const parts: FrameParts = {
  screens,
  dialogs: { ...placeholderDialogs, ...dialogs },
  AccountTabBar,
  ListControl,
  MiniPlayer,
  Menu,
  SelectMenu,
  FilterSortSheet,
};

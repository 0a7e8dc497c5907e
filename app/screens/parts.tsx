import type { FrameParts, ScreenRow } from '../frame/types';
import { actionToModalType, type ModalType } from '../dialogs/types';
import { catalogCategorySubsections, catalogCollectionSubsections } from '../navigation/types';
import { AccountTabBar } from './account/AccountTabBar';
import { later } from './later';
import { PlaceholderDialog } from './placeholder/PlaceholderDialog';
import { PlaceholderScreen } from './placeholder/PlaceholderScreen';

const Account = later(async () => (await import('./account/Account')).Account);
const AccountRegister = later(async () => (await import('./account/AccountRegister')).AccountRegister);
const AuthFailedModal = later(async () => (await import('./account/signInDialogs')).AuthFailedModal);
const OAuthLoginModal = later(async () => (await import('./account/signInDialogs')).OAuthLoginModal);
const UserLogoutModal = later(async () => (await import('./account/endDialogs')).UserLogoutModal);
const UserDeleteModal = later(async () => (await import('./account/endDialogs')).UserDeleteModal);
const UserConfirmModal = later(async () => (await import('./account/UserConfirmModal')).UserConfirmModal);

const none = [undefined]; // the section's own screen
const placeholder = () => <PlaceholderScreen />;

/** Every screen with the place where it is shown. */
const screens: readonly ScreenRow[] = [
  { section: 'LIBRARY', subsections: none, draw: placeholder },
  { section: 'CATALOG', subsections: none, draw: placeholder },
  { section: 'PLAYER', draw: placeholder },
  { section: 'DOWNLOADER', draw: placeholder },
  { section: 'ACCOUNT', subsections: none, draw: () => <Account /> },
  { section: 'LIBRARY', subsections: ['BOOK_DETAIL'], draw: placeholder },
  { section: 'LIBRARY', subsections: ['PODCAST_DETAIL'], draw: placeholder },
  { section: 'LIBRARY', subsections: ['EPISODE_DETAIL'], draw: placeholder },
  { section: 'CATALOG', subsections: ['EPISODE_DETAIL'], draw: placeholder },
  { subsections: ['REGISTRATION'], draw: () => <AccountRegister /> },
  { subsections: ['STORAGE'], draw: placeholder },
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
  { subsections: ['FOLDER_DETAIL'], draw: placeholder },
];

const placeholderDialogs = Object.fromEntries(
  Object.values(actionToModalType).map((type) => [type, PlaceholderDialog]),
) as Record<ModalType, typeof PlaceholderDialog>;

const nothing = () => null;

export const parts: FrameParts = {
  screens,
  dialogs: {
    ...placeholderDialogs,
    MODAL_AUTHENTICATION_FAILED: AuthFailedModal,
    MODAL_OAUTH_LOGIN: OAuthLoginModal,
    MODAL_USER_LOGOUT: UserLogoutModal,
    MODAL_USER_DELETE: UserDeleteModal,
    MODAL_USER_CONFIRM: UserConfirmModal,
  },
  AccountTabBar,
  ListControl: nothing,
  MiniPlayer: nothing,
  Menu: nothing,
  SelectMenu: nothing,
  FilterSortSheet: nothing,
};

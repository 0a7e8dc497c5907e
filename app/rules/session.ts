import { accountSetTab } from '../account/actions';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { hideModal, oAuthLoginInProgress } from '../dialogs/actions';
import { downloaderCommandStopDownload } from '../downloads/actions';
import { libraryExpect, librarySetState } from '../library/actions';
import { fetchMessages } from '../messages/actions';
import { navigateToSection } from '../navigation/actions';
import { errorNotice, failureNotice, spinnerNotice, successNotice } from '../notices/actions';
import { playerCommandStop, tellLastEpisodePlaces } from '../playback/actions';
import { reregisterPushNotifications, updatePushBadge } from '../push/actions';
import {
  preDeleteSynchronization,
  preLogoutSynchronization,
  userCommandHandleOAuthLogin,
  userDelete,
  userLogin,
  userPreLogoutCompleted,
  userResetConfirmWorkFlow,
  userResetLoginChangeWorkFlow,
  userResetRegistered,
} from '../session/actions';
import { LOGIN_START_SUCCESS, LOGIN_SUCCEEDED } from '../session/types';
import { removeFilesBeforeLogout } from '../storage/actions';
import { resetSynchronizedLater, synchronize } from '../synchronization/actions';

const signInFailed = () => errorNotice('accountLoginFailed', 5000);

const askNoMore: FollowUp = ({ modal }) =>
  modal.currentModal === 'MODAL_AUTHENTICATION_FAILED' && hideModal();

const stopEverything = [() => playerCommandStop(false), downloaderCommandStopDownload];

const endConfirmation: readonly FollowUp[] = [
  ({ modal }) => modal.currentModal === 'MODAL_USER_CONFIRM' && hideModal(),
  userResetConfirmWorkFlow,
  userResetLoginChangeWorkFlow,
];

const afterConfirmation = ({ user }: RootState) =>
  user.confirmWorkflow.confirmSucceeded ? endConfirmation : [];

export const sessionRules: FollowUps = {
  USER_LOGIN_SUCCESS: ({ user }) => [
    askNoMore,
    ...(user.registered
      ? [
          () => successNotice('accountRegisterSuccess'),
          () => fetchMessages([]),
          () => librarySetState({ canFetchEmptyLibrary: true }), // nobody need ask what a new account holds
          // not before: the store is asked for a library only once somebody is signed in
          () => Boolean(user.hasVoucher) && libraryExpect(),
          userResetRegistered,
          reregisterPushNotifications,
        ]
      : [() => synchronize(), reregisterPushNotifications]),
  ],
  // the account is there, but its first login has failed: the login form holds what is needed for the next
  USER_LOGIN_FAILURE: ({ navigation }) =>
    navigation.subsection === 'REGISTRATION'
      ? [() => accountSetTab('SETTINGS'), () => navigateToSection('ACCOUNT')]
      : [],
  USER_REGISTER_SUCCESS: ({ user: { registerWorkflow, loginWorkflow } }) =>
    registerWorkflow.registerErrors || registerWorkflow.registerFailed
      ? []
      : [() => userLogin(loginWorkflow.login, loginWorkflow.password)],

  USER_START_OAUTH_LOGIN_START: [() => spinnerNotice('accountLoginProgress')],
  USER_START_OAUTH_LOGIN_SUCCESS: ({ user, settings }) =>
    user.oAuthLoginWorkflow.code === LOGIN_START_SUCCESS
      ? [userCommandHandleOAuthLogin, () => settings.app?.oauthInExternalBrowser && oAuthLoginInProgress()]
      : [signInFailed],
  USER_START_OAUTH_LOGIN_FAILURE: [signInFailed],
  USER_OAUTH_LOGIN_SUCCESS: ({ user }) =>
    user.oAuthLoginWorkflow.code === LOGIN_SUCCEEDED
      ? [() => synchronize(), reregisterPushNotifications]
      : [],
  USER_OAUTH_LOGIN_FAILURE: [signInFailed],

  // until the app knew the new address, the store refused the old one
  USER_LOGIN_CHANGE_SUCCESS: (_state, { payload: { Success } }) => (Success ? [askNoMore] : []),

  CONFIRM_USER: [() => synchronize({ isSilent: true })], // may have happened on another device
  // a change of address is told its own answer
  USER_INFO_RECEIVED: ({ modal, user }, { payload: { Confirmed } }) =>
    Confirmed &&
    modal.currentModal === 'MODAL_USER_CONFIRM' &&
    !user.loginChangeWorkflow.loginChangeInProgress
      ? endConfirmation
      : [],
  USER_CONFIRM_USER_SUCCESS: afterConfirmation,
  USER_CONFIRM_RESEND_EMAIL_SUCCESS: afterConfirmation,

  USER_LOGOUT: [...stopEverything, tellLastEpisodePlaces, preLogoutSynchronization],
  // something may have been started while the store was slow to answer
  USER_PRE_LOGOUT_COMPLETED: [
    () => playerCommandStop(false),
    removeFilesBeforeLogout,
    () => resetSynchronizedLater(500),
  ],
  USER_LOGOUT_SUCCESS: [reregisterPushNotifications, updatePushBadge],
  USER_DELETE_REQUEST: [...stopEverything, preDeleteSynchronization],
  USER_PRE_DELETE_COMPLETED: [userDelete],
  USER_DELETE_SUCCESS: [userPreLogoutCompleted],
  USER_DELETE_FAILURE: [failureNotice],
};

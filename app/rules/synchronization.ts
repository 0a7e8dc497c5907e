import { HISTORY } from '../core/fileNames';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import {
  libraryCommandResetHistoryFromBooksPositions,
  libraryResetBookDownloadState,
  librarySetState,
} from '../library/actions';
import { getIdFromFileName, matchBookJson } from '../library/files';
import { errorNotice, spinnerNotice, successNotice } from '../notices/actions';
import { playerCommandCheckAudioControl, playerCommandEndListenDataWithHistory } from '../playback/actions';
import { updatePushBadge } from '../push/actions';
import { preDeleteSynchronization, preLogoutSynchronization } from '../session/actions';
import { settingsCommandGetRootFolders, settingsCommandStartDisableOptimizations } from '../settings/actions';
import { appFailedToLoadAddBook, checkBooksJsonAndSynchronizeLater, rateApp } from '../startup/actions';
import { resetSynchronizedLater, synchronize } from '../synchronization/actions';

export function getAppStartedDependencies({ app, settings }: RootState): FollowUp[] {
  const bookIds = Object.keys(app.failedToLoad)
    .filter(matchBookJson)
    .map(getIdFromFileName)
    .filter((id) => id !== null);
  return [
    ...bookIds.map((id) => () => appFailedToLoadAddBook(id)),
    () => settings.app?.useNativeAudioControl && playerCommandCheckAudioControl(false),
    playerCommandEndListenDataWithHistory,
    settingsCommandGetRootFolders,
    settingsCommandStartDisableOptimizations,
    libraryResetBookDownloadState,
    synchronize,
  ];
}

export function getSyncSuccessDependencies({ app, library }: RootState): FollowUp[] {
  const historyIsLost = HISTORY in app.failedToLoad && !library.resetHistory;
  return [
    ...(historyIsLost
      ? [() => librarySetState({ resetHistory: true }), libraryCommandResetHistoryFromBooksPositions]
      : []),
    updatePushBadge,
    rateApp,
  ];
}

/** A logout or deletion that has waited for the synchronization goes on. */
const goOn: FollowUp = ({ synchronization: { awaitedBy } }) =>
  (awaitedBy === 'logout' && preLogoutSynchronization()) ||
  (awaitedBy === 'deletion' && preDeleteSynchronization());

export const synchronizationRules: FollowUps = {
  APP_STARTED: getAppStartedDependencies,
  RESET_APP: [() => checkBooksJsonAndSynchronizeLater(5000)],
  SYNCHRONIZATION_START: [
    ({ library }) => !library.isRefreshing && spinnerNotice('messageSynchronizationProgress'),
  ],
  SYNCHRONIZATION_SUCCESS: (state) => [
    ...getSyncSuccessDependencies(state),
    // the library's merge will take these two over
    () => successNotice('messageSynchronizationSuccess'),
    () => resetSynchronizedLater(500),
    goOn,
  ],
  SYNCHRONIZATION_FAILURE: [() => errorNotice('messageSynchronizationFailure', 3000), goOn],
};

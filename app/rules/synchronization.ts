import { HISTORY } from '../core/fileNames';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import type { FunctionAction } from '../core/tools';
import {
  libraryCommandLoadBooksFiles,
  libraryCommandRescanBook,
  libraryCommandResetBooksDownloadedForListen,
  libraryCommandResetHistoryFromBooksPositions,
  libraryFilterChange,
  libraryResetBookDownloadState,
  librarySetState,
  librarySetView,
  librarySortChange,
  mergeToldLibrary,
  appFailedToLoadAddBook,
} from '../library/actions';
import { getIdFromFileName, matchBookJson } from '../library/files/savedBooks';
import { prepareSearch } from '../library/lists/searching';
import { errorNotice, spinnerNotice } from '../notices/actions';
import {
  playerCommandCheckAudioControl,
  playerCommandEndListenDataWithHistory,
  playerCommandKeepPlacesOfPreviews,
  playerCommandSetRate,
} from '../playback/actions';
import { updatePushBadge } from '../push/actions';
import {
  preDeleteSynchronization,
  preLogoutSynchronization,
  userPreLogoutCompleted,
} from '../session/actions';
import { settingsCommandGetRootFolders, settingsCommandStartDisableOptimizations } from '../settings/actions';
import { checkBooksJsonAndSynchronizeLater, rateApp } from '../startup/actions';
import { resetSynchronizedLater, synchronize } from '../synchronization/actions';
import { askUntilThere } from './expecting';

export function getAppStartedDependencies({ app, library, settings, user }: RootState): FollowUp[] {
  // the app was ended while it cleared the phone
  if (user.leaving) return [userPreLogoutCompleted];
  const bookIds = Object.keys(app.failedToLoad)
    .filter(matchBookJson)
    .map(getIdFromFileName)
    .filter((id) => id !== null);
  // the app was ended while they were loading: what has come may not be counted
  const loading = library.books.filter(
    ({ DownloadRequested, DownloadCutOff }) => DownloadRequested || DownloadCutOff,
  );
  return [
    libraryResetBookDownloadState,
    ...loading.map(
      ({ Id }) =>
        () =>
          libraryCommandRescanBook(Id, true),
    ),
    ...bookIds.map((id) => () => appFailedToLoadAddBook(id)),
    () => settings.app?.useNativeAudioControl && playerCommandCheckAudioControl(false),
    playerCommandEndListenDataWithHistory,
    settingsCommandGetRootFolders,
    settingsCommandStartDisableOptimizations,
    prepareSearch,
    () => synchronize(),
  ];
}

const tellProgress: FollowUp = ({ library, synchronization }) =>
  !synchronization.isSilent && !library.isRefreshing && spinnerNotice('messageSynchronizationProgress');
const tellFailure: FollowUp = ({ synchronization }) =>
  !synchronization.isSilent && errorNotice('messageSynchronizationFailure', 3000);

/** The answer said nothing of the library. */
const notTold: readonly FollowUp[] = [tellFailure, () => resetSynchronizedLater(500)];

/**
 * A phone that remembers no listening takes over the places that the store knows, with its first answer after a
 * start or a sign-in. Those of later answers are offered: the listener may have gone on here meanwhile.
 */
const isHistoryLost = ({ app, history }: RootState) =>
  HISTORY in app.failedToLoad || !Object.keys(history.books).length;

/** The store's library is taken over as soon as the tracks of the phone's books are in memory. */
export function getSyncSuccessDependencies(state: RootState): FollowUp[] {
  const { app, library } = state;
  const { booksJsonIsEmpty } = app;
  const isTold = library.savedServerBooksAfterSync;
  const isFirst = isTold && !library.resetHistory;
  const hasFoundFiles = Object.keys(library.delayedFiles).length > 0;
  const merge = (): FunctionAction => (dispatch) => {
    dispatch(mergeToldLibrary(booksJsonIsEmpty));
    if (hasFoundFiles) dispatch(libraryCommandResetBooksDownloadedForListen());
  };
  return [
    () => isFirst && librarySetState({ resetHistory: true }),
    () => isFirst && isHistoryLost(state) && libraryCommandResetHistoryFromBooksPositions(),
    ...(isTold
      ? [() => libraryCommandLoadBooksFiles(() => playerCommandKeepPlacesOfPreviews(merge), true)]
      : notTold),
    updatePushBadge,
    rateApp,
  ];
}

/** What has waited for the synchronization goes on: a logout, a deletion, or else the next synchronization. */
const goOn: FollowUp = ({ synchronization: { awaitedBy, again } }) =>
  (awaitedBy === 'logout' && preLogoutSynchronization()) ||
  (awaitedBy === 'deletion' && preDeleteSynchronization()) ||
  (!awaitedBy && again && synchronize(again));

export const synchronizationRules: FollowUps = {
  APP_STARTED: getAppStartedDependencies,
  RESET_APP: [
    // as the settings now say
    ({ player }) => player.loaded && playerCommandSetRate(1),
    ({ settings }) => librarySetView(settings.user.viewType),
    ({ settings }) => libraryFilterChange(settings.user.bookFilter),
    ({ settings }) => librarySortChange(settings.user.bookSorting),
    () => checkBooksJsonAndSynchronizeLater(5000),
  ],
  // a silent one may be running
  SYNCHRONIZATION_ASKED: ({ synchronization }, { payload: { isSilent } }) =>
    synchronization.syncing && !isSilent ? [tellProgress] : [],
  SYNCHRONIZATION_START: [tellProgress],
  SYNCHRONIZATION_SUCCESS: (state) => [...getSyncSuccessDependencies(state), askUntilThere, goOn],
  SYNCHRONIZATION_FAILURE: [tellFailure, askUntilThere, goOn],
};

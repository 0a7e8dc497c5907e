import { request, type ActionLog, type RequestAction } from '../core/actions';
import { NATIVE_AUDIO_DEBUG_LOG } from '../core/fileNames';
import type { RootState } from '../core/state';
import { errorNotice } from '../notices/actions';
import { formatDate, formatDateWithMilliseconds } from '../words/dates';
import { getPlayerSubselection, getSettingsSubselection, plainEntry } from '../server/reported';
import { getObjectWithoutProperties } from '../core/records';
import type { FunctionAction } from '../core/tools';

declare module '../core/actions' {
  interface Actions {
    SEND_APP_DIAGNOSTICS_START: undefined;
    SEND_APP_DIAGNOSTICS_SUCCESS: unknown;
    SEND_APP_DIAGNOSTICS_FAILURE: Failure;
    SEND_AUDIO_DIAGNOSTICS_START: undefined;
    SEND_AUDIO_DIAGNOSTICS_SUCCESS: unknown;
    SEND_AUDIO_DIAGNOSTICS_FAILURE: Failure;
  }
}

/** What the store's support is told of the phone, the app and its last actions. */
export interface DiagnosticsReport {
  readonly manufacturer: string;
  readonly model: string;
  readonly platform: string;
  readonly version: string;
  readonly deviceName: string;
  readonly connection: string; // the platform's type, " / ", the app's
  readonly carrier: string;
  readonly appVersion: string;
  readonly language: string;
  readonly instanceId: string;
  readonly login: string;
  readonly credits: number | '';
  readonly actions: ActionLog;
  readonly state?: unknown;
}

export const getActionDataForSync = (entries: ActionLog) =>
  entries.map((entry) => ({ ...plainEntry(entry), time: formatDateWithMilliseconds(entry.time) }));

export const getFailedToLoadedFileNames = (names: readonly string[]): string =>
  names.map((name) => name.replace('.json', '')).join(', ');

const getHistorySubselection = ({ history }: RootState) => ({
  version: 3,
  books: Object.fromEntries(
    Object.entries(history?.books ?? {}).map(([id, { last }]) => [
      id,
      { fileId: last?.fileId, position: last?.position, time: formatDateWithMilliseconds(last?.time) },
    ]),
  ),
});

const excludedLibraryProps = [
  'serverBooks',
  'serverPodcasts',
  'foundBooks',
  'foundPodcasts',
  'foundGroups',
  'booksPosition',
  'displayedBookId',
  'displayedPodcastId',
  'displayedEpisodeId',
  'filter',
  'sort',
  'view',
];

const excludedBookPropsByStateSubselection = [
  'Name',
  'Type',
  'Authors',
  'Narrators',
  'Length',
  'Info',
  'ImageUrl',
  'ImageLocalPath',
  'WebUrl',
  'PurchaseDate',
  'ForSubscription',
  'Files',
  'Annotation',
  'UserOverallRating',
  'UserPerformanceRating',
  'UserStoryRating',
  'HasUserReview',
  'Purchased',
  'ResaveFiles',
];

const getLibrarySubselection = ({ library }: RootState) => ({
  ...getObjectWithoutProperties(library, excludedLibraryProps),
  books: library.books.map((book) => ({
    ...getObjectWithoutProperties(book, excludedBookPropsByStateSubselection),
    ImagePath: Boolean(book.ImagePath),
    ...(book.LastDownloaded && { LastDownloaded: formatDateWithMilliseconds(book.LastDownloaded) }),
  })),
  podcasts: library.podcasts.map(({ Id }) => Id),
  groups: library.groups.map(({ key, items }) => ({ key, items: items.map(({ id }) => id) })),
  delayedFiles: Object.keys(library.delayedFiles).length > 0,
});

/** What of the state helps to understand a problem; names and words of the listener stay on the phone. */
export const getStateSubselection = (state: RootState) => ({
  app: state.app,
  downloader: state.downloader,
  history: getHistorySubselection(state),
  library: getLibrarySubselection(state),
  migration: state.migration,
  player: getPlayerSubselection(state),
  settings: getSettingsSubselection(state),
});

export const sendAppDiagnostics =
  (report: DiagnosticsReport): FunctionAction =>
  (dispatch, getState) =>
    dispatch(
      request('SEND_APP_DIAGNOSTICS', {
        url: '/Diagnostics',
        method: 'post',
        body: {
          ...report,
          actions: getActionDataForSync(report.actions),
          state: getStateSubselection(getState()),
        },
        noResponse: true,
      }),
    );

export const sendAudioDiagnostics = (report: DiagnosticsReport): RequestAction =>
  request('SEND_AUDIO_DIAGNOSTICS', {
    url: '/Diagnostics',
    method: 'post',
    body: { ...report, actions: report.actions.map(plainEntry) },
    noResponse: true,
  });

/** Tells of the player: the last place that the phone's own audio control has reported, and its log. */
export const sendPlayerDiagnostics =
  (report: DiagnosticsReport): FunctionAction =>
  async (dispatch, getState, { phone, saving }) => {
    const playbackContext = getState().player.recentPlaybackContext;
    let debugLog: string;
    try {
      debugLog = await saving.loadText(NATIVE_AUDIO_DEBUG_LOG);
    } catch (error) {
      console.error(error);
      dispatch(errorNotice('accountDiagnosticsSendFailure', 5000));
      return;
    }
    const time = formatDate(new Date(phone.clock.now()));
    dispatch(
      sendAudioDiagnostics({ ...report, state: { playerDiagnostics: { playbackContext, debugLog, time } } }),
    );
  };

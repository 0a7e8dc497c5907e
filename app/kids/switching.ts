import { accountSetTab } from '../account/actions';
import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { downloaderCommandStopDownload } from '../downloads/actions';
import {
  libraryClearHistory,
  libraryFilterChange,
  librarySetScrollPosition,
  librarySetView,
} from '../library/actions';
import { libraryFilterType, viewTypes } from '../library/constants';
import { findBook, isChildSuitableBook } from '../library/queries';
import { playerCommandSetRate, playerCommandStop } from '../playback/actions';
import {
  playerCancelSleepTimer,
  playerCommandCancelSleepTimer,
  playerCommandDropWishes,
} from '../playback/creators';
import { settingsSetState, settingsSetValue } from '../settings/actions';
import {
  clearKidsModePrevFilterType,
  clearKidsModePrevSpeed,
  clearKidsModePrevViewType,
  setKidsModePrevFilterType,
  setKidsModePrevSpeed,
  setKidsModePrevViewType,
} from './creators';

/** Gives the app to a child. What it replaces is kept in the settings; what runs and is not for children ends. */
export const enterKidsMode = (): FunctionAction => (dispatch, getState) => {
  const { library, settings, downloader, player } = getState();
  const { user } = settings;
  const playsBook = player.loaded && Boolean(player.bookId);
  const book = findBook(library, player.bookId);

  dispatch(setKidsModePrevFilterType(user.bookFilter));
  if (user.viewType === viewTypes.LIST_VIEW) {
    dispatch(setKidsModePrevViewType(viewTypes.LIST_VIEW));
    dispatch(librarySetView(viewTypes.GRID_VIEW));
  }
  if (user.speedType === 'SPEED_TYPE_PRIVATE' || user.speed !== 1) {
    dispatch(setKidsModePrevSpeed(user.speed));
    dispatch(settingsSetState({ speed: 1 }));
    if (playsBook) dispatch(playerCommandSetRate(1));
  }
  if (user.seekType === 'PREV_NEXT') dispatch(settingsSetValue('seekType', 'UNDO_REDO'));
  if (library.currentItem) dispatch(libraryClearHistory());
  dispatch(libraryFilterChange(libraryFilterType.KIDS));
  if (downloader.downloading) dispatch(downloaderCommandStopDownload());
  dispatch(playerCommandDropWishes());
  if (player.podcastId || (book && !isChildSuitableBook(book))) dispatch(playerCommandStop());
  if (player.timer) {
    dispatch(playerCancelSleepTimer());
    dispatch(playerCommandCancelSleepTimer());
  }
  dispatch(action('ENTER_KIDS_MODE'));
};

/** Gives the app back, with the filter, view and speed that it had. */
export const exitKidsMode = (): FunctionAction => (dispatch, getState) => {
  const { settings, player } = getState();
  const { kidsModePrevFilterType, kidsModePrevViewType, kidsModePrevSpeed, speeds, speedType } =
    settings.user;
  const bookId = player.loaded ? player.bookId : null;
  const speed = bookId && speedType === 'SPEED_TYPE_PRIVATE' ? speeds[bookId] || 1 : kidsModePrevSpeed;

  if (kidsModePrevFilterType) {
    dispatch(libraryFilterChange(kidsModePrevFilterType));
    dispatch(clearKidsModePrevFilterType());
    dispatch(librarySetScrollPosition(0));
  }
  if (kidsModePrevViewType) {
    dispatch(librarySetView(kidsModePrevViewType));
    dispatch(clearKidsModePrevViewType());
  }
  if (kidsModePrevSpeed && speed) {
    dispatch(settingsSetState({ speed }));
    dispatch(clearKidsModePrevSpeed());
  }
  dispatch(accountSetTab('SETTINGS'));
  dispatch(action('EXIT_KIDS_MODE'));
  // only now: in kids mode everything is heard, and told to the store, at normal speed
  if (kidsModePrevSpeed && speed && bookId) dispatch(playerCommandSetRate(speed));
};

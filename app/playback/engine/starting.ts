import type { RootState } from '../../core/state';
import { getLocalPath, getRelativePath } from '../../core/paths';
import { hideModal } from '../../dialogs/actions';
import { continueFromPosition, downloadFileAndPlay, playFromStart } from '../../dialogs/creators';
import {
  libraryUpdateBookDownloadedForListen,
  libraryCommandLoadBookFiles,
  librarySetBookState,
} from '../../library/creators';
import { findBook, getFile, getFirstPerson } from '../../library/queries';
import { getBooksPosition } from '../../library/requests';
import type { BookPositionRecord, BookRecord } from '../../library/types';
import type { FileRecord } from '../../server/types';
import { settingsSetState } from '../../settings/actions';
import { playerCommandPlay, playerCommandResumeBook, playerCommandSetRate } from '../actions';
import {
  playerPodcastPlaylistEmpty,
  playerSetState,
  playerSetWaitingFor,
  warningFileNotDownloaded,
  playerCommandPauseSleepTimer,
  playerCommandRelease,
  playerCommandStartBook,
  playerCommandStartFromBookmark,
  playerCommandStopSample,
} from '../creators';
import { getPlaybackSpeed } from '../queries';
import { TIMER_TIME } from '../types';
import {
  dropWishes,
  endStretch,
  giveUpSeeking,
  removeSleepTimer,
  type Engine,
  type WorkTable,
} from './engine';
import { load } from './media';
import { getTrackAfter } from './neighbours';
import { continueSubscription } from './prompt';
import { cancelFadeOut } from './sleepTimer';
import { unfinishBook } from './tick';
import { soundFrom } from './transport';

/** So few seconds before its end a book is offered from the start. */
const OFFERED_FROM_START = 5;
/** The store's place counts as further than this phone's beyond so many seconds. */
const FURTHER = 4;
/** In ms: so long a tap on play waits for that place, and so often it looks for it. */
const ANSWER_LIMIT = 2000;
const LOOK = 50;

/** Reads the tracks from disk and goes on, unless the listener has wished for something else meanwhile. */
function loadFilesFirst(engine: Engine, bookId: number, goOn: () => void): void {
  const wish = (engine.wish += 1);
  engine.dispatch(libraryCommandLoadBookFiles(bookId, () => () => void (engine.wish === wish && goOn())));
}

/** The speed of this title; with one speed for all, and for a child, that is the speed of every title. */
export function takeSpeed({ dispatch, getState }: Engine, title: string): number {
  const { kidsMode, settings } = getState();
  const { speed, speeds, speedType } = settings.user;
  if (speedType !== 'SPEED_TYPE_PRIVATE' || kidsMode.isActive) return speed;
  const own = speeds[title] || 1;
  if (own !== speed) dispatch(settingsSetState({ speed: own }));
  return own;
}

/** The store's place of the book, when another device is further on, or this phone has never played it. */
function getPlaceElsewhere(
  { history, library, settings }: RootState,
  bookId: number,
): BookPositionRecord | undefined {
  const store = library.booksPosition.find(({ BookId }) => BookId === bookId);
  const heard = history.books[bookId];
  if (!heard || !store) return store;
  const { last } = heard;
  if (!last) return undefined;
  const { FileIndex, FilePosition, Device, Date } = store;
  // what this phone has told before its own place is no other device's
  const isOwn = Device === settings.app?.deviceName && Number(Date) <= Number(last.time);
  const isFurther =
    last.fileId < FileIndex || (last.fileId === FileIndex && FilePosition - last.position > FURTHER);
  return isFurther && !isOwn ? store : undefined;
}

const offerPlace = ({ BookId, FileIndex, FilePosition, Device }: BookPositionRecord) =>
  continueFromPosition(BookId, FileIndex, FilePosition, Device);

/** A downloaded track sounds in place of what is loaded. */
function startTrack(engine: Engine, book: BookRecord, file: FileRecord, position: number): void {
  const { dispatch, getState } = engine;
  const { modal, player, settings } = getState();
  const isOther = player.bookId !== book.Id;
  if (isOther) dropWishes(engine);
  else engine.wish += 1;
  engine.endOfFile = false;
  endStretch(engine, 'PLAYER_COMMAND_START_BOOK');
  dispatch(playerCommandRelease());
  const source = getLocalPath(settings, file.LocalPath ?? '');
  load(engine, 'PLAYER_COMMAND_START_BOOK', source, undefined, !isOther);
  takeSpeed(engine, String(book.Id));
  dispatch(playerCommandSetRate(getPlaybackSpeed(getState()), true));
  if (player.timer?.type === TIMER_TIME && isOther && (player.bookId || player.episodeId))
    removeSleepTimer(engine);
  dispatch(
    playerSetState({
      bookId: book.Id,
      bookName: book.Name ?? '',
      bookAuthor: getFirstPerson(book.Authors),
      bookImagePath: getRelativePath(settings, book.ImagePath) ?? null,
      bookImageLocalPath: book.ImageLocalPath,
      fileId: file.Id,
      fileName: file.Name ?? '',
      position,
      duration: file.Length,
      loaded: true,
      podcastId: null,
      episodeId: null,
      episodeName: null,
      seeking: position !== 0,
    }),
  );
  const isOffered =
    modal.currentModal === 'MODAL_DOWNLOAD_FILE' &&
    modal.data.bookId === book.Id &&
    modal.data.fileId === file.Id;
  if (isOffered) dispatch(hideModal()); // it has arrived meanwhile
  unfinishBook(engine, book, file, position);
  if (book.LastListenedFile !== file.Id)
    dispatch(librarySetBookState(book.Id, { LastListenedFile: file.Id }));
  dispatch(libraryUpdateBookDownloadedForListen(book.Id));
  // not by the play command, which waits while a missing track is offered
  continueSubscription(engine);
  soundFrom(engine, position);
}

export const startingCommands: WorkTable = {
  PLAYER_COMMAND_RESUME_BOOK({ bookId }, state, engine) {
    const { dispatch } = engine;
    const book = findBook(state.library, bookId);
    if (!book) return;
    if (!book.Files) return loadFilesFirst(engine, bookId, () => dispatch(playerCommandResumeBook(bookId)));
    const [first] = book.Files;
    if (!first) return;
    engine.wish += 1;
    if (book.Listened || (book.RemainingLength ?? Infinity) <= OFFERED_FROM_START)
      return dispatch(playFromStart(bookId));

    const elsewhere = getPlaceElsewhere(state, bookId);
    if (elsewhere) return dispatch(offerPlace(elsewhere));
    const last = state.history.books[bookId]?.last;
    dispatch(playerCommandStartBook(bookId, last?.fileId ?? first.Id, last?.position ?? 0));
  },

  PLAYER_COMMAND_ASK_FOR_PLACE(_payload, { player: { bookId, playing } }, engine) {
    const { clock, network } = engine.tools.phone;
    if (!bookId || playing || network.type === 'none') return;
    engine.placeAwaited = clock.now() + ANSWER_LIMIT;
    engine.dispatch(getBooksPosition([bookId]));
  },

  PLAYER_COMMAND_GO_ON(_payload, { player }, engine) {
    const { dispatch, getState, tools } = engine;
    const { clock } = tools.phone;
    const { bookId } = player;
    const goOn = () => {
      const elsewhere = bookId && getPlaceElsewhere(getState(), bookId);
      dispatch(elsewhere ? offerPlace(elsewhere) : playerCommandPlay());
    };
    const isTold = () => !getState().library.fetching || clock.now() >= engine.placeAwaited;
    if (!bookId || isTold()) return goOn();
    const { media } = engine;
    const wish = (engine.wish += 1);
    const stop = clock.every(LOOK, () => {
      const now = getState().player;
      // something else has been started, or the lock screen's key was quicker
      const isWanted =
        engine.wish === wish && engine.media === media && now.bookId === bookId && !now.playing;
      if (isWanted && !isTold()) return;
      stop();
      if (isWanted) goOn();
    });
  },

  PLAYER_COMMAND_START_BOOK({ bookId, fileId, position = 0 }, state, engine) {
    const { dispatch } = engine;
    const { library, player, user } = state;
    if (user.leaving) return; // the phone is being cleared
    const book = findBook(library, bookId);
    const file = getFile(book, fileId);
    if (book?.Files?.length && !file) {
      // the store has withdrawn the track: the book goes on behind it
      const next = getTrackAfter(book, fileId);
      return dispatch(next ? playerCommandStartBook(bookId, next.Id, 0) : playFromStart(bookId));
    }
    if (player.samplePlaying) dispatch(playerCommandStopSample());
    if (player.podcastPlaylist.episodes.length) dispatch(playerPodcastPlaylistEmpty());
    if (player.bookId !== bookId) cancelFadeOut(engine);
    if (!file?.Downloaded) giveUpSeeking(engine);
    if (book && !book.Files)
      return loadFilesFirst(engine, bookId, () => dispatch(playerCommandStartBook(bookId, fileId, position)));
    if (!book || !file) return;
    if (!file.Downloaded) {
      // a tap on a missing track leaves the one that sounds, and its sleep timer
      const silent = !player.playing || engine.media?.ended;
      if (player.timer?.type === TIMER_TIME && silent) dispatch(playerCommandPauseSleepTimer());
      dispatch(warningFileNotDownloaded(bookId, fileId));
      return dispatch(downloadFileAndPlay(bookId, fileId, position));
    }
    startTrack(engine, book, file, position);
  },

  PLAYER_COMMAND_START_FROM_BOOKMARK({ book, bookId, fileId, position }, { library }, engine) {
    const { dispatch } = engine;
    const { Files } = findBook(library, bookId) ?? book;
    if (!Files) {
      const again = () => dispatch(playerCommandStartFromBookmark(book, bookId, fileId, position));
      return loadFilesFirst(engine, bookId, again);
    }
    const file = Files.find(({ Id }) => Id === fileId);
    if (!file) return; // what was marked is gone
    if (!file.Downloaded && !book.DownloadRequested)
      return dispatch(downloadFileAndPlay(bookId, fileId, position));
    dispatch(playerCommandStartBook(bookId, fileId, position));
  },

  PLAYER_COMMAND_START_FROM_DOWNLOAD({ bookId, fileId, position }, { library }, { dispatch }) {
    const file = getFile(findBook(library, bookId), fileId);
    if (!file) return;
    if (file.Downloaded) return dispatch(playerCommandStartBook(bookId, fileId, position));
    dispatch(playerSetWaitingFor(bookId, fileId, position)); // which has it fetched
  },
};

/*
 * Ends the download of one book or of the whole queue. The store is put in order at once, but the
 * transfer ends later: `engine.track` stays set until the fetching code hears of the abort and
 * empties it. A book started again in between therefore waits for that end.
 */
import type { Commands } from '../core/actions';
import { libraryDeleteBookFiles, librarySetBookState } from '../library/creators';
import { noRequest, unmark, type ArrivingTrack, type Engine } from './engine';
import { noCurrent } from './slice';
import {
  downloaderCommandEnsureNoBackground,
  downloaderQueueEmpty,
  downloaderQueueRemoveBook,
  downloaderSetState,
} from './creators';

/** Nothing more of the track is wanted. The engine goes on when the phone reports the end of its transfer. */
function stopTrack(engine: Engine, track: ArrivingTrack): void {
  // Set before the abort, so that the fetching code finds the track unwanted, however its transfer
  // ends.
  track.stopped = true;
  if (engine.getState().downloader.isFileDownloading)
    engine.dispatch(downloaderSetState({ isFileDownloading: false }));
  unmark(engine, track);
  track.transfer.abort();
}

const stoppedNow = ({ tools: { phone } }: Engine) => ({
  ...noRequest,
  LastDownloaded: new Date(phone.clock.now()),
});

export function stopBook({ bookId }: Commands['DOWNLOADER_COMMAND_STOP_BOOK'], engine: Engine): void {
  const { dispatch, track } = engine;
  dispatch(downloaderQueueRemoveBook(bookId));
  dispatch(librarySetBookState(bookId, stoppedNow(engine)));
  if (track?.bookId === bookId) stopTrack(engine, track);
}

export function stopDownload(engine: Engine): void {
  const { dispatch, getState, track } = engine;
  const { downloading, bookQueue, bookId: shownId } = getState().downloader;
  // Done even when `downloading` is already false, since a track may still be in transfer.
  if (track) stopTrack(engine, track);
  if (!downloading) return;
  // Between two tracks there is no `track`; the shown book then counts as the current one.
  const current = track?.bookId ?? shownId;
  const waiting = bookQueue.map(({ bookId }) => bookId).filter((bookId) => bookId !== current);
  dispatch(downloaderQueueEmpty());
  // The current book also gets the time of the stop; the waiting ones below just lose their
  // request.
  if (current !== null) dispatch(librarySetBookState(current, stoppedNow(engine)));
  dispatch(downloaderSetState({ downloading: false, isFileDownloading: false, ...noCurrent }));
  for (const bookId of waiting) {
    dispatch(librarySetBookState(bookId, noRequest));
    dispatch(libraryDeleteBookFiles(bookId));
  }
  dispatch(downloaderCommandEnsureNoBackground());
}

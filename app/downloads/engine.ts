import type { Transfer } from '../../phone';
import type { RootState } from '../core/state';
import type { StoreAccess, Tools } from '../core/tools';
import { librarySetFileState, libraryUpdateBookDownloadRanges } from '../library/creators';
import { findBook, getFile } from '../library/queries';
import type { BookRecord } from '../library/types';
import type { FileRecord } from '../server/types';

/** The track on its way, from the moment it is chosen until the phone has told how it ended. */
export interface ArrivingTrack {
  readonly bookId: number;
  readonly fileId: number;
  readonly transfer: Transfer;
  stopped: boolean; // the listener has stopped it; what its end reports does not matter
}

/** One for each run of the app. While it has a track, no other is chosen. */
export interface Engine extends StoreAccess {
  readonly tools: Tools;
  track: ArrivingTrack | null;
}

/** A book of which nothing is asked for. */
export const noRequest = {
  DownloadRequested: null,
  DownloadFromFile: null,
  FilesToDownload: undefined,
  LastDownloadedFiles: undefined,
  DownloadProgress: undefined,
} satisfies Partial<BookRecord>;

export const findFile = (
  state: RootState,
  { bookId, fileId }: Pick<ArrivingTrack, 'bookId' | 'fileId'>,
): FileRecord | undefined => getFile(findBook(state.library, bookId), fileId);

/** The book's progress shows the track as arriving no longer. */
export function unmark({ dispatch, getState }: Engine, track: ArrivingTrack): void {
  if (!findFile(getState(), track)?.Downloading) return;
  dispatch(librarySetFileState(track.bookId, track.fileId, { Downloading: undefined }));
  dispatch(libraryUpdateBookDownloadRanges(track.bookId));
}

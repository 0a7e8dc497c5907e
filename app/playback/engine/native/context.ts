import { getLocalPath } from '../../../core/paths';
import type { RootState } from '../../../core/state';
import { findBook } from '../../../library/queries';
import type { BookRecord } from '../../../library/types';
import type { FileRecord } from '../../../server/types';
import type { PlaybackContext, PlayerState } from '../../types';

type Settings = RootState['settings'];

const getBookFilesForPlaybackContext = (files: readonly FileRecord[] = [], settings: Settings) =>
  files.map(({ Id, Name, Length, LocalPath }) => ({
    Id,
    Name: Name ?? '',
    Length,
    LocalPath: getLocalPath(settings, LocalPath) ?? undefined,
  }));

/** What is loaded, with all that the phone's own audio control needs to play on by itself. */
function getPlaybackContext(
  book: BookRecord | undefined,
  player: PlayerState,
  settings: Settings,
  mediaId: string | undefined,
  now: Date,
): PlaybackContext {
  const { bookId, fileId, podcastId, position = 0, currentListenData: open, timer } = player;
  const { speed, undoSeconds, timerUseFadeOut, timerFadeOutSeconds } = settings.user;
  const goesAlong =
    open?.Uid &&
    !open.Stop &&
    open.BookId === bookId &&
    open.FileId === fileId &&
    open.StartPosition <= position;
  return {
    current: {
      uid: goesAlong ? open.Uid : null,
      jsMediaId: mediaId,
      playing: player.playing,
      bookId,
      fileId,
      podcastId,
      episodeId: player.episodeId,
      episodeName: player.episodeName,
      bookName: player.bookName,
      bookAuthor: player.bookAuthor,
      bookImagePath: player.bookImagePath || book?.ImageUrl,
      podcastPlayUrl: podcastId ? player.playUrl : null,
      position,
      duration: player.duration,
      rate: speed,
      undoSeconds,
      files: getBookFilesForPlaybackContext(book?.Files, settings),
      time: now,
      isBookPlus: Boolean(book?.IsPlus),
      interrupted: player.interrupted,
    },
    history: goesAlong
      ? [{ uid: open.Uid, fileId: open.FileId, startPosition: open.StartPosition, start: open.Start }]
      : [],
    timer: timer ? { ...timer } : null,
    volumeFadeOut: { useFadeOut: timerUseFadeOut, fadeOutSeconds: timerFadeOutSeconds },
  };
}

/** Nothing while the tracks of the loaded book are not in memory: the phone could not go on to the next. */
export function makePlaybackContext(
  { library, player, settings }: RootState,
  mediaId: string | undefined,
  now: Date,
): PlaybackContext | null {
  const isBook = player.bookId && !player.podcastId;
  const book = isBook ? findBook(library, player.bookId) : undefined;
  return isBook && !book?.Files?.length ? null : getPlaybackContext(book, player, settings, mediaId, now);
}

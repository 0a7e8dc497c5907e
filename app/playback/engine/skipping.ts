import { findBook } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import type { FileRecord } from '../../server/types';
import { playerCommandPlay } from '../actions';
import {
  playerResetEpisodeData,
  playerSetState,
  playerUpdateSleepTimer,
  playerCommandPodcastPlaylistPlayPrevEpisode,
  playerCommandRelease,
  playerCommandResetMedia,
  playerCommandSeek,
  playerCommandStartBook,
  playerCommandStopSample,
  playerCommandUpdateTimer,
  playerCommandPodcastPlaylistPlayNextEpisode,
} from '../creators';
import { leadsToBeginning } from '../queries';
import { getWantedEpisode, isOver } from './betweenEpisodes';
import { endSleepTimer, endStretch, giveUpSeeking, type Engine, type Work, type WorkTable } from './engine';
import { getTrackAfter, getTrackBefore } from './neighbours';
import { getTracksLeft } from './sleepTimer';

interface Neighbours {
  readonly book: BookRecord;
  readonly prev?: FileRecord;
  readonly next?: FileRecord;
  readonly first: FileRecord;
}

/** The tracks around the loaded one. */
function neighbours({ getState }: Engine): Neighbours | null {
  const { library, player } = getState();
  const book = findBook(library, player.bookId);
  const first = book?.Files?.[0];
  return book && first
    ? { book, first, prev: getTrackBefore(book, player.fileId), next: getTrackAfter(book, player.fileId) }
    : null;
}

/** Moves on to another track; a sleep timer that counts tracks counts it, unless it is not there to play. */
function moveTo(engine: Engine, { Id }: BookRecord, file: FileRecord, position: number, steps: number): void {
  const left = getTracksLeft(engine.getState().player);
  if (left && steps && (file.Downloaded || engine.ending))
    engine.dispatch(playerUpdateSleepTimer(null, left - steps));
  engine.dispatch(playerCommandStartBook(Id, file.Id, position));
}

/** Jumps within what is loaded. The stretch up to here ends; the next begins when the sound is there. */
function jump(engine: Engine, src: string, position: number): void {
  const { dispatch, getState } = engine;
  endStretch(engine, src);
  if (getState().player.episodeData.inPlaylist) dispatch(playerResetEpisodeData()); // not yet the next episode
  if (!getState().player.playing || isOver(engine)) dispatch(playerCommandPlay());
  if (!getState().player.playing) return giveUpSeeking(engine); // nothing can sound now
  dispatch(playerCommandSeek(position));
  // a sound that is still being loaded tells no place
  if (engine.media && engine.media.getDuration() <= 0) dispatch(playerSetState({ position }));
  dispatch(playerCommandUpdateTimer());
}

function skipBackwardTo(engine: Engine, target: number): void {
  const around = neighbours(engine);
  if (target >= 0 || !engine.getState().player.bookId)
    return jump(engine, 'PLAYER_COMMAND_BACKWARD', Math.max(0, target));
  if (!around) return giveUpSeeking(engine);
  const { book, first, prev } = around;
  if (prev) moveTo(engine, book, prev, Math.max(0, prev.Length + target), -1);
  else moveTo(engine, book, first, 0, 0);
}

function skipForwardTo(engine: Engine, target: number, duration: number): void {
  const { player } = engine.getState();
  if (target <= duration) return jump(engine, 'PLAYER_COMMAND_FORWARD', target);
  const around = neighbours(engine);
  if (!player.bookId || !around?.next) return giveUpSeeking(engine);
  if (getTracksLeft(player) === 1) return endSleepTimer(engine, false);
  moveTo(engine, around.book, around.next, Math.min(target - duration, around.next.Length), 1);
}

/** Asks where the sound is and skips from there; further presses wait until it has arrived. */
const skip =
  (
    go: (engine: Engine, from: number, undoSeconds: number, duration: number) => void,
  ): Work<'PLAYER_COMMAND_BACKWARD' | 'PLAYER_COMMAND_FORWARD'> =>
  (_payload, { player: pressed, settings }, engine) => {
    const { dispatch, getState } = engine;
    const { undoSeconds } = settings.user;
    if (pressed.playing && !engine.media) return; // the next episode is on its way
    if (pressed.samplePlaying) dispatch(playerCommandStopSample());
    const isNew = !engine.media;
    if (isNew) dispatch(playerCommandResetMedia());
    const { media } = engine;
    if (!media || getState().player.seeking) return;
    if (pressed.bookId) dispatch(playerSetState({ seeking: true }));
    if (isNew) {
      const { duration, position = 0 } = getState().player;
      go(engine, position, undoSeconds, duration);
      // the new sound stands at 0: where the skip leads nowhere, the next play makes one at its place
      if (!getState().player.playing) dispatch(playerCommandRelease());
      return;
    }
    const length = media.getDuration();
    const asked = (engine.skip = {});
    media.getCurrentPosition((position) => {
      if (engine.skip !== asked) return;
      engine.skip = null;
      const { player } = getState();
      // a sound that waits for its first jump still stands at 0
      const from = player.seekTo || (player.playing ? position : (player.position ?? 0));
      go(engine, from, undoSeconds, length > 0 ? length : player.duration);
    });
  };

/** Back to the beginning of what is loaded. */
function restart(engine: Engine, src: string): void {
  engine.dispatch(playerSetState({ seeking: true }));
  jump(engine, src, 0);
  if (!engine.media) giveUpSeeking(engine); // nothing that could be played
}

export const skippingCommands: WorkTable = {
  PLAYER_COMMAND_PREV(_payload, { player }, engine) {
    const { bookId, episodeData, episodeId, podcastPlaylist, seeking } = player;
    if (bookId) {
      const around = neighbours(engine);
      if (!around) return;
      const { book, prev } = around;
      if (leadsToBeginning(player, book)) {
        if (!seeking) restart(engine, 'PLAYER_COMMAND_PREV');
      } else if (prev) moveTo(engine, book, prev, 0, -1);
    } else if (episodeId && podcastPlaylist.episodes.length) {
      // the one asked for a moment ago has not come yet: what plays goes on
      if (episodeData.inPlaylist && !isOver(engine)) engine.dispatch(playerResetEpisodeData());
      else if (leadsToBeginning(player)) restart(engine, 'PLAYER_COMMAND_PREV');
      else engine.dispatch(playerCommandPodcastPlaylistPlayPrevEpisode());
    }
  },

  PLAYER_COMMAND_NEXT({ trackEnd = false }, { player }, engine) {
    const { dispatch } = engine;
    const { bookId, episodeId, podcastPlaylist, seeking } = player;
    if (bookId) {
      const around = neighbours(engine);
      if (!around?.next) return;
      if (getTracksLeft(player) === 1) return endSleepTimer(engine, false);
      if (trackEnd && !seeking) endStretch(engine, 'PLAYER_COMMAND_NEXT', true);
      giveUpSeeking(engine);
      return moveTo(engine, around.book, around.next, 0, 1);
    }
    const { episodes } = podcastPlaylist;
    if (!episodeId || !episodes.length || episodes.at(-1)?.Id === getWantedEpisode(player)) return;
    giveUpSeeking(engine);
    dispatch(playerCommandPodcastPlaylistPlayNextEpisode());
  },

  PLAYER_COMMAND_BACKWARD: skip((engine, from, undoSeconds) => skipBackwardTo(engine, from - undoSeconds)),
  PLAYER_COMMAND_FORWARD: skip((engine, from, undoSeconds, duration) =>
    skipForwardTo(engine, from + undoSeconds, duration),
  ),
};

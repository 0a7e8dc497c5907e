import { catalogUpdateSelectedPodcastNewEpisodeCount } from '../../catalog/actions';
import { catalogSetSelectedPodcastEpisodeListened } from '../../catalog/creators';
import { libraryUpdatePodcastNewEpisodeCount } from '../../library/actions';
import { librarySetPodcastEpisodeListened } from '../../library/creators';
import { failureNotice } from '../../notices/actions';
import { isRefusal } from '../../server/refusals';
import { playerCommandPause, playerCommandPlay, playerCommandSetRate, playerCommandStop } from '../actions';
import {
  playerPodcastPlaylistEmpty,
  playerPodcastPlaylistSetEpisodeListened,
  playerResetEpisodeData,
  playerSetEpisodeData,
  playerSetState,
  playerCommandCancelTimer,
  playerCommandRelease,
  playerCommandSeek,
  playerCommandStopSample,
  playerCommandPodcastPlaylistPlayNextEpisode,
} from '../creators';
import { getEpisodePlayUrl } from '../requests';
import { episodeKey, getNewEpisodeCountFromPlaylist, playlistKey } from '../queries';
import { TIMER_TIME, type EpisodeDataRecord, type PlayerState, type PlaylistEpisode } from '../types';
import { dropWishes, giveUpSeeking, removeSleepTimer, type Engine, type WorkTable } from './engine';
import {
  canStream,
  getWantedEpisode,
  holdNext,
  isOffline,
  isOver,
  restAtLast,
  waitForNetwork,
} from './betweenEpisodes';
import { load } from './media';
import { cancelFadeOut } from './sleepTimer';
import { takeSpeed } from './starting';
import { soundFrom } from './transport';

/** The episode after the wanted one; the first when that one is not of the playlist. */
function nextEpisode(player: PlayerState): PlaylistEpisode | undefined {
  const current = getWantedEpisode(player);
  const { episodes } = player.podcastPlaylist;
  return episodes[episodes.findIndex(({ Id, Listened }) => Id === current && Listened) + 1];
}

/** Whether the row has come to its next episode by itself. */
const isNextOfRow = (engine: Engine): boolean => {
  const { episodeData, episodeId } = engine.getState().player;
  return Boolean(episodeData.inPlaylist && episodeId) && isOver(engine);
};

/** What was asked for cannot be had: what was there before goes on, a row between two episodes with its next one. */
function giveUpWanted(engine: Engine): void {
  const { dispatch, getState, media } = engine;
  const { episodeId, playing, podcastPlaylist } = getState().player;
  const isRow = episodeId && podcastPlaylist.episodes.length > 0;
  const isBetween = isRow && (playing ? isOver(engine) : media?.ended);
  dispatch(isBetween ? playerCommandPodcastPlaylistPlayNextEpisode() : playerResetEpisodeData());
  if (!playing) holdNext(engine);
  if (getState().player.isCut) restAtLast(engine); // the minute may have ended meanwhile
}

/** Wherever the podcast is listed, the episode counts as heard and no longer as new. */
function markBegun({ dispatch, getState }: Engine, episode: EpisodeDataRecord): void {
  const { episodeId, newEpisodeCount, podcastId } = episode;
  dispatch(catalogSetSelectedPodcastEpisodeListened(podcastId, episodeId, true));
  dispatch(catalogUpdateSelectedPodcastNewEpisodeCount(podcastId, newEpisodeCount));
  const { catalog, library } = getState();
  if (!library.podcasts.some(({ Id }) => Id === podcastId)) return;
  // started from the store's page, the library may hold none of the podcast's episodes to count
  const { selectedPodcast: shown } = catalog;
  const shownCount = shown.Id === podcastId ? shown.NewEpisodeCount : undefined;
  dispatch(librarySetPodcastEpisodeListened(podcastId, episodeId, true));
  dispatch(libraryUpdatePodcastNewEpisodeCount(podcastId, newEpisodeCount ?? shownCount));
}

export const podcastCommands: WorkTable = {
  PLAYER_COMMAND_START_PODCAST_EPISODE(_payload, state, engine) {
    const { dispatch } = engine;
    const { player } = state;
    const { podcastPlaylist } = player;
    const episode = player.episodeData as EpisodeDataRecord;
    const { playUrl } = episode;
    if (!playUrl || episode.isHeld || state.user.leaving) return;
    cancelFadeOut(engine);
    if (!canStream(engine)) {
      if (!isNextOfRow(engine)) return giveUpWanted(engine);
      return isOffline(engine) ? waitForNetwork(engine) : dispatch(playerCommandPause());
    }
    if (player.samplePlaying) dispatch(playerCommandStopSample());
    dispatch(playerCommandCancelTimer());
    const { episodeId, inPlaylist, podcastId, position = 0 } = episode;
    // a playlist that goes on by itself leaves what the listener waits for
    const goesOn = inPlaylist && player.episodeId;
    if (!goesOn) dropWishes(engine);
    if (!inPlaylist) {
      if (podcastPlaylist.podcastId || podcastPlaylist.episodes.length)
        dispatch(playerPodcastPlaylistEmpty());
      if (player.bookId || player.episodeId) dispatch(playerCommandStop(false));
    }
    load(engine, 'PLAYER_COMMAND_START_PODCAST_EPISODE', playUrl);
    dispatch(playerCommandSetRate(takeSpeed(engine, `P${podcastId}`)));
    if (player.timer?.type === TIMER_TIME && player.bookId) removeSleepTimer(engine);
    dispatch(
      playerSetState({
        playUrl,
        podcastId,
        episodeId,
        bookName: episode.podcastName,
        bookAuthor: episode.author ?? '',
        bookImagePath: episode.imageUrl,
        bookImageLocalPath: null,
        podcastImageUrl: episode.imageUrl,
        fileName: episode.episodeName,
        episodeName: episode.episodeName,
        position,
        duration: episode.duration,
        loaded: true,
        bookId: null,
        fileId: null,
      }),
    );
    dispatch(playerResetEpisodeData());
    dispatch(playerCommandPlay(true));
    markBegun(engine, episode);
  },

  PLAYER_COMMAND_START_PODCAST_PLAYLIST({ fromEpisodeId }, { player }, engine) {
    const { dispatch } = engine;
    if (player.loaded) dispatch(playerCommandStop(false));
    else dropWishes(engine);
    dispatch(
      player.podcastPlaylist.episodes.length
        ? playerCommandPodcastPlaylistPlayNextEpisode(fromEpisodeId)
        : playerPodcastPlaylistEmpty(),
    );
  },

  PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_NEXT_EPISODE({ fromEpisodeId }, { player }, { dispatch }) {
    const { podcastPlaylist } = player;
    const episode = fromEpisodeId
      ? podcastPlaylist.episodes.find(({ Id }) => Id === fromEpisodeId)
      : nextEpisode(player);
    if (!episode) {
      dispatch(playerCommandStop(false));
      return dispatch(playerPodcastPlaylistEmpty());
    }
    const { Author, Duration, Id, ImageUrl, LastPosition, Name, Podcast, PodcastId } = episode;
    const newEpisodes = getNewEpisodeCountFromPlaylist(podcastPlaylist, PodcastId, Id);
    dispatch(
      playerSetEpisodeData(
        PodcastId,
        Podcast,
        Author,
        Id,
        Name,
        ImageUrl,
        Duration,
        0,
        true,
        newEpisodes,
        LastPosition,
      ),
    );
    dispatch(playerPodcastPlaylistSetEpisodeListened(Id));
    dispatch(getEpisodePlayUrl(Id, PodcastId));
  },

  PLAYER_COMMAND_PODCAST_PLAYLIST_PLAY_PREV_EPISODE(_payload, { player }, { dispatch }) {
    const { episodeId, playing, podcastPlaylist } = player;
    const { episodes } = podcastPlaylist;
    if (!episodeId || !episodes.length) return;
    const previous = episodes[episodes.findIndex(({ Id }) => Id === episodeId) - 1];
    if (previous) return dispatch(playerCommandPodcastPlaylistPlayNextEpisode(previous.Id));
    if (!playing) dispatch(playerCommandPlay());
    dispatch(playerCommandSeek(0));
  },

  PLAYER_COMMAND_MISS_EPISODE({ asked, error }, { player }, engine) {
    const { dispatch } = engine;
    const { episodeData } = player;
    if (!asked || episodeKey(asked) !== episodeKey(episodeData)) return; // something else is wanted by now
    if (episodeData.isHeld) return; // play asks again
    const isCut = !isRefusal(error); // the store has not been reached, or cannot answer now
    if (isCut && isNextOfRow(engine)) return waitForNetwork(engine);
    const isSkipped = episodeData.inPlaylist && !isCut;
    if (!isSkipped || !nextEpisode(player)) dispatch(failureNotice());
    if (isSkipped) dispatch(playerCommandPodcastPlaylistPlayNextEpisode());
    else giveUpWanted(engine);
  },

  PLAYER_COMMAND_TRY_AGAIN(_payload, _state, engine) {
    const { dispatch } = engine;
    if (canStream(engine)) return void (restAtLast(engine) || dispatch(playerCommandPlay()));
    dispatch(playerCommandPause());
    dispatch(playerCommandRelease()); // the next play loads it anew, and so asks as well
  },

  PLAYER_COMMAND_MISS_PLAYLIST({ asked }, { player }, { dispatch }) {
    const { [playlistKey(asked)]: isWanted, ...fetching } = player.fetching;
    if (!isWanted) return;
    dispatch(playerSetState({ fetching }));
    if (asked?.podcastId) dispatch(failureNotice()); // the one of all podcasts nobody has asked for
  },

  PLAYER_COMMAND_PLAY_PODCAST_AFTER_SAMPLE(_payload, state, engine) {
    const { dispatch } = engine;
    const { playUrl, position = 0 } = state.player;
    if (!playUrl || !canStream(engine)) return giveUpSeeking(engine);
    load(engine, 'PLAYER_COMMAND_PLAY_PODCAST_AFTER_SAMPLE', playUrl);
    dispatch(playerCommandSetRate(state.settings.user.speed));
    soundFrom(engine, position);
  },
};

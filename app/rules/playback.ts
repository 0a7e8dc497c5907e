import { catalogUpdateSelectedPodcastNewEpisodeCount } from '../catalog/actions';
import type { FollowUp, FollowUps } from '../core/rules';
import type { RootState } from '../core/state';
import { untilThere } from '../core/untilThere';
import { getPodcastEpisodes, libraryUpdatePodcastNewEpisodeCount } from '../library/actions';
import { downloaderCommandStartBook } from '../downloads/actions';
import { episodesKey } from '../library/queries';
import { notificationDisplay, WARNING } from '../notices/actions';
import {
  playerCommandMissEpisode,
  playerCommandMissPlaylist,
  playerCommandStartPodcastEpisode,
  playerCommandStartPodcastPlaylist,
  playerToggleShouldSyncListensData,
  syncListensData,
  tellEpisodePlace,
} from '../playback/actions';
import { hasUntoldPlace } from '../playback/episodePlaces';
import { addListenedSeconds } from '../subscription/actions';
import { synchronizeAgain } from '../synchronization/actions';

/** A stretch of listening has ended: its seconds are counted once, and the store is told. */
export function getCurrentListenDataEndDependencies({ player }: RootState): readonly FollowUp[] {
  const { currentListenData: ended, listensData, shouldSyncListensData } = player;
  return [
    () =>
      ended?.Plus &&
      ended.Stop &&
      ended.StopPosition !== undefined &&
      addListenedSeconds(ended.StartPosition, ended.StopPosition),
    () => listensData.length > 0 && shouldSyncListensData && syncListensData(),
    () => !shouldSyncListensData && playerToggleShouldSyncListensData(true),
  ];
}

/** The playlist of one podcast starts at once; that of all podcasts is only offered. */
export function getPodcastPlaylistDependencies({ player }: RootState): readonly FollowUp[] {
  const { podcastId, episodes, isNew } = player.podcastPlaylist;
  if (!podcastId || !isNew) return [];
  const start = () => playerCommandStartPodcastPlaylist();
  if (episodes.length) return [start];
  return [
    start,
    () => libraryUpdatePodcastNewEpisodeCount(podcastId, 0),
    () => catalogUpdateSelectedPodcastNewEpisodeCount(podcastId, 0),
    () =>
      notificationDisplay(
        WARNING,
        'fas fa-exclamation-circle',
        null,
        null,
        'podcastPlaylistNoEpisodesSuccess',
        5000,
      ),
  ];
}

const tellPlace: FollowUp = () => tellEpisodePlace();
const tellPlacesAgain = untilThere(hasUntoldPlace, () => tellEpisodePlace(true));

export const playbackRules: FollowUps = {
  GET_EPISODE_PLAY_URL_SUCCESS: ({ library }, { meta }) => {
    const podcastId = meta?.body?.podcastId;
    return [
      playerCommandStartPodcastEpisode,
      // what the store is about to tell does not know yet that this episode has begun
      synchronizeAgain,
      () =>
        podcastId !== undefined &&
        library.fetchingEpisodes.has(episodesKey(podcastId)) &&
        getPodcastEpisodes(podcastId),
    ];
  },
  GET_EPISODE_PLAY_URL_FAILURE: (_state, { meta, payload }) => [
    () => playerCommandMissEpisode(meta?.body, payload.error),
  ],
  PLAYER_SET_WAITING_FOR: (_state, { payload: { bookId, fileId } }) => [
    () => downloaderCommandStartBook(bookId, fileId, true),
  ],
  PLAYER_LEAVE_EPISODE: [tellPlace],
  SYNC_EPISODE_POSITION_SUCCESS: [tellPlace],
  SYNC_EPISODE_POSITION_FAILURE: [tellPlace, tellPlacesAgain],
  // the store has just said whether another device was further
  GET_PODCAST_EPISODES_SUCCESS: [tellPlace],
  FETCH_PODCAST_SUCCESS: [tellPlace],
  CATALOG_INSTANT_SEARCH_SUCCESS: [tellPlace],
  GET_PODCAST_PLAYLIST_SUCCESS: getPodcastPlaylistDependencies,
  GET_PODCAST_PLAYLIST_FAILURE: (_state, { meta }) => [() => playerCommandMissPlaylist(meta?.body)],
  PLAYER_ADD_CURRENT_LISTEN_DATA_END: getCurrentListenDataEndDependencies,
  PLAYER_UPDATE_LISTENS_FROM_PLAYBACK_CONTEXT: getCurrentListenDataEndDependencies,
  PLAYER_SAVE_LISTEN_DATA_WITH_STOP: getCurrentListenDataEndDependencies,
};

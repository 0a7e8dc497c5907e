import { request } from '../core/actions';
import { aBookListenedReply, aPlayAddress } from './reading';

export const playerBookListened = (bookId: number, isSample?: boolean) =>
  request('PLAYER_BOOK_LISTENED', {
    url: `/Listened/${bookId}${isSample ? '?sample=true' : ''}`,
    read: aBookListenedReply,
    actions: {
      start: 'PLAYER_BOOK_LISTENED_START',
      success: 'PLAYER_BOOK_LISTENED_SUCCESS',
      failure: 'PLAYER_BOOK_LISTENED_FAILURE',
    },
  });
export const getEpisodePlayUrl = (episodeId: number, podcastId: number) =>
  request('GET_EPISODE_PLAY_URL', {
    url: `/PodcastPlay/${episodeId}`,
    body: { episodeId, podcastId },
    loginNeeded: false,
    read: aPlayAddress,
    actions: {
      start: 'GET_EPISODE_PLAY_URL_START',
      success: 'GET_EPISODE_PLAY_URL_SUCCESS',
      failure: 'GET_EPISODE_PLAY_URL_FAILURE',
    },
  });
export const syncEpisodePosition = (episodeId: number, position: number) =>
  request('SYNC_EPISODE_POSITION', {
    url: '/PodcastPlayer',
    method: 'post',
    body: { episodeId, position: Math.floor(position) },
    actions: {
      start: 'SYNC_EPISODE_POSITION_START',
      success: 'SYNC_EPISODE_POSITION_SUCCESS',
      failure: 'SYNC_EPISODE_POSITION_FAILURE',
    },
  });

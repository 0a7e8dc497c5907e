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

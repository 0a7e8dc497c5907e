import { request, REQUEST_LIMIT } from '../core/actions';
import { aBookListenedReply, aPlayAddress } from './reading';

export const playerBookListened = (bookId: number, isSample?: boolean) =>
  request('PLAYER_BOOK_LISTENED', {
    url: `/Listened/${bookId}${isSample ? '?sample=true' : ''}`,
    read: aBookListenedReply,
  });
export const getEpisodePlayUrl = (episodeId: number, podcastId: number) =>
  request('GET_EPISODE_PLAY_URL', {
    url: `/PodcastPlay/${episodeId}`,
    body: { episodeId, podcastId },
    loginNeeded: false,
    limit: REQUEST_LIMIT,
    read: aPlayAddress,
  });

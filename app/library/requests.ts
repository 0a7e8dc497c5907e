import { request } from '../core/actions';
import { aList, aRecord } from '../core/reading';
import { aPosition } from './reading';

export const getBooksPosition = (bookIds: readonly number[] = []) =>
  request('GET_BOOKS_POSITION', {
    url: `/Player?ids=${bookIds.join(',')}`,
    read: aList(aPosition),
  });
export const deleteSample = (bookId: number) =>
  request('DELETE_SAMPLE', {
    url: `/Sample/${bookId}`,
    method: 'delete',
    read: aRecord(),
  });

export const podcastUnsubscription = (podcastId: number) =>
  request('PODCAST_UNSUBSCRIPTION', {
    url: `/Podcast/${podcastId}?add=false`,
    method: 'post',
    body: { podcastId },
    read: aRecord(),
  });

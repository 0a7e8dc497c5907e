import { aBlock } from '../catalog/reading';
import { request } from '../core/actions';
import { aList, aRecord, aText } from '../core/reading';
import { aFlagAnswer, anEpisodesPage, aPosition } from './reading';
import type { BookFlagChange, EmptyLibraryData } from './types';

export const getBooksPosition = (bookIds: readonly number[] = []) =>
  request('GET_BOOKS_POSITION', {
    url: `/Player?ids=${bookIds.join(',')}`,
    read: aList(aPosition),
    actions: {
      start: 'GET_BOOKS_POSITION_START',
      success: 'GET_BOOKS_POSITION_SUCCESS',
      failure: 'GET_BOOKS_POSITION_FAILURE',
    },
  });
export const deleteSample = (bookId: number) =>
  request('DELETE_SAMPLE', {
    url: `/Sample/${bookId}`,
    method: 'delete',
    read: aRecord(),
    actions: {
      start: 'DELETE_SAMPLE_START',
      success: 'DELETE_SAMPLE_SUCCESS',
      failure: 'DELETE_SAMPLE_FAILURE',
    },
  });
export const podcastUnsubscription = (podcastId: number) =>
  request('PODCAST_UNSUBSCRIPTION', {
    url: `/Podcast/${podcastId}?add=false`,
    method: 'post',
    body: { podcastId },
    read: aRecord(),
    actions: {
      start: 'PODCAST_UNSUBSCRIPTION_START',
      success: 'PODCAST_UNSUBSCRIPTION_SUCCESS',
      failure: 'PODCAST_UNSUBSCRIPTION_FAILURE',
    },
  });
export const getPodcastEpisodes = (podcastId: number, page?: number, loadingMore?: boolean) =>
  request('GET_PODCAST_EPISODES', {
    url: `/PodcastEpisodes/${podcastId}${page ? `?page=${page}` : ''}`,
    body: { podcastId, loadingMore },
    abortable: true,
    read: anEpisodesPage,
    actions: {
      start: 'GET_PODCAST_EPISODES_START',
      success: 'GET_PODCAST_EPISODES_SUCCESS',
      failure: 'GET_PODCAST_EPISODES_FAILURE',
    },
  });
export const librarySyncBookArchived = (bookId: number, archived: boolean, archivedDate: Date) =>
  request('LIBRARY_SYNC_BOOK_ARCHIVED', {
    url: '/ArchivedBook',
    method: 'put',
    body: [{ Id: bookId, Set: archived, Date: archivedDate }] satisfies BookFlagChange[],
    key: `archived ${bookId}`, // the answer to an older change must not undo a newer one
    abortable: true,
    read: aFlagAnswer,
    actions: {
      start: 'LIBRARY_SYNC_BOOK_ARCHIVED_START',
      success: 'LIBRARY_SYNC_BOOK_ARCHIVED_SUCCESS',
      failure: 'LIBRARY_SYNC_BOOK_ARCHIVED_FAILURE',
    },
  });
export const librarySyncBookListened = (bookId: number, listened: boolean, listenedDate: Date) =>
  request('LIBRARY_SYNC_BOOK_LISTENED', {
    url: '/ListenedBook',
    method: 'put',
    body: [{ Id: bookId, Set: listened, Date: listenedDate }] satisfies BookFlagChange[],
    key: `listened ${bookId}`, // the answer to an older change must not undo a newer one
    abortable: true,
    read: aFlagAnswer,
    actions: {
      start: 'LIBRARY_SYNC_BOOK_LISTENED_START',
      success: 'LIBRARY_SYNC_BOOK_LISTENED_SUCCESS',
      failure: 'LIBRARY_SYNC_BOOK_LISTENED_FAILURE',
    },
  });
export const fetchEmptyLibraryData = () =>
  request('FETCH_EMPTY_LIBRARY_DATA', {
    url: '/EmptyLibrary',
    loginNeeded: false,
    read: aRecord<EmptyLibraryData>({}, { Detail: aText, Categories: aList(aBlock) }),
    actions: {
      start: 'FETCH_EMPTY_LIBRARY_DATA_START',
      success: 'FETCH_EMPTY_LIBRARY_DATA_SUCCESS',
      failure: 'FETCH_EMPTY_LIBRARY_DATA_FAILURE',
    },
  });

import { request } from '../core/actions';
import { aList, aRecord } from '../core/reading';
import { aPosition } from './reading';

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

import { request } from '../core/actions';
import { aRecord } from '../core/reading';

/** Puts a book of the subscription into the library. */
export const addPlusBookToLibrary = (bookId: number) =>
  request('ADD_PLUS_BOOK_TO_LIBRARY', {
    url: '/PlusBook',
    method: 'post',
    body: { BookId: bookId },
    read: aRecord(),
  });

export const removePlusBookFromLibrary = (bookId: number) =>
  request('REMOVE_PLUS_BOOK_FROM_LIBRARY', {
    url: '/PlusBook',
    method: 'delete',
    body: { BookId: bookId },
    read: aRecord(),
  });

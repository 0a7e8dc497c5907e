/*
 * Builds the requests that change folders at the store: making, renaming and deleting them, and
 * moving books in and out. All go through `folderRequest`, which ties a request to its three
 * actions and to the reader for its answer. Those that carry a date are wrapped in a function, so
 * that the phone's clock is read at dispatch.
 */
import { request, type Method } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { uniqueId } from '../core/identifiers';
import { formatDate } from '../words/dates';
import { aBookFoldersAnswer, aFolderAnswer } from './reading';
import type { FolderRequest } from './actions';

/**
 * The action types derive from `type`: ADD_FOLDER yields ADD_FOLDER_START, ADD_FOLDER_SUCCESS and
 * ADD_FOLDER_FAILURE. The reducer cases rely on these names. Only SET_BOOK_FOLDERS is answered
 * with a book's id instead of a folder's uid, hence its own reader.
 */
const folderRequest = (type: FolderRequest, method: Method, url: '/Folders' | '/FolderBooks', body: object) =>
  request(type, {
    url,
    method,
    body,
    read: type === 'SET_BOOK_FOLDERS' ? aBookFoldersAnswer : aFolderAnswer,
    actions: { start: `${type}_START`, success: `${type}_SUCCESS`, failure: `${type}_FAILURE` },
  });

/** The same with the phone's date, which is not known before it is sent. */
const datedRequest =
  (type: FolderRequest, method: Method, url: '/Folders' | '/FolderBooks', body: object): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(folderRequest(type, method, url, { ...body, Date: formatDate(new Date(phone.clock.now())) }));

/**
 * The uid is made on the phone at each dispatch, so dispatching the same function twice asks for
 * two folders. An empty list of books is left out of the body.
 */
export const addFolder =
  (name: string, bookIds?: readonly number[]): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(
      datedRequest('ADD_FOLDER', 'post', '/Folders', {
        Uid: uniqueId(phone.chance),
        Name: name,
        ...(bookIds?.length ? { BookIds: bookIds } : {}),
      }),
    );
/**
 * Renaming sends no date, so this returns the request itself and not a function.
 */
export const updateFolder = (uid: string, name: string) =>
  folderRequest('UPDATE_FOLDER', 'put', '/Folders', { Uid: uid, Name: name });
export const deleteFolder = (uid: string) =>
  datedRequest('DELETE_FOLDER', 'delete', '/Folders', { Uid: uid });
export const addBooksToFolder = (uid: string, bookIds: readonly number[]) =>
  datedRequest('ADD_BOOKS_TO_FOLDER', 'post', '/FolderBooks', { Uid: uid, BookIds: bookIds });
/** `uids` are all folders that are to hold the book; it leaves the others. */
export const setBookFolders = (bookId: number, uids: readonly string[]) =>
  datedRequest('SET_BOOK_FOLDERS', 'put', '/FolderBooks', { BookId: bookId, FolderUids: uids });
/**
 * The ids travel in the body of the delete request; the folder itself remains, even if it loses
 * its last book.
 */
export const deleteBooksFromFolder = (uid: string, bookIds: readonly number[]) =>
  datedRequest('DELETE_BOOKS_FROM_FOLDER', 'delete', '/FolderBooks', { Uid: uid, BookIds: bookIds });

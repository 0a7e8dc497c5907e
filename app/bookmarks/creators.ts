import { action } from '../core/actions';
import type { FunctionAction } from '../core/tools';
import { uniqueId } from '../core/identifiers';

/** Marks a place; with no track loaded there is nothing to mark. */
export const addBookmark =
  (bookId: number | null, fileId: number | null, position: number, note: string): FunctionAction =>
  (dispatch, _getState, { phone }) =>
    dispatch(action('ADD_BOOKMARK', { uid: uniqueId(phone.chance), bookId, fileId, position, note }));
export const deleteBookmark = (uid: string) => action('DELETE_BOOKMARK', { uid });
export const setBookmarkPosition = (position: number) => action('SET_BOOKMARK_POSITION', { position });
export const setCurrentBookmark = (uid: string) => action('SET_CURRENT_BOOKMARK', { uid });
export const clearCurrentBookmark = () => action('CLEAR_CURRENT_BOOKMARK');

/*
 * Decides, for the three kinds of folder change, which books are offered, how the confirming
 * button looks and which actions follow. The same action type steers all of it, so a new kind has
 * to be handled in each place. Nothing is dispatched here; the actions are returned for the caller
 * to dispatch in order.
 */
import type { Dispatchable } from '../../core/tools';
import type { ModalData } from '../../dialogs/types';
import type { FolderRecord } from '../../folders/types';
import type { BookRecord } from '../../library/types';
import type { ButtonStyle } from '../../ui/types';
import type { TextKey } from '../../words/types';
import { addBooksToFolder, addFolder, deleteBooksFromFolder } from '../../folders/requests';
import { setFolderNameInNotification } from '../../folders/creators';

type Request = ModalData<'MODAL_ADD_OR_REMOVE_FOLDER_BOOKS'>;
type Change = Request['actionType'];

/** The books to pick from: all for a new folder, else those that the folder lacks, or those that it holds. */
export function getBooksForSelection(
  change: Change,
  books: readonly BookRecord[],
  folder: FolderRecord | undefined,
): readonly BookRecord[] {
  if (change === 'ADD_FOLDER') return books;
  // Without a folder the set is empty: adding then offers all books and deleting offers none.
  const held = new Set(folder?.BookIds);
  // One comparison serves both directions. With books 1, 2, 3 and a folder holding 2, deleting
  // keeps 2 (true === true) and adding keeps 1 and 3 (false === false).
  return books.filter(({ Id }) => held.has(Id) === (change === 'DELETE_BOOKS_FROM_FOLDER'));
}

/**
 * A kind left out here is a type error, while the titles and styles keep their literal types.
 */
export const folderButtonProps = {
  ADD_FOLDER: { title: 'folderAddButton', style: 'GREEN' },
  ADD_BOOKS_TO_FOLDER: { title: 'folderAddBooksButton', style: 'GREEN' },
  DELETE_BOOKS_FROM_FOLDER: { title: 'folderRemoveBooksButton', style: 'RED' },
} as const satisfies Record<Change, { readonly title: TextKey; readonly style: ButtonStyle }>;

/** What is done with the picked books. */
export function getFolderBooksActions(
  { actionType, payload }: Request,
  bookIds: readonly number[],
  folderName = '',
): readonly Dispatchable[] {
  // Here the payload is the new folder's name; in the other cases it tells the request which
  // folder to change.
  if (actionType === 'ADD_FOLDER') return [addFolder(payload, bookIds)];
  const change = actionType === 'ADD_BOOKS_TO_FOLDER' ? addBooksToFolder : deleteBooksFromFolder;
  // The name goes first, so it is set before the request can report anything.
  return [setFolderNameInNotification(folderName), change(payload, bookIds)];
}

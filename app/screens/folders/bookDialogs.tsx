/*
 * Puts selected books into folders, in two dialogs with a common frame. SetBookFolders works on
 * one book: taps gather folders in the store as selectedFolderUids, and the menu confirms them.
 * AddBooksToFolder works on all selected books, and the tap on a folder already finishes it. Both
 * rely on selectedBookIds having been filled before they open.
 */
import './picking.css';
import { useMemo, type ReactNode } from 'react';
import type { FunctionAction } from '../../core/tools';
import { hideModal, openAddFolder } from '../../dialogs/actions';
import {
  foldersAddFoldersToSelected,
  foldersAddFolderToSelected,
  foldersRemoveFolderFromSelected,
  setFolderNameInNotification,
} from '../../folders/creators';
import { getSelectedBooksLabel } from '../../folders/labels';
import { addBooksToFolder, setBookFolders } from '../../folders/requests';
import type { FolderRecord } from '../../folders/types';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog } from '../../frame/dialogData';
import { findBook } from '../../library/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { getAddBookToFoldersMenuSection } from '../library/menus';
import { useSelectMenu, useStillOffered } from '../menu/useSelectMenu';
import { SelectFolder, SelectFolders } from './rows';

interface FoldersDialogProps {
  readonly closeTitle: string;
  readonly children: ReactNode; // the folders
}

/** How many books are about to move, the way to a new folder for them, and the folders that there are. */
function FoldersDialog({ closeTitle, children }: FoldersDialogProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // Selects only the number, so exchanging one selected book for another does not redraw the
  // frame.
  const count = useAppSelector(({ folders }) => folders.selectedBookIds.length);
  return (
    <Dialog title={texts.folderAddBookHeadline} closeTitle={closeTitle} isShelf>
      <div className="pick-head">
        <Label padding="NONE" markup>
          {getSelectedBooksLabel(count, texts)}
        </Label>
        <Button
          type="LINK"
          style="BLUE"
          icon="fas fa-plus"
          title={texts.folderAddNewButton}
          onClick={() => dispatch(openAddFolder())}
        />
      </div>
      <div className="pick-folders">{children}</div>
    </Dialog>
  );
}

/** The book is to lie in the chosen folders alone. */
const confirm: FunctionAction = (dispatch, getState) => {
  // Read at the moment of the tap and taken apart before the dialog is hidden, so the ids below
  // stay as they were, whatever hiding does to the selection.
  const { folders, selectedBookIds, selectedFolderUids: uids } = getState().folders;
  // Only the first selected book is meant here, and for an empty selection it is undefined.
  const [bookId] = selectedBookIds;
  if (bookId === undefined || !uids.length) return; // the dialog has gone since the tap
  dispatch(hideModal());
  dispatch(setBookFolders(bookId, uids));
  // A name is passed on only for a single folder: with two uids this is false. It is undefined if
  // the one folder is no longer in the list, and then no name is set either.
  const only = uids.length === 1 && folders.find(({ Uid }) => Uid === uids[0]);
  if (only) dispatch(setFolderNameInNotification(only.Name));
};

/** All folders of one book. */
export function SetBookFolders() {
  // The check stands in a component of its own, so the hooks of FoldersOfBook, which fill the
  // menu, run only while the book is there. If it disappears from the library, the dialog closes
  // itself.
  const isBookGone = useAppSelector(({ folders, library }) => !findBook(library, folders.selectedBookIds[0]));
  return isBookGone ? <CloseDialog /> : <FoldersOfBook />;
}

function FoldersOfBook() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const folders = useAppSelector((state) => state.folders.folders);
  const selectedUids = useAppSelector((state) => state.folders.selectedFolderUids);
  // Serves as the payload for selecting all and as the list of what is offered. The memo keeps
  // both the same until the folders change.
  const all = useMemo(() => ({ uids: folders.map(({ Uid }) => Uid) }), [folders]);
  // The folders can change while the dialog is open, so the picks are held against the uids that
  // exist now.
  useStillOffered(selectedUids, all.uids, foldersAddFoldersToSelected);
  useSelectMenu({
    isOfBooks: false,
    selectedCount: selectedUids.length,
    totalCount: folders.length,
    selectAll: 'FOLDERS_ADD_FOLDERS_TO_SELECTED',
    all,
    unselectAll: 'FOLDERS_RESET_SELECTED_FOLDERS',
    // The action is dispatched as it is, for confirm takes what it needs from the store. The menu
    // is also told whether no folder is picked yet.
    getSections: () => getAddBookToFoldersMenuSection(() => dispatch(confirm), !selectedUids.length, texts),
  });
  return (
    <FoldersDialog closeTitle={texts.folderAddBookClose}>
      {folders.map((folder) => (
        <SelectFolders
          key={folder.Uid}
          folder={folder}
          selected={selectedUids.includes(folder.Uid)}
          onSelect={() => dispatch(foldersAddFolderToSelected(folder.Uid))}
          onUnSelect={() => dispatch(foldersRemoveFolderFromSelected(folder.Uid))}
        />
      ))}
    </FoldersDialog>
  );
}

/** One folder for all books that were selected before. */
export function AddBooksToFolder() {
  const dispatch = useAppDispatch();
  const { folderAddBooksClose } = useTranslations();
  const folders = useAppSelector((state) => state.folders.folders);
  // The ids come from the latest render, so the function below still has them after hideModal.
  const bookIds = useAppSelector((state) => state.folders.selectedBookIds);

  // There is nothing to confirm, so the tap hides the dialog itself. The folder's name is set
  // before the request is dispatched and is thus in the store by the time the request begins.
  function add({ Uid, Name }: FolderRecord) {
    dispatch(hideModal());
    dispatch(setFolderNameInNotification(Name));
    dispatch(addBooksToFolder(Uid, bookIds));
  }
  return (
    <FoldersDialog closeTitle={folderAddBooksClose}>
      {folders.map((folder) => (
        <SelectFolder key={folder.Uid} folder={folder} onSelect={() => add(folder)} />
      ))}
    </FoldersDialog>
  );
}

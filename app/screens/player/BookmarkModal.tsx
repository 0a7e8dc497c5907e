/*
 * Shows the dialog in which the playing place is marked and the marked places are listed, played,
 * deleted or exported. The dialog data brings the book and its bookmarks; the chosen tab and the
 * Uids deleted here are local state, while the selected bookmark lives in the store. The list
 * finds that selection again by Uid and enables its buttons from it. As the store outlasts the
 * dialog, the selection is cleared when the dialog closes, when a bookmark is played or deleted,
 * and when the tab for a new one is opened.
 */
import './BookmarkModal.css';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'react-redux';
import {
  addBookmark,
  clearCurrentBookmark,
  deleteBookmark,
  setCurrentBookmark,
} from '../../bookmarks/creators';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import { Dialog } from '../../frame/Dialog';
import { useDialogData } from '../../frame/dialogData';
import { libraryDeleteBookFiles } from '../../library/creators';
import { playerCommandStartFromBookmark } from '../../playback/creators';
import { shareBookmarks } from '../../sharing/actions';
import { Button } from '../../ui/Button';
import { Control } from '../../ui/Form';
import { Label } from '../../ui/Label';
import { TextArea } from '../../ui/TextArea';
import { walkWithArrows } from '../../ui/fields';
import { TabButton } from '../../ui/tabs';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { textAreaSize } from '../../ui/types';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import { BookmarkListItem } from './BookmarkListItem';

type Data = ModalData<'MODAL_PLAYER_BOOKMARK'>;

/** Marks the place that is playing, and shows the places that are marked. */
export function BookmarkModal() {
  const data = useDialogData('MODAL_PLAYER_BOOKMARK');
  // The inner component is mounted only while there is data, so its hooks can rely on a book, and
  // its tab, note and deletions start afresh at each opening.
  return data && <Bookmarks {...data} />;
}

function Bookmarks({ book, bookmarks, onlyList }: Data) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // With onlyList the dialog starts on the list and has no tabs, so nothing can switch it to
  // adding.
  const [isAdding, setIsAdding] = useState(!onlyList);
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  // Deleted bookmarks are taken out here, so a row goes at once without waiting for new dialog
  // data: with Uids a, b, c and b deleted, a and c are left and the title counts 2.
  const listed = bookmarks.filter(({ Uid }) => !deleted.includes(Uid));

  // the tracks were kept for their names
  useEffect(() => () => void dispatch(libraryDeleteBookFiles(book.Id)), [dispatch, book.Id]);

  // An empty list gets no number, not "(0)".
  const count = listed.length ? ` (${listed.length})` : '';
  const listTitle = `${texts.playerBookmarkHeadlineList}${count}`;
  const tabs = (
    <span className="bookmark-tabs">
      <TabButton
        label={texts.playerBookmarkHeadlineNew}
        className={isAdding ? 'active' : undefined}
        onClick={() => {
          setIsAdding(true);
          // Without this the old selection would still be there on coming back to the list, with
          // play and delete enabled for it.
          dispatch(clearCurrentBookmark());
        }}
      />
      <TabButton
        label={listTitle}
        className={isAdding ? undefined : 'active'}
        onClick={() => setIsAdding(false)}
      />
    </span>
  );
  return (
    <Dialog
      title={onlyList ? listTitle : tabs}
      closeTitle={texts.playerBookmarkClose}
      onClose={() => {
        dispatch(clearCurrentBookmark());
        dispatch(hideModal());
      }}
    >
      {!onlyList && <NewBookmark isShown={isAdding} />}
      {!isAdding && (
        <BookmarkList book={book} bookmarks={listed} onDelete={(uid) => setDeleted([...deleted, uid])} />
      )}
    </Dialog>
  );
}

/** Keeps the place at which the dialog was opened, whatever plays meanwhile, and the note behind the list. */
function NewBookmark({ isShown }: { readonly isShown: boolean }) {
  const dispatch = useAppDispatch();
  // The store is read directly and not through a selector, because a subscription would bring in
  // later positions of the player.
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  // The initializer runs at the first render only. The component stays mounted on both tabs, so
  // going to the list and back does not take a new place.
  const [{ bookId, fileId, fileName, position }] = useState(() => {
    const { player, bookmark } = getState();
    // The position has to come after the spread, or the player's own position would replace it. A
    // bookmark position of 83.7 is kept as 83.
    return { ...player, position: Math.floor(bookmark.bookmarkPosition) }; // shown as it is kept
  });
  const [note, setNote] = useState('');
  // Hiding is done here and not by unmounting, which would lose the note and the place. The return
  // has to follow the hooks, as React needs the same hooks at every render.
  if (!isShown) return null;

  function add() {
    // Saves the place taken at opening, not the one that has been reached by now.
    dispatch(addBookmark(bookId, fileId, position, note));
    dispatch(hideModal());
  }
  return (
    <>
      <p className="bookmark-place">
        <b>{secondsToTime(position, true)}</b>
        <span>{fileName}</span>
      </p>
      <Control title={texts.libraryBookmarksNote}>
        <TextArea value={note} size={textAreaSize.TEXT_AREA_SIZE_MEDIUM} onChange={setNote} />
      </Control>
      <Button type="FULL" style="GREEN" icon="fa fa-check" title={texts.playerBookmarkSave} onClick={add} />
    </>
  );
}

interface BookmarkListProps extends Pick<Data, 'book' | 'bookmarks'> {
  readonly onDelete: (uid: string) => void;
}

function BookmarkList({ book, bookmarks, onDelete }: BookmarkListProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const current = useAppSelector(({ bookmark }) => bookmark.currentBookmark);
  // Undefined when nothing is selected or the selected bookmark is not in this list; delete and
  // play are then disabled.
  const selected = bookmarks.find(({ Uid }) => Uid === current?.Uid);
  // Deleting takes two presses: the first sets this and swaps the button for the red one, the
  // second deletes.
  const [isConfirming, setIsConfirming] = useState(false);
  const list = useRef<HTMLDivElement>(null);
  // Deleting the last bookmark leads here on the next render, so this must stay below the hooks.
  if (!bookmarks.length) return <Label padding="NONE">{texts.playerBookmarkNoBookmarks}</Label>;

  function remove(uid: string) {
    // The dialog element takes the focus because it remains even when the last bookmark goes and
    // the list with its buttons is replaced by the label.
    list.current?.closest('dialog')?.focus(); // the button that was pressed goes
    setIsConfirming(false);
    dispatch(deleteBookmark(uid));
    dispatch(clearCurrentBookmark());
    // Tells the parent to leave the row out; the deletion itself has been dispatched above.
    onDelete(uid);
  }
  function play({ BookId, FileId, Position }: (typeof bookmarks)[number]) {
    dispatch(clearCurrentBookmark());
    dispatch(hideModal());
    dispatch(playerCommandStartFromBookmark(book, BookId, FileId, Position));
  }
  return (
    <>
      <div
        ref={list}
        className="bookmark-list"
        role="radiogroup"
        aria-label={texts.playerBookmarkHeadlineList}
        onKeyDown={walkWithArrows}
      >
        {bookmarks.map((bookmark) => (
          <BookmarkListItem
            key={bookmark.Uid}
            bookmark={bookmark}
            book={book}
            isSelected={bookmark === selected}
            onSelect={(uid) => {
              dispatch(setCurrentBookmark(uid));
              // Disarms the red button, since it deletes whatever is selected and would otherwise
              // be armed for a bookmark that was not confirmed.
              setIsConfirming(false);
            }}
          />
        ))}
      </div>
      <div className="dialog-buttons">
        <div className="button-group">
          {isConfirming && selected ? (
            <Button
              type="FULL"
              style="RED"
              icon="fa fa-trash"
              title={texts.playerBookmarkDeleteConfirm}
              extraClass="armed"
              onClick={() => remove(selected.Uid)}
            />
          ) : (
            <Button
              icon="fa fa-trash"
              title={texts.playerBookmarkDelete}
              disabled={!selected}
              onClick={() => setIsConfirming(true)}
            />
          )}
          <Button
            icon="fas fa-file-export"
            title={texts.libraryBookmarksExport}
            onClick={() => {
              setIsConfirming(false);
              // Exports the whole list without the rows deleted here, whichever bookmark is
              // selected.
              dispatch(shareBookmarks(book.Id, bookmarks));
            }}
          />
        </div>
        <Button
          type="FULL"
          style="BLUE"
          icon="fa fa-play"
          title={texts.playerBookmarkPlay}
          disabled={!selected}
          onClick={() => selected && play(selected)}
        />
      </div>
    </>
  );
}

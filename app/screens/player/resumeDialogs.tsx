/*
 * Two modals settle where a book starts to play: one takes a finished book back to its first
 * track, the other chooses between the place in the dialog data and the one held on this phone.
 * Each reads its data by its own modal key, renders nothing without it and closes itself when the
 * library has no such book. Each handler passed in here hides the modal first and dispatches its
 * book commands afterwards.
 */
import { useStore } from 'react-redux';
import { getFileName } from '../../bookmarks/queries';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import {
  libraryDeleteBookFiles,
  librarySetBookListened,
  libraryCommandUpdateFilesListened,
} from '../../library/creators';
import { findBook, getBookPosition } from '../../library/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { joinMarkup } from '../../ui/markup';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { secondsToTime } from '../../words/dates';
import type { TranslationTable } from '../../words/types';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { playerCommandStartBook } from '../../playback/creators';

const FIRST_TRACK = 1;

/** Offers a book that has been heard to its end once more. */
export function PlayFromStartModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const bookId = useDialogData('MODAL_PLAYER_PLAY_FROM_START')?.bookId;
  const book = useAppSelector(({ library }) => findBook(library, bookId));
  // A missing id means that the dialog has no data and draws nothing; an id whose book is not in
  // the library takes the next branch, which closes the modal.
  if (bookId === undefined) return null;
  if (!book) return <CloseDialog />;

  const text = joinMarkup(texts.playerPlayFromStartBook, book.Name ?? '', texts.playerPlayFromStartListened);
  function start(bookId: number) {
    dispatch(hideModal());
    // The listened state is taken back for the book and for its files before playback is asked
    // for, so the start at track 1, position 0 is not dispatched while the book still counts as
    // heard.
    dispatch(librarySetBookListened(bookId, false));
    dispatch(libraryCommandUpdateFilesListened(bookId, false));
    dispatch(playerCommandStartBook(bookId, FIRST_TRACK, 0));
  }
  return (
    <Dialog title={texts.playerPlayFromStartHeadline} closeTitle={texts.playerPlayFromStartClose}>
      <Label markup padding="NONE">
        {text}
      </Label>
      <Button
        type="FULL"
        style="BLUE"
        icon="fas fa-play-circle"
        title={texts.playerPlayFromStartPlay}
        onClick={() => start(bookId)}
      />
    </Dialog>
  );
}

/** A name that is missing leaves out its words. */
function placeText(texts: TranslationTable, device = '', track = '', position: number): string {
  // With a device and a track all three parts appear. With neither, the first part uses the
  // wording without a device and the second is an empty string, which adds nothing to the joined
  // text; the position is told in both cases.
  return [
    device ? joinMarkup(texts.playerContinueDevice, device) : texts.playerContinueWithoutDevice,
    track && joinMarkup(texts.playerContinueFile, track),
    joinMarkup(texts.playerContinueTime, secondsToTime(position), texts.playerContinueResume),
  ].join('');
}

/** Offers the place where another device has stopped; closing it goes on from this phone's own. */
export function PlayerContinueModal() {
  const dispatch = useAppDispatch();
  // The store itself is taken here, so that playOwn reads library and history at the moment it is
  // called and the modal need not follow their changes.
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const data = useDialogData('MODAL_PLAYER_CONTINUE');
  // The hooks have to run on every render, so they stand before the early returns and must cope
  // with missing data themselves.
  const track = useAppSelector(({ library }) => data && getFileName(data.bookId, data.fileId, library));
  const isThere = useAppSelector(({ library }) => Boolean(findBook(library, data?.bookId)));
  if (!data) return null;
  if (!isThere) return <CloseDialog />;

  const { bookId, fileId, position, device } = data;
  // The parameters hide the outer fileId and position, so the same function serves the offered
  // place and the phone's own. A null file id closes the modal and starts nothing.
  function playFrom(fileId: number | null, position: number) {
    dispatch(hideModal());
    if (fileId !== null) dispatch(playerCommandStartBook(bookId, fileId, position));
  }
  function playOwn() {
    const { library, history } = getState();
    const own = getBookPosition(bookId, library, history);
    playFrom(own.fileId, own.position);
  }
  // Going back differs from closing: it starts no playback and dispatches libraryDeleteBookFiles
  // for the book.
  function leave() {
    dispatch(hideModal());
    dispatch(libraryDeleteBookFiles(bookId));
  }
  return (
    <Dialog
      title={texts.playerContinueHeadline}
      closeTitle={texts.playerContinueClose}
      onClose={playOwn}
      onBack={leave}
    >
      <Label markup padding="NONE">
        {placeText(texts, device, track, position)}
      </Label>
      <Button
        type="FULL"
        style="BLUE"
        icon="fas fa-play-circle"
        title={texts.playerContinuePlay}
        onClick={() => playFrom(fileId, position)}
      />
    </Dialog>
  );
}

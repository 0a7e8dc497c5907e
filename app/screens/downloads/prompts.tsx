/*
 * Asks before tracks are fetched or deleted. Each exported modal takes its data from useDialogData
 * under its own name, shows nothing while there is none, and otherwise hands texts and one button
 * to the shared Prompt. The work is done through the store or through a callback that came with
 * the data, and hideModal closes the dialog. Nothing is kept here between renders.
 */
import type { ReactNode } from 'react';
import { getFileName } from '../../bookmarks/queries';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import { Dialog } from '../../frame/Dialog';
import { libraryDeleteBookFiles, libraryCommandDeleteBook } from '../../library/creators';
import { getNameByCount } from '../../library/queries';
import { Button, type ButtonProps } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { joinMarkup } from '../../ui/markup';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { useDialogData } from '../../frame/dialogData';
import { playerCommandStartFromDownload } from '../../playback/creators';

interface PromptProps {
  readonly title: string;
  readonly closeTitle: string;
  readonly onClose?: () => void; // by whatever means but the button
  readonly question: string; // markup
  readonly button: ReactNode;
}

/**
 * The same onClose goes to the close control and to the way back, so both leave the dialog with
 * the same effect. The question is drawn as markup, which is why the callers build it with
 * joinMarkup instead of plain concatenation.
 */
const Prompt = ({ title, closeTitle, onClose, question, button }: PromptProps) => (
  <Dialog title={title} closeTitle={closeTitle} onClose={onClose} onBack={onClose}>
    <Label markup padding="NONE">
      {question}
    </Label>
    {button}
  </Dialog>
);

/**
 * The narrowed props leave out the type, so a caller cannot replace FULL through the spread.
 */
const ConfirmButton = (props: Pick<ButtonProps, 'style' | 'icon' | 'title' | 'onClick'>) => (
  <Button type="FULL" {...props} />
);

/** Offers to fetch the track that was to be played, and to play it as soon as it is there. */
export function DownloadFileModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const data = useDialogData('MODAL_DOWNLOAD_FILE');
  // Hooks must run in every render, so this one stands before the early return and has to cope
  // with absent data itself: it then gives undefined and looks nothing up.
  const track = useAppSelector(({ library }) => data && getFileName(data.bookId, data.fileId, library));
  if (!data) return null;

  const { bookId, fileId, position } = data;
  // the player ignores every request while this dialog is open; the tracks stay in memory while it names the book
  function start() {
    // The request to play has to follow the hiding, or it would fall into the time in which it is
    // ignored. The ids and the position were taken out of the data at render, so they outlast the
    // dialog.
    dispatch(hideModal());
    dispatch(playerCommandStartFromDownload(bookId, fileId, position));
  }
  // Runs for each way out but the button. Here too the dialog goes first: as long as it names the
  // book, the tracks are kept, and a request to drop them would come too early.
  function close() {
    dispatch(hideModal());
    dispatch(libraryDeleteBookFiles(bookId));
  }
  return (
    <Prompt
      title={texts.playerDownloadHeadline}
      closeTitle={texts.playerDownloadClose}
      onClose={close}
      question={joinMarkup(texts.playerDownloadFile, track ?? '', texts.playerDownloadDownload)}
      button={
        <ConfirmButton
          style="GREEN"
          icon="fas fa-cloud-download"
          title={texts.playerDownloadStart}
          onClick={start}
        />
      }
    />
  );
}

interface DeletionProps {
  readonly data: ModalData<'MODAL_BOOK_FILE_DELETE'> | undefined;
  /**
   * With libraryDeleteFile the heading is texts.libraryDeleteFileHeading; Close, DetailStart,
   * DetailEnd and Confirm are added in the same way. A further name needs all five texts.
   */
  readonly name: 'libraryDeleteFile' | 'libraryDeleteFiles'; // how the names of its texts begin
  readonly style: ButtonProps['style'];
  readonly icon: string;
}

/**
 * Knows nothing of what is deleted: that lies in the onChange of the data. It is typed by the data
 * of the single track, so the data of the other dialog must fit that shape as well.
 */
function Deletion({ data, name, style, icon }: DeletionProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  if (!data) return null;
  const { fileName, onChange } = data;
  // The callback runs while the dialog is still open and the hiding follows, the other way round
  // than in the other two prompts.
  function confirm() {
    onChange();
    dispatch(hideModal());
  }
  return (
    <Prompt
      title={texts[`${name}Heading`]}
      closeTitle={texts[`${name}Close`]}
      question={joinMarkup(texts[`${name}DetailStart`], fileName, texts[`${name}DetailEnd`])}
      button={<ConfirmButton style={style} icon={icon} title={texts[`${name}Confirm`]} onClick={confirm} />}
    />
  );
}

/**
 * The hook is called while the props are put together, once in each render and under no condition,
 * as hooks require.
 */
export const BookFileDeleteModal = () => (
  <Deletion
    data={useDialogData('MODAL_BOOK_FILE_DELETE')}
    name="libraryDeleteFile"
    style="RED"
    icon="fas fa-trash"
  />
);

export const BookFileDeleteUpToModal = () => (
  <Deletion
    data={useDialogData('MODAL_BOOK_FILE_DELETE_UP_TO')}
    name="libraryDeleteFiles"
    style="DARK-RED"
    icon="fas fa-trash-alt"
  />
);

/** Offers to free the space of a book that has just been archived. */
export function DeleteFilesArchivedModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const data = useDialogData('MODAL_DELETE_FILES_ARCHIVED');
  if (!data) return null;

  const { bookId, bookName, filesCount } = data;
  // The word for the tracks depends on their number. Where none is found, the question ends after
  // the number.
  const ofTracks = getNameByCount(filesCount, texts, 'libraryArchivedDeleteDetailEnd') ?? '';
  function confirm() {
    dispatch(hideModal());
    dispatch(libraryCommandDeleteBook(bookId));
  }
  // joinMarkup is given three parts at a time, so the five parts of the sentence take two calls:
  // start, book name and middle, then an empty start, the number and the word for it.
  return (
    <Prompt
      title={texts.libraryArchivedDeleteHeadline}
      closeTitle={texts.libraryArchivedDeleteClose}
      question={
        joinMarkup(
          texts.libraryArchivedDeleteDetailStart,
          bookName,
          texts.libraryArchivedDeleteDetailMiddle,
        ) + joinMarkup('', filesCount, ofTracks)
      }
      button={
        <ConfirmButton
          style="RED"
          icon="fas fa-trash-alt"
          title={texts.libraryArchivedDeleteConfirm}
          onClick={confirm}
        />
      }
    />
  );
}

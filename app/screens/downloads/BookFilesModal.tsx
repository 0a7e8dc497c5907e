/*
 * Shows the tracks of one book in a full-screen dialog. The dialog's data says which book is meant
 * and whether the list is only to be read; the outer component finds the book and chooses between
 * closing, waiting and showing the list. The list joins the tracks with the state of the player
 * and the downloader, and keeps for itself just which track is selected. Both ways out, closing
 * and going back, run the same function.
 */
import './BookFilesModal.css';
import { useEffect, useRef, useState } from 'react';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { useBackButton } from '../../frame/hooks';
import { libraryDeleteBookFiles } from '../../library/creators';
import { findBook } from '../../library/queries';
import type { BookRecord } from '../../library/types';
import type { CatalogBookRecord, FileRecord } from '../../server/types';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { BookFile, TrackButtons } from './BookFile';

/** The tracks of a book: what is here, what is playing, and what can be done with each. */
export function BookFilesModal() {
  const dispatch = useAppDispatch();
  const data = useDialogData('MODAL_OPEN_FILES');
  // A read-only list takes its book from the catalog's selection, without comparing it with
  // `bookId`; otherwise the library is searched by that id.
  const book: BookRecord | Partial<CatalogBookRecord> | undefined = useAppSelector(({ catalog, library }) =>
    data?.readOnly ? catalog.selectedBook : findBook(library, data?.bookId),
  );
  if (!data) return null;

  // Takes the data as a parameter because TypeScript doesn't carry the null check above into a
  // function declaration.
  function close({ bookId, readOnly }: ModalData<'MODAL_OPEN_FILES'>) {
    dispatch(hideModal()); // first: the tracks stay in memory while the dialog names their book
    if (!readOnly) dispatch(libraryDeleteBookFiles(bookId));
  }
  const onClose = () => close(data);
  // Without a book there is nothing to name or list, so the dialog is closed; a book whose tracks
  // are absent or empty keeps it open but draws nothing.
  if (!book?.Id) return <CloseDialog />;
  if (!book.Files?.length) return <NoTracks onBack={onClose} />;
  return <Tracks {...data} name={book.Name ?? ''} files={book.Files} onClose={onClose} />;
}

function NoTracks({ onBack }: { readonly onBack: () => void }) {
  // Keeps the back button working while there is no dialog on the screen to handle it.
  useBackButton(onBack, true);
  return null;
}

interface TracksProps extends ModalData<'MODAL_OPEN_FILES'> {
  readonly name: string;
  readonly files: readonly FileRecord[];
  readonly onClose: () => void;
}

function Tracks({ bookId, scrollToFile, readOnly = false, name, files, onClose }: TracksProps) {
  const { bookFilesClose } = useTranslations();
  const playing = useAppSelector(({ player }) => player.playing);
  // Null when the player holds another book. Track ids are numbers, so no row then matches, even
  // if the other book had a track with the same id.
  const playerFile = useAppSelector(({ player }) => (player.bookId === bookId ? player.fileId : null));
  const loadingFile = useAppSelector(({ downloader }) =>
    downloader.downloading && downloader.bookId === bookId ? downloader.fileId : null,
  );
  // Tapping another row moves the selection; tapping the selected one again leaves it as it is.
  const [selectedFile, setSelectedFile] = useState<number | null>(null);

  const marked = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Runs on opening and whenever the player moves to another track. The ref is attached only if
    // `scrollToFile` is set, so otherwise `marked.current` is null and nothing scrolls. As this
    // component mounts with its tracks already there, the row exists by the first run.
    if (playerFile !== null) marked.current?.scrollIntoView({ block: 'center' });
  }, [playerFile]);

  return (
    <Dialog
      title={name}
      closeTitle={bookFilesClose}
      onClose={onClose}
      onBack={onClose}
      isBackEverywhere
      isFullScreen
    >
      <div className="tracks">
        {files.map((file) => {
          const { Id } = file;
          const isPlaying = playing && Id === playerFile;
          return (
            <BookFile
              key={Id}
              ref={scrollToFile && Id === playerFile ? marked : null}
              file={file}
              playing={isPlaying}
              downloading={Id === loadingFile}
              onSelect={readOnly ? undefined : () => setSelectedFile(Id)}
            >
              {Id === selectedFile && <TrackButtons bookId={bookId} file={file} playing={isPlaying} />}
            </BookFile>
          );
        })}
      </div>
    </Dialog>
  );
}

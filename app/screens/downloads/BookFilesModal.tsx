import './BookFilesModal.css';
import { useEffect, useRef, useState } from 'react';
import type { CatalogBookRecord } from '../../catalog/types';
import { ANDROID } from '../../config/types';
import { hideModal } from '../../dialogs/actions';
import type { ModalData } from '../../dialogs/types';
import { downloaderCommandStartBook } from '../../downloads/actions';
import { Dialog } from '../../frame/Dialog';
import { useBackButton } from '../../frame/hooks';
import {
  libraryCommandDeleteFile,
  libraryCommandDeleteFileUpTo,
  libraryDeleteBookFiles,
} from '../../library/actions';
import { findBook } from '../../library/queries';
import type { BookRecord, FileRecord } from '../../library/types';
import { playerCommandStartBook } from '../../playback/actions';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { BookFile } from '../library/BookFile';
import { useDialogData } from '../player/dialogData';

/** The tracks of a book: what is here, what is playing, and what can be done with each. */
export function BookFilesModal() {
  const dispatch = useAppDispatch();
  const data = useDialogData('MODAL_OPEN_FILES');
  const book: BookRecord | CatalogBookRecord | undefined = useAppSelector(({ catalog, library }) =>
    data?.readOnly ? catalog.selectedBook : findBook(library, data?.bookId),
  );
  if (!data) return null;

  function close({ bookId, readOnly }: ModalData<'MODAL_OPEN_FILES'>) {
    dispatch(hideModal()); // first: the tracks stay in memory while the dialog names their book
    if (!readOnly) dispatch(libraryDeleteBookFiles(bookId));
  }
  const onClose = () => close(data);
  if (!book?.Files?.length) return <NoTracks onBack={onClose} />;
  return <Tracks {...data} name={book.Name ?? ''} files={book.Files} onClose={onClose} />;
}

function NoTracks({ onBack }: { readonly onBack: () => void }) {
  useBackButton(onBack, true);
  return null;
}

interface TracksProps extends ModalData<'MODAL_OPEN_FILES'> {
  readonly name: string;
  readonly files: readonly FileRecord[];
  readonly onClose: () => void;
}

function Tracks({ bookId, scrollToFile, readOnly = false, name, files, onClose }: TracksProps) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isAndroid = useAppSelector(({ settings }) => settings.app?.operatingSystem === ANDROID);
  const kidsModeActive = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  const playing = useAppSelector(({ player }) => player.playing);
  const playerFile = useAppSelector(({ player }) => (player.bookId === bookId ? player.fileId : null));
  const loadingFile = useAppSelector(({ downloader }) =>
    downloader.downloading && downloader.bookId === bookId ? downloader.fileId : null,
  );
  const [selectedFile, setSelectedFile] = useState<{ readonly id?: number; readonly name?: string }>({});

  const marked = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (playerFile !== null) marked.current?.scrollIntoView({ block: 'center' });
  }, [playerFile]);

  function play(fileId: number) {
    dispatch(hideModal());
    dispatch(playerCommandStartBook(bookId, fileId, 0));
  }
  return (
    <Dialog
      title={name}
      closeTitle={texts.bookFilesClose}
      onClose={onClose}
      onBack={onClose}
      isBackEverywhere
      isFullScreen
    >
      <div className="tracks">
        {files.map((file) => (
          <BookFile
            key={file.Id}
            ref={scrollToFile && file.Id === playerFile ? marked : null}
            file={file}
            bookId={bookId}
            isAndroid={isAndroid}
            playing={playing && file.Id === playerFile}
            downloading={file.Id === loadingFile}
            selected={file.Id === selectedFile.id}
            selectedFile={selectedFile}
            readOnly={readOnly}
            kidsModeActive={kidsModeActive}
            onSelect={(id, name) => setSelectedFile({ id, name })}
            onPlay={() => play(file.Id)}
            onDownload={() => dispatch(downloaderCommandStartBook(bookId, file.Id, false))}
            onDelete={(bookId, fileId) => dispatch(libraryCommandDeleteFile(bookId, fileId))}
            onDeleteUpTo={(bookId, fileId) => dispatch(libraryCommandDeleteFileUpTo(bookId, fileId))}
          />
        ))}
      </div>
    </Dialog>
  );
}

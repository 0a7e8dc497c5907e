/*
 * Draws one track of a book as a row and, below the selected one, the buttons for what can be done
 * with it. The list that uses the row decides what is selected: it passes the buttons in as
 * children, and their presence marks the row as selected. State flows in through props, while the
 * buttons act by dispatching commands to the player, the downloader or the library. Deletions pass
 * through a dialog first.
 */
import './BookFile.css';
import type { ReactNode, Ref } from 'react';
import { ANDROID } from '../../core/edition';
import { hideModal } from '../../dialogs/actions';
import { downloaderCommandStartBook } from '../../downloads/actions';
import type { FileRecord } from '../../server/types';
import { Button } from '../../ui/Button';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { bytesToMegaBytes, secondsToTime } from '../../words/dates';
import { libraryCommandDeleteFile, libraryCommandDeleteFileUpTo } from '../../library/creators';
import { playerCommandStartBook } from '../../playback/creators';
import { deleteBookFile, deleteBookFileUpTo } from '../../dialogs/creators';

interface TrackProps {
  readonly file: FileRecord;
  readonly playing: boolean;
}

/** What can be done with the selected track. */
export function TrackButtons({ bookId, file, playing }: TrackProps & { readonly bookId: number }) {
  const { Id, Name = '', Downloaded } = file;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const kidsModeActive = useAppSelector(({ kidsMode }) => kidsMode.isActive);
  // A track that is playing can't be started again, and one that isn't downloaded can't be played
  // from here.
  const canPlay = Downloaded && !playing;
  // In kids mode starting is the one action left, so without it there is nothing to draw. The
  // check has to stay below the hooks, which React needs in the same order on each render.
  if (kidsModeActive && !canPlay) return null;

  // Closes the list of tracks before the player is told to start with this one.
  function play() {
    dispatch(hideModal());
    dispatch(playerCommandStartBook(bookId, Id, 0));
  }
  // Neither this nor the next function deletes on the tap itself: both are handed to the creator
  // of a dialog, together with the track's name.
  const remove = () => dispatch(libraryCommandDeleteFile(bookId, Id));
  const removeUpTo = () => dispatch(libraryCommandDeleteFileUpTo(bookId, Id));
  return (
    <div className="track-buttons">
      {canPlay && (
        <Button
          type="FULL"
          style="GREEN"
          icon="fas fa-play"
          title={texts.bookFilesStartListening}
          onClick={play}
        />
      )}
      {!kidsModeActive && !Downloaded && (
        <Button
          icon="fas fa-cloud-download"
          title={texts.bookFilesStartDownload}
          onClick={() => dispatch(downloaderCommandStartBook(bookId, Id, false))}
        />
      )}
      {!kidsModeActive && Downloaded && (
        <>
          <Button
            icon="fas fa-trash"
            title={texts.bookFilesDeleteFile}
            onClick={() => dispatch(deleteBookFile(Name, remove))}
          />
          <Button
            icon="fas fa-trash-alt"
            title={texts.bookFilesDeleteToThisFile}
            onClick={() => dispatch(deleteBookFileUpTo(Name, removeUpTo))}
          />
        </>
      )}
    </div>
  );
}

interface TrackStateProps {
  readonly file: FileRecord;
  readonly downloading: boolean;
}

/** Where the track is, or that it is on its way. */
function TrackState({ file, downloading }: TrackStateProps) {
  const isAndroid = useAppSelector(({ settings }) => settings.app?.operatingSystem === ANDROID);
  // The order of the checks matters: a track in transfer isn't downloaded yet, so testing
  // `Downloaded` first would show the cloud instead of the spinner. The card is asked about only
  // once the track is known to be there.
  if (downloading) return <Icon icon="fas fa-circle-notch" animation="spin" />;
  if (!file.Downloaded) return <Icon icon="fas fa-cloud-download" />;
  if (file.IsOnSdCard) return <Icon icon="fas fa-sd-card" />;
  return <Icon icon={isAndroid ? 'fas fa-mobile-screen' : 'fas fa-mobile-screen-button'} />;
}

export interface BookFileProps extends TrackProps, TrackStateProps {
  readonly onSelect?: () => void; // without it the row only informs
  readonly children?: ReactNode; // below the selected track
  readonly ref?: Ref<HTMLDivElement>;
}

/** One track in the list of a book's tracks. */
export function BookFile({ file, playing, downloading, onSelect, children, ref }: BookFileProps) {
  // Shared by both forms of the row. Without `onSelect` the icons for place and playback are left
  // out, and size, length and name remain.
  const content = (
    <>
      <span className="track-facts">
        {onSelect && <TrackState file={file} downloading={downloading} />}
        <span>{bytesToMegaBytes(file.Size)} MB</span>
        <span className="track-length">{secondsToTime(file.Length, true)}</span>
      </span>
      <span className="track-name">
        {onSelect && playing && <Icon icon="fas fa-play-circle" />}
        {file.Name}
      </span>
    </>
  );
  const rowClass = classNames('track-row', file.Listened && 'text-secondary');
  // The children stand beside the row's button, not inside it, because HTML allows no button
  // within a button. `Boolean(children)` turns the `false` of an unmet condition into an
  // unselected row; an element counts as selected even if it renders nothing, as the track buttons
  // may in kids mode.
  return (
    <div ref={ref} className={classNames('track', Boolean(children) && 'selected')}>
      {onSelect ? (
        <button type="button" className={rowClass} aria-expanded={Boolean(children)} onClick={onSelect}>
          {content}
        </button>
      ) : (
        <div className={rowClass}>{content}</div>
      )}
      {children}
    </div>
  );
}

/*
 * Draws one row of a book's track list, and below the selected row the buttons for that track. The
 * row keeps no state: what is playing, downloading or selected comes from the list, and clicks go
 * back through callbacks. Deleting takes a detour through a dialog action that is given the
 * callback to run. A read-only row is not clickable, and in kids mode playing is the only thing
 * offered.
 */
import './BookFile.css';
import type { Ref } from 'react';
import { deleteBookFile, deleteBookFileUpTo } from '../../dialogs/actions';
import type { FileRecord } from '../../library/types';
import { Button } from '../../ui/Button';
import { classNames } from '../../ui/helpers';
import { Icon } from '../../ui/icons/Icon';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { bytesToMegaBytes, secondsToTime } from '../../words/dates';

export interface BookFileProps {
  readonly file: FileRecord;
  readonly bookId: number;
  readonly isAndroid: boolean;
  readonly playing: boolean;
  readonly downloading: boolean;
  readonly selected: boolean;
  /**
   * Either field may be missing; TrackButtons then falls back to the row's own id and a blank
   * name.
   */
  readonly selectedFile: { readonly id?: number; readonly name?: string };
  readonly readOnly: boolean; // the row only informs
  readonly kidsModeActive: boolean;
  readonly onSelect: (id: number, name?: string) => void;
  readonly onPlay: () => void;
  readonly onDownload: () => void;
  readonly onDelete: (bookId: number, fileId: number) => void;
  readonly onDeleteUpTo: (bookId: number, fileId: number) => void;
  /**
   * Passed on to the outer div, which gives the list access to the row's element.
   */
  readonly ref?: Ref<HTMLDivElement>;
}

/** Where the track is, or that it is on its way. */
function TrackState({ file, downloading, isAndroid }: BookFileProps) {
  // The order of the checks matters: a running download wins over whatever is stored, and the
  // place of storage is asked only for a track that is downloaded.
  if (downloading) return <Icon icon="fas fa-circle-notch" animation="spin" />;
  if (!file.Downloaded) return <Icon icon="fas fa-cloud-download" />;
  if (file.IsOnSdCard) return <Icon icon="fas fa-sd-card" />;
  return <Icon icon={isAndroid ? 'fas fa-mobile-screen' : 'fas fa-mobile-screen-button'} />;
}

function TrackButtons(props: BookFileProps) {
  const { file, bookId, playing, selectedFile, kidsModeActive, onPlay, onDownload } = props;
  const { onDelete, onDeleteUpTo } = props;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  // A track that is already playing gets no play button, and one that is not downloaded gets the
  // download button instead, outside kids mode.
  const canPlay = Boolean(file.Downloaded) && !playing;
  // The defaults apply to undefined only. On a row with Id 7 and an empty selectedFile, the delete
  // callbacks get 7; with an id of 9 in selectedFile they get 9.
  const { id = file.Id, name = '' } = selectedFile;
  // In kids mode a track that is playing or not downloaded has no button left, so the surrounding
  // box is dropped too.
  if (kidsModeActive && !canPlay) return null;
  return (
    <div className="track-buttons">
      {canPlay && (
        <Button
          type="FULL"
          style="GREEN"
          icon="fas fa-play"
          title={texts.bookFilesStartListening}
          onClick={onPlay}
        />
      )}
      {!kidsModeActive && !file.Downloaded && (
        <Button icon="fas fa-cloud-download" title={texts.bookFilesStartDownload} onClick={onDownload} />
      )}
      {!kidsModeActive && file.Downloaded && (
        <>
          <Button
            icon="fas fa-trash"
            title={texts.bookFilesDeleteFile}
            onClick={() => dispatch(deleteBookFile(name, () => onDelete(bookId, id)))}
          />
          <Button
            icon="fas fa-trash-alt"
            title={texts.bookFilesDeleteToThisFile}
            onClick={() => dispatch(deleteBookFileUpTo(name, () => onDeleteUpTo(bookId, id)))}
          />
        </>
      )}
    </div>
  );
}

/** One track in the list of a book's tracks. The selected one offers what can be done with it. */
export function BookFile(props: BookFileProps) {
  const { file, playing, selected, readOnly, onSelect, ref } = props;
  // Built once, as the same content goes into either a div or a button below. A read-only row
  // leaves out the storage and playing icons.
  const content = (
    <>
      <span className="track-facts">
        {!readOnly && <TrackState {...props} />}
        <span>{bytesToMegaBytes(file.Size)} MB</span>
        <span className="track-length">{secondsToTime(file.Length, true)}</span>
      </span>
      <span className="track-name">
        {!readOnly && playing && <Icon icon="fas fa-play-circle" />}
        {file.Name}
      </span>
    </>
  );
  // readOnly wins over selected: such a row gets neither the highlight nor the buttons, even when
  // it is the selected one. Otherwise aria-expanded tells screen readers whether the track's
  // buttons are open below.
  return (
    <div ref={ref} className={classNames('track', selected && !readOnly && 'selected')}>
      {readOnly ? (
        <div className={classNames('track-row', file.Listened && 'text-secondary')}>{content}</div>
      ) : (
        <button
          type="button"
          className={classNames('track-row', file.Listened && 'text-secondary')}
          aria-expanded={selected}
          onClick={() => onSelect(file.Id, file.Name)}
        >
          {content}
        </button>
      )}
      {selected && !readOnly && <TrackButtons {...props} />}
    </div>
  );
}

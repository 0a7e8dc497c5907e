/*
 * Two list rows for a folder, one a toggle for picking several and one with a single add button,
 * are drawn around the same name and book count. Neither keeps state: the owner passes the folder
 * in and reacts to the callbacks. A row without a folder draws nothing.
 */
import { getFolderBooksCountLabel } from '../../folders/labels';
import type { FolderRecord } from '../../folders/types';
import { Button } from '../../ui/Button';
import { useTranslations } from '../../ui/useTranslations';
import { PickMark } from '../library/SelectBook';

function FolderWords({ Name, BookIds }: FolderRecord) {
  const texts = useTranslations();
  return (
    <span>
      <span className="folder-name lc-1">{Name}</span>
      <small>{getFolderBooksCountLabel(BookIds, texts)}</small>
    </span>
  );
}

export interface SelectFoldersProps {
  readonly folder?: FolderRecord;
  /**
   * Decides which callback a click runs, as well as the mark and the label. A click only reports;
   * the row changes when this prop does.
   */
  readonly selected: boolean;
  readonly onSelect: () => void;
  readonly onUnSelect: () => void;
}

/** A folder in a list to pick several from. */
export function SelectFolders({ folder, selected, onSelect, onUnSelect }: SelectFoldersProps) {
  // The hook has to run before the early return, so that a folder that comes or goes does not
  // change the order of hooks.
  const { selectFolder, unselectFolder } = useTranslations();
  if (!folder) return null;
  // The label replaces the inner text for screen readers, so it has to carry the folder name
  // itself.
  return (
    <button
      type="button"
      className="pick-folder"
      aria-label={`${selected ? unselectFolder : selectFolder} ${folder.Name}`}
      aria-pressed={selected}
      onClick={selected ? onUnSelect : onSelect}
    >
      <FolderWords {...folder} />
      <PickMark selected={selected} />
    </button>
  );
}

export interface SelectFolderProps {
  readonly folder?: FolderRecord;
  readonly onSelect: () => void;
}

/** A folder in a list to pick one from. */
export function SelectFolder({ folder, onSelect }: SelectFolderProps) {
  const { folderAddBookToFolderButton } = useTranslations();
  if (!folder) return null;
  // A div, not a button as above, because HTML allows no button inside another. Only the icon
  // reacts to a tap.
  return (
    <div className="pick-folder">
      <FolderWords {...folder} />
      <Button
        type="ICON"
        icon="fal fa-circle-plus"
        title={`${folderAddBookToFolderButton} ${folder.Name}`}
        onClick={onSelect}
      />
    </div>
  );
}

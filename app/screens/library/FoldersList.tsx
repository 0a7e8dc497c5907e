import './FoldersList.css';
import { setDisplayedFolderUid } from '../../folders/actions';
import { getFolderBooksCountLabelWithFiltered } from '../../folders/labels';
import type { FolderRecord } from '../../folders/types';
import { ContainerButton } from '../../ui/buttons';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector, useOpener } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { minutesToDays, minutesToHours, minutesToMinutes } from '../../words/dates';
import type { TranslationTable } from '../../words/types';

/** "1d 12h 34m"; nothing for a length that is not known. */
function getFolderLength(minutes: number, texts: TranslationTable): string {
  const parts = [
    [minutesToDays(minutes), texts.timeDays],
    [minutesToHours(minutes, true), texts.timeHours],
    [minutesToMinutes(minutes), texts.timeMinutesShort],
  ] as const;
  return parts
    .filter(([count]) => count)
    .map(([count, unit]) => `${count}${unit}`)
    .join(' ');
}

/** One folder: its name, how many books it holds and how long they are. */
export function FoldersListItem({ folder }: { readonly folder?: FolderRecord }) {
  const dispatch = useAppDispatch();
  const open = useOpener();
  const translations = useTranslations();
  const filterType = useAppSelector(({ folders }) => folders.filter.current?.type);
  if (!folder) return null;
  const { Uid, Name, BookIds, FilteredBookIds, Length = 0 } = folder;
  return (
    <ContainerButton
      className="folder"
      label={`${translations.foldersListOpenFolderDetail} ${Name}`}
      onClick={() => open(() => dispatch(setDisplayedFolderUid(Uid)))}
    >
      <span className="folder-name">{Name}</span>
      <span className="folder-detail">
        <span>
          {getFolderBooksCountLabelWithFiltered(BookIds, FilteredBookIds, translations, filterType)}
        </span>
        <span>{getFolderLength(Length, translations)}</span>
      </span>
    </ContainerButton>
  );
}

export function FoldersList() {
  const { folderNoFoldersTitle, folderNoFoldersDetail } = useTranslations();
  const folders = useAppSelector((state) => state.folders.folders);
  if (!folders.length)
    return (
      <div className="library-note">
        <Label type="LARGER">{folderNoFoldersTitle}</Label>
        <Label>{folderNoFoldersDetail}</Label>
      </div>
    );
  return (
    <ul className="folders">
      {folders.map((folder) => (
        <li key={folder.Uid}>
          <FoldersListItem folder={folder} />
        </li>
      ))}
    </ul>
  );
}

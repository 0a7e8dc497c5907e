import type { FolderRecord, FoldersState } from './types';

const sortingName = ({ Name }: FolderRecord) => (Name ?? '').replace(/^[^A-Za-z0-9]+/, '');

/** Folders stand by name, from the first plain letter or digit on. */
export function getFoldersSortingFunction(one: FolderRecord, other: FolderRecord): -1 | 0 | 1 {
  const [name, otherName] = [sortingName(one), sortingName(other)];
  return name < otherName ? -1 : name > otherName ? 1 : 0;
}

/** The folder whose page is open. */
export const getDisplayedFolder = ({
  folders: { folders, displayedFolderUid },
}: {
  readonly folders: FoldersState;
}): FolderRecord | undefined => folders.find(({ Uid }) => Uid === displayedFolderUid);

import type { FolderRecord } from './types';

type Folders = readonly FolderRecord[];

export const changeFolder = (folders: Folders, uid: string, change: (folder: FolderRecord) => FolderRecord) =>
  folders.map((folder) => (folder.Uid === uid ? change(folder) : folder));

export type List<T> = readonly T[] | null | undefined; // the store may leave an empty one out

/** Adds what the list does not hold yet. */
export const withNew = <T>(list: List<T>, added: List<T>): readonly T[] => [
  ...new Set([...(list ?? []), ...(added ?? [])]),
];
export const without = <T>(list: List<T>, removed: List<T>): readonly T[] => {
  const gone = new Set(removed);
  return (list ?? []).filter((entry) => !gone.has(entry));
};

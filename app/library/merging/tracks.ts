/*
 * Matches the tracks told by the store with those the phone holds, by Id. mergeFiles first
 * compares both lists place by place and hands back the held array itself if nothing differs.
 * Otherwise it drops withdrawn tracks, lays told fields over held ones, adds new tracks and sorts
 * by Id. Withdrawn tracks that were downloaded are listed apart under the book's id.
 */
import { isWhole } from '../../core/reading';
import type { FileRecord } from '../../server/types';
import { addSizeAndLengthToFiles } from '../books/lengths';
import type { RemovedFilesRecord } from '../types';

/** Whether the store says nothing new about what the phone knows. */
export function areServerValuesSame<T extends object>(known: T, told: Partial<T>): boolean {
  // Fields that are not told don't count as a difference; an object or array told afresh does,
  // since === compares references.
  for (const field in told) if (known[field] !== told[field]) return false;
  return true;
}

export interface MergedFiles {
  readonly files: readonly FileRecord[];
  readonly sameFiles: boolean;
  readonly removedBookFiles: readonly RemovedFilesRecord[];
}

/** The store says which tracks there are and what they are like, the phone what of them it holds. */
export function mergeFiles(
  files: readonly FileRecord[] = [],
  told: readonly FileRecord[] = [],
  bookId: number,
): MergedFiles {
  // A track without RunningLength rules this shortcut out, so its list still passes through
  // addSizeAndLengthToFiles.
  const isAsTold =
    files.length === told.length &&
    files.every((file, index) => file.RunningLength !== undefined && areServerValuesSame(file, told[index]!));
  if (isAsTold) return { files, sameFiles: true, removedBookFiles: [] };

  const listed = new Map(told.map((file) => [file.Id, file]));
  const known = new Set(files.map(({ Id }) => Id));
  // A track missing from told is kept as it is unless isWhole(told) holds.
  const isWithdrawn = ({ Id }: FileRecord) => !listed.has(Id) && isWhole(told);
  const kept = files.filter((file) => !isWithdrawn(file));
  const added = told.filter(({ Id }) => !known.has(Id));
  const sameFiles =
    kept.length === files.length &&
    !added.length &&
    files.every((file) => areServerValuesSame(file, listed.get(file.Id) ?? {}));

  const merged = kept.map((file) => {
    const now = listed.get(file.Id);
    if (!now) return file;
    const isAsDownloaded = file.Size === now.Size && file.Length === now.Length;
    return { ...file, ...now, Downloaded: Boolean(file.Downloaded) && isAsDownloaded };
  });
  const downloadedFiles = files
    .filter((file) => file.Downloaded && isWithdrawn(file))
    .map(({ Id }) => ({ id: Id }));
  return {
    files: addSizeAndLengthToFiles([...merged, ...added].sort((one, other) => one.Id - other.Id)),
    sameFiles,
    removedBookFiles: downloadedFiles.length ? [{ bookId, downloadedFiles }] : [],
  };
}

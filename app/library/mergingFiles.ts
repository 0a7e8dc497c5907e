/*
 * Merges the told tracks of a book into the held ones by Id and reports downloaded tracks that are
 * no longer told. An unchanged list comes back as the same array if its running lengths are known;
 * otherwise a new one is built, sorted by Id. Nothing passed in is changed.
 */
import { addSizeAndLengthToFiles } from './lengths';
import type { FileRecord, RemovedFilesRecord } from './types';

/** Whether the store says nothing new about what the phone knows. */
export const areServerValuesSame = <T extends object>(known: T, told: Partial<T>): boolean =>
  Object.entries(told).every(([field, value]) => known[field as keyof T] === value);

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
  const listed = new Map(told.map((file) => [file.Id, file]));
  const known = new Set(files.map(({ Id }) => Id));
  // Being told decides alone: an empty or absent told list drops every held track.
  const kept = files.filter(({ Id }) => listed.has(Id));
  const added = told.filter(({ Id }) => !known.has(Id));
  // The length check comes first, so listed.get finds each file by the time fields are compared.
  const sameFiles =
    kept.length === files.length &&
    !added.length &&
    files.every((file) => areServerValuesSame(file, listed.get(file.Id)!));
  // sameFiles can be true and the list still be rebuilt, when a RunningLength is missing.
  if (sameFiles && files.every(({ RunningLength }) => RunningLength !== undefined))
    return { files, sameFiles, removedBookFiles: [] };

  const merged = kept.map((file) => {
    const now = listed.get(file.Id)!;
    // A track whose size or length changed stays in the list but loses its Downloaded mark.
    const isAsDownloaded = file.Size === now.Size && file.Length === now.Length;
    return { ...file, ...now, Downloaded: Boolean(file.Downloaded) && isAsDownloaded };
  });
  const downloadedFiles = files
    .filter(({ Id, Downloaded }) => Downloaded && !listed.has(Id))
    .map(({ Id }) => ({ id: Id }));
  return {
    files: addSizeAndLengthToFiles([...merged, ...added].sort((one, other) => one.Id - other.Id)),
    sameFiles,
    removedBookFiles: downloadedFiles.length ? [{ bookId, downloadedFiles }] : [],
  };
}

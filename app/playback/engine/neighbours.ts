import type { BookRecord } from '../../library/types';
import type { FileRecord } from '../../server/types';

// Tracks stand in the order of their ids. The one in question may have been withdrawn by the store.

export const getTrackBefore = (
  book: BookRecord | undefined,
  fileId: number | null,
): FileRecord | undefined => (fileId === null ? undefined : book?.Files?.findLast(({ Id }) => Id < fileId));

export const getTrackAfter = (book: BookRecord | undefined, fileId: number | null): FileRecord | undefined =>
  fileId === null ? undefined : book?.Files?.find(({ Id }) => Id > fileId);

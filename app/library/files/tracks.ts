import { FileErrorCode, type StoredFile, type StoredFolder } from '../../../phone';
import type { StoreAccess, Tools } from '../../core/tools';
import type { FileRecord } from '../../server/types';
import type { StorageRecord } from '../../settings/types';
import {
  librarySetFileState,
  libraryUpdateBookDownloadedInfo,
  libraryUpdateBookDownloadRanges,
} from '../creators';

export interface FoundTrack {
  readonly file: StoredFile;
  readonly isOnCard: boolean;
}

/** Whether a file of so many bytes can be the track's sound. */
export const isWholeSound = ({ Size }: FileRecord, bytes: number): boolean => !Size || bytes === Size;

/** What the phone holds of a track has changed, and with it what it holds of the book. */
export function setOnPhone(
  { dispatch }: Pick<StoreAccess, 'dispatch'>,
  bookId: number,
  fileId: number,
  change: Partial<FileRecord>,
): void {
  dispatch(librarySetFileState(bookId, fileId, change));
  dispatch(libraryUpdateBookDownloadedInfo(bookId));
  dispatch(libraryUpdateBookDownloadRanges(bookId));
}

export const notOnPhone = { Downloaded: false, LocalPath: null } satisfies Partial<FileRecord>;

const isMissing = (error: unknown) => (error as { code?: unknown } | null)?.code === FileErrorCode.NOT_FOUND;

async function findIn(folder: StoredFolder, bookId: number, fileId: number): Promise<StoredFile | null> {
  try {
    return await (await folder.folder(String(bookId))).file(`${fileId}.mp3`);
  } catch (error) {
    if (isMissing(error)) return null;
    throw error;
  }
}

/** Below the storage a track lies in the folder of its book. */
const storageOf = (address: string) => address.split('/').slice(0, -2).join('/');

async function findOnCard(address: string, { phone: { files } }: Pick<Tools, 'phone'>) {
  try {
    const item = await files.resolve(address);
    return item.isFolder ? null : item;
  } catch (error) {
    if (!isMissing(error)) throw error;
    await files.resolve(storageOf(address)); // a card that was taken out may still hold the track
    return null;
  }
}

/** The sound of a track, in the app's own storage or on a card; null only when it is certain that there is none. */
export async function findTrack(
  bookId: number,
  { Id, Downloaded, IsOnSdCard, LocalPath }: FileRecord,
  root: StoredFolder,
  storages: readonly StorageRecord[],
  tools: Pick<Tools, 'phone' | 'disk'>,
): Promise<FoundTrack | null> {
  if (Downloaded && IsOnSdCard && LocalPath) {
    const file = await findOnCard(LocalPath, tools);
    return file && { file, isOnCard: true };
  }
  const file = await findIn(root, bookId, Id);
  if (file) return { file, isOnCard: false };
  for (const { path } of Downloaded ? [] : storages) {
    const card = path ? await tools.disk.getStorageRootDirectory(path).catch(() => null) : null;
    const onCard = card && (await findIn(card, bookId, Id));
    if (onCard) return { file: onCard, isOnCard: true };
  }
  return null;
}

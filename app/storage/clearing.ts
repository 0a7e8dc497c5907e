import { FileErrorCode, type StoredFile, type StoredFolder } from '../../phone';
import { BOOKMARK_EXPORTS, IMAGES } from '../core/disk';
import { damagedCopy } from '../core/fileNames';
import { removed } from '../core/removed';
import type { Tools } from '../core/tools';
import type { DownloadedFileRef } from '../library/types';

type Disk = Pick<Tools, 'disk'>;
type Entry = StoredFile | StoredFolder;

/** What lies in a folder of the app's own storage; a folder that was never needed is as good as empty. */
async function listFolderEntries(folderName: string, { disk }: Disk): Promise<readonly Entry[]> {
  const root = await disk.getLocalRootDirectory();
  try {
    return await (await root.folder(folderName)).list();
  } catch (error) {
    if ((error as { code?: unknown }).code === FileErrorCode.NOT_FOUND) return [];
    throw error;
  }
}

async function listOrSay(folderName: string, what: string, tools: Disk): Promise<readonly Entry[]> {
  try {
    return await listFolderEntries(folderName, tools);
  } catch (error) {
    console.log(`FAILED TO LIST ${what} ENTRIES`);
    throw error;
  }
}

/** Side by side: one after the other, a large library would keep the listener waiting. */
const removeAll = (entries: readonly Entry[], what: (name: string) => string) =>
  Promise.all(entries.map((entry) => removed(what(entry.name), entry.remove())));

export async function removeImages(tools: Disk): Promise<void> {
  await removeAll(await listOrSay(IMAGES, 'IMAGE', tools), (name) => `IMAGE ${name}`);
}

export async function removeBookmarkFiles(tools: Disk): Promise<void> {
  await removeAll(await listOrSay(BOOKMARK_EXPORTS, 'BOOKMARKS', tools), (name) => `FILE ${name}`);
}

/** The copies kept of files that could not be understood. */
export async function removeDamagedCopies({ disk, saving }: Pick<Tools, 'disk' | 'saving'>): Promise<void> {
  const ending = damagedCopy('');
  for (const { name, isFolder } of await disk.listEntries())
    if (!isFolder && name.endsWith(ending)) await removed(`COPY ${name}`, saving.remove(name));
}

/** Deletes the given tracks of a book, or all that its folder holds. What it gives tells whether a track is gone. */
export async function removeBookFiles(
  bookId: number,
  files: readonly DownloadedFileRef[],
  tools: Disk,
): Promise<(file: DownloadedFileRef) => boolean> {
  const unknown = () => false;
  if (!Number.isSafeInteger(bookId)) return unknown; // only whole numbers become names of files
  const folder = String(bookId);
  const ids = files.map(({ id }) => id);
  const found = await listOrSay(folder, 'BOOK FOLDER', tools).catch(() => undefined);
  if (!found) return unknown;
  const entries = found.filter(({ name }) => !ids.length || ids.includes(Number(name.replace(/\.mp3$/, ''))));
  const areGone = await removeAll(entries, (name) => `BOOK FILE ${name} FROM BOOK ${folder}`);
  const left = entries.filter((_, index) => !areGone[index]).map(({ name }) => Number.parseInt(name, 10));
  return ({ id }) => !left.includes(id); // one that was not there either: else it would wait for good
}

/** True when the book's cover is gone or was never there. */
export async function removeBookImage(bookId: number, tools: Disk): Promise<boolean> {
  const image = `${bookId}.jpg`;
  const entries = await listOrSay(IMAGES, 'IMAGE', tools);
  return (
    !entries.some(({ name }) => name === image) || removed(`IMAGE ${image}`, tools.disk.removeImage(image))
  );
}

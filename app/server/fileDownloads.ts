import type { Phone, StoredFolder, Transfer } from '../../phone';
import { IMAGES } from '../core/disk';
import { getEntryLocalPath } from '../core/paths';
import type { RootState } from '../core/state';
import { appSettings } from '../settings/queries';
import type { SettingsState } from '../settings/types';
import { getHeaders } from './headers';

const getFileUrl = (settings: SettingsState, bookId: number, fileId: number): string =>
  `${appSettings({ settings }).apiEndpoint}/File/${fileId}?bookId=${bookId}`;

/**
 * Fetches one track into its book's folder and answers with its local path. The caller can abort the transfer;
 * `isKept` is asked once so many bytes have arrived: any page may have answered in the store's place.
 */
export async function downloadFile(
  rootDirectory: StoredFolder,
  bookId: number,
  fileId: number,
  { settings, user }: Pick<RootState, 'settings' | 'user'>,
  fileTransfer: Transfer,
  isKept: (bytes: number) => boolean,
  { device }: Phone,
): Promise<string> {
  const folder = await rootDirectory.folder(String(bookId), true);
  const target = await folder.file(`${fileId}.mp3`, true);
  const { 'x-ksv-version': _version, ...headers } = getHeaders({ settings, user, loginNeeded: true }, device);
  const file = await fileTransfer.start(
    getFileUrl(settings, bookId, fileId),
    getEntryLocalPath(settings, target),
    headers,
  );
  const { size } = await file.open();
  if (!isKept(size)) {
    await file.remove().catch(() => {});
    throw new Error(`Download not kept: ${size} bytes have arrived.`);
  }
  return getEntryLocalPath(settings, file);
}

const PAGE = 200_000; // bytes: web pages are smaller, and a large picture read as text would hold up the app

/** Fetches a cover; its host is told nothing of the listener. */
export async function downloadImage(
  name: string,
  imageUrl: string,
  settings: SettingsState,
  { files, downloads }: Phone,
): Promise<string> {
  const folder = await (await files.openRoot()).folder(IMAGES, true);
  const target = await folder.file(name, true);
  const file = await downloads.create().start(imageUrl, getEntryLocalPath(settings, target));
  const content = await file.open();
  // any page may have answered in the host's place; whatever its type is called, only a picture has zero bytes
  if (content.size < PAGE && !(await content.text()).includes('\0')) {
    await file.remove().catch(() => {});
    throw new Error('Cover not kept: it is no picture.');
  }
  return getEntryLocalPath(settings, file);
}

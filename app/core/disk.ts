import { FileErrorCode, type Phone, type SavedText, type StoredFile, type StoredFolder } from '../../phone';
import { secretFiles } from './fileNames';
import type { ErrorReport } from './reports';

export const IMAGES = 'Images';
export const BOOKMARK_EXPORTS = 'Bookmarks';

/** Why a file could not be loaded; only `missing` means that there never was one. */
export type LoadFailure = 'missing' | 'unreadable' | 'damaged';

export class LoadError extends Error {
  constructor(
    message: string,
    readonly why: LoadFailure,
    readonly text = '', // of a damaged file
  ) {
    super(message);
  }
}

const codeOf = (error: unknown): unknown => (error as { code?: unknown } | null)?.code;

/** The files of the app's own folder and of the storage places. Each call answers once, later. */
export interface Disk {
  saveJson(name: string, json: SavedText): Promise<void>;
  loadJson(name: string): Promise<unknown>;
  loadTextFile(name: string): Promise<string>;
  remove(name: string): Promise<true>;
  listEntries(): Promise<readonly (StoredFile | StoredFolder)[]>;
  getPersistenStorageFilePath(): Promise<string>;
  getLocalRootDirectory(): Promise<StoredFolder>;
  getStorageRootDirectory(storagePath: string): Promise<StoredFolder>;
  removeImage(name: string): Promise<true>;
  removeFileInFolder(folderName: string, fileName: string): Promise<true>;
  saveBookmarkFile(name: string, text: string): Promise<StoredFile>;
}

export function createDisk(phone: Phone, report: (report: ErrorReport) => void): Disk {
  const { files } = phone;

  async function find(name: string): Promise<StoredFile> {
    let root: StoredFolder;
    try {
      root = await files.openRoot();
    } catch {
      throw new LoadError(`Failed to request file system while loading ${name}`, 'unreadable');
    }
    return root.file(name);
  }

  async function open(file: StoredFile, name: string) {
    try {
      return await file.open();
    } catch {
      throw new LoadError(`Failed to access file on file entry: ${name}`, 'unreadable');
    }
  }

  async function loadJson(name: string): Promise<unknown> {
    let file: StoredFile;
    try {
      file = await find(name);
    } catch (error) {
      if (error instanceof LoadError) throw error;
      if (codeOf(error) === FileErrorCode.NOT_FOUND) {
        console.warn(`File not found (${name}).`);
        throw new LoadError(`File not found (${name}).`, 'missing');
      }
      const message = `Failed to get file entry for ${name}. Code: ${codeOf(error) ?? 'Unknown'}`;
      console.error(message);
      throw new LoadError(message, 'unreadable');
    }
    const content = await open(file, name);
    let text: string;
    try {
      text = await content.text();
    } catch (error) {
      const message =
        codeOf(error) === FileErrorCode.ABORTED ? `Read file aborted: ${name}` : `Read file error: ${name}`;
      console.warn(message);
      const noText = `FileReader result was not a string for ${name}. Type: object`;
      console.error(noText);
      report({
        exceptionString: noText,
        exceptionJson: JSON.stringify({ message: noText, resultType: 'object' }),
        cause: '',
      });
      throw new LoadError(message, 'unreadable');
    }
    try {
      return JSON.parse(text);
    } catch (error) {
      const message = `Read json file parse error: ${name}`;
      console.warn(message);
      // the parser's message quotes the text, so a secret file is reported by its name alone
      const secret = secretFiles.includes(name);
      // an empty file is what a kill has left of its first write
      if (text)
        report({
          exceptionString: message,
          exceptionJson: JSON.stringify({ message, json: secret ? '' : text }),
          cause: secret ? '' : (error as Error).message,
        });
      throw new LoadError(message, 'damaged', text);
    }
  }

  async function loadTextFile(name: string): Promise<string> {
    let file: StoredFile;
    try {
      file = await find(name);
    } catch (error) {
      if (error instanceof LoadError) throw error;
      if (codeOf(error) === FileErrorCode.NOT_FOUND) {
        console.log(`Log file not found: ${name}. Returning empty string.`);
        return '';
      }
      throw new LoadError(`Failed to get file entry for ${name}: ${codeOf(error)}`, 'unreadable');
    }
    const content = await open(file, name);
    try {
      return await content.text();
    } catch (error) {
      const aborted = codeOf(error) === FileErrorCode.ABORTED;
      throw new LoadError(`Read text file ${aborted ? 'aborted' : 'error'}: ${name}`, 'unreadable');
    }
  }

  /** A file made for a write that failed would count as a damaged one at the next start. */
  async function removeEmpty(file: StoredFile): Promise<void> {
    if (!(await file.open()).size) await file.remove();
  }

  async function removeFileInFolder(folderName: string, fileName: string): Promise<true> {
    const folder = await (await files.openRoot()).folder(folderName);
    await (await folder.file(fileName)).remove();
    return true;
  }

  return {
    async saveJson(name, json) {
      const file = await (await files.openRoot()).file(name, true);
      try {
        await file.write(json);
      } catch (error) {
        await removeEmpty(file).catch(() => {});
        throw error;
      }
    },
    loadJson,
    loadTextFile,
    async remove(name) {
      await (await (await files.openRoot()).file(name)).remove();
      return true;
    },
    async listEntries() {
      return (await files.openRoot()).list();
    },
    async getPersistenStorageFilePath() {
      try {
        return (await files.resolve(files.dataDirectory)).address;
      } catch {
        return '';
      }
    },
    getLocalRootDirectory: () => files.openRoot(),
    async getStorageRootDirectory(storagePath) {
      const entry = await files.resolve(`file://${storagePath}`);
      if (!entry.isFolder) throw new Error(`No folder: ${storagePath}`);
      return entry;
    },
    removeImage: (name) => removeFileInFolder(IMAGES, name),
    removeFileInFolder,
    async saveBookmarkFile(name, text) {
      const folder = await (await files.openRoot()).folder(BOOKMARK_EXPORTS, true);
      const file = await folder.file(name, true);
      try {
        await file.write(text);
      } catch (error) {
        console.log(`Failed file write: ${error}`);
        throw error;
      }
      return file;
    },
  };
}

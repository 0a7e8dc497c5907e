import type { Kind, Storage } from '../common/files';
import { addressOf, APP_ROOT, fileError, scratchName, type Path } from '../common/names';
import { FileErrorCode, type FileError } from '../index';
import { createFolders } from './folders';

/** The private file system but for what writes. */
export interface WebStorage extends Omit<Storage, 'write'> {
  handle(file: Path): Promise<FileSystemFileHandle>;
  /** Deletes what a killed run was just writing. Nothing may be written meanwhile. */
  clean(): Promise<void>;
}

const codes: Readonly<Record<string, number>> = {
  NotFoundError: FileErrorCode.NOT_FOUND,
  TypeError: FileErrorCode.BAD_NAME,
  AbortError: FileErrorCode.ABORTED,
  TypeMismatchError: FileErrorCode.WRONG_KIND,
  InvalidModificationError: FileErrorCode.NOT_ALLOWED,
  NoModificationAllowedError: FileErrorCode.NOT_ALLOWED,
  NotAllowedError: FileErrorCode.NOT_ALLOWED,
  QuotaExceededError: FileErrorCode.NO_SPACE,
  SecurityError: FileErrorCode.NO_STORAGE,
  InvalidStateError: FileErrorCode.NO_STORAGE,
};

export function asFileError(error: unknown, what: string): FileError {
  if (error instanceof Error && !(error instanceof DOMException) && 'code' in error)
    return error as FileError;
  const { name, message } = error as Error;
  return fileError(codes[name] ?? FileErrorCode.NOT_READABLE, `${what} (${message})`);
}

const READS = 100; // a file is read again when it was replaced under the reader's hands

/** The browser's private file system, with one top folder for each root. */
export function createWebStorage(cards: number): WebStorage {
  const { folder, handle, find, forget } = createFolders(cards);

  async function list(path: Path) {
    const entries: { name: string; kind: Kind }[] = [];
    for await (const { name, kind } of (await folder(path)).values())
      if (!scratchName.test(name)) entries.push({ name, kind: kind === 'file' ? 'file' : 'folder' });
    return entries;
  }

  async function read(path: Path, opened: File): Promise<string> {
    let reason: unknown;
    for (let tries = 0; tries < READS; tries += 1) {
      try {
        return await (tries ? await (await handle(path)).getFile() : opened).text();
      } catch (error) {
        reason = error;
      }
    }
    throw fileError(FileErrorCode.NOT_READABLE, `${addressOf(path)} (${reason})`);
  }

  /** All folders at once: one after the other, a large library would hold up the start. */
  async function clean(within: FileSystemDirectoryHandle) {
    const work: Promise<void>[] = [];
    for await (const entry of within.values()) {
      if (entry.kind === 'directory') work.push(clean(entry as FileSystemDirectoryHandle));
      else if (scratchName.test(entry.name)) work.push(within.removeEntry(entry.name));
    }
    await Promise.all(work);
  }

  const named =
    <A extends readonly [Path, ...unknown[]], T>(work: (...args: A) => Promise<T>) =>
    (...args: A): Promise<T> =>
      work(...args).catch((error) => {
        forget();
        throw asFileError(error, addressOf(args[0]));
      });

  return {
    async openRoot() {
      await folder([APP_ROOT]).catch((error) => {
        forget();
        throw fileError(FileErrorCode.NO_STORAGE, String(error));
      });
    },
    handle: named(handle),
    find: named(find),
    list: named(list),
    open: named(async (path) => {
      const file = await (await handle(path)).getFile();
      return { size: file.size, text: () => read(path, file) };
    }),
    remove: named(async (path) => (await folder(path.slice(0, -1))).removeEntry(path.at(-1)!)),
    clean: async () => clean(await navigator.storage.getDirectory()),
  };
}

import type { Kind, Storage } from '../common/files';
import { addressOf, APP_ROOT, fileError, type Path } from '../common/names';
import { FileErrorCode, type FileError } from '../index';
import { createFolders, DRAFTS } from './folders';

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

/** `vague`: the code of a failure that the browser gives no reason for. */
export function asFileError(
  error: unknown,
  what: string,
  vague: number = FileErrorCode.NOT_READABLE,
): FileError {
  if (error instanceof Error && !(error instanceof DOMException) && 'code' in error)
    return error as FileError;
  const { name, message } = error as Error;
  return fileError(codes[name] ?? vague, `${what} (${message})`);
}

/** The browser's private file system, with one top folder for each root. */
export function createWebStorage(cards: number): WebStorage {
  const { folder, handle, find, forget } = createFolders(cards);

  async function list(path: Path) {
    const entries: { name: string; kind: Kind }[] = [];
    for await (const { name, kind } of (await folder(path)).values())
      entries.push({ name, kind: kind === 'file' ? 'file' : 'folder' });
    return entries;
  }

  const named =
    <A extends readonly [Path, ...unknown[]], T>(work: (...args: A) => Promise<T>, vague?: number) =>
    (...args: A): Promise<T> =>
      work(...args).catch((error) => {
        forget();
        throw asFileError(error, addressOf(args[0]), vague);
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
      const unreadable = (error: unknown) => {
        throw fileError(FileErrorCode.NOT_READABLE, `${addressOf(path)} (${error})`);
      };
      return { size: file.size, text: () => file.text().catch(unreadable) };
    }),
    remove: named(
      async (path) => (await folder(path.slice(0, -1))).removeEntry(path.at(-1)!),
      FileErrorCode.NOT_ALLOWED,
    ),
    async clean() {
      const top = await navigator.storage.getDirectory();
      await top.getDirectoryHandle(DRAFTS, { create: true }); // a missing one could not be removed
      await top.removeEntry(DRAFTS, { recursive: true });
    },
  };
}

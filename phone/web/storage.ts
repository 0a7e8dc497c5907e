import type { Kind, Storage } from '../common/files';
import { addressOf, APP_ROOT, fileError, scratchName, type Path } from '../common/names';
import { FileErrorCode, type FileError } from '../index';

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
  const roots = [APP_ROOT, ...Array.from({ length: cards }, (_, card) => `external-${card}`)];

  /** The folders found so far: a handle for each look would cost the page a long pause when they are let go. */
  const folders = new Map<string, Promise<FileSystemDirectoryHandle>>();

  async function findFolder(path: Path): Promise<FileSystemDirectoryHandle> {
    const name = path.at(-1) ?? '';
    if (path.length > 1) return (await folder(path.slice(0, -1))).getDirectoryHandle(name);
    if (!roots.includes(name)) throw fileError(FileErrorCode.NOT_FOUND, addressOf(path, true));
    return (await navigator.storage.getDirectory()).getDirectoryHandle(name, { create: true });
  }

  function folder(path: Path): Promise<FileSystemDirectoryHandle> {
    const address = addressOf(path, true);
    const found = folders.get(address) ?? findFolder(path);
    folders.set(address, found);
    return found;
  }

  const handle = async (file: Path) => (await folder(file.slice(0, -1))).getFileHandle(file.at(-1)!);

  async function find(path: Path, kind: Kind, create: boolean): Promise<Kind> {
    if (path.length === 1) return folder(path).then(() => 'folder');
    const parent = await folder(path.slice(0, -1));
    try {
      if (kind === 'file') await parent.getFileHandle(path.at(-1)!, { create });
      else await parent.getDirectoryHandle(path.at(-1)!, { create });
      return kind;
    } catch (error) {
      if ((error as Error).name !== 'TypeMismatchError') throw error;
      return kind === 'file' ? 'folder' : 'file';
    }
  }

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
        folders.clear(); // one of them may be gone
        throw asFileError(error, addressOf(args[0]));
      });

  return {
    async openRoot() {
      await folder([APP_ROOT]).catch((error) => {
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

import {
  FileErrorCode,
  type Files,
  type StoredContent,
  type StoredFile,
  type StoredFolder,
  type SavedText,
} from '../index';
import { addressOf, APP_ROOT, fileError, inFolder, pathOf, type Path } from './names';

export type Kind = 'file' | 'folder';

/** The bare storage under the files: no order, no check of names. Failures are file errors. */
export interface Storage {
  openRoot(): Promise<void>;
  /** What stands there, whichever was looked for; only `create` makes it when there is nothing. */
  find(path: Path, kind: Kind, create: boolean): Promise<Kind>;
  list(folder: Path): Promise<readonly { readonly name: string; readonly kind: Kind }[]>;
  open(file: Path): Promise<StoredContent>;
  write(file: Path, text: SavedText): Promise<void>;
  remove(path: Path, kind: Kind): Promise<void>;
}

/** A transfer that is on its way into a file. */
export interface Incoming {
  abort(): void;
  readonly ended: Promise<unknown>;
}

export interface StoredFiles {
  readonly files: Files;
  /** A removal of the file ends this transfer first. */
  expect(address: string, transfer: Incoming): void;
  /** Runs the change after those asked for before on the same file. */
  change(address: string, run: () => Promise<void>): Promise<void>;
  /** Counts a change, so that pages show the new content. */
  changed(address: string): void;
  /** How often the file has been changed in this run. */
  version(address: string): number;
}

/** `later` runs what it is given in a task of its own, in the order of the calls. */
export function createStoredFiles(storage: Storage, later: (run: () => void) => void): StoredFiles {
  const turns = new Map<string, Promise<void>>();
  const incoming = new Map<string, Set<Incoming>>();
  const versions = new Map<string, number>();

  const answer = <T>(work: () => Promise<T>) =>
    new Promise<T>((resolve, reject) => later(() => void work().then(resolve, reject)));

  function inTurn<T>(address: string, run: () => Promise<T>): Promise<T> {
    const turn = (turns.get(address) ?? Promise.resolve()).then(run);
    const ended = turn.then(
      () => {},
      () => {},
    );
    turns.set(address, ended);
    void ended.then(() => {
      if (turns.get(address) === ended) turns.delete(address);
    });
    return turn;
  }

  const changed = (address: string) => versions.set(address, (versions.get(address) ?? 0) + 1);

  const change = (address: string, run: () => Promise<void>) =>
    inTurn(address, async () => {
      await run();
      changed(address);
    });

  function fileAt(path: Path): StoredFile {
    const address = addressOf(path);
    const version = () => versions.get(address);

    /** What has been replaced since it was opened is opened again: the browser would fail, or mix old and new. */
    async function open(): Promise<StoredContent> {
      const content = await storage.open(path);
      const opened = version();
      const text = async () => (version() === opened ? content : await storage.open(path)).text();
      return { size: content.size, text: () => answer(() => inTurn(address, text)) };
    }

    return {
      isFolder: false,
      name: path.at(-1)!,
      address,
      nativeAddress: address,
      open: () => answer(() => inTurn(address, open)),
      write: (text) => answer(() => change(address, () => storage.write(path, text))),
      remove: () =>
        answer(async () => {
          const transfers = [...(incoming.get(address) ?? [])];
          for (const transfer of transfers) transfer.abort();
          await inTurn(address, async () => {
            await Promise.allSettled(transfers.map((transfer) => transfer.ended));
            await storage.remove(path, 'file');
          });
        }),
    };
  }

  function folderAt(path: Path): StoredFolder {
    const address = addressOf(path, true);
    return {
      isFolder: true,
      name: path.at(-1)!,
      address,
      nativeAddress: address,
      folder: (name, create = false) =>
        answer(async () => folderAt(await find(inFolder(path, name), 'folder', create))),
      file: (name, create = false) =>
        answer(async () => fileAt(await find(inFolder(path, name), 'file', create))),
      list: () =>
        answer(async () =>
          (await storage.list(path)).map(({ name, kind }) =>
            kind === 'folder' ? folderAt([...path, name]) : fileAt([...path, name]),
          ),
        ),
      remove: () =>
        answer(async () => {
          if (path.length === 1) throw fileError(FileErrorCode.NOT_ALLOWED, address);
          await storage.remove(path, 'folder');
        }),
    };
  }

  async function find(path: Path, kind: Kind, create: boolean): Promise<Path> {
    const found = await storage.find(path, kind, create);
    if (found !== kind) throw fileError(FileErrorCode.WRONG_KIND, addressOf(path));
    return path;
  }

  return {
    files: {
      dataDirectory: addressOf([APP_ROOT], true),
      openRoot: () =>
        answer(async () => {
          await storage.openRoot();
          return folderAt([APP_ROOT]);
        }),
      resolve: (address) =>
        answer(async () => {
          const path = pathOf(address);
          const found = await storage.find(path, address.endsWith('/') ? 'folder' : 'file', false);
          return found === 'folder' ? folderAt(path) : fileAt(path);
        }),
    },
    expect(address, transfer) {
      const transfers = incoming.get(address) ?? new Set();
      incoming.set(address, transfers.add(transfer));
      const ended = () => {
        transfers.delete(transfer);
        if (!transfers.size) incoming.delete(address);
      };
      void transfer.ended.then(ended, ended);
    },
    change,
    changed,
    version: (address) => versions.get(address) ?? 0,
  };
}

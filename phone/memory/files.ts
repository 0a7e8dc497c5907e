import type { TestControls } from '../controls';
import { createStoredFiles, type Kind, type Storage, type StoredFiles } from '../common/files';
import { addressOf, APP_ROOT, fileError, pathOf, type Path } from '../common/names';
import { FileErrorCode } from '../index';
import type { MemoryTime } from './time';

/** What lies on the phone, by address: the bytes of a file, null for a folder. It outlives the phone's runs. */
export type MemoryDisk = Map<string, Uint8Array | null>;

type Step = Parameters<TestControls['files']['fail']>[0];

export interface MemoryFiles extends StoredFiles {
  readonly controls: TestControls['files'];
  readonly disk: MemoryDisk;
  /** The memory cards that are put in: their plain paths, such as "/external-0". */
  insertCards(paths: readonly string[]): void;
  /** Puts the new content into the file's place and counts its bytes. */
  replace(address: string, text: string): void;
  /** Throws when a test wants this step to fail. */
  check(step: Step): void;
}

export function createMemoryFiles(time: MemoryTime, disk: MemoryDisk = new Map()): MemoryFiles {
  let roots = [APP_ROOT];
  const failures = new Map<Step, { code: number; times: number }>();
  const holds = new Set<{ address: string; release: () => void; released: Promise<void> }>();
  const writes: string[] = [];
  const written = new Map<string, number>();

  const missing = (path: Path) => fileError(FileErrorCode.NOT_FOUND, addressOf(path));

  function check(step: Step) {
    const failure = failures.get(step);
    if (!failure) return;
    failure.times -= 1;
    if (failure.times <= 0) failures.delete(step);
    throw fileError(failure.code, step);
  }

  function replace(address: string, text: string) {
    const bytes = new TextEncoder().encode(text);
    disk.set(address, bytes);
    written.set(address, (written.get(address) ?? 0) + bytes.length);
  }

  function kindOf(path: Path): Kind | null {
    if (!roots.includes(path[0]!)) return null;
    if (path.length === 1 || disk.has(addressOf(path, true))) return 'folder';
    return disk.has(addressOf(path)) ? 'file' : null;
  }

  function entriesOf(folder: Path) {
    const start = addressOf(folder, true);
    return [...disk.keys()]
      .filter((address) => address.startsWith(start) && /^[^/]+\/?$/.test(address.slice(start.length)))
      .map((address) => ({
        name: pathOf(address).at(-1)!,
        kind: address.endsWith('/') ? ('folder' as const) : ('file' as const),
      }));
  }

  const storage: Storage = {
    async openRoot() {
      check('openRoot');
    },
    async find(path, kind, create) {
      check('find');
      const found = kindOf(path);
      if (found) return found;
      if (!create || kindOf(path.slice(0, -1)) !== 'folder') throw missing(path);
      disk.set(addressOf(path, kind === 'folder'), kind === 'folder' ? null : new Uint8Array());
      return kind;
    },
    async list(folder) {
      check('list');
      if (kindOf(folder) !== 'folder') throw missing(folder);
      return entriesOf(folder);
    },
    async open(file) {
      check('open');
      const bytes = disk.get(addressOf(file));
      if (!bytes) throw missing(file);
      return {
        size: bytes.length,
        async text() {
          check('read');
          const now = disk.get(addressOf(file));
          if (!now) throw fileError(FileErrorCode.NOT_READABLE, addressOf(file));
          return new TextDecoder().decode(now);
        },
      };
    },
    async write(file, text) {
      check('write');
      const address = addressOf(file);
      if (!disk.has(address)) throw missing(file);
      for (const hold of holds) if (hold.address === address) await hold.released;
      await new Promise<void>((resolve) => time.later(resolve)); // here a kill loses it
      replace(address, [text].flat().join(''));
      writes.push(address);
    },
    async remove(path, kind) {
      check('remove');
      if (kindOf(path) !== kind) throw missing(path);
      if (kind === 'folder' && entriesOf(path).length)
        throw fileError(FileErrorCode.NOT_ALLOWED, addressOf(path, true));
      disk.delete(addressOf(path, kind === 'folder'));
    },
  };

  const stored = createStoredFiles(storage, time.later);

  return {
    ...stored,
    disk,
    check,
    replace,
    insertCards(paths) {
      roots = [APP_ROOT, ...paths.map((path) => pathOf(path)[0]!)];
    },
    controls: {
      put(address, content) {
        const path = pathOf(address);
        for (let length = 2; length < path.length; length += 1)
          disk.set(addressOf(path.slice(0, length), true), null);
        stored.changed(addressOf(path));
        disk.set(addressOf(path), typeof content === 'string' ? new TextEncoder().encode(content) : content);
      },
      text(address) {
        const bytes = disk.get(addressOf(pathOf(address)));
        return bytes ? new TextDecoder().decode(bytes) : null;
      },
      all: () => [...disk.keys()].filter((address) => !address.endsWith('/')).sort(),
      writes,
      written,
      hold(address) {
        let release = () => {};
        const released = new Promise<void>((resolve) => (release = resolve));
        const hold = { address: addressOf(pathOf(address)), release, released };
        holds.add(hold);
        return () => {
          holds.delete(hold);
          release();
        };
      },
      fail(step, code, times = 1) {
        failures.set(step, { code, times });
      },
    },
  };
}

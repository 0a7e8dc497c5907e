import type { Path } from '../common/names';
import { DRAFTS, type Folders } from './folders';

/** What the types of a page leave out. */
interface DraftFile extends FileSystemFileHandle {
  createSyncAccessHandle(): Promise<{
    write(piece: Uint8Array, options: { at: number }): number;
    truncate(length: number): void;
    close(): void;
  }>;
  move(folder: FileSystemDirectoryHandle, name: string): Promise<void>;
}

interface Pen {
  write(piece: Uint8Array<ArrayBuffer>): unknown;
  truncate(length: number): unknown;
  close(): unknown;
}

/** New content on its way: it lies in a file of its own until it is whole and takes its place. */
export interface Draft {
  readonly pen: Pen;
  moveTo(file: Path): Promise<void>;
  remove(): Promise<void>;
}

/** For iPhones before iOS 26, which have no streams into files. */
async function writeAtOnce(file: DraftFile): Promise<Pen> {
  const handle = await file.createSyncAccessHandle();
  let end = 0;
  return {
    write(piece) {
      if (handle.write(piece, { at: end }) !== piece.length) throw new DOMException('', 'QuotaExceededError');
      end += piece.length;
    },
    truncate: (length) => handle.truncate(length),
    close: () => handle.close(),
  };
}

/**
 * No file is written in its own place, and no stream is ever aborted: WebKit would put what was given up into the
 * file's place later on.
 */
export async function createDraft({ folder }: Folders): Promise<Draft> {
  const drafts = await folder([DRAFTS]);
  const name = crypto.randomUUID();
  const file = (await drafts.getFileHandle(name, { create: true })) as DraftFile;
  const pen: Pen = 'createWritable' in file ? await file.createWritable() : await writeAtOnce(file);
  return {
    pen,
    async moveTo(target) {
      await pen.close();
      await file.move(await folder(target.slice(0, -1)), target.at(-1)!);
    },
    async remove() {
      try {
        await pen.truncate(0);
        await pen.close();
      } catch {
        // it had failed before, or is closed
      }
      await drafts.removeEntry(name);
    },
  };
}

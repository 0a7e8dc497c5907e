import type { Kind } from '../common/files';
import { APP_ROOT, type Path } from '../common/names';

/** The folder, beside the roots, of all that is just being written. */
export const DRAFTS = 'drafts';

export type Folders = Pick<ReturnType<typeof createFolders>, 'folder'>;

/** The folders of the browser's private file system, one at the top for each root; failures are the browser's own. */
export function createFolders(cards: number) {
  const roots = [DRAFTS, APP_ROOT, ...Array.from({ length: cards }, (_, card) => `external-${card}`)];
  /** Those found so far: a handle for each look would cost a long pause when they are let go. */
  const found = new Map<string, Promise<FileSystemDirectoryHandle>>();

  async function look(path: Path): Promise<FileSystemDirectoryHandle> {
    const name = path.at(-1) ?? '';
    if (path.length > 1) return (await folder(path.slice(0, -1))).getDirectoryHandle(name);
    if (!roots.includes(name)) throw new DOMException(name, 'NotFoundError');
    return (await navigator.storage.getDirectory()).getDirectoryHandle(name, { create: true });
  }

  function folder(path: Path): Promise<FileSystemDirectoryHandle> {
    const key = path.join('/');
    const known = found.get(key) ?? look(path);
    found.set(key, known);
    return known;
  }

  return {
    folder,
    /** After a failure: one of them may be gone. */
    forget: () => found.clear(),
    handle: async (file: Path) => (await folder(file.slice(0, -1))).getFileHandle(file.at(-1)!),
    /** What stands there, whichever was looked for. */
    async find(path: Path, kind: Kind, create: boolean): Promise<Kind> {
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
    },
  };
}

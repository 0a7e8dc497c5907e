import type { StoredContent, StoredFile, StoredFolder } from '../../phone';
import type { MemoryPhone } from '../../phone/controls';

/** One step of the phone's storage and what it is about; `text` is there for a write. */
export interface StorageStep {
  readonly step: 'openRoot' | 'resolve' | 'folder' | 'file' | 'list' | 'open' | 'read' | 'write' | 'remove';
  readonly name: string;
  readonly text?: string;
}

/** The same phone; `before` hears of each step of its storage and makes it fail, or never end, by its promise. */
export function withStorageSteps(
  phone: MemoryPhone,
  before: (step: StorageStep) => Promise<unknown> | void,
): MemoryPhone {
  const { files } = phone;

  async function take<T>(step: StorageStep, work: () => Promise<T>): Promise<T> {
    await before(step);
    return work();
  }

  const contentOf = (content: StoredContent, name: string): StoredContent => ({
    size: content.size,
    text: () => take({ step: 'read', name }, () => content.text()),
  });
  const fileOf = (file: StoredFile): StoredFile => {
    const { name } = file;
    return {
      ...file,
      open: () => take({ step: 'open', name }, async () => contentOf(await file.open(), name)),
      write: (text) => take({ step: 'write', name, text: [text].flat().join('') }, () => file.write(text)),
      remove: () => take({ step: 'remove', name }, () => file.remove()),
    };
  };
  const folderOf = (folder: StoredFolder): StoredFolder => ({
    ...folder,
    folder: (name, create) =>
      take({ step: 'folder', name }, async () => folderOf(await folder.folder(name, create))),
    file: (name, create) => take({ step: 'file', name }, async () => fileOf(await folder.file(name, create))),
    list: () =>
      take({ step: 'list', name: folder.name }, async () =>
        (await folder.list()).map((item) => (item.isFolder ? folderOf(item) : fileOf(item))),
      ),
    remove: () => take({ step: 'remove', name: folder.name }, () => folder.remove()),
  });

  const watched: MemoryPhone['files'] = {
    dataDirectory: files.dataDirectory,
    openRoot: () => take({ step: 'openRoot', name: '' }, async () => folderOf(await files.openRoot())),
    resolve: (address) =>
      take({ step: 'resolve', name: address }, async () => {
        const item = await files.resolve(address);
        return item.isFolder ? folderOf(item) : fileOf(item);
      }),
  };
  return Object.create(phone, { files: { value: watched } }) as MemoryPhone;
}

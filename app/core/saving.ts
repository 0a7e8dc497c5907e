import { damagedCopy, secretFiles } from './fileNames';
import { LoadError, type Disk } from './disk';

/** A file's new content; its text is made when its write begins. */
export type Content = () => string;

interface Write {
  readonly content: Content;
  readonly snapshot: number;
}

interface Queue {
  running: Promise<void> | null;
  next: Write | null;
  newest: number; // the latest state issued for this file
}

export interface Saving {
  /** Numbers the states from which files are written, oldest first. */
  nextSnapshot(): number;
  /** One write of a file at a time; of what arrives meanwhile only the newest is written. */
  save(name: string, content: Content, snapshot?: number): Promise<void>;
  /** What the file holds once the writes asked for so far have ended. */
  load(name: string): Promise<unknown>;
  /** As `load`, at the start: what cannot be read is kept from being overwritten. */
  loadFirst(name: string): Promise<unknown>;
  loadText(name: string): Promise<string>;
  /** Removes the file for good: nothing that was saved before comes back. */
  remove(name: string): Promise<void>;
  /** Drops all waiting writes of the named kind, also those still to be asked for from an older state. */
  drop(kind: RegExp): void;
  /** Whether some file is kept as it was, because it could not be read. */
  keepsAny(): boolean;
  /** The kept files may be written again. */
  release(): void;
}

/** `fail` hears of writes that failed after their caller had been answered. */
export function createSaving(disk: Disk, fail: (error: unknown) => void): Saving {
  const savings = new Map<string, Queue>();
  const kept = new Set<string>();
  const dropped: { kind: RegExp; before: number }[] = [];
  let snapshots = 0;

  function queueOf(name: string): Queue {
    let queue = savings.get(name);
    if (!queue) savings.set(name, (queue = { running: null, next: null, newest: 0 }));
    return queue;
  }

  const isDropped = (name: string, snapshot: number) =>
    dropped.some(({ kind, before }) => snapshot <= before && kind.test(name));

  function start(name: string, queue: Queue, { content }: Write): Promise<void> {
    const write = (async () => disk.saveJson(name, content()))();
    const ended = () => {
      queue.running = null;
      const { next } = queue;
      queue.next = null;
      if (next) start(name, queue, next).catch(fail);
    };
    queue.running = write.then(ended, ended);
    return write;
  }

  async function quiet(name: string): Promise<void> {
    const queue = savings.get(name);
    while (queue?.running) await queue.running;
  }

  async function load(name: string): Promise<unknown> {
    await quiet(name);
    return disk.loadJson(name);
  }

  return {
    nextSnapshot: () => (snapshots += 1),
    async save(name, content, snapshot = (snapshots += 1)) {
      if (kept.has(name) || isDropped(name, snapshot)) return;
      const queue = queueOf(name);
      if (snapshot < queue.newest) return;
      queue.newest = snapshot;
      const write = { content, snapshot };
      if (queue.running) queue.next = write;
      else await start(name, queue, write);
    },
    load,
    async loadFirst(name) {
      try {
        return await load(name);
      } catch (first) {
        if (!(first instanceof LoadError) || first.why === 'missing') throw first;
        if (first.why === 'unreadable') {
          try {
            return await load(name);
          } catch (second) {
            if (!secretFiles.includes(name)) kept.add(name);
            throw second;
          }
        }
        if (!secretFiles.includes(name))
          await disk.saveJson(damagedCopy(name), first.text).catch(() => kept.add(name));
        if (!first.text) await disk.remove(name).catch(() => {}); // left by a kill before its first write
        throw first;
      }
    },
    async loadText(name) {
      await quiet(name);
      return disk.loadTextFile(name);
    },
    async remove(name) {
      const queue = queueOf(name);
      queue.next = null;
      queue.newest = snapshots + 1;
      await quiet(name);
      await disk.remove(name);
    },
    drop(kind) {
      dropped.push({ kind, before: snapshots });
      for (const [name, queue] of savings) if (kind.test(name)) queue.next = null;
    },
    keepsAny: () => kept.size > 0,
    release: () => kept.clear(),
  };
}

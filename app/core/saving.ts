import type { SavedText } from '../../phone';
import { damagedCopy, secretFiles } from './fileNames';
import { LoadError, type Disk } from './disk';

/** A file's new content; its text is made when its write begins. */
export type Content = () => SavedText;

interface Queue {
  running: Promise<void> | null;
  next: Content | null; // waits for its turn
  newest: number; // the latest state issued for this file
  makeRoom?: MakeRoom; // while somebody insists on this file
}

/** Takes something away from a full phone; false: there is nothing more to take. */
type MakeRoom = () => Promise<boolean>;

export interface Saving {
  /** Numbers the states from which files are written, oldest first. */
  nextSnapshot(): number;
  /** One write of a file at a time; of what arrives meanwhile only the newest is written. True: this is on disk. */
  save(name: string, content: Content, snapshot?: number): Promise<boolean>;
  /** What the file holds once the writes asked for so far have ended. A failed read is tried once more. */
  load(name: string): Promise<unknown>;
  /** As `load`, of what memory does not hold yet: a file that cannot be read is guarded from being overwritten. */
  loadGuarded(name: string): Promise<unknown>;
  /** As `loadGuarded`, at the start: of a damaged file a copy is kept. */
  loadAtStart(name: string): Promise<unknown>;
  loadText(name: string): Promise<string>;
  /** Answers when the writes of a file that were asked for so far have ended. */
  settled(name: string): Promise<void>;
  /** Until this ends, newer content may not have been handed over yet: whoever reads a file waits for it. */
  expect(writes: Promise<unknown>): void;
  /** As `settled`, but what the phone refuses is tried again after each time that `makeRoom` has taken something. */
  insist(name: string, makeRoom: MakeRoom): Promise<void>;
  /** Removes the file for good: nothing that was saved before comes back. */
  remove(name: string): Promise<void>;
  /** Drops all waiting writes of the named kind, also those still to be asked for from an older state. */
  drop(kind: RegExp): void;
  /** Whether some file is kept as it was, because it could not be read. */
  keepsAny(): boolean;
  /** The kept files may be written again, and nothing more is expected. */
  release(): void;
}

/** `fail` hears of writes that failed after their caller had been answered. */
export function createSaving(disk: Disk, fail: (error: unknown) => void): Saving {
  const savings = new Map<string, Queue>();
  const missed = new Map<string, Content>(); // what could not be written
  const kept = new Set<string>();
  const dropped: { kind: RegExp; before: number }[] = [];
  let snapshots = 0;
  let expected: Promise<unknown> | undefined;

  function queueOf(name: string): Queue {
    let queue = savings.get(name);
    if (!queue) savings.set(name, (queue = { running: null, next: null, newest: 0 }));
    return queue;
  }

  const isDropped = (name: string, snapshot: number) =>
    dropped.some(({ kind, before }) => snapshot <= before && kind.test(name));

  async function write(name: string, queue: Queue, content: Content): Promise<void> {
    try {
      await disk.saveJson(name, content());
    } catch (error) {
      // newer content has its turn at once
      if (queue.next || !(await queue.makeRoom?.())) throw error;
      await write(name, queue, content);
    }
  }

  function start(name: string, queue: Queue, content: Content, isSecond = false): Promise<void> {
    const writing = write(name, queue, content);
    missed.delete(name);
    const ended = () => {
      queue.running = null;
      const { next } = queue;
      queue.next = null;
      if (next) start(name, queue, next).catch(fail);
    };
    queue.running = writing.then(
      () => {
        ended();
        catchUp();
      },
      () => {
        if (!isSecond) missed.set(name, content);
        ended();
      },
    );
    return writing;
  }

  /** There is room again. What is too long even now waits for the next save of its file. */
  function catchUp(): void {
    for (const [name, content] of missed) {
      const queue = queueOf(name);
      if (!queue.running && !isDropped(name, queue.newest)) start(name, queue, content, true).catch(fail);
    }
  }

  async function settled(name: string): Promise<void> {
    await expected;
    const queue = savings.get(name);
    while (queue?.running) await queue.running;
  }

  async function load(name: string): Promise<unknown> {
    await settled(name);
    try {
      return await disk.loadJson(name);
    } catch (error) {
      if (error instanceof LoadError && error.why === 'unreadable') return disk.loadJson(name);
      throw error;
    }
  }

  async function loadGuarded(name: string): Promise<unknown> {
    try {
      const content = await load(name);
      kept.delete(name);
      return content;
    } catch (error) {
      const { why } = error as LoadError;
      if (why === 'unreadable' && !secretFiles.includes(name)) kept.add(name);
      throw error;
    }
  }

  return {
    nextSnapshot: () => (snapshots += 1),
    async save(name, content, snapshot = (snapshots += 1)) {
      if (kept.has(name) || isDropped(name, snapshot)) return false;
      const queue = queueOf(name);
      if (snapshot < queue.newest) return false;
      queue.newest = snapshot;
      if (queue.running) {
        queue.next = content;
        return false;
      }
      await start(name, queue, content);
      return true;
    },
    load,
    loadGuarded,
    async loadAtStart(name) {
      try {
        return await loadGuarded(name);
      } catch (error) {
        const { why, text } = error as LoadError;
        if (why !== 'damaged') throw error;
        if (!secretFiles.includes(name))
          await disk.saveJson(damagedCopy(name), text).catch(() => kept.add(name));
        if (!text) await disk.remove(name).catch(() => {}); // left by a kill before its first write
        throw error;
      }
    },
    async loadText(name) {
      await settled(name);
      return disk.loadTextFile(name);
    },
    settled,
    expect: (writes) => void (expected = writes),
    async insist(name, makeRoom) {
      const queue = queueOf(name);
      queue.makeRoom = makeRoom;
      await settled(name);
      queue.makeRoom = undefined;
    },
    async remove(name) {
      const queue = queueOf(name);
      queue.next = null;
      queue.newest = snapshots + 1;
      await settled(name);
      missed.delete(name);
      await disk.remove(name);
    },
    drop(kind) {
      dropped.push({ kind, before: snapshots });
      for (const [name, queue] of savings) if (kind.test(name)) queue.next = null;
    },
    keepsAny: () => kept.size > 0,
    release() {
      kept.clear();
      expected = undefined;
    },
  };
}

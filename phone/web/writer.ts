import type { Kind } from '../common/files';
import type { Path } from '../common/names';
import { createFolders } from './folders';

/** Runs in a thread of its own: the page waits neither for what is written nor for what is let go after it. */
declare const self: {
  readonly name: string; // how many memory cards there are
  postMessage(answer: WriterAnswer): void;
  addEventListener(type: 'message', listener: (event: MessageEvent<WriterCall>) => void): void;
};

export interface WriterCall {
  readonly id: number;
  readonly name: keyof Writer;
  readonly said: readonly unknown[];
}
export interface WriterFailure {
  readonly name: string; // the browser's, or one of the two below
  readonly message: string;
}
export interface WriterAnswer {
  readonly id: number;
  readonly result?: unknown;
  readonly failure?: WriterFailure; // none: it has been done
}

const failure = (name: 'Connection' | 'Status', message: unknown) =>
  Object.assign(new Error(String(message)), { name });
const broken = (error: unknown): never => {
  throw failure('Connection', error);
};

const ROOM = 32 * 1024 * 1024; // bytes that stay free for places and settings

/** New content on its way: it lies beside the file until it takes its place. */
interface Draft {
  readonly stop: AbortController;
  readonly writable: Promise<FileSystemWritableFileStream>; // all of a transfer is in it
}

const folders = createFolders(Number(self.name));
const drafts = new Map<number, Draft>();

/**
 * Fails while there is less room than that for this many bytes. It is tried on a draft of its own, since a
 * private window keeps all files in memory, and there a draft that was large once stays large.
 */
async function lookForRoom(handle: FileSystemFileHandle, length: number): Promise<void> {
  const draft = await handle.createWritable();
  try {
    await draft.truncate(length + ROOM);
  } finally {
    await draft.abort().catch(() => {});
  }
}

async function fill(
  source: string,
  target: Path,
  headers: Readonly<Record<string, string>>,
  signal: AbortSignal,
): Promise<FileSystemWritableFileStream> {
  const handle = await folders.handle(target);
  const answer = await fetch(source, {
    headers,
    credentials: 'omit',
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
    signal,
  }).catch(broken);
  let writable: FileSystemWritableFileStream | undefined;
  try {
    if (!answer.ok) throw failure('Status', answer.status);
    await lookForRoom(handle, Number(answer.headers.get('content-length') ?? 0));
    writable = await handle.createWritable();
    const body = answer.body?.getReader();
    while (body) {
      const { done, value } = await body.read().catch(broken);
      if (done) break;
      await writable.write(value);
    }
    return writable;
  } catch (error) {
    void answer.body?.cancel().catch(() => {});
    await writable?.abort().catch(() => {});
    throw error;
  }
}

function begin(id: number, make: (signal: AbortSignal) => Draft['writable']) {
  const stop = new AbortController();
  const writable = make(stop.signal);
  drafts.set(id, { stop, writable });
  return writable.then(() => {});
}

function end(id: number) {
  const draft = drafts.get(id);
  drafts.delete(id);
  return draft;
}

const writer = {
  make: (path: Path, kind: Kind) => folders.find(path, kind, true),
  open: (id: number, file: Path, text: string) =>
    begin(id, async () => {
      const writable = await (await folders.handle(file)).createWritable();
      await writable.write(text);
      return writable;
    }),
  load: (id: number, source: string, file: Path, headers: Readonly<Record<string, string>>) =>
    begin(id, (signal) => fill(source, file, headers, signal)),
  add: async (id: number, text: string) => (await drafts.get(id)?.writable)?.write(text),
  keep: async (id: number) => (await end(id)?.writable)?.close(),

  /** Answers when nothing is written any more. */
  async drop(id: number) {
    const draft = end(id);
    draft?.stop.abort();
    await draft?.writable.then((writable) => writable.abort()).catch(() => {}); // it may have cleared away itself
  },
};
export type Writer = typeof writer;

self.addEventListener('message', ({ data: { id, name, said } }) => {
  const work = writer[name] as (...said: readonly unknown[]) => Promise<unknown>;
  work(...said).then(
    (result) => self.postMessage({ id, result }),
    ({ name, message }: Error) => {
      folders.forget();
      self.postMessage({ id, failure: { name, message } });
    },
  );
});

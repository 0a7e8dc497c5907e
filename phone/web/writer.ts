import { transferError } from '../common/downloads';
import type { Kind } from '../common/files';
import { addressOf, type Path } from '../common/names';
import { TransferErrorCode } from '../index';
import { asFileError, createWebStorage } from './storage';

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
export interface WriterAnswer {
  readonly id: number;
  readonly result?: unknown;
  readonly error?: { readonly message: string }; // none: it has been done
}

const ROOM = 32 * 1024 * 1024; // bytes that stay free for places and settings

/** New content on its way: it lies beside the file until it takes its place. */
interface Draft {
  readonly file: Path;
  readonly stop: AbortController;
  readonly writable: Promise<FileSystemWritableFileStream>; // all of a transfer is in it
}

const storage = createWebStorage(Number(self.name));
const drafts = new Map<number, Draft>();

const broken = (error: unknown): never => {
  throw transferError(TransferErrorCode.CONNECTION, String(error));
};

async function fill(
  source: string,
  target: Path,
  headers: Readonly<Record<string, string>>,
  signal: AbortSignal,
): Promise<FileSystemWritableFileStream> {
  const handle = await storage.handle(target);
  const answer = await fetch(source, {
    headers,
    credentials: 'omit',
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
    signal,
  }).catch(broken);
  let writable: FileSystemWritableFileStream | undefined;
  try {
    if (!answer.ok) throw transferError(TransferErrorCode.STATUS, `${answer.status}`, answer.status);
    writable = await handle.createWritable();
    await writable.truncate(Number(answer.headers.get('content-length') ?? 0) + ROOM);
    await writable.truncate(0);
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
    throw error instanceof DOMException ? asFileError(error, addressOf(target)) : error;
  }
}

function begin(id: number, file: Path, make: (signal: AbortSignal) => Draft['writable']) {
  const stop = new AbortController();
  const writable = make(stop.signal);
  drafts.set(id, { file, stop, writable });
  return writable.then(() => {});
}

function end(id: number) {
  const draft = drafts.get(id);
  drafts.delete(id);
  return draft;
}

async function change(
  draft: Draft | undefined,
  work: (writable: FileSystemWritableFileStream) => Promise<void>,
) {
  try {
    if (draft) await work(await draft.writable);
  } catch (error) {
    throw asFileError(error, addressOf(draft!.file));
  }
}

const writer = {
  make: (path: Path, kind: Kind) => storage.find(path, kind, true),
  open: (id: number, file: Path) =>
    begin(id, file, async () => (await storage.handle(file)).createWritable()),
  load: (id: number, source: string, file: Path, headers: Readonly<Record<string, string>>) =>
    begin(id, file, (signal) => fill(source, file, headers, signal)),
  add: (id: number, text: string) => change(drafts.get(id), (writable) => writable.write(text)),
  keep: (id: number) => change(end(id), (writable) => writable.close()),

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
    (error: Error) => self.postMessage({ id, error: { ...error, message: error.message } }),
  );
});

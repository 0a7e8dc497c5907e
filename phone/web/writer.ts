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

/** A transfer into a file beside the one that it will replace. */
interface Load {
  readonly stop: AbortController;
  readonly filled: Promise<FileSystemWritableFileStream>;
}

const storage = createWebStorage(Number(self.name));
const loads = new Map<number, Load>();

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

const writer = {
  write: storage.write,

  make: (path: Path, kind: Kind) => storage.find(path, kind, true),

  /** Loads all there is; the file stays as it was until the transfer is kept. */
  async load(id: number, source: string, target: Path, headers: Readonly<Record<string, string>>) {
    const stop = new AbortController();
    const filled = fill(source, target, headers, stop.signal);
    loads.set(id, { stop, filled });
    await filled;
  },

  async keep(id: number) {
    const load = loads.get(id);
    loads.delete(id);
    await (await load?.filled)?.close();
  },

  /** Answers when nothing is written any more. */
  async drop(id: number) {
    const load = loads.get(id);
    loads.delete(id);
    load?.stop.abort();
    await load?.filled.then(
      (writable) => writable.abort(),
      () => {}, // it has cleared away itself
    );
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

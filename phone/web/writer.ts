import type { Kind } from '../common/files';
import type { Path } from '../common/names';
import { createDraft, type Draft } from './draft';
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
const PIECE = 256 * 1024; // bytes written at once: a slow line brings a few kB at a time, and each write costs

/** Content that is being written, and all of a transfer's once it has come. */
interface Writing {
  readonly stop: AbortController;
  readonly target: Path;
  readonly draft: Promise<Draft>;
}

const folders = createFolders(Number(self.name));
const writings = new Map<number, Writing>();

/**
 * Fails while there is less room than that for this many bytes. It is tried on a draft of its own, since a
 * private window keeps all files in memory, and there a draft that was large once stays large.
 */
async function lookForRoom(length: number): Promise<void> {
  const draft = await createDraft(folders);
  try {
    await draft.pen.truncate(length + ROOM);
  } finally {
    await draft.remove();
  }
}

async function fill(
  source: string,
  headers: Readonly<Record<string, string>>,
  signal: AbortSignal,
): Promise<Draft> {
  const answer = await fetch(source, {
    headers,
    credentials: 'omit',
    cache: 'no-store',
    referrerPolicy: 'no-referrer',
    redirect: Object.keys(headers).length ? 'error' : 'follow', // they hold the login, which is for this store alone
    signal,
  }).catch(broken);
  let draft: Draft | undefined;
  try {
    if (!answer.ok) throw failure('Status', answer.status);
    await lookForRoom(Number(answer.headers.get('content-length') ?? 0));
    draft = await createDraft(folders);
    const body = answer.body?.getReader();
    const piece = new Uint8Array(PIECE);
    let held = 0;
    while (body) {
      const { done, value } = await body.read().catch(broken);
      if (held && (done || held + value.length > PIECE)) {
        await draft.pen.write(piece.slice(0, held)); // a copy: WebKit writes all that lies behind a part
        held = 0;
      }
      if (done) break;
      if (value.length > PIECE) await draft.pen.write(value);
      else {
        piece.set(value, held);
        held += value.length;
      }
    }
    return draft;
  } catch (error) {
    void answer.body?.cancel().catch(() => {});
    await draft?.remove();
    throw error;
  }
}

function begin(id: number, target: Path, make: (signal: AbortSignal) => Promise<Draft>) {
  const stop = new AbortController();
  const draft = folders.handle(target).then(() => make(stop.signal)); // fails when there is no such file
  writings.set(id, { stop, target, draft });
  return draft.then(() => {});
}

function end(id: number) {
  const writing = writings.get(id);
  writings.delete(id);
  return writing;
}

const encoder = new TextEncoder();

const writer = {
  make: (path: Path, kind: Kind) => folders.find(path, kind, true),
  open: (id: number, file: Path, text: string) =>
    begin(id, file, async () => {
      const draft = await createDraft(folders);
      await draft.pen.write(encoder.encode(text));
      return draft;
    }),
  load: (id: number, source: string, file: Path, headers: Readonly<Record<string, string>>) =>
    begin(id, file, (signal) => fill(source, headers, signal)),
  add: async (id: number, text: string) =>
    void (await (await writings.get(id)?.draft)?.pen.write(encoder.encode(text))),

  /** Puts the new content into the file's place. */
  async keep(id: number) {
    const { draft, target } = end(id)!;
    const whole = await draft;
    try {
      await whole.moveTo(target);
    } catch (error) {
      await whole.remove();
      throw error;
    }
  },

  /** Answers when nothing is written any more. */
  async drop(id: number) {
    const writing = end(id);
    writing?.stop.abort();
    await writing?.draft.then((draft) => draft.remove()).catch(() => {}); // it may have cleared away itself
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

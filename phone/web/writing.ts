import { transferError, type Carry } from '../common/downloads';
import type { Kind } from '../common/files';
import { addressOf, type Path } from '../common/names';
import { FileErrorCode, TransferErrorCode, type SavedText } from '../index';
import { asFileError } from './storage';
import type { Writer, WriterAnswer, WriterCall, WriterFailure } from './writer';

/** Has the writer do one thing; answers when it is done. */
type Ask = <K extends keyof Writer>(
  name: K,
  ...said: Parameters<Writer[K]>
) => Promise<Awaited<ReturnType<Writer[K]>>>;

interface Waiting {
  readonly resolve: (result: never) => void;
  readonly reject: (failure: WriterFailure) => void;
}

function createAsk(cards: number): Ask {
  const waiting = new Map<number, Waiting>();
  let asked = 0;
  let writer: Worker | undefined;

  function open(): Worker {
    const opened = new Worker(new URL('./writer.ts', import.meta.url), { type: 'module', name: `${cards}` });
    opened.addEventListener('message', ({ data: { id, result, failure } }: MessageEvent<WriterAnswer>) => {
      const call = waiting.get(id);
      waiting.delete(id);
      if (failure) call?.reject(failure);
      else call?.resolve(result as never);
    });
    // it could not be fetched; the next call tries again
    opened.addEventListener('error', () => {
      writer = undefined;
      for (const { reject } of waiting.values())
        reject({ name: 'NotAllowedError', message: 'Nothing can be written' });
      waiting.clear();
    });
    return opened;
  }

  return (name, ...said) =>
    new Promise((resolve, reject) => {
      asked += 1;
      waiting.set(asked, { resolve, reject });
      writer ??= open();
      writer.postMessage({ id: asked, name, said } satisfies WriterCall);
    });
}

const PIECE = 250_000; // characters handed over at once: a long list must not hold up the page

function piecesOf(text: SavedText): readonly string[] {
  if (typeof text !== 'string') return text;
  const pieces: string[] = [];
  for (let from = 0, to = 0; from < text.length; from = to) {
    to = from + PIECE;
    const last = text.charCodeAt(to - 1);
    if (last >= 0xd800 && last < 0xdc00) to -= 1; // a character of two codes stays whole
    pieces.push(text.slice(from, to));
  }
  return pieces;
}

const failed =
  (path: Path, vague?: number) =>
  (failure: WriterFailure): never => {
    throw asFileError(failure, addressOf(path), vague);
  };

const notLoaded =
  (target: Path) =>
  (failure: WriterFailure): never => {
    const { name, message } = failure;
    if (name === 'Connection') throw transferError(TransferErrorCode.CONNECTION, message);
    if (name === 'Status') throw transferError(TransferErrorCode.STATUS, message, Number(message));
    return failed(target)(failure);
  };

/** All that makes or changes files, in a thread of its own. */
export function createWriting(cards: number) {
  const ask = createAsk(cards);
  let drafts = 0;

  const carry: Carry = async ({ source, target, headers, stop, replace }) => {
    const id = (drafts += 1);
    let dropped: Promise<void> | undefined; // by the stop, or after a failure: only its answer ends the transfer
    const drop = () => (dropped ??= ask('drop', id).catch(() => {}));
    stop.addEventListener('abort', drop);
    try {
      const address = URL.parse(source, document.baseURI)?.href ?? source;
      await ask('load', id, address, target, headers).catch(notLoaded(target));
      await replace(() => ask('keep', id).catch(failed(target)));
    } catch (error) {
      await drop();
      throw error;
    } finally {
      stop.removeEventListener('abort', drop);
    }
  };

  return {
    make: (path: Path, kind: Kind) => ask('make', path, kind).catch(failed(path, FileErrorCode.NOT_FOUND)),
    async write(file: Path, text: SavedText) {
      const id = (drafts += 1);
      try {
        const [first = '', ...others] = piecesOf(text);
        await ask('open', id, file, first);
        for (const piece of others) await ask('add', id, piece);
        await ask('keep', id);
      } catch (error) {
        await ask('drop', id).catch(() => {}); // a file that is still being written can't be removed
        failed(file)(error as WriterFailure);
      }
    },
    carry,
  };
}

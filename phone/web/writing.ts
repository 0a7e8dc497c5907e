import type { Carry } from '../common/downloads';
import type { Writer, WriterAnswer, WriterCall } from './writer';

/** Has the writer do one thing; answers when it is done. */
export type Write = <K extends keyof Writer>(
  name: K,
  ...said: Parameters<Writer[K]>
) => Promise<Awaited<ReturnType<Writer[K]>>>;

interface Waiting {
  readonly resolve: (result: never) => void;
  readonly reject: (error: Error) => void;
}

export function createWriting(cards: number): Write {
  const waiting = new Map<number, Waiting>();
  let asked = 0;
  let writer: Worker | undefined;

  function open(): Worker {
    const opened = new Worker(new URL('./writer.ts', import.meta.url), { type: 'module', name: `${cards}` });
    opened.addEventListener('message', ({ data: { id, result, error } }: MessageEvent<WriterAnswer>) => {
      const call = waiting.get(id);
      waiting.delete(id);
      if (error) call?.reject(Object.assign(new Error(), error));
      else call?.resolve(result as never);
    });
    // it could not be fetched; the next call tries again
    opened.addEventListener('error', () => {
      writer = undefined;
      for (const { reject } of waiting.values()) reject(new Error('Nothing can be written'));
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

export function createCarry(write: Write): Carry {
  let loads = 0;
  return async ({ source, target, headers, stop, replace }) => {
    const id = (loads += 1);
    const drop = () => write('drop', id);
    stop.addEventListener('abort', drop);
    try {
      await write('load', id, URL.parse(source, document.baseURI)?.href ?? source, target, headers);
      await replace(() => write('keep', id));
    } catch (error) {
      await drop();
      throw error;
    } finally {
      stop.removeEventListener('abort', drop);
    }
  };
}

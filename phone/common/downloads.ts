import {
  FileErrorCode,
  TransferErrorCode,
  type Downloads,
  type StoredFile,
  type Transfer,
  type TransferError,
} from '../index';
import type { StoredFiles } from './files';
import { addressOf, pathOf, type Path } from './names';

export interface Load {
  readonly source: string;
  readonly target: Path;
  readonly headers: Readonly<Record<string, string>>;
  readonly stop: AbortSignal;
  /** Puts the new content into the file's place, unless the transfer is stopped before its turn. */
  replace(run: () => Promise<void>): Promise<void>;
}

/** Loads the source. Once it has ended, well or badly, it writes nothing any more. */
export type Carry = (load: Load) => Promise<void>;

export function transferError(code: number, what: string, httpStatus: number | null = null): TransferError {
  const reason = Object.entries(TransferErrorCode).find(([, value]) => value === code)?.[0] ?? 'UNKNOWN';
  return Object.assign(new Error(`${reason}: ${what}`), { code, httpStatus });
}

function canBeSent(headers: Readonly<Record<string, string>>): boolean {
  try {
    return Boolean(new Headers(headers));
  } catch {
    return false;
  }
}

/** What came from the storage says that the file, or the room for it, is the trouble. */
function asTransferError(error: unknown): TransferError {
  if (error instanceof Error && 'httpStatus' in error) return error as TransferError;
  const full = (error as { code?: unknown } | null)?.code === FileErrorCode.NO_SPACE;
  return transferError(full ? TransferErrorCode.NO_SPACE : TransferErrorCode.TARGET, String(error));
}

export const stopped = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => {
    if (signal.aborted) reject(signal.reason);
    else signal.addEventListener('abort', () => reject(signal.reason), { once: true });
  });

export function createDownloads(
  stored: StoredFiles,
  carry: Carry,
  later: (run: () => void) => void,
): Downloads {
  async function load(
    source: string,
    address: string,
    headers: Readonly<Record<string, string>>,
    stop: AbortSignal,
  ): Promise<StoredFile> {
    const file = await stored.files.resolve(address);
    if (file.isFolder) throw transferError(TransferErrorCode.TARGET, address);
    if (!canBeSent(headers))
      throw transferError(TransferErrorCode.CONNECTION, 'a header that cannot be sent');
    stop.throwIfAborted();
    await carry({
      source,
      target: pathOf(address),
      headers,
      stop,
      replace(run) {
        let begun = false;
        const replaced = stored.change(address, async () => {
          stop.throwIfAborted();
          begun = true;
          await run();
        });
        // what has begun to take the file's place can no longer be held back: it has arrived
        return Promise.race([
          replaced,
          stopped(stop).catch((reason) => (begun ? replaced : Promise.reject(reason))),
        ]);
      },
    });
    return file;
  }

  function create(): Transfer {
    const stop = new AbortController();
    return {
      start: (source, target, headers = {}) =>
        new Promise((resolve, reject) => {
          const fail = (error: unknown) =>
            later(() =>
              reject(
                stop.signal.aborted
                  ? transferError(TransferErrorCode.ABORTED, target)
                  : asTransferError(error),
              ),
            );
          if (stop.signal.aborted) return fail(null);
          let address = target;
          try {
            address = addressOf(pathOf(target));
          } catch (error) {
            return fail(error);
          }
          const loaded = load(source, address, { ...headers }, stop.signal);
          stored.expect(address, { abort: () => stop.abort(), ended: loaded });
          loaded.then(resolve, fail);
        }),
      abort: () => stop.abort(),
    };
  }

  return { create };
}

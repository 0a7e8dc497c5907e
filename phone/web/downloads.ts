import { transferError, type Carry } from '../common/downloads';
import { addressOf } from '../common/names';
import { TransferErrorCode } from '../index';
import { asFileError, type WebStorage } from './storage';

const ROOM = 32 * 1024 * 1024; // bytes that stay free for places and settings

const broken = (error: unknown): never => {
  throw transferError(TransferErrorCode.CONNECTION, String(error));
};

/** Loads beside the file and takes its place only when everything has arrived. */
export const createCarry =
  (storage: WebStorage): Carry =>
  async ({ source, target, headers, stop, replace }) => {
    const handle = await storage.handle(target);
    const answer = await fetch(source, {
      headers,
      credentials: 'omit',
      cache: 'no-store',
      referrerPolicy: 'no-referrer',
      signal: stop,
    }).catch(broken);
    if (!answer.ok) {
      void answer.body?.cancel().catch(() => {});
      throw transferError(TransferErrorCode.STATUS, `${answer.status}`, answer.status);
    }
    let writable: FileSystemWritableFileStream | null = null;
    try {
      writable = await handle.createWritable();
      await writable.truncate(Number(answer.headers.get('content-length') ?? 0) + ROOM);
      await writable.truncate(0);
      const body = answer.body?.getReader();
      while (body) {
        const { done, value } = await body.read().catch(broken);
        if (done) break;
        await writable.write(value);
      }
      const whole = writable;
      await replace(() => whole.close());
    } catch (error) {
      void answer.body?.cancel().catch(() => {});
      await writable?.abort().catch(() => {});
      throw error instanceof DOMException ? asFileError(error, addressOf(target)) : error;
    }
  };

import { createDownloads, stopped, transferError, type Carry } from '../common/downloads';
import { addressOf } from '../common/names';
import type { Net, ServedReply, TestControls } from '../controls';
import { TransferErrorCode, type Downloads, type Network } from '../index';
import type { MemoryFiles } from './files';
import type { MemoryTime } from './time';

type Entry = TestControls['downloads']['log'][number];

/** What stands behind the addresses of the net; it outlives the phone's runs. */
export interface Served {
  readonly byName: Map<string, ServedReply>;
  net: Net;
}

export interface MemoryDownloads {
  readonly downloads: Downloads;
  readonly controls: TestControls['downloads'];
}

export function createMemoryDownloads(
  time: MemoryTime,
  files: MemoryFiles,
  network: Network,
  served: Served,
): MemoryDownloads {
  const log: Entry[] = [];

  const pass = (ms: number, stop: AbortSignal) =>
    new Promise<void>((resolve, reject) => {
      const end = time.after(ms, resolve);
      stop.addEventListener('abort', () => {
        end();
        reject(stop.reason);
      });
    });

  const carry: Carry = async ({ source, target, headers, stop, replace }) => {
    if (network.type === 'none') throw transferError(TransferErrorCode.CONNECTION, 'offline');
    const reply =
      served.byName.get(source) ?? (await Promise.race([served.net(source, headers), stopped(stop)]));
    const { status = 200, body = '', ms = 0, cut = false } = reply;
    await pass(ms, stop);
    if (status < 200 || status > 299) throw transferError(TransferErrorCode.STATUS, String(status), status);
    if (cut) throw transferError(TransferErrorCode.CONNECTION, 'broken off', status);
    files.check('write');
    const bytes = typeof body === 'string' ? new TextEncoder().encode(body) : body;
    await replace(async () => void files.disk.set(addressOf(target), bytes));
  };

  const logged: Carry = async (load) => {
    const { source, target, headers, stop } = load;
    const index = log.length;
    const note = (outcome: Entry['outcome']) => {
      log[index] = { source, target: addressOf(target), headers, outcome };
    };
    note('running');
    try {
      await carry(load);
      note('done');
    } catch (error) {
      note(stop.aborted ? 'aborted' : 'failed');
      throw error;
    }
  };

  return {
    downloads: createDownloads(files, logged, time.later),
    controls: {
      serve: (source, reply) => void served.byName.set(source, reply),
      connect: (net) => void (served.net = net),
      log,
    },
  };
}

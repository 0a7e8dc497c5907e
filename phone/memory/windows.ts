import type { TestControls } from '../controls';
import { createHub } from '../common/hub';
import type { AppWindows, Network, WindowEvent } from '../index';
import { isWebAddress } from '../common/outside';
import type { MemoryTime } from './time';

type Shown = TestControls['windows'][number];

/** Windows inside the app; a test turns their pages. The first page loads by itself unless the test was quicker. */
export function createWindows(time: MemoryTime, network: Network) {
  const shown: Shown[] = [];

  const windows: AppWindows = {
    open(address, options) {
      if (!isWebAddress(address)) throw new Error('Only web pages open inside the app.');
      const hub = createHub<Record<'loadStart' | 'loadStop' | 'loadError' | 'exit', WindowEvent>>();
      let open = true;
      let turned = false;

      const load = (address: string) => {
        turned = true;
        if (open) hub.raise('loadStart', { address });
        if (open) hub.raise('loadStop', { address });
      };
      const fail = (address: string, details: string) => {
        turned = true;
        if (open) hub.raise('loadError', { address, details });
      };
      const exit = () => hub.raise('exit', { address: '' });

      shown.push({
        address,
        options,
        get open() {
          return open;
        },
        load,
        fail,
        closeByUser() {
          if (!open) return;
          open = false;
          exit();
        },
      });
      const offline = network.type === 'none';
      time.later(() => {
        if (turned) return;
        if (offline) fail(address, 'offline');
        else load(address);
      });

      return {
        on: hub.on,
        close() {
          if (!open) return;
          open = false;
          time.later(exit);
        },
      };
    },
  };
  return { windows, shown };
}

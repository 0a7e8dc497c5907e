import type { TestControls } from '../controls';
import type { Files, Phone } from '../index';
import { outsideAddress, withoutQuery } from '../common/outside';
import type { MemoryTime } from './time';
import type { World } from './world';

/** The scheme under which a phone's store shows the app's own page. */
const APP_STORE_SCHEME = 'market';

/** What leaves the app: shared texts and files, and addresses for the phone's browser. */
export function createOutside(time: MemoryTime, world: World, files: Files) {
  const seen = {
    shared: [] as TestControls['seen']['shared'][number][],
    opened: [] as string[],
    refused: [] as string[],
  };

  async function read(address: string): Promise<string> {
    const item = await files.resolve(address);
    if (item.isFolder) throw new Error('A folder cannot be shared.');
    return (await item.open()).text();
  }

  function open(address: string) {
    const allowed = outsideAddress(address, APP_STORE_SCHEME);
    if (allowed) seen.opened.push(address);
    else seen.refused.push(withoutQuery(address));
  }

  const services: Pick<Phone, 'share' | 'browser'> = {
    share: {
      shareLink: (message, subject, link) => void seen.shared.push({ message, subject, link }),
      async shareFiles(share) {
        await new Promise<void>((resolve) => time.later(resolve));
        try {
          const texts = await Promise.all(share.files.map(read));
          if (world.set.shareSucceeds) seen.shared.push({ ...share, texts });
          return world.set.shareSucceeds;
        } catch {
          return false;
        }
      },
    },
    browser: {
      open: (address) => void (typeof address === 'string' ? open(address) : address.then(open)),
    },
  };
  return { services, seen };
}

import { isWebAddress, outsideAddress, withoutQuery } from '../common/outside';
import type { SystemBrowser } from '../index';
import { follow } from './element';

export function createSystemBrowser(appStoreScheme: string | null): SystemBrowser {
  function open(address: string) {
    const allowed = outsideAddress(address, appStoreScheme);
    if (!allowed) console.warn(`Not opened: ${withoutQuery(address)}`);
    else if (isWebAddress(address)) window.open(allowed.href, '_blank', 'noopener,noreferrer');
    else follow(allowed.href);
  }

  /** Some browsers block a window that opens a second after the tap, so an empty one is sent on. */
  async function openLater(coming: Promise<string>) {
    const empty = window.open('about:blank', '_blank');
    const address = await coming;
    if (!empty || !isWebAddress(address)) {
      empty?.close();
      return open(address);
    }
    empty.opener = null; // it must not steer the app
    follow(address, { from: empty.document });
  }

  return { open: (address) => void (typeof address === 'string' ? open(address) : openLater(address)) };
}

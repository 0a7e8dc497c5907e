import { outsideAddress, withoutQuery } from '../common/outside';
import type { SystemBrowser } from '../index';
import { follow } from './element';

export const createSystemBrowser = (appStoreScheme: string | null): SystemBrowser => ({
  open(address) {
    const allowed = outsideAddress(address, appStoreScheme);
    if (!allowed) console.warn(`Not opened: ${withoutQuery(address)}`);
    else if (/^https?:$/.test(allowed.protocol)) window.open(allowed.href, '_blank', 'noopener,noreferrer');
    else follow(allowed.href);
  },
});

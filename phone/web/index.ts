import { createHub } from '../common/hub';
import type { WebTestHook } from '../controls';
import type { Phone } from '../index';
import { createSystemBrowser } from './browser';
import { chance, clock } from './clock';
import { createWebDevice } from './device';
import { createWebEvents } from './events';
import { createWebMotion, createWebStatusBar, splash, vibration } from './hardware';
import { createLater } from './later';
import { createWebNetwork } from './network';
import { badge, createWebPush, createWebQuickActions } from './notices';
import type { WebPhoneOptions } from './options';
import { createWebShare } from './share';
import { createWebWindows } from './windows';

export type { WebPhoneOptions } from './options';

function notBuilt(what: string): never {
  throw new Error(`${what}: not built yet.`);
}

export function createWebPhone(options: WebPhoneOptions): Phone {
  const later = createLater();
  const quick = createWebQuickActions(later); // takes its word off the address before the history grows
  const back = createWebEvents(later);
  const device = createWebDevice();
  const { network, probe } = createWebNetwork();
  const { motion, move } = createWebMotion(clock);
  const taps = createHub<{ tap: undefined }>();

  back.events.on('deviceReady', quick.started);
  void Promise.allSettled([device.read(), probe()]).then(() => back.events.raise('deviceReady', undefined));

  if (options.testHook) {
    const hook: WebTestHook = {
      raise: (event, value) => back.events.raise(event, value as never),
      move,
      remote: () => notBuilt('Bridge'),
      tapStatusBar: () => taps.raise('tap', undefined),
      pressQuickAction: quick.press,
    };
    Object.assign(window, { phoneTest: hook });
  }

  return {
    get device() {
      return device.device;
    },
    events: back.events,
    files: {
      dataDirectory: 'file:///persistent/',
      openRoot: () => notBuilt('Files'),
      resolve: () => notBuilt('Files'),
    },
    downloads: { create: () => notBuilt('Downloads') },
    addresses: { marker: '/stored/', toPage: () => notBuilt('Addresses') },
    media: { create: () => notBuilt('Media'), releaseAll: () => notBuilt('Media') },
    network,
    locale: device.locale,
    motion,
    vibration,
    statusBar: createWebStatusBar((handler) => taps.on('tap', handler)),
    splash,
    share: createWebShare(() => notBuilt('Files')),
    browser: createSystemBrowser(options.appStoreScheme),
    windows: createWebWindows(later, clock, network, back),
    push: createWebPush(later, options.pushAddress),
    badge,
    quickActions: quick.quickActions,
    clock,
    chance,
    bridge: { exec: () => notBuilt('Bridge') },
  };
}

import './older';
import { createPageAddresses } from '../common/addresses';
import { createDownloads } from '../common/downloads';
import { createStoredFiles, type Storage } from '../common/files';
import { createHub } from '../common/hub';
import { pathOf } from '../common/names';
import type { WebTestHook } from '../controls';
import type { Phone } from '../index';
import { createWebBridge } from './bridge';
import { createSystemBrowser } from './browser';
import { chance, clock } from './clock';
import { createWebDevice } from './device';
import { createWebEvents } from './events';
import { createWebMotion, createWebStatusBar, splash, vibration } from './hardware';
import { createTasks } from './tasks';
import { createWebMedia } from './media';
import { createWebNetwork } from './network';
import { badge, createWebPush, createWebQuickActions } from './notices';
import type { WebPhoneOptions } from './options';
import { start } from './start';
import { createWebStorage } from './storage';
import { createWebWindows } from './windows';
import { createWriting } from './writing';

export type { WebPhoneOptions } from './options';

export function createWebPhone(options: WebPhoneOptions): Phone {
  const later = createTasks();
  const quick = createWebQuickActions(later);
  const storage = createWebStorage(options.externalRoots);
  const { make, write, carry } = createWriting(options.externalRoots);
  const find: Storage['find'] = (path, kind, create) =>
    create ? make(path, kind) : storage.find(path, kind, false);
  const stored = createStoredFiles({ ...storage, find, write }, later);
  const back = createWebEvents(later);
  const device = createWebDevice();
  const { network, probe } = createWebNetwork();
  const addresses = createPageAddresses(stored.version, clock.now().toString(36));
  const media = createWebMedia(later, addresses.toPage);
  const { native, files } = createWebBridge({
    later,
    clock,
    events: back.events,
    files: stored.files,
    media,
    toPage: addresses.toPage,
    appVersion: options.appVersion,
    deviceName: device.name,
    cards: options.externalRoots,
  });
  const { motion, move } = createWebMotion(clock);
  const taps = createHub<{ tap: undefined }>();

  /** A copy in memory: the stored file may go as soon as this one is there. */
  async function read(address: string): Promise<File> {
    const file = await (await storage.handle(pathOf(address))).getFile();
    return new File([await file.arrayBuffer()], file.name, { type: file.type });
  }

  const share = async () => (await import('./share')).createWebShare(read); // fetched when it is used

  back.events.on('deviceReady', quick.started);
  void start({
    cleanFiles: storage.clean,
    lookAround: () => Promise.all([device.read(), probe()]),
    ready: () => back.events.raise('deviceReady', undefined),
  });

  // left out of a release by the build itself
  if (import.meta.env.MODE !== 'production' && options.testHook) {
    const hook: WebTestHook = {
      raise: (event, value) => back.events.raise(event, value as never),
      move,
      remote: native.remote,
      tapStatusBar: () => taps.raise('tap', undefined),
      pressQuickAction: quick.press,
      seen: {
        get powerLock() {
          return native.powerLock;
        },
      },
    };
    Object.assign(window, { phoneTest: hook });
  }

  return {
    get device() {
      return device.device;
    },
    events: back.events,
    files,
    downloads: createDownloads(stored, carry, later),
    addresses,
    media,
    network,
    locale: device.locale,
    motion,
    vibration,
    statusBar: createWebStatusBar((handler) => taps.on('tap', handler)),
    splash,
    share: {
      shareLink: async (...said) => (await share()).shareLink(...said),
      shareFiles: async (shared) => (await share()).shareFiles(shared),
    },
    browser: createSystemBrowser(options.appStoreScheme),
    windows: createWebWindows(later, clock, network, back),
    push: createWebPush(later, options.pushAddress),
    badge,
    quickActions: quick.quickActions,
    clock,
    chance,
    bridge: native.bridge,
  };
}

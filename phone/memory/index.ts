import type { MemoryPhone, TestControls } from '../controls';
import { createAppEvents } from '../common/events';
import { createPageAddresses } from '../common/addresses';
import { createMemoryBridge } from './bridge';
import { createMemoryDownloads } from './downloads';
import { createMemoryFiles } from './files';
import { createHardware } from './hardware';
import { createNotices } from './notices';
import { createOutside } from './outside';
import { createMemoryMedia } from './media';
import { createMemoryTime } from './time';
import { createWindows } from './windows';
import { createWorld, type World } from './world';

/** A whole phone without a device: it keeps every promise of the contract and has no time of its own. */
export const createMemoryPhone = (): MemoryPhone => start(createWorld());

function start(world: World): MemoryPhone {
  const time = createMemoryTime(world.now);
  const events = createAppEvents(time.later);
  const stored = createMemoryFiles(time, world.disk);
  world.onCards = stored.insertCards;
  stored.insertCards(world.set.externalRoots.map(({ path }) => path));
  const hardware = createHardware(time, world);
  const addresses = createPageAddresses(stored.version, String(time.now()));
  const transfers = createMemoryDownloads(time, stored, hardware.services.network, world.served);
  const { media, controls: mediaControls } = createMemoryMedia(time, world.lengths);
  const { bridge, files, ...native } = createMemoryBridge(time, world, events, stored, media);
  const outside = createOutside(time, world, stored.files);
  const windows = createWindows(time, hardware.services.network);
  const notices = createNotices(time, world);

  const seen: TestControls['seen'] = {
    get vibrations() {
      return hardware.seen.vibrations;
    },
    get statusBar() {
      return hardware.seen.statusBar;
    },
    get splash() {
      return hardware.seen.splash;
    },
    get shared() {
      return outside.seen.shared;
    },
    get opened() {
      return outside.seen.opened;
    },
    get refused() {
      return outside.seen.refused;
    },
    get badge() {
      return world.badge;
    },
    get finished() {
      return notices.seen.finished;
    },
    get quickActions() {
      return world.quickActions;
    },
    get powerLock() {
      return native.seen.powerLock;
    },
    get audioInfo() {
      return native.seen.audioInfo;
    },
    log: native.seen.log,
    calls: native.seen.calls,
  };

  const test: TestControls = {
    advance: time.advance,
    sleep: time.sleep,
    raise: (event, value) => events.raise(event, value as never),
    restart() {
      world.now = time.now();
      time.end();
      return start(world);
    },
    set: world.set,
    files: stored.controls,
    downloads: transfers.controls,
    media: mediaControls,
    windows: windows.shown,
    push: notices.push,
    move: hardware.move,
    tapStatusBar: hardware.tapStatusBar,
    pressQuickAction: notices.pressQuickAction,
    ...native.controls,
    seen,
  };

  return {
    get device() {
      return hardware.services.device;
    },
    events,
    files,
    downloads: transfers.downloads,
    addresses,
    media,
    network: hardware.services.network,
    locale: hardware.services.locale,
    motion: hardware.services.motion,
    vibration: hardware.services.vibration,
    statusBar: hardware.services.statusBar,
    splash: hardware.services.splash,
    chance: hardware.services.chance,
    ...outside.services,
    windows: windows.windows,
    ...notices.services,
    clock: { now: time.now, after: time.after, every: time.every },
    bridge,
    test,
  };
}

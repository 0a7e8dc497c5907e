import type { TestControls } from '../controls';
import type { QuickAction } from '../index';
import type { Served } from './downloads';
import type { MemoryDisk } from './files';

/** What outlives a kill of the app: the phone's files, its settings and its home screen. */
export interface World {
  readonly disk: MemoryDisk;
  readonly served: Served; // what stands behind the addresses of the net
  /** What a test lets the native plugins answer, by "Service.action". */
  readonly answers: Map<string, { readonly value: unknown } | { readonly reason: unknown }>;
  readonly lengths: Map<string, number>; // seconds of the sources that can be played
  readonly set: TestControls['set'];
  onCards: (paths: readonly string[]) => void; // hears of memory cards put in or taken out
  now: number;
  drawn: number; // how often chance was asked
  badge: number;
  quickActions: readonly QuickAction[];
}

export function createWorld(): World {
  let cards: TestControls['set']['externalRoots'] = [];
  const world: World = {
    disk: new Map(),
    served: { byName: new Map(), net: async () => ({ status: 404 }) },
    answers: new Map(),
    lengths: new Map(),
    set: {
      device: { manufacturer: 'Memory', model: 'Phone', platform: 'Android', version: '14' },
      locale: 'de-DE',
      network: 'wifi',
      quickActions: true,
      shareSucceeds: true,
      get externalRoots() {
        return cards;
      },
      set externalRoots(roots) {
        cards = roots;
        world.onCards(roots.map(({ path }) => path));
      },
    },
    onCards: () => {},
    now: Date.UTC(2031, 5, 18, 10),
    drawn: 0,
    badge: 0,
    quickActions: [],
  };
  return world;
}

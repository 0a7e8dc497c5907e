import type { Acceleration, AppEventValues, Device, NetworkType, Phone, QuickAction, Stop } from './index';

/** What a test sets and reads on a phone that has no time of its own. */
export interface MemoryPhone extends Phone {
  readonly test: TestControls;
}

export interface ServedReply {
  readonly status?: number;
  readonly body?: string | Uint8Array;
  readonly ms?: number;
  readonly cut?: boolean;
}
export type Net = (source: string, headers: Readonly<Record<string, string>>) => Promise<ServedReply>;

export interface TestControls {
  advance(ms: number): Promise<void>; // runs due timers in order, moves playing media, lets all answers through; 0 only the answers
  sleep(ms: number): void; // the clock goes on without the timers; nothing may be playing
  raise<K extends keyof AppEventValues>(event: K, value?: AppEventValues[K]): void;
  restart(): MemoryPhone; // as after a kill: the same files, unfinished writes and transfers lost
  readonly set: {
    device: Device;
    locale: string | null;
    network: NetworkType;
    quickActions: boolean;
    shareSucceeds: boolean;
    externalRoots: readonly { readonly name: string; readonly path: string }[];
  };
  readonly files: {
    put(address: string, content: string | Uint8Array): void;
    text(address: string): string | null; // null: there is no such file
    all(): readonly string[];
    readonly writes: readonly string[]; // addresses of finished writes, in order
    readonly written: ReadonlyMap<string, number>; // bytes so far, by address, the debug log's too
    hold(address: string): Stop; // writes of this file wait until the Stop is called
    fail(
      step: 'openRoot' | 'find' | 'list' | 'open' | 'read' | 'write' | 'remove',
      code: number,
      times?: number,
    ): void;
  };
  readonly downloads: {
    serve(source: string, reply: ServedReply): void;
    connect(net: Net): void; // answers for every source that is not served by name
    readonly log: readonly {
      readonly source: string;
      readonly target: string;
      readonly headers: Readonly<Record<string, string>>;
      readonly outcome: 'running' | 'done' | 'failed' | 'aborted';
    }[];
  };
  readonly media: {
    length(source: string, seconds: number): void; // a source without a length fails
    refusePlay: boolean;
    /** The phone itself plays a sound, which the app may take back under this name. */
    playNatively(id: string, seconds: number): void;
    fail(): void;
    pauseFromOutside(): void; // as when another app takes the sound
    playFromOutside(): void; // and gives it back
    readonly created: readonly {
      readonly id: string;
      readonly source: string;
      readonly calls: readonly string[]; // "play", "seekTo 3000", "setRate 1.5"
      readonly playing: boolean;
      readonly position: number;
      readonly rate: number;
      readonly volume: number;
      readonly released: boolean;
    }[];
  };
  readonly windows: readonly {
    readonly address: string;
    readonly options: string;
    readonly open: boolean;
    load(address: string): void;
    fail(address: string, details: string): void;
    closeByUser(): void;
  }[];
  readonly push: {
    register(id: string): void;
    message(foreground: boolean): void;
    error(text: string): void;
  };
  move(reading: Acceleration): void;
  tapStatusBar(): void;
  pressQuickAction(type: string): void;
  remote(command: unknown): void;
  answerBridge(service: string, action: string, value: unknown): void;
  refuseBridge(service: string, action: string, reason: unknown): void;
  readonly seen: {
    readonly vibrations: readonly number[];
    readonly statusBar: 'default' | 'lightContent';
    readonly splash: boolean;
    readonly shared: readonly {
      readonly message: string;
      readonly subject: string;
      readonly link?: string;
      readonly files?: readonly string[];
      readonly texts?: readonly string[]; // what the receiver read of the files
    }[];
    readonly opened: readonly string[];
    readonly refused: readonly string[];
    readonly badge: number;
    readonly finished: number;
    readonly quickActions: readonly QuickAction[];
    readonly powerLock: boolean;
    readonly audioInfo: Readonly<Record<string, unknown>> | null;
    readonly log: readonly string[];
    readonly calls: readonly {
      readonly service: string;
      readonly action: string;
      readonly args: readonly unknown[];
    }[];
  };
}

/** Raises by hand what a browser never raises: shakes, interruptions, remote texts, stopdownload. */
export type WebTestHook = Pick<
  TestControls,
  'raise' | 'move' | 'remote' | 'tapStatusBar' | 'pressQuickAction'
> & { readonly seen: Pick<TestControls['seen'], 'powerLock'> };

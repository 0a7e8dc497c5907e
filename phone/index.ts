/** Ends what the call that returned it has begun. */
export type Stop = () => void;

/** The phone as the app knows it. Every answer comes exactly once and later, never inside the call that asked. */
export interface Phone {
  readonly events: AppEvents;
  readonly files: Files;
  readonly downloads: Downloads;
  readonly addresses: PageAddresses;
  readonly media: MediaPlayer;
  readonly device: Device;
  readonly network: Network;
  readonly locale: Locale;
  readonly motion: Motion;
  readonly vibration: Vibration;
  readonly statusBar: StatusBar;
  readonly splash: Splash;
  readonly share: ShareSheet;
  readonly browser: SystemBrowser;
  readonly windows: AppWindows;
  readonly push: Push;
  readonly badge: Badge;
  readonly quickActions: QuickActions;
  readonly clock: Clock;
  readonly chance: Chance;
  readonly bridge: Bridge;
}

export interface AppEventValues {
  deviceReady: undefined; // once in a run
  pause: undefined; // the app goes to the background
  resume: undefined; // it comes back
  backButton: undefined; // one press of the back key
  callStartButton: undefined; // the app only logs these two
  callEndButton: undefined;
  addressOpened: string; // an address outside has opened the app; only logged
  beginInterruption: undefined; // another sound, such as a call, takes over
  endInterruption: boolean | undefined; // false: stay paused; everything else: play on
  stopdownload: undefined; // end all downloads
}
export interface AppEvents {
  on<K extends keyof AppEventValues>(event: K, handler: (value: AppEventValues[K]) => void): Stop;
}

export const FileErrorCode = {
  NOT_FOUND: 1, // fixed: the app tests this number
  BAD_NAME: 2,
  ABORTED: 3,
  NOT_READABLE: 4,
  WRONG_KIND: 5,
  NOT_ALLOWED: 6,
  NO_SPACE: 7,
  NO_STORAGE: 8,
} as const;
export interface FileError extends Error {
  readonly code: number;
}

/** A long one may come in pieces, so that nobody has to put them together in one go. */
export type SavedText = string | readonly string[];

export interface Files {
  readonly dataDirectory: string; // "file:///persistent/"
  openRoot(): Promise<StoredFolder>; // the app's own, lasting root
  resolve(address: string): Promise<StoredFile | StoredFolder>; // with or without "file://"
}
export interface StoredItem {
  readonly name: string;
  readonly address: string; // "file:///persistent/12/34.mp3"; a folder's ends with "/"
  readonly nativeAddress: string; // here always the same text
  remove(): Promise<void>; // a folder only when it is empty
}
export interface StoredFolder extends StoredItem {
  readonly isFolder: true;
  folder(name: string, create?: boolean): Promise<StoredFolder>;
  file(name: string, create?: boolean): Promise<StoredFile>;
  list(): Promise<readonly (StoredFile | StoredFolder)[]>; // one level, files and folders in one list
}
export interface StoredFile extends StoredItem {
  readonly isFolder: false;
  open(): Promise<StoredContent>; // fails when the file cannot be opened for reading
  write(text: SavedText): Promise<void>; // UTF-8; replaces the whole content
}
export interface StoredContent {
  readonly size: number; // exact bytes
  text(): Promise<string>; // fails with ABORTED or NOT_READABLE
}

export const TransferErrorCode = { STATUS: 1, TARGET: 2, NO_SPACE: 7, CONNECTION: 19, ABORTED: 20 } as const;
export interface TransferError extends Error {
  readonly code: number;
  readonly httpStatus: number | null; // null when no answer came
}
export interface Downloads {
  create(): Transfer;
}
export interface Transfer {
  start(source: string, target: string, headers?: Readonly<Record<string, string>>): Promise<StoredFile>;
  abort(): void;
}

export interface PageAddresses {
  toPage(address: string): string; // synchronous
  readonly marker: string; // "/stored/"
}

export type MediaStatus = 'none' | 'running' | 'paused' | 'stopped' | 'seeked'; // also the printable names

export interface MediaPlayer {
  create(
    source: string,
    onEnd: () => void,
    onError: (reason?: unknown) => void,
    onStatus: (status: MediaStatus, adopted: boolean) => void, // adopted: the first one of a sound that was taken back
    unused?: undefined,
    adoptId?: string, // only for native audio control, off here
  ): AudioMedia;
  releaseAll(success: () => void, error: (reason: unknown) => void): void;
}
export interface PlayOptions {
  readonly playWhileLocked: true;
  readonly initialSeekMs?: number; // episodes: start at this place
}
export interface AudioMedia {
  readonly id: string;
  readonly _position: number; // last known seconds, -1 while nothing is known
  readonly ended: boolean; // from the natural end until the next play or seek
  play(options: PlayOptions): void;
  pause(): void;
  release(): void;
  seekTo(milliseconds: number): void; // whole number
  setRate(factor: number): void; // 0.5 to 3
  setVolume(volume: number): void; // 0 to 1
  getDuration(): number; // seconds, -1 while unknown
  getCurrentPosition(answer: (seconds: number) => void, error?: (reason: unknown) => void): void;
  updateMediaIdAfterAdoption?(jsMediaId: string, nativeMediaId: string): void;
}

export interface Device {
  readonly manufacturer: string;
  readonly model: string;
  readonly platform: string;
  readonly version: string; // all four plain ASCII: they travel in a request header
}
export interface Locale {
  localeName(): Promise<{ readonly value: string }>; // "de-DE"
  preferredLanguage(): Promise<{ readonly value: string }>; // the same in a browser
}

export type NetworkType = '2g' | '3g' | '4g' | 'cellular' | 'unknown' | 'ethernet' | 'wifi' | 'none';
export interface Network {
  readonly type: NetworkType; // as it is now
}

/** In m/s², gravity included. */
export interface Acceleration {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}
export interface Motion {
  watch(reading: (value: Acceleration) => void, error: (reason: unknown) => void, everyMs: number): Stop;
}
export interface Vibration {
  vibrate(ms: number): void;
}

export interface StatusBar {
  setStyle(style: 'default' | 'lightContent'): void; // default: dark text
  onTap(handler: () => void): Stop;
}
export interface Splash {
  show(): void;
  hide(): void;
}

export interface ShareSheet {
  shareLink(message: string, subject: string, link: string): void; // no answer
  shareFiles(share: {
    readonly message: string;
    readonly subject: string;
    readonly files: readonly string[];
  }): Promise<boolean>;
}

export interface SystemBrowser {
  /** A web page's address may come later; asked at the tap, the browser does not block the page even so. */
  open(address: string | Promise<string>): void;
}

export interface WindowEvent {
  readonly address: string; // empty at exit
  readonly details?: string;
}
export interface AppWindow {
  on(event: 'loadStart' | 'loadStop' | 'loadError' | 'exit', handler: (event: WindowEvent) => void): Stop;
  close(): void;
}
export interface AppWindows {
  open(address: string, options: string): AppWindow; // throws unless http or https, or when the browser blocks it
}

export interface PushEvents {
  registration: { readonly registrationId: string }; // at every start, maybe the same id
  notification: { readonly foreground: boolean };
  error: { readonly message: string };
}
export interface PushHandle {
  on<K extends keyof PushEvents>(event: K, handler: (value: PushEvents[K]) => void): Stop;
  finish(success: () => void, error: (reason: unknown) => void): void; // a message has been dealt with
}
export interface Push {
  init(options: Readonly<Record<string, string>>): PushHandle;
}
export interface Badge {
  set(count: number): Promise<void>; // 0 clears it
}

export interface QuickAction {
  readonly type: string;
  readonly title: string;
  readonly icon: string;
}
export interface QuickActions {
  whenAvailable(callback: () => void): void; // never called where there are none
  set(actions: readonly QuickAction[]): void;
  onPress(handler: (type: string) => void): Stop;
}

export interface Clock {
  now(): number; // milliseconds since 1970
  after(ms: number, run: () => void): Stop;
  every(ms: number, run: () => void): Stop;
}
export interface Chance {
  bytes(count: number): Uint8Array; // from the secure source
}

/** So many seconds the volume fades out when nobody says how long. */
export const FADE_OUT = 5;

export interface Bridge {
  exec<T = void>(
    success: ((answer: T) => void) | null,
    error: ((reason: unknown) => void) | null, // null: nobody wants to know
    service: string,
    action: string,
    args: readonly unknown[],
  ): void;
}

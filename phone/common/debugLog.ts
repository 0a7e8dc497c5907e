import type { Clock, Files, Stop } from '../index';

export const LOG_NAME = 'NativeAudioDebugLog.txt';
const LIMIT = 512 * 1024; // bytes
/** The whole file is written anew each time, so what nobody asks for waits so many ms, or until the app pauses. */
const WRITE_AFTER = 5 * 60_000;

/** Where the log is kept; `read` gives an empty text when there is none yet. */
export interface LogPlace {
  read(): Promise<string>;
  write(text: string): Promise<void>;
}

export interface DebugLog {
  add(line: string): void;
  /** Writes what has been collected. */
  flush(): Promise<void>;
}

/** One line, without the queries of web addresses: the log is sent to the store, and queries can carry keys. */
export const cleanLine = (line: string): string =>
  line.replace(/(https?:\/\/[^\s"<>?#]*)[?#][^\s"<>]*/gi, '$1').replace(/[\r\n]+/g, ' ');

/** Drops the older half, at a line's end, for as long as the text is too long. */
function shorten(text: string): string {
  let bytes = new TextEncoder().encode(text);
  while (bytes.length > LIMIT) bytes = bytes.subarray(bytes.indexOf(0x0a, bytes.length >> 1) + 1);
  return new TextDecoder().decode(bytes);
}

export function createDebugLog(clock: Clock, place: LogPlace): DebugLog {
  let lines = ''; // not written yet
  let timer: Stop | null = null;
  let written = Promise.resolve();

  async function write() {
    timer?.();
    timer = null;
    if (!lines) return;
    const added = lines;
    lines = '';
    try {
      await place.write(shorten((await place.read()) + added));
    } catch {
      lines = shorten(added + lines); // with the next lines it is tried again
    }
  }
  const flush = () => (written = written.then(write));

  return {
    add(line) {
      lines += `${new Date(clock.now()).toISOString()} ${cleanLine(line)}\n`;
      timer ??= clock.after(WRITE_AFTER, flush);
    },
    flush,
  };
}

/** The same files, where the log is up to date whenever the root is asked for it. */
export const withDebugLog = (files: Files, log: DebugLog): Files => ({
  ...files,
  async openRoot() {
    const root = await files.openRoot();
    return {
      ...root,
      file: (name, create) =>
        name === LOG_NAME ? log.flush().then(() => root.file(name, create)) : root.file(name, create),
    };
  },
});

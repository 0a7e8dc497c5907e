import type { Phone } from '../index';

/** What stands behind an address of the store. */
export interface Reply {
  readonly status?: number;
  readonly body?: string;
  readonly sound?: number | 'endless'; // seconds of an MP3, instead of a body
  readonly ms?: number; // from the first half of the body to the second
  readonly cut?: boolean; // the connection breaks half way
}

/** Where one check runs, in memory or in a browser. */
export interface Stage {
  readonly phone: Phone;
  /** Lets time pass. Answers that need none come by themselves. */
  wait(ms: number): Promise<void>;
  /** The address of this path of the store, whether anything stands there or not. */
  address(path: string): string;
  /** Puts a reply there, in the place of an earlier one; null takes it away. */
  serve(path: string, reply: Reply | null): Promise<void>;
  /** The headers of every request for it so far, names in small letters. */
  requests(path: string): Promise<readonly Readonly<Record<string, string>>[]>;
  /** The address of this path beside the app itself. */
  ownAddress(path: string): string;
  readonly user: User;
}

/** What a person does with the phone, and sees of it outside the app. */
export interface User {
  pressBack(): Promise<void>;
  /** Lets the page in the app's window go on to another. */
  goOn(address: string): Promise<void>;
  closeWindow(): Promise<void>;
  /** What the phone's own browser was given. */
  opened(): Promise<readonly string[]>;
  /** What was refused to it, as it stands in the log. */
  refused(): Promise<readonly string[]>;
  /** The texts of the files that were shared. */
  received(): Promise<readonly string[]>;
  touch(): Promise<void>;
  /** Another app takes the sound, or gives it back. */
  takeSound(): Promise<void>;
  giveSoundBack(): Promise<void>;
  /** How loud the newest sound is, from 0 to 1. */
  volume(): Promise<number>;
  /** The phone keeps working for the app. */
  keepsWorking(): Promise<boolean>;
}

/** A check runs its parts one after the other, with a restart of the phone between them. */
export interface Check {
  readonly name: string;
  /** Nobody has touched the phone yet, so it plays nothing by itself. */
  readonly untouched?: true;
  /** Each part gets what the one before gave back; the last one's result is compared with `see`. */
  readonly parts: readonly ((stage: Stage, before: never) => Promise<unknown>)[];
  readonly see: unknown;
}

/** What became of a promise, as a plain value: its failure's code, or "done". */
export const outcome = (promise: Promise<unknown>): Promise<unknown> =>
  promise.then(
    () => 'done',
    (error: { code?: number }) => error.code ?? String(error),
  );

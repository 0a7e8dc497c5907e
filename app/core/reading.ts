import { isRecord } from './json';
import { remembered } from './remembered';

/** Brings something from outside into its shape; nothing: it has no such shape. */
export type Reader<T> = (value: unknown) => T | undefined;

type Readers<T> = { readonly [K in keyof T]?: Reader<NonNullable<T[K]>> };

export const aNumber: Reader<number> = (value) => (typeof value === 'number' ? value : undefined);
export const aText: Reader<string> = (value) => (typeof value === 'string' ? value : undefined);

/**
 * A record that has all of `needed`. Of `told` each field that has another shape is left out, as if it had
 * not been told; fields that are named nowhere stay as they are.
 */
export function aRecord<T extends object>(needed: Readers<T> = {}, told: Readers<T> = {}): Reader<T> {
  const neededFields = Object.entries<Reader<unknown> | undefined>(needed);
  const toldFields = Object.entries<Reader<unknown> | undefined>(told);
  return (value) => {
    if (!isRecord(value)) return undefined;
    let record = value;
    const take = (name: string, read: unknown) => {
      if (read === value[name]) return;
      if (record === value) record = { ...value };
      if (read === undefined) delete record[name];
      else record[name] = read;
    };
    for (const [name, reader] of neededFields) {
      const read = reader?.(value[name]);
      if (read === undefined) return undefined;
      take(name, read);
    }
    for (const [name, reader] of toldFields) take(name, reader?.(value[name]));
    return record as T;
  };
}

/** Reads each record once: what has been read ahead of the others is ready when all are asked for. */
export function readOnce<T>(read: Reader<T>): Reader<T> {
  const readRecord = remembered((record: object) => read(record));
  return (value) => (isRecord(value) ? readRecord(value) : undefined);
}

const torn = new WeakSet<object>(); // noted while they are read: later nothing tells it

/** Whether a list holds all that was told. What seems to be missing in another may be what could not be read. */
export const isWhole = (list: readonly unknown[]): boolean => !torn.has(list);

/** A list without the entries that have no such shape. One that has only such entries is none. */
export const aList =
  <T>(entry: Reader<T>): Reader<readonly T[]> =>
  (value) => {
    if (!Array.isArray(value)) return undefined;
    const entries = value.map(entry);
    if (entries.every((read, index) => read === value[index] && read !== undefined))
      return value as readonly T[];
    const found = entries.filter((read) => read !== undefined);
    if (!found.length) return undefined;
    if (found.length < value.length) torn.add(found);
    return found;
  };

/** What a saved file, or an answer that may leave it out, holds of a list. */
export const entriesOf = <T>(entry: Reader<T>, value: unknown): readonly T[] => aList(entry)(value) ?? [];

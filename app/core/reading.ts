import { isRecord } from './json';

/** Brings something from outside into its shape; nothing: it has no such shape. */
export type Reader<T> = (value: unknown) => T | undefined;

type Readers<T> = { readonly [K in keyof T]?: Reader<NonNullable<T[K]>> };

export const aNumber: Reader<number> = (value) => (typeof value === 'number' ? value : undefined);
export const aText: Reader<string> = (value) => (typeof value === 'string' ? value : undefined);

/**
 * A record that has all of `needed`. Of `told` each field that has another shape is left out, as if it had
 * not been told; fields that are named nowhere stay as they are.
 */
export const aRecord =
  <T extends object>(needed: Readers<T> = {}, told: Readers<T> = {}): Reader<T> =>
  (value) => {
    if (!isRecord(value)) return undefined;
    let record = value;
    const take = (name: string, read: unknown) => {
      if (read === value[name]) return;
      if (record === value) record = { ...value };
      if (read === undefined) delete record[name];
      else record[name] = read;
    };
    for (const [name, reader] of Object.entries<Reader<unknown> | undefined>(needed)) {
      const read = reader?.(value[name]);
      if (read === undefined) return undefined;
      take(name, read);
    }
    for (const [name, reader] of Object.entries<Reader<unknown> | undefined>(told))
      take(name, reader?.(value[name]));
    return record as T;
  };

/** A list without the entries that have no such shape. */
export const aList =
  <T>(entry: Reader<T>): Reader<readonly T[]> =>
  (value) => {
    if (!Array.isArray(value)) return undefined;
    const entries = value.map(entry);
    return entries.every((read, index) => read === value[index] && read !== undefined)
      ? (value as readonly T[])
      : entries.filter((read) => read !== undefined);
  };

import type { BookRecord } from '../types';

type Books = readonly BookRecord[];

/**
 * Whether two lists hold the same books, as far as these fields tell: for a selector, since the rest of a book
 * changes with each second of listening.
 */
export const haveSame =
  (...fields: readonly (keyof BookRecord)[]) =>
  (one: Books, other: Books): boolean =>
    one.length === other.length &&
    one.every((book, index) => {
      const now = other[index]!;
      return book === now || fields.every((field) => book[field] === now[field]);
    });

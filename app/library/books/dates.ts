import { parseDate } from '../../words/dates';
import type { BookRecord } from '../types';

/** With a date where a field holds one, and no field where it holds none. */
export function withDates<T extends object>(record: T, fields: readonly (keyof T)[]): T {
  let dated = record;
  for (const field of fields) {
    const value: unknown = record[field];
    if (value === undefined || value instanceof Date) continue;
    if (dated === record) dated = { ...record };
    const date = parseDate(value);
    if (date) dated[field] = date as T[typeof field];
    else delete dated[field];
  }
  return dated;
}

const bookDates = ['LastDownloaded', 'PurchaseDate', 'ArchivedDate', 'ListenedDate'] as const;

/** A book whose dates are read already stays the same record. */
export const withBookDates = (book: BookRecord): BookRecord => withDates(book, bookDates);

export const parseBooksDate = (books: readonly BookRecord[] | undefined): BookRecord[] =>
  Array.isArray(books) ? books.map(withBookDates) : [];

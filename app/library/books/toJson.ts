import { listToJson } from '../../core/json';
import { getObjectWithoutProperties, renameProperties } from '../../core/records';
import { remembered } from '../../core/remembered';
import type { BookRecord, ContributorRecord } from '../types';
import { bookPropsLongToShort, excludedAuthorProps, excludedBookProps } from './fieldNames';

/** The store's full names are dropped where there are any; given and family name stay. */
const savedContributors = (people: readonly ContributorRecord[]) =>
  people[0]?.Name ? people.map((person) => getObjectWithoutProperties(person, excludedAuthorProps)) : people;

function savedBook(book: BookRecord): object {
  const { Authors, Narrators } = book;
  const saved = renameProperties(book, bookPropsLongToShort, excludedBookProps) as Record<string, unknown>;
  if (Authors) saved[bookPropsLongToShort.Authors] = savedContributors(Authors);
  if (Narrators) saved[bookPropsLongToShort.Narrators] = savedContributors(Narrators);
  return saved;
}

const notSaved: ReadonlySet<string> = new Set(excludedBookProps);

export const bookToJson = remembered(
  (book: BookRecord) => JSON.stringify(savedBook(book)),
  (text, _book, fields) => (fields.every((field) => notSaved.has(field)) ? text : undefined),
);

/** The list of books as its file holds it, in pieces. */
export const booksToJson = (books: readonly BookRecord[]) =>
  listToJson(books.map((book) => bookToJson(book)));

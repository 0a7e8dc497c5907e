import { breathe, inPortions } from '../../core/breath';
import { prepare } from '../../core/remembered';
import type { StoreAccess, Tools } from '../../core/tools';
import { bookToJson } from '../books/toJson';
import { updateFilterSortGroups } from '../lists/listing';
import type { BookRecord, LibraryState } from '../types';
import { mergeOne } from './book';
import { mergeBooksAndPodcasts } from './merging';
import { getChecksum, isToldAgain } from './toldTracks';

// A merge takes all over at once. What it will ask for is worked out before, in portions, so that it holds nobody up.

const PORTION = 200; // books

/** What the store tells of the tracks is compared first, since it decides which lists are read. */
export const prepareChecksums = ({ getState }: StoreAccess, { phone }: Tools) =>
  inPortions(
    getState().library.serverBooks,
    PORTION,
    phone.clock,
    ({ Files }) => Files && prepare(getChecksum, Files),
  );

/** The books that are merged with their tracks. Of most the store tells the same ones each time. */
export function needTracks({ serverBooks, updateBooksLengths }: LibraryState) {
  const told = new Map(serverBooks.map((book) => [book.Id, book]));
  const recounted = new Set(updateBooksLengths);
  return (book: BookRecord) => {
    const now = told.get(book.Id);
    return !now || recounted.has(book.Id) || !isToldAgain(book, now);
  };
}

/** What the listener changes meanwhile is worked out by the merge itself. */
export async function prepareMerge({ getState }: StoreAccess, { phone: { clock } }: Tools): Promise<void> {
  const input = () => ({ ...getState().library, mergeArchived: getState().app.booksJsonIsEmpty });
  const { books, serverBooks } = getState().library;
  const known = new Map(books.map((book) => [book.Id, book]));
  await inPortions(serverBooks, PORTION, clock, (told) =>
    prepare(bookToJson, mergeOne(known.get(told.Id), told, input()).book),
  );
  if (serverBooks.length <= PORTION) return;
  await breathe(clock);
  if (getState().library.serverBooks !== serverBooks) return; // the listener has left
  const merged = mergeBooksAndPodcasts(input());
  await breathe(clock);
  prepare(updateFilterSortGroups, { ...getState().library, ...merged }, new Date(clock.now()));
  await breathe(clock);
}

import { isOwn } from '../queries';
import type { BookRecord, ExpectedBook, LibraryState } from '../types';

/** A preview does not stand for the book that was bought, and one of the subscription does not either. */
function isTold({ bookId, as }: ExpectedBook, serverBooks: readonly BookRecord[]): boolean {
  const told = serverBooks.find(({ Id }) => Id === bookId);
  if (!told) return false;
  return as === 'SAMPLE' || isOwn(told) || (as === 'PLUS' && !told.IsSample);
}

/** What is still missing in the library that the store tells. */
export const getStillExpected = ({ expected, serverBooks }: LibraryState) =>
  expected.length ? expected.filter((one) => !isTold(one, serverBooks)) : expected;

import type { CatalogBookRecord } from '../server/types';

/** The mean of a book's averages, to hundredths. */
export const getAverageRating = (ratings: readonly number[]): number =>
  Math.round((ratings.reduce((sum, rating) => sum + rating, 0) / ratings.length) * 100) / 100;

/** How many minutes of a book can be heard before it is bought. */
export function calculateSampleLength(book: Partial<CatalogBookRecord> | undefined): number | undefined {
  if (!book?.Files) return undefined;
  const seconds = book.Files.slice(0, book.SampleFileCount ?? 0).reduce((sum, { Length }) => sum + Length, 0);
  return Math.round(seconds / 60);
}

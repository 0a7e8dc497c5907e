import type { CatalogBookRecord } from '../../server/types';
import { useAppSelector } from '../tools';

/** A book of a list as it stands by now: a list that was loaded before the book was bought still sells it. */
export function useListedBook(book: CatalogBookRecord | undefined): CatalogBookRecord | undefined {
  const isBought = useAppSelector(({ catalog }) => Boolean(book && catalog.purchased[book.Id]));
  return book && isBought ? { ...book, Purchased: true } : book;
}

/*
 * Draws one book of a category list with its rating and its number in the series; a tap selects
 * the book by Id and name. It is memoized, so rows whose item is unchanged are not redrawn when a
 * page is added.
 */
import { memo } from 'react';
import { getFirstPerson } from '../../library/queries';
import { BookRating } from '../../ui/catalog/BookRating';
import { CatalogRow } from '../../ui/catalog/CatalogRow';
import { getSingleRate } from '../../ui/catalog/rating';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import type { CatalogBookRecord } from '../../server/types';
import { catalogSetSelectedBook } from '../../catalog/creators';

export const CatalogCollectionBook = memo(function CatalogCollectionBook({
  item: book,
}: {
  readonly item: CatalogBookRecord;
}) {
  const dispatch = useAppDispatch();
  const translations = useTranslations();
  // CatalogRows reads the same setting for its class, so the look of the row and that of the list
  // change together.
  const hasBand = useAppSelector(({ settings }) => settings.app?.enableCatalogClubPlusSection);
  // A SerieIndex of 0 or none draws nothing; with && in place of the ternary, React would print
  // the 0.
  const { Id, Name = '', Authors, Narrators, SerieIndex } = book;
  return (
    <CatalogRow
      label={`${translations.catalogOpenBookDetail} ${Name}`}
      onClick={() => dispatch(catalogSetSelectedBook(Id, Name))}
      book={book}
      name={Name}
      author={getFirstPerson(Authors)}
      narrator={getFirstPerson(Narrators)}
      look={hasBand ? 'CARD' : 'ROW'}
    >
      <BookRating ratings={getSingleRate(book, translations)} displayTitle={false} />
      {SerieIndex ? <span>#{SerieIndex}</span> : null}
    </CatalogRow>
  );
});

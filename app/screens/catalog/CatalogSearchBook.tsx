import './CatalogSearchBook.css';
import { memo } from 'react';
import { catalogSetSelectedBook } from '../../catalog/actions';
import { getFirstPerson } from '../../catalog/labels';
import type { CatalogBookRecord } from '../../catalog/types';
import { CatalogRow } from '../../ui/catalog/CatalogRow';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** A book that a search has found. */
export const CatalogSearchBook = memo(function CatalogSearchBook({
  item: book,
}: {
  readonly item: CatalogBookRecord;
}) {
  const dispatch = useAppDispatch();
  const { catalogOpenBookDetail } = useTranslations();
  const { Id, Name = '', Authors, AuthorNames, Narrators, NarratorNames, ShortInfo } = book;
  return (
    <CatalogRow
      label={`${catalogOpenBookDetail} ${Name}`}
      onClick={() => dispatch(catalogSetSelectedBook(Id, Name))}
      book={book}
      name={Name}
      author={getFirstPerson(Authors, AuthorNames)}
      narrator={getFirstPerson(Narrators, NarratorNames)}
    >
      {ShortInfo && <p className="catalog-search-info lc-2">{ShortInfo}</p>}
    </CatalogRow>
  );
});

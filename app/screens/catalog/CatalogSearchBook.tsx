/*
 * Draws one book among search hits, with up to two lines of information where a category list has
 * the rating; a tap selects it by Id and name.
 */
import './CatalogSearchBook.css';
import { memo } from 'react';
import { getFirstPerson } from '../../library/queries';
import type { CatalogBookRecord } from '../../server/types';
import { CatalogRow } from '../../ui/catalog/CatalogRow';
import { useAppDispatch } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { catalogSetSelectedBook } from '../../catalog/creators';

export const CatalogSearchBook = memo(function CatalogSearchBook({
  item: book,
}: {
  readonly item: CatalogBookRecord;
}) {
  const dispatch = useAppDispatch();
  const { catalogOpenBookDetail } = useTranslations();
  // The plain name lists come before the person records. An empty list falls back too, since its
  // first entry is undefined, but an empty string as first name would be kept.
  const { Id, Name = '', Authors, AuthorNames, Narrators, NarratorNames, ShortInfo } = book;
  return (
    <CatalogRow
      label={`${catalogOpenBookDetail} ${Name}`}
      onClick={() => dispatch(catalogSetSelectedBook(Id, Name))}
      book={book}
      name={Name}
      author={AuthorNames?.[0] ?? getFirstPerson(Authors)}
      narrator={NarratorNames?.[0] ?? getFirstPerson(Narrators)}
    >
      {ShortInfo && <p className="catalog-search-info lc-2">{ShortInfo}</p>}
    </CatalogRow>
  );
});

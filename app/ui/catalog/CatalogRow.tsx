import './CatalogRow.css';
import type { ReactNode } from 'react';
import type { CatalogBookRecord } from '../../server/types';
import { BookImage } from '../BookImage';
import { BookWords, type BookWordsProps } from '../BookWords';
import { useAppSelector, useOpener } from '../tools';
import { CatalogBookIcons } from './CatalogBookIcons';
import { useListedBook } from './useListedBook';

export interface CatalogRowProps extends Pick<BookWordsProps, 'name' | 'author' | 'narrator' | 'look'> {
  readonly label: string; // of a tap on the row
  readonly onClick: () => void;
  readonly book?: CatalogBookRecord; // what the store says about it stands on the cover
  readonly imageUrl?: string;
  readonly children?: ReactNode; // level with the cover's lower edge; on a wide page at the right
}

/** A title of the catalogue in a list. A tap anywhere opens it; the marks on its cover lie above that. */
export function CatalogRow({ label, onClick, book: told, imageUrl, children, ...words }: CatalogRowProps) {
  const book = useListedBook(told);
  const open = useOpener();
  const hasOffers = useAppSelector(({ settings }) =>
    Boolean(book && settings.app?.enableCatalogClubPlusSection),
  );
  return (
    <article className="catalog-row">
      <button type="button" className="catalog-row-open" aria-label={label} onClick={() => open(onClick)} />
      <div className="catalog-row-cover">
        <BookImage
          book={book ?? { ImageUrl: imageUrl }}
          rounded={!hasOffers}
          roundedTop={hasOffers}
          purchasedOverlay
        />
        {book && <CatalogBookIcons book={book} displayClubAndPlus={hasOffers} displayPurchased />}
      </div>
      <BookWords {...words} extraClass="catalog-row-words" />
      {children && <div className="catalog-row-foot">{children}</div>}
    </article>
  );
}

import './CatalogRows.css';
import { memo, useRef, type ComponentType, type CSSProperties, type ReactNode } from 'react';
import { classNames } from '../../ui/helpers';
import { useAppSelector } from '../../ui/tools';
import { useEqualRows } from '../library/useEqualRows';

export interface CatalogRowsProps<T> {
  readonly items: readonly T[];
  readonly Row: ComponentType<{ readonly item: T }>; // memoized: pages that are added leave the others as they are
  readonly hasOffers?: boolean; // books: below their covers there may be a band
}

/** Titles of the catalogue under each other. All rows are of one height, and only those near the window are drawn. */
export const CatalogRows = memo(function CatalogRows<T extends { readonly Id: number }>({
  items,
  Row,
  hasOffers,
}: CatalogRowsProps<T>) {
  const hasBand = useAppSelector(({ settings }) => hasOffers && settings.app?.enableCatalogClubPlusSection);
  const element = useRef<HTMLDivElement>(null);
  const { first, end, step } = useEqualRows(element, items.length);
  return (
    <div
      ref={element}
      className={classNames('catalog-rows', hasBand && 'with-offers')}
      style={{ '--row-count': items.length } as CSSProperties}
    >
      {items.slice(first, end).map((item, index) => (
        <div key={item.Id} style={{ top: (first + index) * step }}>
          <Row item={item} />
        </div>
      ))}
    </div>
  );
}) as <T extends { readonly Id: number }>(props: CatalogRowsProps<T>) => ReactNode;

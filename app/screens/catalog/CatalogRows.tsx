import './CatalogRows.css';
import {
  memo,
  useLayoutEffect,
  useRef,
  useState,
  type ComponentType,
  type CSSProperties,
  type ReactNode,
  type RefObject,
} from 'react';
import { classNames } from '../../ui/helpers';
import { useAppSelector } from '../../ui/tools';
import { useDrawnRows } from '../library/useDrawnRows';

/** From row to row, in px: the style sheet and the size of the type decide. */
function useStep(list: RefObject<HTMLElement | null>, count: number): number {
  const [step, setStep] = useState(0);
  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => setStep(entry!.contentRect.height / count));
    observer.observe(list.current!);
    return () => observer.disconnect();
  }, [list, count]);
  return step;
}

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
  const step = useStep(element, items.length);
  const { drawn } = useDrawnRows(element);
  const first = step ? Math.max(0, Math.floor(drawn.from / step)) : 0;
  const end = step ? Math.ceil(drawn.to / step) : 0;
  return (
    <div
      ref={element}
      className={classNames('catalog-rows', hasBand && 'with-offers')}
      style={{ '--row-count': items.length } as CSSProperties}
    >
      {items.slice(first, Math.max(first, end)).map((item, index) => (
        <div key={item.Id} style={{ top: (first + index) * step }}>
          <Row item={item} />
        </div>
      ))}
    </div>
  );
}) as <T extends { readonly Id: number }>(props: CatalogRowsProps<T>) => ReactNode;

import './Carousel.css';
import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { catalogSetSelectedBook, catalogSetSelectedPodcast } from '../../catalog/creators';
import type { CatalogBookRecord, CatalogPodcastRecord } from '../../server/types';
import { BookImage } from '../BookImage';
import { Button } from '../Button';
import { EmptyCovers } from '../EmptyFace';
import { classNames } from '../helpers';
import { Icon } from '../icons/Icon';
import { useAppDispatch, useAppSelector, useOpener } from '../tools';
import { useIsNear } from '../useIsNear';
import { useTranslations } from '../useTranslations';
import { CatalogBookIcons } from './CatalogBookIcons';
import { useListedBook } from './useListedBook';

const noBook = {};

export interface CarouselImageProps {
  readonly onClick: () => void;
  readonly title?: string; // read out
  readonly name?: string; // stands in the place of a cover that is not there
  readonly src?: string;
  readonly book?: CatalogBookRecord; // none: a podcast
  readonly hasOffers?: boolean; // the band below a book's cover
}

/** A cover that opens its page, with what the store says about a book. */
export function CarouselImage({ onClick, title, name, src, book: told, hasOffers }: CarouselImageProps) {
  const book = useListedBook(told);
  const open = useOpener();
  return (
    <div className="shelf-cover">
      <button type="button" aria-label={title} onClick={() => open(onClick)}>
        <BookImage
          book={book ?? noBook}
          imgSrc={src}
          size="SMALL"
          rounded={!hasOffers}
          roundedTop={hasOffers}
          purchasedOverlay
        />
        <span className="shelf-name">{name}</span>
      </button>
      {book && <CatalogBookIcons book={book} displayClubAndPlus={hasOffers} displayPurchased />}
    </div>
  );
}

type Row = RefObject<HTMLElement | null>;

/** How far each shelf was moved, px: a step back brings the very same books or podcasts. */
const scrolled = new WeakMap<object, number>();

/** Whether something of the row lies beyond each of its edges. */
function useHidden(row: Row) {
  const [hidden, setHidden] = useState({ before: false, after: false });
  useEffect(() => {
    const [first, last] = [row.current?.firstElementChild, row.current?.lastElementChild];
    if (!first || !last) return undefined;
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          if (target === first) setHidden((hidden) => ({ ...hidden, before: !isIntersecting }));
          if (target === last) setHidden((hidden) => ({ ...hidden, after: !isIntersecting }));
        }
      },
      { root: row.current, threshold: 0.95 },
    );
    observer.observe(first);
    observer.observe(last);
    return () => observer.disconnect();
  }, [row]);
  return hidden;
}

/** For a mouse; a finger moves the row itself, and the keyboard goes from cover to cover. */
function Steps({ row }: { readonly row: Row }) {
  const { before, after } = useHidden(row);
  if (!before && !after) return null;
  const step = (direction: number) => () =>
    row.current?.scrollBy({ left: direction * 0.8 * row.current.clientWidth, behavior: 'smooth' });
  return (
    <div className="shelf-steps" aria-hidden="true">
      <button type="button" tabIndex={-1} disabled={!before} onClick={step(-1)}>
        <Icon icon="fas fa-chevron-left" />
      </button>
      <button type="button" tabIndex={-1} disabled={!after} onClick={step(1)}>
        <Icon icon="fat fa-angle-right" />
      </button>
    </div>
  );
}

export interface CarouselProps {
  readonly categoryName?: string;
  readonly books?: readonly CatalogBookRecord[];
  readonly podcasts?: readonly CatalogPodcastRecord[]; // after the books
  readonly displayShowAll?: boolean;
  readonly smallTitle?: boolean;
  readonly onClickShowAll?: () => void;
  readonly onClickBook?: () => void; // after its page has been asked for
}

const none: readonly never[] = [];

/** A shelf: a title and a row of covers that goes on beyond the edge. */
export function Carousel(props: CarouselProps) {
  const { categoryName, books = none, podcasts = none, displayShowAll, smallTitle } = props;
  const { onClickShowAll, onClickBook } = props;
  const dispatch = useAppDispatch();
  const open = useOpener();
  const { catalogShowAll, catalogOpenBookDetail, catalogOpenPodcastDetail } = useTranslations();
  const hasOffers = useAppSelector(({ settings }) => settings.app?.enableCatalogClubPlusSection);
  const row = useRef<HTMLUListElement>(null);
  const isNear = useIsNear(row); // a long page opens at once
  const shown = books.length ? books : podcasts;
  useLayoutEffect(() => {
    const left = scrolled.get(shown);
    if (isNear && left) row.current!.scrollLeft = left;
  }, [isNear, shown]);

  return (
    <section className="shelf">
      <div className="shelf-head">
        <h2 className={smallTitle ? 'bold' : 'shelf-title'}>{categoryName}</h2>
        {displayShowAll && (
          <Button type="LINK" style="BLUE" onClick={() => onClickShowAll && open(onClickShowAll)}>
            {catalogShowAll}
            <Icon icon="fat fa-angle-right" />
          </Button>
        )}
        {isNear && <Steps key={books.length + podcasts.length} row={row} />}
      </div>
      <ul
        ref={row}
        className={classNames('shelf-row', hasOffers && books.length > 0 && 'with-offers')}
        onScroll={({ currentTarget }) => scrolled.set(shown, currentTarget.scrollLeft)}
      >
        {isNear &&
          books.map((book) => (
            <li key={book.Id}>
              <CarouselImage
                src={book.ImageUrl}
                book={book}
                hasOffers={hasOffers}
                name={book.Name}
                title={`${catalogOpenBookDetail} ${book.Name}`}
                onClick={() => {
                  dispatch(catalogSetSelectedBook(book.Id, book.Name ?? ''));
                  onClickBook?.();
                }}
              />
            </li>
          ))}
        {isNear &&
          podcasts.map(({ Id, Name, ImageUrl }) => (
            <li key={`podcast ${Id}`}>
              <CarouselImage
                src={ImageUrl}
                name={Name}
                title={`${catalogOpenPodcastDetail} ${Name}`}
                onClick={() => dispatch(catalogSetSelectedPodcast(Id, Name ?? ''))}
              />
            </li>
          ))}
        {!books.length && !podcasts.length && (
          <li>
            <EmptyCovers />
          </li>
        )}
      </ul>
    </section>
  );
}

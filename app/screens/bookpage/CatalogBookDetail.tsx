import './CatalogBookDetail.css';
import { useDeferredValue, useEffect, useState } from 'react';
import { fetchBook } from '../../catalog/actions';
import { catalogDeleteBookFromPurchasing } from '../../catalog/creators';
import { catalogKeys } from '../../catalog/pages/keys';
import { fetchExternalReviews } from '../../catalog/requests';
import type { ScreenInputs } from '../../frame/types';
import type { CatalogBookRecord } from '../../server/types';
import { CatalogFailure, CatalogLoader } from '../../ui/catalog/states';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useCatalogPage } from '../catalog/useCatalogPage';
import { useCatalogSetHeader } from '../catalog/useCatalogSetHeader';
import { useMissingPart } from '../catalog/useMissingPart';
import { CatalogBook } from './CatalogBook';
import { CatalogBookButtons } from './CatalogBookButtons';
import { CatalogBookMeta } from './CatalogBookMeta';

type Covers = Pick<ScreenInputs, 'imgContainerRef' | 'nameRef'>;

/** An order that is under way is paid on the book's page only. */
function useDroppedOrder(bookId: number | undefined): void {
  const dispatch = useAppDispatch();
  useEffect(() => () => void dispatch(catalogDeleteBookFromPurchasing(bookId)), [dispatch, bookId]);
}

/** The page of one book that the store offers. */
export function CatalogBookDetail(covers: Covers) {
  const book = useAppSelector(({ catalog }) => catalog.selectedBook);
  const { Id, Name = '', ExternalReviews } = book;
  const { hasFailed, isWaiting, retry } = useCatalogPage('BOOK_DETAIL', {
    load: () => (Id ? [fetchBook(Id), fetchExternalReviews(Id)] : []),
  });
  const isShown = !hasFailed && !isWaiting;
  useCatalogSetHeader(Name, undefined, isShown);
  useMissingPart(catalogKeys.externalReviews(Id), isShown && !ExternalReviews, () =>
    fetchExternalReviews(Id!),
  );
  useDroppedOrder(Id);

  const [awaited, setAwaited] = useState<number>(); // another one comes back to where it was scrolled
  if (isWaiting && awaited !== Id) setAwaited(Id);

  if (hasFailed) return <CatalogFailure onClick={retry} />;
  if (!isShown) return <CatalogLoader />;
  return <Offer key={Id} book={book as CatalogBookRecord} isWholeAtOnce={awaited !== Id} {...covers} />;
}

interface OfferProps extends Covers {
  readonly book: CatalogBookRecord;
  readonly isWholeAtOnce: boolean;
}

/** The cover and what can be done stand first; all that is told below comes right after them. */
function Offer({ book, isWholeAtOnce, ...covers }: OfferProps) {
  const isWhole = useDeferredValue(true, isWholeAtOnce);
  return (
    <div className="offer-page">
      <CatalogBook book={book} {...covers} />
      <CatalogBookButtons book={book} />
      {isWhole && <CatalogBookMeta book={book} />}
    </div>
  );
}

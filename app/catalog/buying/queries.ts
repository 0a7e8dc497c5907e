import type { RootState } from '../../core/state';
import { findBook, isOwn } from '../../library/queries';
import type { PurchaseRecord } from '../types';

type State = Pick<RootState, 'catalog' | 'library'>;

/** Whether a title is the listener's own, whatever an older answer of the store still says. */
export function isOwned({ catalog, library }: State, bookId: number): boolean {
  const { purchased, selectedBook } = catalog;
  const held = findBook(library, bookId);
  return Boolean(
    purchased[bookId] || (selectedBook.Id === bookId && selectedBook.Purchased) || (held && isOwn(held)),
  );
}

/** A purchase of the title whose end is not known yet: until then it is not for sale. */
export const getPurchase = (
  { catalog }: Pick<State, 'catalog'>,
  bookId: number,
): PurchaseRecord | undefined => catalog.purchasing[bookId];

/** Whether it is still being paid; otherwise only a synchronization can tell its end. */
const isUnderWay = ({ stage }: PurchaseRecord): boolean => stage === 'ORDERED' || stage === 'PAYING';

/** Whether this way of buying is what the title waits for. */
export const isAtWork = (purchase: PurchaseRecord | undefined, road: PurchaseRecord['road']): boolean =>
  purchase?.road === road && isUnderWay(purchase);

/** Whether the next synchronizations are asked for what became of the title. */
export function isExpected(state: State, bookId: number): boolean {
  const purchase = getPurchase(state, bookId);
  const isUnclear = purchase !== undefined && !isUnderWay(purchase);
  return isUnclear || state.library.expected.some((one) => one.bookId === bookId);
}

/** Whether only the next synchronization can tell how a purchase has ended. */
export const hasUnclearPurchase = ({ catalog }: Pick<State, 'catalog'>): boolean =>
  Object.values(catalog.purchasing).some(({ stage }) => stage === 'UNCLEAR');

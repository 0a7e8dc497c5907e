import type { RootState } from '../core/state';
import { findBook } from '../library/queries';
import type { PurchaseRecord } from './types';

type State = Pick<RootState, 'catalog' | 'library'>;

/** Whether a title is the listener's own, whatever an older answer of the store still says. */
export function isOwned({ catalog, library }: State, bookId: number): boolean {
  const { purchased, selectedBook } = catalog;
  const held = findBook(library, bookId);
  return Boolean(
    purchased[bookId] ||
    (selectedBook.Id === bookId && selectedBook.Purchased) ||
    (held && (held.Purchased || (!held.IsSample && !held.IsPlus))),
  );
}

/** A purchase of the title whose end is not known yet: until then it is not for sale. */
export const getPurchase = (
  { catalog }: Pick<State, 'catalog'>,
  bookId: number,
): PurchaseRecord | undefined => catalog.purchasing[bookId];

/** Whether this way of buying is what the title waits for; not while only the next synchronization can tell. */
export const isAtWork = (purchase: PurchaseRecord | undefined, road: PurchaseRecord['road']): boolean =>
  purchase?.road === road && purchase.stage !== 'UNCLEAR';

/** Whether only the next synchronization can tell how a purchase has ended. */
export const hasUnclearPurchase = ({ catalog }: Pick<State, 'catalog'>): boolean =>
  Object.values(catalog.purchasing).some(({ stage }) => stage === 'UNCLEAR');

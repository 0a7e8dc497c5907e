import { isWhole } from '../../core/reading';
import type { Cases } from '../../core/slice';
import { isRefusal } from '../../server/refusals';
import type { CatalogState, PurchaseRecord, PurchaseStage } from '../types';
import { changeBook } from '../pages/wayBack';

type Id = number | undefined;

const put = (catalog: CatalogState, bookId: number, purchase: PurchaseRecord): CatalogState => ({
  ...catalog,
  purchasing: { ...catalog.purchasing, [bookId]: purchase },
});

/** For sale again. */
function free(catalog: CatalogState, bookId: Id): CatalogState {
  const { [`${bookId}`]: held, ...purchasing } = catalog.purchasing;
  return held ? { ...catalog, purchasing } : catalog;
}

const isOrdered = ({ purchasing }: CatalogState, bookId: Id) => purchasing[`${bookId}`]?.stage === 'ORDERED';

/** Nothing comes of an order. By now the book may be paid for in another way. */
const dropOrder = (catalog: CatalogState, bookId: Id): CatalogState =>
  isOrdered(catalog, bookId) ? free(catalog, bookId) : catalog;

/** Every page of the book stops selling it, those on the way back too. */
const own = (catalog: CatalogState, bookId: number): CatalogState => ({
  ...changeBook(free(catalog, bookId), bookId, { Purchased: true, Price: null }),
  purchased: { ...catalog.purchased, [bookId]: true },
});

/** All purchases of one stage go on to another. */
function move(catalog: CatalogState, from: PurchaseStage, to: PurchaseStage): CatalogState {
  const purchases = Object.entries(catalog.purchasing);
  if (!purchases.some(([, { stage }]) => stage === from)) return catalog;
  const moved = purchases.map(([id, purchase]) => [
    id,
    purchase.stage === from ? { ...purchase, stage: to } : purchase,
  ]);
  return { ...catalog, purchasing: Object.fromEntries(moved) };
}

const noOrder = { mobilePurchase: {}, purchasedBookId: null };

/** What is being bought, by card or for a credit, and what has become of it. */
export const purchaseCases: Cases<CatalogState> = {
  MOBILE_PURCHASE_START(catalog, { meta }) {
    const bookId = meta?.body?.bookId;
    // only the newest order will hear of its end
    const others = Object.entries(catalog.purchasing).filter(([, { stage }]) => stage !== 'ORDERED');
    const next = { ...catalog, ...noOrder, purchasing: Object.fromEntries(others) };
    return bookId ? put(next, bookId, { road: 'CARD', stage: 'ORDERED' }) : next;
  },
  MOBILE_PURCHASE_SUCCESS(catalog, { payload, meta }) {
    const bookId = meta?.body?.bookId;
    if (!isOrdered(catalog, bookId)) return catalog;
    const { Success: success = false, StartUrl: startUrl, SuccessUrl = '', FailureUrl = '' } = payload;
    return {
      ...(success && startUrl ? catalog : free(catalog, bookId)),
      mobilePurchase: {
        success,
        startUrl,
        successUrl: SuccessUrl.toLowerCase(),
        failureUrl: FailureUrl.toLowerCase(),
      },
      purchasedBookId: success ? bookId : null,
    };
  },
  MOBILE_PURCHASE_FAILURE: (catalog, { meta }) => ({ ...dropOrder(catalog, meta?.body?.bookId), ...noOrder }),
  CATALOG_DELETE_BOOK_FROM_PURCHASING: (catalog, { payload: { id } }) => dropOrder(catalog, id),
  MOBILE_PURCHASE_DONE: (catalog, { payload: { bookId } }) => ({ ...own(catalog, bookId), ...noOrder }),

  EXCHANGE_FOR_CREDIT_START(catalog, { meta }) {
    const bookId = meta?.body?.bookId;
    const next = { ...catalog, exchangedForCredit: false };
    return bookId ? put(next, bookId, { road: 'CREDIT', stage: 'PAYING' }) : next;
  },
  EXCHANGE_FOR_CREDIT_SUCCESS(catalog, { payload: { Success = false }, meta }) {
    const bookId = meta?.body?.bookId;
    const next = Success && bookId ? own(catalog, bookId) : free(catalog, bookId);
    return { ...next, exchangedForCredit: Success };
  },
  EXCHANGE_FOR_CREDIT_FAILURE(catalog, { payload: { error }, meta }) {
    const bookId = meta?.body?.bookId;
    // whoever asked for it has signed out
    if (!bookId || !catalog.purchasing[bookId]) return { ...catalog, exchangedForCredit: undefined };
    if (isRefusal(error)) return { ...free(catalog, bookId), exchangedForCredit: false };
    const next = { ...catalog, exchangedForCredit: null };
    return put(next, bookId, { road: 'CREDIT', stage: 'UNCLEAR' });
  },

  PURCHASE_GOES_ON(catalog, { payload: { bookId, stage } }) {
    const purchase = catalog.purchasing[bookId];
    return purchase ? put(catalog, bookId, { ...purchase, stage }) : catalog;
  },
  PURCHASE_ENDED: (catalog, { payload: { bookId, isOwned } }) =>
    isOwned ? own(catalog, bookId) : free(catalog, bookId),

  // an unclear end shows in the first library that the store was asked for afterwards
  SYNCHRONIZATION_START: (catalog) => move(catalog, 'UNCLEAR', 'ASKED'),
  SYNCHRONIZATION_SUCCESS: (catalog, { payload: { Fetch } }) =>
    move(catalog, 'ASKED', Fetch?.Books && isWhole(Fetch.Books) ? 'TOLD' : 'UNCLEAR'),
  SYNCHRONIZATION_FAILURE: (catalog) => move(catalog, 'ASKED', 'UNCLEAR'),
};

import type { RootState } from '../../core/state';
import { findBook } from '../../library/queries';
import { isSignedIn } from '../../server/headers';
import type { CatalogBookRecord } from '../../server/types';
import { appSettings } from '../../settings/queries';
import { isExpected, isOwned } from './queries';

/** What can be done with a title on its page, in this order. */
export type Offer =
  | 'NOTE' // for subscribers only, in the store's words
  | 'BUY'
  | 'EXCHANGE'
  | 'PLUS'
  | 'SAMPLE'
  | 'COMING' // it was got, and the library does not show it yet
  | 'LIBRARY'
  | 'EXTRA' // the store's own
  | 'ADD_TO_WISHLIST'
  | 'REMOVE_FROM_WISHLIST'
  | 'WEB'
  | 'SHARE';

type State = Pick<RootState, 'catalog' | 'library' | 'settings' | 'user'>;

export function getOffers(book: CatalogBookRecord, state: State): readonly Offer[] {
  const { Id, Price, IsSample, IsPlus } = book;
  const app = appSettings(state);
  const isIn = isSignedIn(state.user);
  const isBought = isOwned(state, Id);
  const isGot = isBought || IsSample || IsPlus;
  const isHeld = Boolean(findBook(state.library, Id));
  const isForSubscribers = book.Blogshow === 'YesForSubscribersOnly' && !Price;
  const isForSale = !isBought && !isForSubscribers;
  const canHave = isIn && !isBought;
  const offers: Readonly<Record<Offer, unknown>> = {
    NOTE: isForSubscribers,
    BUY: isForSale && app.enableOnlinePurchase && Price?.DiscountedAmount != null, // 0 is a price too
    EXCHANGE: isForSale && book.ForSubscription && app.enableCreditPurchase && Number(state.user.Credits) > 0,
    PLUS: canHave && book.ForPlus && !IsPlus,
    SAMPLE:
      canHave && book.CanBeSample && !IsSample && !IsPlus && Boolean(book.SampleLength) && app.enableSamples,
    COMING: isExpected(state, Id) || (isGot && !isHeld),
    LIBRARY: isGot && isHeld,
    EXTRA: book.ExtraAction,
    ADD_TO_WISHLIST: canHave && !book.InWishlist && app.enableWishlist,
    REMOVE_FROM_WISHLIST: canHave && book.InWishlist && app.enableWishlist,
    WEB: isForSale && app.enableWebLinks,
    SHARE: book.WebUrl && app.enableSharing,
  };
  return (Object.keys(offers) as Offer[]).filter((offer) => offers[offer]);
}

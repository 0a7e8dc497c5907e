import type { AppWindow } from '../../../phone';
import type { CommandTable } from '../../core/commands';
import type { Dispatchable, StoreAccess, Tools } from '../../core/tools';
import { libraryExpect } from '../../library/actions';
import { errorNotice, warningNotice } from '../../notices/actions';
import { getAuthenticatedUrl } from '../../web/signOn';
import { purchaseEnded } from '../actions';
import { mobilePurchaseDone, purchaseGoesOn } from '../creators';
import { getPurchase } from './queries';

const NOTICE = 5000; // ms
const WINDOW_LOOK = [
  'location=no,hidenavigationbuttons=yes,closebuttoncolor=#4398ec,toolbarcolor=#212529',
  'toolbarposition=top,toolbartranslucent=no',
  'hardwareback=no,zoom=no,fullscreen=no',
].join();

const withoutQuery = (address: string) => address.replace(/[?#].*$/s, '');

/** The pages where orders are paid; there is never more than one. */
export function createPayment(): CommandTable {
  let shown: AppWindow | undefined;

  /** Goes by the address at which the payment ends. Before its page is open nothing can be charged. */
  async function pay(url: string, { dispatch, getState }: StoreAccess, tools: Tools): Promise<void> {
    const { catalog, language } = getState();
    const { mobilePurchase: order, purchasedBookId: bookId } = catalog;
    let purchase = bookId && getPurchase({ catalog }, bookId);
    if (!bookId || !purchase) return;
    const { successUrl, failureUrl } = order;
    // the same book may be bought in another way by now, or by another listener
    const isHeld = () => getPurchase(getState(), bookId) === purchase;

    let page: AppWindow;
    try {
      const address = await getAuthenticatedUrl(url, getState(), false, true, tools);
      if (getState().catalog.mobilePurchase !== order) return; // another order has been made since
      if (!isHeld()) {
        dispatch(errorNotice('catalogMobileOrderCreationFailure', NOTICE)); // the book's page has been left
        return;
      }
      shown?.close();
      const caption = language.translations.catalogMobileOrderBackToApp;
      page = tools.phone.windows.open(address, `${WINDOW_LOOK},closebuttoncaption=${caption}`);
    } catch {
      dispatch(purchaseEnded(bookId, false));
      dispatch(errorNotice('catalogMobileOrderStartFailed', NOTICE));
      return;
    }
    shown = page;
    dispatch(purchaseGoesOn(bookId, 'PAYING'));
    purchase = getPurchase(getState(), bookId);

    let hasEnded = false;
    function end(...told: readonly Dispatchable[]) {
      if (hasEnded) return;
      hasEnded = true;
      if (isHeld()) told.forEach(dispatch); // after a logout nobody waits for it
      page.close();
    }
    const endUnclear = (notice: Dispatchable) =>
      end(purchaseGoesOn(bookId, 'UNCLEAR'), notice, libraryExpect());

    page.on('loadStop', ({ address }) => {
      const loaded = address.toLowerCase();
      if (successUrl && loaded.startsWith(successUrl)) end(mobilePurchaseDone(bookId));
      else if (failureUrl && loaded.startsWith(failureUrl))
        end(purchaseEnded(bookId, false), errorNotice('catalogMobileOrderFailure', NOTICE));
    });
    page.on('loadError', ({ address, details }) => {
      tools.reportCustomError('Load error on purchase occured', { address: withoutQuery(address), details });
      endUnclear(errorNotice('catalogMobileOrderLoadFailed', NOTICE));
    });
    page.on('exit', () => endUnclear(warningNotice('catalogMobileOrderExited', NOTICE)));
  }

  return { MOBILE_PURCHASE_OPEN_CREDIT_CARD_DIALOG: ({ url }, store, tools) => pay(url, store, tools) };
}

/*
 * Asks the user to confirm that a book is to be exchanged for a credit, and starts the exchange on
 * the button. The dialog's data names the book, which is then looked up in the store. The dialog
 * closes itself when that book cannot be found or is already owned.
 */
import { isOwned } from '../../catalog/buying/queries';
import { exchangeForCredit } from '../../catalog/requests';
import { hideModal } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { findBook } from '../../library/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { joinMarkup } from '../../ui/markup';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { bookListened } from '../../dialogs/creators';

/** Asks before a credit is spent. */
export function ExchangeForCreditModal() {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const data = useDialogData('MODAL_EXCHANGE_FOR_CREDIT');
  // The library's record comes first, and the catalog's selected book is used only if its Id is
  // the one asked for. Without data both Ids may be undefined and match, but then the component
  // returns null before the book is used.
  const book = useAppSelector(({ library, catalog: { selectedBook } }) => {
    const isSelected = selectedBook.Id === data?.bookId;
    return findBook(library, data?.bookId) ?? (isSelected ? selectedBook : undefined);
  });
  const isBought = useAppSelector((state) => data !== undefined && isOwned(state, data.bookId));
  if (!data) return null;
  if (!book || isBought) return <CloseDialog />;

  const { bookId, navigateToListenedModal } = data;
  return (
    <Dialog
      title={texts.exchangeForCreditHeadline}
      closeTitle={texts.exchangeForCreditClose}
      onClose={() => {
        // Only this handler can lead on to bookListened; the button below hides the dialog itself
        // and goes straight to the exchange.
        dispatch(hideModal());
        if (navigateToListenedModal) dispatch(bookListened(bookId));
      }}
    >
      <Label markup padding="NONE">
        {joinMarkup(texts.exchangeForCreditDetailStart, book.Name ?? '', texts.exchangeForCreditDetailEnd)}
      </Label>
      <Button
        type="FULL"
        style="GREEN"
        icon="fas fa-coins"
        title={texts.exchangeForCreditExchange}
        onClick={() => {
          dispatch(hideModal());
          dispatch(exchangeForCredit(bookId));
        }}
      />
    </Dialog>
  );
}

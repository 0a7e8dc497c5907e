/*
 * Shows the dialog for a book that has been heard to its end. The book is looked up in the library
 * by the id in the dialog data, and its fields, the settings and the listener's credits decide
 * which buttons appear. A sample leads to exchange, catalog or wishlist, a full book to rating and
 * review, and suggestions follow below for both. The buttons close this dialog before they open
 * what comes next.
 */
import './PlayerListenedModal.css';
import { useStore } from 'react-redux';
import { catalogClearHistory, openRating, openReview } from '../../catalog/actions';
import { catalogSetSelectedBook } from '../../catalog/creators';
import { getPurchase, isOwned } from '../../catalog/buying/queries';
import { addToWishlist } from '../../catalog/requests';
import type { RootState } from '../../core/state';
import { hideModal } from '../../dialogs/actions';
import { openExchangeForCredit } from '../../dialogs/creators';
import { Dialog } from '../../frame/Dialog';
import { CloseDialog, useDialogData } from '../../frame/dialogData';
import { findBook } from '../../library/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { Waiting } from '../../ui/Waiting';
import { Carousel } from '../../ui/catalog/Carousel';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';

/** What the store would have the listener hear next. */
function Suggestions() {
  const dispatch = useAppDispatch();
  // Waiting comes before the categories, so suggestions of an earlier book are not shown while new
  // ones are fetched.
  const isWaiting = useAppSelector(({ player }) => player.fetchingListened);
  const categories = useAppSelector(({ player }) => player.bookListenedData);
  if (isWaiting) return <Waiting />;
  // No categories give an empty result and nothing is drawn. The name serves as key and so has to
  // be unique among them.
  return categories.map(({ Name, Books }) => (
    <Carousel key={Name} categoryName={Name} books={Books} onClickBook={() => dispatch(hideModal())} />
  ));
}

/** At the end of a book: what did you think of it, and what comes next. */
export function PlayerListenedModal() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const bookId = useDialogData('MODAL_PLAYER_LISTENED')?.bookId;
  const book = useAppSelector(({ library }) => findBook(library, bookId));
  const hasReviews = useAppSelector(({ settings }) => Boolean(settings.app?.enableReviews));
  const hasWishlist = useAppSelector(({ settings }) => settings.app?.enableWishlist);
  // The conversion also copes with a missing number of credits: it becomes NaN, which is not
  // greater than 0, so no exchange is offered.
  const canExchange = useAppSelector(
    ({ settings, user }) => settings.app?.enableCreditPurchase && Number(user.Credits) > 0,
  );
  // Compared with undefined and not tested for truth, so an id of 0 would still be looked up.
  const isBought = useAppSelector((state) => bookId !== undefined && isOwned(state, bookId));
  const purchase = useAppSelector((state) => bookId !== undefined && getPurchase(state, bookId));
  // Without an id there is no dialog to show. An id whose book is not in the library is another
  // case, handed to CloseDialog below.
  if (bookId === undefined) return null;
  if (!book) return <CloseDialog />;

  const { Id, Name = '', IsSample, ForSubscription, InWishlist, HasUserReview } = book;
  const ratings = [book.UserOverallRating, book.UserPerformanceRating, book.UserStoryRating];
  // Offered until all three ratings are given: 4, 0 and 5 still show the button, since 0 or a
  // missing value counts as not rated.
  const displayAddRating = hasReviews && !ratings.every(Boolean);
  const displayAddReview = hasReviews && !HasUserReview;
  // Needs all of it: a sample, a book meant for subscription, credits to spend, and no earlier
  // purchase. A purchase found for the book leaves the button visible but disabled.
  const displayExchangeForCredit = IsSample && ForSubscription && canExchange && !isBought;

  function openCatalog() {
    // The history is emptied before the book is selected, so its page does not follow on from
    // catalog pages visited earlier. An empty history needs no dispatch.
    if (getState().catalog.catalogHistory.length) dispatch(catalogClearHistory());
    dispatch(catalogSetSelectedBook(Id, Name));
  }
  return (
    <Dialog title={texts.playerListenedHeadline} closeTitle={texts.playerListenedClose}>
      {(displayAddRating || displayAddReview) && (
        <Label markup padding="NONE">
          {IsSample ? texts.playerListenedDetailSample : texts.playerListenedDetail}
        </Label>
      )}
      <div className="dialog-buttons">
        {displayExchangeForCredit && (
          <Button
            type="FULL"
            style="GREEN"
            icon="fas fa-coins"
            title={texts.libraryExchangeForCredit}
            disabled={Boolean(purchase)}
            onClick={() => {
              // The order matters: hiding afterwards would be aimed at the dialog that has just
              // been opened.
              dispatch(hideModal());
              dispatch(openExchangeForCredit(Id, true));
            }}
          />
        )}
        {IsSample && (
          <Button
            icon="fas fa-list-ul"
            title={texts.libraryOpenCatalog}
            onClick={() => {
              dispatch(hideModal());
              openCatalog();
            }}
          />
        )}
        {IsSample && hasWishlist && !InWishlist && (
          <Button
            icon="fal fa-heart"
            title={texts.catalogAddToWishlist}
            onClick={() => {
              dispatch(hideModal());
              // Adding to the wishlist also leads on to the book's page in the catalog.
              dispatch(addToWishlist(Id));
              openCatalog();
            }}
          />
        )}
        {!IsSample && displayAddRating && (
          <Button
            type="FULL"
            style="GREEN"
            icon="fas fa-star"
            title={texts.libraryRateBook}
            onClick={() => {
              dispatch(hideModal());
              // The second argument names this dialog as the place the rating was opened from; the
              // player's menu passes its own name there.
              dispatch(openRating(Id, 'MODAL_PLAYER_LISTENED'));
            }}
          />
        )}
        {!IsSample && displayAddReview && (
          <Button
            icon="fas fa-pencil"
            title={texts.libraryAddReview}
            onClick={() => {
              dispatch(hideModal());
              dispatch(openReview(Id, 'MODAL_PLAYER_LISTENED'));
            }}
          />
        )}
      </div>
      <Suggestions />
    </Dialog>
  );
}

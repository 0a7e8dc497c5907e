import './dialogs.css';
import { useStore } from 'react-redux';
import { catalogClearHistory, catalogSetSelectedBook, openRating, openReview } from '../../catalog/actions';
import { getPurchase, isOwned } from '../../catalog/purchases';
import type { RootState } from '../../core/state';
import { hideModal, openExchangeForCredit } from '../../dialogs/actions';
import { Dialog } from '../../frame/Dialog';
import { findBook } from '../../library/queries';
import { Button } from '../../ui/Button';
import { Label } from '../../ui/Label';
import { useAppDispatch, useAppSelector } from '../../ui/tools';
import { useTranslations } from '../../ui/useTranslations';
import { CloseDialog, useDialogData } from '../../frame/dialogData';

/** At the end of a book: what did you think of it, and what comes next. */
export function PlayerListenedModal() {
  const dispatch = useAppDispatch();
  const { getState } = useStore<RootState>();
  const texts = useTranslations();
  const bookId = useDialogData('MODAL_PLAYER_LISTENED')?.bookId;
  const book = useAppSelector(({ library }) => findBook(library, bookId));
  const hasReviews = useAppSelector(({ settings }) => Boolean(settings.app?.enableReviews));
  const canExchange = useAppSelector(
    ({ settings, user }) => settings.app?.enableCreditPurchase && Number(user.Credits) > 0,
  );
  const isBought = useAppSelector((state) => bookId !== undefined && isOwned(state, bookId));
  const purchase = useAppSelector((state) => bookId !== undefined && getPurchase(state, bookId));
  if (bookId === undefined) return null;
  if (!book) return <CloseDialog />;

  const { Id, Name = '', IsSample, ForSubscription, HasUserReview } = book;
  const ratings = [book.UserOverallRating, book.UserPerformanceRating, book.UserStoryRating];
  const displayAddRating = hasReviews && !ratings.every(Boolean);
  const displayAddReview = hasReviews && !HasUserReview;
  const displayExchangeForCredit = IsSample && ForSubscription && canExchange && !isBought;

  function openCatalog() {
    dispatch(hideModal());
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
              dispatch(hideModal());
              dispatch(openExchangeForCredit(Id, true));
            }}
          />
        )}
        {IsSample && <Button icon="fas fa-list-ul" title={texts.libraryOpenCatalog} onClick={openCatalog} />}
        {!IsSample && displayAddRating && (
          <Button
            type="FULL"
            style="GREEN"
            icon="fas fa-star"
            title={texts.libraryRateBook}
            onClick={() => {
              dispatch(hideModal());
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
    </Dialog>
  );
}

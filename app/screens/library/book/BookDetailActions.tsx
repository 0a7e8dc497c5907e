import { getPurchase, isAtWork, isExpected, isOwned } from '../../../catalog/buying/queries';
import { openExchangeForCredit } from '../../../dialogs/creators';
import { downloaderCommandStartBook } from '../../../downloads/actions';
import { getDownloadProgressTitle } from '../../../library/books/rowProgress';
import type { BookRecord } from '../../../library/types';
import { playerCommandPause, playerCommandResumeBook } from '../../../playback/actions';
import { addPlusBookToLibrary } from '../../../subscription/requests';
import { Button } from '../../../ui/Button';
import { CircularProgress } from '../../../ui/buttons';
import { ComingButton } from '../../../ui/catalog/ComingButton';
import { useAppDispatch, useAppSelector } from '../../../ui/tools';
import { useTranslations } from '../../../ui/useTranslations';
import { getDownloadFromFile } from '../bookMenus';
import { BookDetailSecondary } from './BookDetailSecondary';
import { PlayDisc } from './PlayDisc';
import type { DownloadMenu } from './useBookMenus';

interface OfBook {
  readonly book: BookRecord;
}

/** What makes a preview, or a book of the subscription, the listener's own. */
function Offers({ book }: OfBook) {
  const { Id, IsSample, IsPlus, ForSubscription, ForPlus } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const canPay = useAppSelector(({ settings, user }) =>
    Boolean(settings.app?.enableCreditPurchase && Number(user.Credits) > 0),
  );
  const isBought = useAppSelector((state) => isOwned(state, Id));
  const purchase = useAppSelector((state) => getPurchase(state, Id));
  const canExchange = (IsSample || IsPlus) && ForSubscription && canPay && !isBought;
  const canAdd = ForPlus && !IsPlus && IsSample && !isBought;
  const isComing = useAppSelector((state) => isExpected(state, Id));
  if (!canExchange && !canAdd && !isComing) return null;
  return (
    <div className="book-offers">
      {canExchange && (
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-coins"
          title={texts.libraryExchangeForCredit}
          disabled={Boolean(purchase)}
          busy={isAtWork(purchase, 'CREDIT')}
          onClick={() => dispatch(openExchangeForCredit(Id))}
        />
      )}
      {canAdd && (
        <Button
          type="FULL"
          style="BLUE"
          icon="fas fa-circle-plus"
          title={texts.accountPlusAddBookButton}
          onClick={() => dispatch(addPlusBookToLibrary(Id))}
        />
      )}
      {isComing && <ComingButton bookId={Id} isFirst={!canExchange && !canAdd} />}
    </div>
  );
}

function PlayButton({ book: { Id, FileCount, IsPlus } }: OfBook) {
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const isPlaying = useAppSelector(({ player }) => player.playing && player.bookId === Id);
  if (!isPlaying && !FileCount) return null;
  const listen = IsPlus ? texts.libraryStartPlayerPlus : texts.libraryStartPlayer;
  return (
    <PlayDisc
      isPlaying={isPlaying}
      label={isPlaying ? texts.libraryStopPlayer2 : listen}
      onClick={() => dispatch(isPlaying ? playerCommandPause() : playerCommandResumeBook(Id))}
    />
  );
}

export interface BookDetailActionsProps extends OfBook {
  readonly onOpenMenu: (menu: DownloadMenu) => void;
}

export function BookDetailActions({ book, onOpenMenu }: BookDetailActionsProps) {
  const { Id, FileCount, IsPlus, DownloadRequested, DownloadProgress = 0, DownloadedLength } = book;
  const dispatch = useAppDispatch();
  const texts = useTranslations();
  const language = useAppSelector(({ settings }) => settings.user.language);
  const isDownloaded = Boolean(DownloadedLength) && DownloadedLength === book.TotalLength;
  return (
    <>
      <Offers book={book} />
      <div className="book-actions">
        <BookDetailSecondary book={book} />
        {Boolean(FileCount) && !isDownloaded && !DownloadRequested && (
          <Button
            type="ICON"
            icon="fal fa-circle-arrow-down"
            title={IsPlus ? texts.libraryStartDownloadPlus : texts.libraryStartDownload}
            onClick={() => dispatch(downloaderCommandStartBook(Id, getDownloadFromFile(book)))}
          />
        )}
        {DownloadRequested && (
          <CircularProgress
            progress={DownloadProgress}
            title={`${texts.libraryDownloadedMenuOpen}. ${getDownloadProgressTitle(book, texts, language)}`}
            onClick={() => onOpenMenu('downloading')}
          />
        )}
        {isDownloaded && (
          <Button
            type="ICON"
            style="GREEN"
            icon="fas fa-circle-check"
            title={texts.libraryDownloadedMenuOpen}
            onClick={() => onOpenMenu('downloaded')}
          />
        )}
        <PlayButton book={book} />
      </div>
    </>
  );
}
